#pragma once
// What the engine's controllers read. These tables have no file: they are empty until somebody fills them.
#include "data/table/infomanager.h"

namespace ZephGameEngine {

using Tavik::ConfigInfo, Tavik::Info;

struct ZephCurrencyInfo : ConfigInfo<std::string, ZephCurrencyInfo> {
    std::string templateId;

    const std::string& _key() const { return templateId; }
    void fields(FieldList& f) { f("templateId", templateId); }
};

struct ZephEnergyInfo : ConfigInfo<std::string, ZephEnergyInfo> {
    std::string id;
    int regenTime = 0;  // milliseconds until one more has grown
    int maxCap = 0;

    const std::string& _key() const { return id; }
    void fields(FieldList& f) { f("id", id)("regenTime", regenTime)("maxCap", maxCap); }
};

struct ZephDailyLoginRewardDayInfo {
    int day = 0;
    List<std::string> rewards;

    void fields(FieldList& f) { f("day", day)("rewards", rewards); }
};

// A calendar of daily logins.
struct ZephDailyLoginRewardInfo : ConfigInfo<std::string, ZephDailyLoginRewardInfo> {
    std::string calendarId;
    bool looping = false;
    List<ZephDailyLoginRewardDayInfo> dayInfo;
    int index = 0;  // its place among the calendars

    const std::string& _key() const { return calendarId; }
    void fields(FieldList& f) {
        f("calendarId", calendarId)("looping", looping)("dayInfo", dayInfo)("index", index);
    }
};

struct ZephDailyRewardTierInfo {
    int tier = 0;
    List<std::string> costs, rewards;
    ZephEngine::PropertyBlock extraData;

    void fields(FieldList& f) { f("tier", tier)("costs", costs)("rewards", rewards)("extraData", extraData); }
};

// Puts a product into another catalogue for a time.
struct TimedProductInfo : ConfigInfo<std::string, TimedProductInfo> {
    std::string id, catalogId;

    const std::string& _key() const { return id; }
    void fields(FieldList& f) { f("id", id)("catalogId", catalogId); }
};

struct DailyProductCostInfo {
    int index = 0;
    List<std::string> costs, rewards;

    void fields(FieldList& f) { f("index", index)("costs", costs)("rewards", rewards); }
};

}
