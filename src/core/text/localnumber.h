#pragma once
// Numbers as the player's language writes them: 1,250.5% is 1.250,5 % in German.
//
//   price.setText(localNumber(cost));
//   rate.setText(localNumber(formatNumber(share, "P2")));
//
// It is the last step on the way to the screen. toText and formatText write the same in every language, and
// so does all that is read again: saves, tables, requests.
#include "basics/fields.h"
#include "basics/text.h"

namespace Tavik {

struct NumberMarks {
    std::string decimal = ".", group = ",", percent = "%", price = "${0}";
    void fields(runtime::FieldList& f) {
        f("decimal", decimal)("group", group)("percent", percent)("price", price);
    }
};

// Those of the player's language; LanguageManager keeps them so.
NumberMarks& numberMarks();

std::string withLocalMarks(std::string_view number);
std::string localNumber(const auto& number) { return withLocalMarks(runtime::toText(number)); }

}
