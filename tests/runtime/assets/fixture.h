/*
 * SetUp ties file endings to types: tunes are read through their field list, albums by a function
 * and as a large kind, and tunes inside an album are found by title. A test then writes files,
 * loads them by key and, where a load needs frames, calls wait. The components cover the kinds of
 * field a tree file can fill: values, assets, references to assets and references to objects.
 */
#pragma once
// Gives each test an assets folder of its own, and a few kinds of assets and components.
#include <gtest/gtest.h>

#include <thread>

#include "basics/log.h"
#include "runtime/assets/componenttypes.h"
#include "runtime/assets/reference.h"
#include "runtime/packages.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"
#include "support/testfolder.h"

namespace runtime {

struct Tune {
    std::string title;
    float seconds = 1;
    void fields(FieldList& f) { f("title", title)("seconds", seconds); }
};
struct Album {  // large, with parts
    std::vector<Tune> tunes;
    void fields(FieldList& f) { f("tunes", tunes); }
};
struct Player : SceneComponent {
    Asset<Tune> tune;
    AssetReference next;
    void fields(FieldList& f) {
        SceneComponent::fields(f);
        f("tune", tune)("next", next);
    }
};
// This is no component itself, so a Ref<IHit> has to find whichever component implements it, here
// Shield.
struct IHit {
    virtual ~IHit() = default;
    virtual int hit() = 0;
};
struct Shield : SceneComponent, IHit {
    int strength = 1;
    int hit() override { return strength; }
    void fields(FieldList& f) {
        SceneComponent::fields(f);
        f("strength", strength);
    }
};
struct Hunter : SceneComponent {
    Ref<IHit> prey;
    std::vector<Ref<SceneObject>> hands;
    void fields(FieldList& f) {
        SceneComponent::fields(f);
        f("prey", prey)("hands", hands);
    }
};

class AssetFolder : public testing::Test {
protected:
    const TestAssets assets;
    // Refers into assets, which therefore has to be declared first.
    const std::filesystem::path& folder = assets.path;

    void SetUp() override {
        registerRuntime();
        ComponentTypes::add<Player, Shield, Hunter>();
        Assets::addRecord<Tune>(".tune.json");
        Assets::addKind<Album>(
            ".album.json", [](const AssetFile& file) { return file.record<Album>(); }, Assets::LARGE);
        // The pointer returned shares ownership with the album but points at the tune inside it,
        // so a held part keeps the vector alive. The first tune with the title wins, and an
        // unknown title gives an empty pointer.
        Assets::addPart<Album, Tune>([](const Ptr<Album>& album, std::string_view name) -> Ptr<Tune> {
            for (auto& tune : album->tunes)
                if (tune.title == name) return std::shared_ptr<Tune>(album, &tune);
            return {};
        });
    }

    void write(const std::string& name, std::string_view text) { assets.write(name, text); }
    // Steps at most 5000 frames with a pause of a millisecond each, so a load that never ends
    // fails after five seconds or more. The ASSERT leaves only this function; the calling test
    // goes on.
    template <class T> static void wait(const AssetOperation<T>& load) {
        for (int i = 0; i < 5000 && !load.isDone(); ++i) {
            Runtime::step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(load.isDone());
    }
};

}
