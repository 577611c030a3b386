/*
 * Checks the card and icon lists on their own, with hand-made records instead of a player's
 * roster. The fixture takes the game just as far as the title screen, where the tables that turn
 * card ids into names are loaded. Tests of plain rules, which only sort or judge records, do
 * without the fixture. The others fill the same list several times, since the cards are used again
 * and must not keep anything from the filling before.
 */
#include <gmock/gmock.h>

#include "core/time/routineexecutor.h"
#include "players/game.h"
#include "screens/lists/characterlistinteractor.h"
#include "screens/lists/itemlist.h"

namespace Tavik {

using testing::ElementsAre;
using Rules = CharacterListViewInteractor;

struct Lists : testing::Test {
    static constexpr auto WREN = "character_22", EMBER = "character_24", TOBIN = "character_1";
    Game game;
    Lists() {  // the tables are there with the title
        // Must be set before the launch. It holds the game at the title screen, so that no page of
        // the main menu gets in the way.
        game.settings.clickToStart = true;
        game.launch();
        game.waitUntilShown("TitleScreenUI");
    }

    // The characters differ only in their keys, which run from 0 to count - 1. A test that needs
    // different names changes the card ids afterwards.
    static List<CharacterRecord> roster(int count, const char* cardId = WREN) {
        List<CharacterRecord> characters;
        for (int i = 0; i < count; ++i) characters.emplace_back(toText(i), cardId, 0, 1, 10);
        return characters;
    }
    // A card's index is its character's place in the roster that was handed in, so this list shows
    // how sorting has moved the cards.
    static std::vector<int> indices(const CharacterListElement& list) {
        std::vector<int> all;
        for (auto& card : list) all.push_back(card->index);
        return all;
    }
};

TEST_F(Lists, CardsAreSortedByKeyThenByNameAndUsedAgain) {
    CharacterListElement list;
    auto characters = roster(5);
    characters[2].cardId = EMBER;
    characters[3].cardId = TOBIN;
    EXPECT_TRUE(list.setCharacterListAsync(characters).value());
    list.setSortedOrder([](CharacterListCardUI& card) { return card.index == 4 ? 0 : 1; });
    // Index 4 alone has key 0 and comes first. The rest share key 1 and go by name: Ember (2),
    // Tobin (3), then the two Wrens, 0 and 1, in the order they came in.
    EXPECT_THAT(indices(list), ElementsAre(4, 2, 3, 0, 1));

    // Team members are named by roster index, not by place: index 3 is the card that now stands at
    // place 2.
    list.setInTeamCharIndices({3});
    list.setCardState([](auto&) { return "kick"; });
    EXPECT_EQ(list[2]->state(), "kick");
    EXPECT_FALSE(list[0]->isEquipping());

    characters = roster(3);
    characters[1].cardId = "nobody";
    // Announced before the filling, because the unknown card id is logged during it. The card
    // keeps its place in the list but gets the index -1.
    game.log.expect("Key not found");
    list.setCharacterListAsync(characters);
    // Here -1 means that nothing is selected. It must not be taken for the nameless card, whose
    // index is -1 too.
    list.setSelectedIndex(-1);
    EXPECT_THAT(indices(list), ElementsAre(0, -1, 2));
    EXPECT_FALSE(list[1]->selectedMark.enabled());
    list.setCharacterListAsync(std::nullopt);
    EXPECT_EQ(list.Count(), 0);
}

TEST_F(Lists, AGreatRosterComesOverFramesAndLeavesNoCardThatNamesSomebodyElse) {
    CharacterListElement list;
    // 500 cards are filled within the call itself; a longer roster is spread over frames.
    EXPECT_TRUE(list.setCharacterListAsync(roster(500)).isCompleted());
    auto filled = list.setCharacterListAsync(roster(1100), true);
    // While one filling is under way, another is turned down at once with false and doesn't
    // disturb the first.
    EXPECT_FALSE(list.setCharacterListAsync(roster(3)).value());
    game.step(2);
    EXPECT_EQ(list.Count(), 1000);
    EXPECT_TRUE(game.isShown("MiniLoadingUI"));
    game.step();
    EXPECT_TRUE(filled.isSuccess());

    // This order belongs to the roster shown now. The next one must come in its own order, or the
    // check of index against position below would fail.
    list.setSortedOrder([](CharacterListCardUI& card) { return -card.index; });
    list.setCharacterListAsync(roster(600));
    game.step(2);
    ASSERT_EQ(list.Count(), 1100);
    for (int position = 0; auto& card : list) {
        ASSERT_EQ(card->index, position);
        // All 1100 cards are kept, but only the first 600 are shown. The position moves on in this
        // last check, after the one above has used it.
        ASSERT_EQ(card->enabled(), position++ < 600);
    }
}

TEST_F(Lists, AnotherCardOfAMemberCanOnlyTakeHisPlace) {
    auto wren = roster(1);
    // A team lists its members by place, with an empty string for a free one. openPositions holds
    // those of the places 0 to 3 that must accept the card.
    struct Case {
        Rules::PersonIds team;
        std::vector<int> openPositions;
    };
    // Without Wren in the team, her card may go to all four places. Once she is at place 0 or 2,
    // another card of hers may only go there, and with her at place 3 no place is open.
    for (auto& [team, open] : std::vector<Case>{{{"ember"}, {0, 1, 2, 3}},
                                                {{"wren", "ember"}, {0}},
                                                {{"ember", "", "wren"}, {2}},
                                                {{"ember", "", "", "wren"}, {}}})
        for (int position = 0; position < 4; ++position)
            EXPECT_EQ(Rules::checkIfCanBeSelected(wren, team, position, 0),
                      std::ranges::count(open, position) > 0);

    // The roster has one card, so index 1 lies just past its end: this is logged and answered with
    // false.
    game.log.expect("index out of range | 1 / 1");
    EXPECT_FALSE(Rules::checkIfCanBeSelected(wren, {}, 0, 1));
}

TEST(ListRules, AMembersCardSaysWhatATapWouldDo) {
    constexpr int LEADER = 7, SUPPORT = 8;
    // Gives the leader's state and then the support's for one chosen position. A cardThere of -1
    // means that the position is free, and a position of -1 that none is chosen.
    auto states = [](int position, int cardThere, bool isEditMode = true) {
        return Rules::cardStateSelect(LEADER, position, cardThere, LEADER, isEditMode) + " " +
               Rules::cardStateSelect(SUPPORT, position, cardThere, LEADER, isEditMode);
    };
    EXPECT_EQ(states(1, SUPPORT, false), "in in");
    EXPECT_EQ(states(-1, -1), "main in");
    EXPECT_EQ(states(0, LEADER), "main swap");
    // The support's own card offers to remove him from his place, while the leader's would change
    // places with him.
    EXPECT_EQ(states(1, SUPPORT), "swap kick");
    EXPECT_EQ(states(2, -1), "main swap");
}

TEST(ListRules, GearIsSortedByTheChosenKeyAndThenByAllOthers) {
    List<GearRecord> gears{{"a", "Chip1", 5, 10, 0, 1},
                           {"b", "Chip1", 5, 20, 0, 1},
                           {"c", "Core1", 5, 10, 0, 1},
                           {"d", "Chip1", 5, 10, 0, 9},
                           {"e", "Chip1", 2, 10, 0, 1}};
    auto keys = [](const List<GearRecord>& sorted) {
        return joinText(ListExtension::map(sorted, [](auto& gear) { return gear.key; }), "");
    };
    using Gears = NewGearListElement;
    using enum Gears::GearRecordSortingType;
    // Level 2 puts e first. The others are all level 5, so grade 20 brings b next, then the type
    // puts c before the chips, and the later time puts d before a.
    EXPECT_EQ(keys(Gears::sortGearRecord(gears, level_asc)), "ebcda");
    EXPECT_EQ(keys(Gears::sortGearRecord(gears, getTime)), "dbcae");
    // What fails the condition goes to the front: a comes first, although b has the best grade.
    EXPECT_EQ(keys(Gears::sortGearRecord(gears, grade, [](auto& gear) { return gear.key != "a"; })), "abcde");
    // This way of sorting looks at one key only and leaves ties as they were: a, c, d and e share
    // grade 10 and keep their order, with b at grade 20 last. Sorting that result by gearId then
    // moves only c to the front.
    auto byGrade = Gears::sortGearTypeSortingType(gears, grade_asc);
    EXPECT_EQ(keys(byGrade.sorted()), "acdeb");
    EXPECT_EQ(keys(Gears::sortGearTypeSortingType(byGrade, gearId).sorted()), "cadeb");
}

TEST_F(Lists, GearIconsComeFortyAFrameAndItemIconsAreUsedAgain) {
    List<GearRecord> gears;
    for (int i = 0; i < 41; ++i) gears.push_back({toText(i), "Chip1", 1, 10});
    NewGearListElement list;
    RoutineExecutor::instance()->execute(list.setGearRecordList(gears));
    EXPECT_EQ(list.Count(), 40);
    game.step();
    EXPECT_EQ(list.Count(), 41);
    // The card is found by the key of the old record, so piece 7 gets level 9 without the list
    // being built again. With an unknown key nothing changes and the callback isn't called.
    list.updateGearRecord({0, gears[7], {"7", "Chip1", 9, 10}});
    EXPECT_EQ(gearRecordOf(*list[7])->level, 9);
    list.updateGearRecord({0, {"unknown", "Chip1"}, gears[0]}, [](auto&) { ADD_FAILURE(); });

    RoutineExecutor::instance()->execute(list.setGearRecordList(gears));
    // With the same keys in the same order, the icons stay and only take the new records, so all
    // 41 are there at once and piece 7 is back at level 1.
    EXPECT_EQ(list.Count(), 41) << "the same gear";
    EXPECT_EQ(gearRecordOf(*list[7])->level, 1);
    std::swap(gears[0], gears[1]);
    RoutineExecutor::instance()->execute(list.setGearRecordList(gears));
    // Swapping two pieces makes it a different list, which is built from the start: 40 icons now
    // and the last one a frame later.
    EXPECT_EQ(list.Count(), 40);

    ItemListElement items;
    items.setItemList({{"blueprint_chip", 2}, {"blueprint_core", 3}});
    items.setItemList({{"blueprint_core", 3}});
    items.updateItem({0, {"blueprint_core", 3}, {"blueprint_core", 8}});
    EXPECT_EQ(items[0]->contentInfo.quantity, 8);
    // The icon that is no longer needed is kept and switched off, ready for a longer list.
    EXPECT_FALSE(items[1]->enabled());
}

}
