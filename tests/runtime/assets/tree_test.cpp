/*
 * Writes object trees and scenes as JSON, has them read into templates and checks the objects that
 * come out. A template is loaded with Assets::get and copied with instantiate, while a scene puts
 * its objects into the running one at a frame. Texts that begin with @ are paths from the object
 * that holds them to another, and they must lead to the matching object in each copy.
 * Assets::check goes through the files and returns its findings as text.
 */
#include <gmock/gmock.h>

#include "runtime/assets/fixture.h"
#include "runtime/layers.h"

using namespace runtime;

using TreeTest = AssetFolder;

TEST_F(TreeTest, TextBecomesATemplateThatCopiesWithoutTheFile) {
    // The names are set before the file is read, so that "Monster" can become layer 3.
    setLayerNames({{3, "Monster"}});
    // The paths cover each direction: wing/tip goes down by name, a dot is the object itself, a
    // leading slash starts at the root, and ^ climbs to the parent. From tip, ^/^ is therefore the
    // bat.
    write("Monsters/Bat.tree.json", R"({
        "layer": "Monster", "position": [1, 2], "rotation": 90, "scale": 2,
        "add": ["Shield", {"Hunter": {"prey": "@wing/tip", "hands": ["@wing", "@.", "@/wing/tip"]}}],
        "kids": [
            {"name": "wing", "active": false, "rect": {"sizeDelta": [30, 40]}, "kids": [
                {"name": "tip", "layer": 5, "add": [{"Shield": {"strength": 9}}, {"Hunter": {"prey": "@^/^"}}]}]}]})");
    auto bat = Assets::get<Hunter>("Monsters/Bat");
    ASSERT_TRUE(bat);
    // From here on the copy can only come from the template in memory.
    std::filesystem::remove_all(folder);

    auto& copy = instantiate(*bat);
    auto& o = copy.object();
    EXPECT_EQ(o.name, "Bat");
    EXPECT_EQ(o.layer, 3);
    // Left out numbers keep their defaults: two coordinates leave z at 0, a single rotation turns
    // about z, and a single scale sets x and y but leaves z at 1.
    EXPECT_EQ(o.transform().position(), Vec3(1, 2, 0));
    EXPECT_EQ(o.transform().rotation(), Vec3(0, 0, 90));
    EXPECT_EQ(o.transform().localScale(), Vec3(2, 2, 1));
    // The path names an object, but the field wants an IHit, so the Shield on tip is taken, with
    // its strength of 9.
    EXPECT_EQ(copy.prey->hit(), 9);
    auto wing = o.find("wing");
    EXPECT_EQ(copy.hands, (std::vector<Ref<SceneObject>>{wing, &o, wing->find("tip")}));
    // Two steps up from tip is the bat, whose Shield was added by name alone and so has the
    // default strength 1.
    EXPECT_EQ(wing->find("tip")->get<Hunter>()->prey->hit(), 1);
    EXPECT_EQ(wing->find("tip")->layer, 5);
    EXPECT_FALSE(wing->isActive());
    EXPECT_EQ(wing->rectTransform().size(), (Vec2{30, 40}));

    // Copies live on without their template.
    std::weak_ptr<Hunter> source = bat;
    bat = nullptr;
    Assets::unloadUnused();
    EXPECT_TRUE(source.expired());
    EXPECT_EQ(copy.prey->hit(), 9);
}

TEST_F(TreeTest, UseInsertsAnotherTreeWithChanges) {
    // The slash in "@/shell" means the root of Egg, also when Egg is inserted elsewhere. That is
    // why each egg below finds its own shell.
    write("Egg.tree.json", R"({"position": [5, 5], "add": [{"Hunter": {"prey": "@/shell"}}, "Player"],
                               "kids": [{"name": "shell", "add": ["Shield"]}]})");
    // Entries next to "use" change the inserted tree, and "set" reaches what is already in it: a
    // component by its type or a child by an @ path, which may have a "set" of its own. A path
    // written here starts from Nest, so the chick's "@/" is the nest and not the egg.
    write("Nest.tree.json", R"({"add": ["Shield"], "kids": [
        {"use": "Egg"},
        {"name": "second", "use": "Egg", "position": [7], "add": ["Shield"],
         "set": {"Player": {"next": "Hatch"}, "@shell": {"active": false, "set": {"Shield": {"strength": 4}}}},
         "kids": [{"name": "chick", "use": "Egg", "set": {"Hunter": {"prey": "@/", "hands": ["@^"]}}}]}]})");
    auto& nest = instantiate(*Assets::get<SceneObject>("Nest"));
    // An inserted tree without a name of its own is called after its file.
    auto first = nest.find("Egg"), second = nest.find("second"), chick = second->find("chick");
    EXPECT_EQ(first->get<Hunter>()->prey, first->find("shell")->get<Shield>());
    EXPECT_EQ(second->get<Hunter>()->prey, second->find("shell")->get<Shield>());
    EXPECT_EQ(chick->get<Hunter>()->prey, nest.get<Shield>());
    EXPECT_EQ(chick->get<Hunter>()->hands.at(0), second);
    EXPECT_EQ(second->get<Player>()->next.id, "Hatch");
    // The change made for second must not reach first, which comes from the same Egg.
    EXPECT_EQ(first->get<Player>()->next.id, "");
    // Only x is given in Nest, so y stays 5 from Egg.
    EXPECT_EQ(second->transform().position(), Vec3(7, 5, 0));
    EXPECT_TRUE(second->get<Shield>());
    EXPECT_EQ(second->get<Hunter>()->prey->hit(), 4);
    EXPECT_FALSE(second->find("shell")->isActive());
    EXPECT_TRUE(first->find("shell")->isActive());
}

