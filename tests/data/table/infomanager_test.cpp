/*
 * Checks how rows are found by key and how a record can bring its own manager. CharmInfo has a
 * nested Manager, which manager() returns and which builds a second index once the rows are in;
 * PlainInfo has none and gets the general one. Managers outlive a test, so a test that counts rows
 * loads through loadTable or resets first.
 */
#include "data/table/infomanager.h"

#include <gtest/gtest.h>

#include "data/table/loadtable.h"
#include "data/table/nullablestring.h"
#include "data/table/skilllevelpair.h"

namespace Tavik {

namespace {

// A table as its author writes it: the record, and a manager that finds rows by another member.
enum class Slot : std::uint8_t { Hand, Foot };
constexpr auto namesOf(Slot) {
    return runtime::nameTable<Slot>({{"Hand", Slot::Hand}, {"Foot", Slot::Foot}});
}

struct CharmInfo : ConfigInfo<std::string, CharmInfo> {
    static constexpr std::string_view DATA_PREFIX = "CharmInfo";
    class Manager;

    NullableString charmId;
    Slot slot = Slot::Hand;
    std::int32_t power = 0;
    List<SkillLevelPair> skills;

    const NullableString& _key() const { return charmId; }
    void fields(FieldList& f) { f("charmId", charmId)("slot", slot)("power", power)("skills", skills); }
};

class CharmInfo::Manager : public ConfigInfoManager<std::string, CharmInfo> {
public:
    // All charms of a slot, in the order of the table.
    List<Info<CharmInfo>> ofSlot(Slot slot) const {
        auto* found = _bySlot.find(slot);
        return found ? *found : List<Info<CharmInfo>>();
    }

protected:
    // Walks the rows in table order, and push_back keeps that order for ofSlot. A reset builds a
    // new manager, so the index is empty when loadTable fills it.
    void onLoadComplete() override {
        for (auto& charm : values()) _bySlot.obtain(charm->slot).push_back(charm);
    }

private:
    OrderedMap<Slot, List<Info<CharmInfo>>> _bySlot;
};

struct PlainInfo : ConfigInfo<int, PlainInfo> {
    static constexpr std::string_view DATA_PREFIX = "PlainInfo";
    int id = 0;
    int _key() const { return id; }
    void fields(FieldList& f) { f("id", id); }
};

}

TEST(InfoManager, FindsRowsByKeyAndByWhatItsManagerAdds) {
    // "heat;3" gives level 3, and "light" without a number gives 1. The moon names no slot and
    // stays at Hand, so the Foot list holds sun and then dusk.
    loadTable<CharmInfo>(R"([
        {"charmId": "sun", "slot": "Foot", "skills": ["heat;3", "light"]},
        {"charmId": "moon", "power": 4},
        {"charmId": "dusk", "slot": "Foot"}])");
    auto& charms = CharmInfo::manager();
    EXPECT_EQ(charms.count(), 3);
    EXPECT_EQ(charms.get("moon")->power, 4);
    EXPECT_EQ(charms.get("sun")->skills[0].level, 3);
    EXPECT_EQ(charms.get("sun")->skills[1].level, 1);
    ASSERT_EQ(charms.ofSlot(Slot::Foot).size(), 2u);
    EXPECT_EQ(charms.ofSlot(Slot::Foot)[1]->key(), "dusk");
    EXPECT_EQ(&charms, (&ConfigInfo<std::string, CharmInfo>::manager()));
}

TEST(InfoManager, WhatIsMissingIsLoggedAndThrowsWhenUsed) {
    resetTable<CharmInfo>();
    runtime::LogCapture log;
    EXPECT_EQ(CharmInfo::manager().count(), 0);
    EXPECT_FALSE(CharmInfo::manager().containsKey("sun"));
    EXPECT_EQ(log.count(), 0);
    // count and containsKey stay silent, while get logs the missing key and returns an empty Info.
    // The throw comes only with the dereference.
    EXPECT_FALSE(CharmInfo::manager().get("sun"));
    EXPECT_TRUE(log.has("Key not found in Manager: sun"));
    EXPECT_THROW(*PlainInfo::manager().get(7), NullReferenceException);
    EXPECT_TRUE(log.has("Key not found in ConfigInfoManager`2: 7"));
}

TEST(InfoManager, KeepsTheFirstRows) {
    runtime::LogCapture log;
    loadTable<PlainInfo>(R"([{"id": 1}])");
    // loadTable resets before it loads, so only this second call finds rows in place; it is logged
    // and its list dropped.
    PlainInfo::manager().setInfos({});
    EXPECT_EQ(PlainInfo::manager().count(), 1);
    EXPECT_EQ(log.count("Infos already set: ConfigInfoManager`2"), 1);
}

}
