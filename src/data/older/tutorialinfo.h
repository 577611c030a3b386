#pragma once
// The steps of tutorials and what they give.
#include "data/table/infomanager.h"

namespace ZephGameEngine {

using Tavik::ConfigInfo;

// A tutorial and one of its steps. The text form, "main_step1", reads back only where neither contains a "_".
struct TutorialInfoKey {
    std::string type, id;

    bool operator==(const TutorialInfoKey&) const = default;
    std::size_t hash() const;
    std::string toText() const;
    static std::optional<TutorialInfoKey> fromText(std::string_view text);
};

struct TutorialInfo : ConfigInfo<TutorialInfoKey, TutorialInfo> {
    static constexpr std::string_view DATA_PREFIX = "TutorialInfo";
    std::string type, id;
    List<std::string> rewards;
    bool isRestore = false, isSkippable = false;

    TutorialInfoKey _key() const { return {type, id}; }
    void fields(FieldList& f) {
        f("type", type)("id", id)("rewards", rewards)("isRestore", isRestore)("isSkippable", isSkippable);
    }
};

}
