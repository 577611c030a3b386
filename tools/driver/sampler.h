#pragma once
// The parts of the kit side by side, each with an element behind it: to work them in a test, and to look at
// them after a change.
#include "driver/driver.h"
#include "ui/choice/tabs.h"
#include "ui/panel/messagepopup.h"

namespace Tavik {

struct KitSampler : UIElement {
    explicit KitSampler(Driver& driver);  // shows it as the panel "View"

    struct Item : StateControlElement<std::string> {
        SpriteElement icon{*this, "icon"};
    };
    ButtonElement gold{*this, "gold"}, asleep{*this, "asleep"};
    ToggleElement music{*this, "music"}, sounds{*this, "sounds"};
    SliderElement volume{*this, "volume"};
    DropdownElement order{*this, "order"};
    ValueInputElement name{*this, "name"};
    SimpleBar progress{*this, "progress"};
    TextElement coins{*this, "coins"}, gems{*this, "gems"};
    TabsGroupElement<int> tabs{*this, "tabs"};
    StaticUISequence<ConfirmButtonElement> answers{*this, "answers"};
    StaticUISequence<Item> items{*this, "items"};
};

}
