#pragma once
// Offers something for an advert, and tells how many are left today: "Free (2/3)".
#include "core/text/localizationkey.h"
#include "ui/element/controls.h"
#include "ui/element/displays.h"

namespace Tavik {

struct AdButtonElement : ButtonElement {
    using ButtonElement::ButtonElement;

    void setAdInfo(int curEnergy, int max) {
        infoObj.setText(
            formatText("{0} ({1}/{2})", LocalizationKey{"freePrice"}.localized(), curEnergy, max));
    }

    TextElement infoObj{*this, "infoObj"};
};

}
