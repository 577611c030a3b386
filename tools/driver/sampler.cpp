/*
 * Gives the parts of the kit sample values, then shows them through the driver with a tree read
 * from a file.
 */
#include "driver/sampler.h"

#include "runtime/assets/assets.h"

namespace Tavik {

KitSampler::KitSampler(Driver& driver) {
    asleep.setInteractable(false);
    music.setCurrentValue(true);
    order.setOptions({"By grade", "By level"});
    progress.setFillPercent(0.6f);
    coins.setText("12.4K");
    gems.setText("1,850");
    setProperty("price", "20");
    tabs.setSequence({0, 1, 2, 3});
    tabs.select(0);
    answers.addElement().setButtonByStyle(
        {.text = "Noch einmal versuchen", .iconName = "Atlas/ATLAS_CommonIcon[Common-icon-ads]"});
    for (int i = 0; i < 18; ++i) {
        Item& item = items.addElement();
        // The 18 items run through the six states three times; item 7, for one, is Green again.
        item.setCurrentState(std::array{"Gray", "Green", "Blue", "Purple", "Orange", "Red"}[i % 6]);
        item.icon.setSpriteName("Atlas/ATLAS_GameItemBox[blueprint_gloves]");
    }
    // The path starts from the asset root, so the tools directory must lie beside it at run time.
    driver.show(runtime::AssetFile{{}, {}, Assets::root() / "../tools/driver/Sampler.tree.json"}.text(),
                *this);
}

}
