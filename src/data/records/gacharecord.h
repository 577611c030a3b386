#pragma once
// How often a gacha banner was drawn from, and how often since each of its guarantees last started anew.
#include "basics/fields.h"
#include "core/names.h"

namespace Tavik {

struct GachaRecord {
    std::string gachaId;
    std::int32_t totalDrawCount = 0;
    // Side by side: the guarantees that have started anew, by their place in the banner, and their draws
    // since.
    List<std::int32_t> guaranteeRecordKeys, guaranteeRecordValues;

    GachaRecord() = default;
    explicit GachaRecord(std::string id) : gachaId(std::move(id)) {}

    // Counts one draw.
    void addCount() {
        ++totalDrawCount;
        for (auto& count : guaranteeRecordValues) ++count;
    }
    // The draws that the guarantee has seen: all of them when it never started anew.
    int getGuaranteeRecord(int guaranteeIndex) const {
        int i = ListExtension::indexOf(guaranteeRecordKeys, guaranteeIndex);
        return i < 0 ? totalDrawCount : guaranteeRecordValues[i];
    }
    void resetRecord(int guaranteeIndex) {
        int i = ListExtension::indexOf(guaranteeRecordKeys, guaranteeIndex);
        if (i >= 0) {
            guaranteeRecordValues[i] = 0;
        } else {
            guaranteeRecordKeys.push_back(guaranteeIndex);
            guaranteeRecordValues.push_back(0);
        }
    }

    // The banner alone tells records apart.
    bool operator==(const GachaRecord& o) const { return gachaId == o.gachaId; }
    bool operator==(std::string_view otherId) const { return gachaId == otherId; }
    std::size_t hash() const { return gachaId.empty() ? 0 : std::hash<std::string>()(gachaId); }
    void fields(FieldList& f) {
        f("gachaId", gachaId)("totalDrawCount", totalDrawCount);
        f("guaranteeRecordKeys", guaranteeRecordKeys)("guaranteeRecordValues", guaranteeRecordValues);
    }
};

}
