#pragma once
// A language that the player can choose.
#include <string>

#include "basics/fields.h"
#include "basics/names.h"
#include "core/text/localnumber.h"
#include "runtime/device/device.h"
#include "runtime/names.h"

namespace ZephEngineBridge {

struct ZephLanguage {
    std::string key;            // "English"
    std::string suffix;         // "_en", the end of the name of its texts
    std::string localizedName;  // as the player reads it
    SystemLanguage equivalent = SystemLanguage::Unknown;
    Tavik::NumberMarks numbers = {};

    // What its texts are called in the tables: "value_en". Stays as it was at the first call.
    const std::string& valueKey() const {
        if (_valueKey.empty()) _valueKey = "value" + suffix;
        return _valueKey;
    }
    std::string toText() const { return localizedName; }
    void fields(FieldList& f) {
        f("key", key)("suffix", suffix)("localizedName", localizedName)("equivalent", equivalent);
        f("numbers", numbers);
    }

    // The language that every list of languages begins with when it would be empty.
    static ZephLanguage english() { return {"English", "_en", "English", SystemLanguage::English}; }

    mutable std::string _valueKey = {};
};

}