// The list of all mistakes is what people see who write these files.
TEST_F(TreeTest, TheCheckerTellsEveryMistake) {
    // This file is correct and must add nothing to the list: Best[b] counts as present although
    // the album has only a file with a label.
    write("Good.tree.json", R"({"add": [{"Player": {"tune": "Songs/Dusk", "next": "Best[b]"}}]})");
    write("Songs/Dusk.tune.json", "{}");
    write("Best@HD.album.json", R"({"tunes": [{"title": "b"}]})");
    write("README.md", "not an asset");
    write("raw/a.txt", "");
    EXPECT_EQ(Assets::check("raw"), std::vector<std::string>());
    std::filesystem::remove_all(folder / "raw");

    write("Bad.tree.json", R"({
        "layer": "Monstre", "colour": 1, "kids": 3, "position": ["a"],
        "add": ["Hunte", 7, {"Hunter": {"prey": "@kid", "hands": ["@no"], "feet": 2}},
                {"Player": {"tune": "Songs/Dawn", "next": "Best[c]"}}]})");
    // The tree contains itself through its child. The checker has to stop there and name the place
    // instead of going round for ever.
    write("Loop.tree.json", R"({"kids": [{"name": "again", "use": "Loop"}]})");
    write("User.tree.json", R"({"use": "Good", "set": {"Shield": {}, "@x": {}}})");
    // The comma after the title is missing, so the parser stumbles over "seconds". With two blanks
    // and nine characters, its closing quote is column 11 of the third line, the place the message
    // gives.
    write("Songs/Odd.tune.json", "{\n  \"title\": \"Odd\"\n  \"seconds\": 3}");
    write("Songs/Odd.mp3", "");
    write("Main.scene.json", R"({"kids": [{"name": "a", "add": [{"Player": {"next": "Gone"}}]}]})");
    Assets::setRoot(folder);
    // The whole list is compared in order, and it is sorted as plain text, with capitals before
    // small letters: "Hunter.prey" before "Hunter:", and "Transform" before "add". A new mistake
    // has to be entered at its sorted place. Files that are correct are covered too, as any extra
    // message would break the match.
    const char* mistakes[] = {
        R"(Bad.tree.json: Bad: Hunter.hands[0]: "@no" leads to no Ref<SceneObject>)",
        R"(Bad.tree.json: Bad: Hunter.prey: "@kid" leads to no Ref<IHit>)",
        R"(Bad.tree.json: Bad: Hunter: no field "feet")",
        R"(Bad.tree.json: Bad: Player.next: there is no asset "Best[c]")",
        R"(Bad.tree.json: Bad: Player.tune: "Songs/Dawn" is no Asset<Tune>)",
        R"(Bad.tree.json: Bad: Transform.position[0]: number expected)",
        R"(Bad.tree.json: Bad: add: "Component" or {"Component": {fields}} expected)",
        R"(Bad.tree.json: Bad: add: there is no component Hunte)",
        R"(Bad.tree.json: Bad: kids: a list expected)",
        R"(Bad.tree.json: Bad: layer: there is no layer "Monstre")",
        R"(Bad.tree.json: Bad: unknown entry "colour")",
        R"(Loop.tree.json: Loop/again: use: "Loop" is part of itself)",
        R"(Main.scene.json: /a: Player.next: there is no asset "Gone")",
        R"(Songs/Odd.mp3: no kind of asset has this ending)",
        R"(Songs/Odd.tune.json:3:11: syntax error while parsing object - unexpected string literal; expected '}')",
        R"(User.tree.json: User: set: "@x" leads nowhere)",
        R"(User.tree.json: User: set: there is no Shield here)",
    };
    EXPECT_THAT(Assets::check(), testing::ElementsAreArray(mistakes));
}

TEST_F(TreeTest, ScenesReplaceOrAddAtTheNextFrame) {
    write("Scenes/Menu.scene.json", R"({"kids": [
        {"name": "door", "add": [{"Hunter": {"prey": "@/wall"}}]}, {"name": "wall", "add": ["Shield"]}]})");
    createObject("service").keptAcrossScenes = true;
    Ref<SceneObject> old = createObject("old");

    LogCapture log;
    // A scene that isn't found must leave everything in place, even with REPLACE: old is still
    // listed after the frame.
    auto missing = Assets::loadScene("Scenes/Nowhere", SceneMode::REPLACE);
    auto menu = Assets::loadScene("Scenes/Menu", SceneMode::ADD);
    EXPECT_FALSE(menu.isDone());
    Runtime::step();
    EXPECT_TRUE(missing.isDone() && !missing.result());
    ASSERT_TRUE(menu.isDone() && menu.result());
    auto names = [] {
        std::string all;
        for (auto* o : Scene::get().roots()) all += o->name + " ";
        return all;
    };
    EXPECT_EQ(names(), "service old door wall ");
    // In a scene, a leading slash starts above the top objects, so door finds its neighbour wall.
    EXPECT_EQ(menu.result()->objects.at(0)->get<Hunter>()->prey->hit(), 1);

    auto again = Assets::loadScene("Scenes/Menu", SceneMode::REPLACE);
    // Replacing waits for the frame as well, so old is still alive between the call and the step.
    EXPECT_TRUE(old);
    Runtime::step();
    // References to destroyed objects turn false, also those in the result of the earlier load.
    EXPECT_FALSE(old || menu.result()->objects.at(0));
    EXPECT_EQ(names(), "service door wall ");
    EXPECT_EQ(log.count(), 0);
}
