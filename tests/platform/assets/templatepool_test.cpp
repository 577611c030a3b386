/*
 * Asks the template pools for monsters through their static calls and watches two things: how many
 * copies hang below a pool's root object, and how often a template file was really read. A preload
 * gives a future for the pool, instances are taken from it and recycled into it, and a flush
 * empties it. The fixture writes small templates that hold a ReadMark, whose counter tells a read
 * from a copy in memory.
 */
#include "assetfolder.h"
#include "platform/assets/templatepoolmanager.h"
#include "runtime/assets/componenttypes.h"

using namespace Tavik;
using runtime::AssetReference, runtime::LogCapture, runtime::Ref;
using Pools = Pool::TemplatePoolManager;

namespace {

// Counts how often a file that holds it is read.
struct ReadMark {
    // Shared by all marks, so the fixture sets it back to 0 before a test begins.
    static inline int reads = 0;
    std::string toText() const { return "read"; }
    // Runs when the text in a template becomes a field. Copying a loaded monster does not come
    // here, which is why 20 copies still count as one read.
    static std::optional<ReadMark> fromText(std::string_view) {
        ++reads;
        return ReadMark();
    }
};

struct Monster : SimpleRecyclable {
    ReadMark mark;
    void fields(runtime::FieldList& f) {
        SimpleRecyclable::fields(f);
        f("mark", mark);
    }
};
// Registered, but in none of the templates: asking for it in a template that loads well must still
// give no pool.
struct PickUp : SimpleRecyclable {};

// Pools stay for the whole run, so each test has a monster of its own.
class TemplatePools : public AssetFolder {
protected:
    TemplatePools() {
        runtime::ComponentTypes::add<Monster, PickUp>();
        for (auto* name : {"Bat", "Rat", "Owl", "Fox"})
            write("Templates/" + std::string(name) + ".tree.json",
                  R"({"add": [{"Monster": {"mark": "read"}}], "kids": [{"name": "tail"}]})");
        // The text breaks off inside the list, so the file exists but cannot be parsed.
        write("Templates/Torn.tree.json", R"({"add": ["Monster")");
        ReadMark::reads = 0;
    }

    // Counts the copies below the root object of the pool. -1 means that there is no such object,
    // which differs from 0, an empty pool.
    static int waiting(const std::string& name) {
        for (auto* object : runtime::Scene::get().roots())
            if (object->name == name + "Pool") return object->childCount();
        return -1;
    }
};

}

TEST_F(TemplatePools, TheSecondBattleReadsNoFile) {
    auto pool = ended(Pools::preloadAsset<Monster>("Bat", 20, true, false)).value();
    EXPECT_EQ(waiting("Bat"), 20);
    EXPECT_EQ(ReadMark::reads, 1);

    std::vector<Ref<Monster>> bats;
    // Five more than were preloaded: 20 come from the pool and the other 5 are made on demand.
    for (int i = 0; i < 25; ++i) bats.push_back(Pools::getTemplateInstance<Monster>("Bat"));
    EXPECT_EQ(waiting("Bat"), 0);
    EXPECT_EQ(pool->generatedNum(), 25);
    for (auto& bat : bats) bat->recycle();
    EXPECT_EQ(waiting("Bat"), 25);

    // With a limit of 0 even copies that have just come back are dropped, and references to them
    // turn false.
    Pools::incrementAndFlushAgeGreaterThan(0);
    EXPECT_EQ(waiting("Bat"), 0);
    EXPECT_FALSE(bats[0]);

    // Without the folder, only the template kept in memory can fill the pool again. The future is
    // therefore complete at once, with no waiting.
    std::filesystem::remove_all(folder.path);
    auto again = Pools::preloadAsset<Monster>("Bat", 20, true, false);
    ASSERT_TRUE(again.isSuccess());
    EXPECT_EQ(again.value(), pool);
    EXPECT_EQ(waiting("Bat"), 20);
    EXPECT_TRUE(Pools::getTemplateInstance<Monster>("Bat")->object().find("tail"));
    EXPECT_EQ(ReadMark::reads, 1);

    // It has made enough for a smaller battle already.
    Pools::preloadAsset<Monster>("Bat", 4, true, false);
    // The flush took its 25 out of the count, or this would be 45.
    EXPECT_EQ(pool->generatedNum(), 20);
}

TEST_F(TemplatePools, APoolThatCannotExpireKeepsItsCopies) {
    ended(Pools::preloadAsset<Monster>("Rat", 6, false, false));
    Pools::incrementAndFlushAgeGreaterThan(0);
    EXPECT_EQ(waiting("Rat"), 6);
}

TEST_F(TemplatePools, WhatCannotBeLoadedGivesNoPool) {
    LogCapture log;
    EXPECT_EQ(ended(Pools::preloadAsset<Monster>("Missing", 20, true, true)).value(), nullptr);
    EXPECT_EQ(ended(Pools::preloadAsset<Monster>("Torn", 20, true, true)).value(), nullptr);
    // Owl itself loads, but has no PickUp.
    EXPECT_EQ(ended(Pools::preloadAsset<PickUp>("Owl", 20, true, true)).value(), nullptr);
    EXPECT_EQ(AssetManager::assetLoader().loadingCount, 0);

    EXPECT_THROW(Pools::getTemplateInstance<Monster>("Missing"), ZephEngineBridge::NotInitializedException);
    Ref<Monster> owl;
    EXPECT_FALSE(Pools::tryGetTemplateInstance("Owl", owl));
    // A pool of 0 copies is still a pool, and makes its first monster when asked.
    ended(Pools::preloadAsset<Monster>("Owl", 0, true, false));
    EXPECT_TRUE(Pools::tryGetTemplateInstance("Owl", owl));
    EXPECT_TRUE(owl->isActive());
}

TEST_F(TemplatePools, ReferencesHavePoolsOfTheirOwn) {
    AssetReference fox("Templates/Fox");
    auto pool = ended(GuidTemplatePoolManager::preloadByReference<Monster>(fox, 2, false)).value();
    auto byPath = ended(Pools::preloadAsset<Monster>("Fox", 1, true, false)).value();
    EXPECT_NE(pool, byPath);
    EXPECT_EQ(GuidTemplatePoolManager::getTemplate<Monster>(fox), Pools::getTemplate<Monster>("Fox"));
    EXPECT_EQ(ReadMark::reads, 1);

    EXPECT_TRUE(GuidTemplatePoolManager::getTemplateInstance<Monster>(fox)->isActive());
    GuidTemplatePoolManager::preloadByReference<Monster>(fox, 5, false);
    // Two were made and one was handed out. Raising the number to five makes three more: 1 + 3 = 4
    // waiting.
    EXPECT_EQ(pool->count(), 4);
    auto missing = GuidTemplatePoolManager::preloadByReference<Monster>(AssetReference("Missing"), 2, false);
    EXPECT_EQ(ended(missing).value(), nullptr);
}
