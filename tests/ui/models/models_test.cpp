/*
 * Checks how the studio shares its three slots for animated models, and how the binders on screens
 * and in the world use them. Models builds the studio and allows rendering. After holdLoads() a
 * load stays open until the test resolves or rejects it, which lets a test change its mind in
 * between. Slots count their users, so a user that goes must give its slot back, and a model that
 * arrives for a request already given up must be destroyed.
 */
#include <deque>

#include "runtime/draw/output/screen.h"
#include "ui/graphics/looks.h"
#include "ui/models/modelbinders.h"
#include "ui/models/studio.h"

namespace Tavik::test {

using Model = Ref<AnimatedModelController>;

struct Models : Looks {
    Models() {
        AnimatedModelStudio::setStudioAssetPath("LocalUI/ModelStudio");
        AnimatedModelStudio::createStudio(AssetLoadOption::None);
        driver.step(2);
        studio = AnimatedModelStudio::instance();
        studio->setAllowRender(true);
    }

    // From now on models come only when the test delivers them.
    void holdLoads() {
        // Loads are numbered in the order they are asked for. A deque keeps the earlier promises
        // in place while new ones are added.
        AnimatedModelRenderProperty::sLoadModelFunc = [this](auto&) { return loads.emplace_back().future(); };
    }
    // Returns a reference that may be empty already: resolving the promise can make the receiver
    // destroy the model at once.
    Model deliver(int load) {
        auto model = loadAnimatedModel("Figures/Wren");
        driver.waitFor([&] { return model.isCompleted(); });
        loads[load].resolve(model.value());
        return model.value();
    }

    // The index of the slot, or why there is none.
    std::string ask(const std::string& id) {
        auto answer = studio->setModel("Figures/Wren", id);
        return answer.hasException() ? answer.toText() : toText(answer.value().index);
    }
    static int litPixels() {
        auto picture = Screen::picture();
        // An empty screen has this value in each pixel, so the count is 0 when nothing is drawn.
        return int(picture.data.size() - std::ranges::count(picture.data, 0xFF000000));
    }

    Ref<AnimatedModelStudio> studio;
    std::deque<Promise<Model>> loads;
};

TEST_F(Models, SlotsAreSharedByIdAndKeptUntilTheirRoomIsNeeded) {
    EXPECT_EQ(ask("a"), "0");
    EXPECT_EQ(ask(""), "1");
    EXPECT_EQ(ask("c"), "2");
    EXPECT_EQ(
        ask("d"),
        "No available animated model index for setting Figures/Wren, rendered models: a, Figures/Wren, c");
    driver.step(2);
    Model model = studio->renderProperties[2].currentModelCtrl;
    // Slots with the same path still have a model each.
    EXPECT_NE(model, studio->renderProperties[0].currentModelCtrl);

    studio->clearModel(2);
    // A slot without users keeps its model for the same id. Asked for twice it has two users, so
    // after one clearModel() "d" is refused. After the second "d" takes the slot, and that is when
    // the old model goes.
    EXPECT_EQ(ask("c"), "2");
    EXPECT_EQ(ask("c"), "2");
    studio->clearModel(2);
    EXPECT_NE(ask("d"), "2");
    EXPECT_TRUE(model);
    studio->clearModel(2);
    EXPECT_EQ(ask("d"), "2");
    EXPECT_FALSE(model);

    studio->setAllowRender(false);
    EXPECT_EQ(ask("a"), "Rendering animated model is not allowed.");
}

TEST_F(Models, ALateModelIsDestroyedAndAFailedLoadFreesItsSlot) {
    holdLoads();
    ask("a");
    studio->clearModel(0);
    // Slot 0 is free again although its first load is still open. That load then delivers for
    // nobody, and the loading camera stays on for the second until it fails.
    EXPECT_EQ(ask("b"), "0");
    EXPECT_FALSE(deliver(0));
    EXPECT_TRUE(studio->loadingCamera->object().isActive());
    loads[1].reject("torn");
    EXPECT_FALSE(studio->loadingCamera->object().isActive());
    EXPECT_EQ(ask("c"), "0");
}

TEST_F(Models, AScreenShowsASignOfLoadingAndThenTheFigure) {
    holdLoads();
    set("animatedModel", "Figures/Wren");
    driver.show(R"({"box": [0, 0, 320, 320], "ZephScope": {}, "RawImage": {},
                    "ViewAnimatedModelTextureBinder": {"canSetTrigger": true}})",
                element);
    set("animatedModel", "Figures/Wren");
    set("animatorTrigger", "wave");
    // Setting the same path again starts no second load. The trigger was set before there was a
    // model and has to reach it on arrival.
    ASSERT_EQ(loads.size(), 1u);
    int sign = litPixels();
    EXPECT_GT(sign, 5000);

    Model model = deliver(0);
    EXPECT_EQ(model->animator->getFloat("wave"), 1);
    driver.step();
    EXPECT_GT(litPixels(), 5000);
    EXPECT_NE(litPixels(), sign);

    element.setEnabled(false);
    EXPECT_FALSE(model->object().isActive());
    element.setEnabled(true);
    EXPECT_TRUE(model->object().isActive());
    set("animatedModel", "");
    EXPECT_EQ(litPixels(), 0);
    EXPECT_EQ(studio->renderProperties[0].refCount, 0);
}

TEST_F(Models, ViewsShareASlotOnOneChannelAndAMissingModelLeavesThemEmpty) {
    driver.log.expect("Unable to load animated model: Figures/Nobody");
    set("animatedModel", "Figures/Nobody");
    auto view = [](int channel) {
        return R"({"box": "fill", "RawImage": {}, "ViewStaticAnimatedModelTexture": {"modelPath": "Figures/Wren",
                   "modelRenderChannel": )" +
               toText(channel) + "}}";
    };
    SceneObject& all = show(R"("RawImage": {}, "ViewAnimatedModelTextureBinder": {}, "kids": [)" + view(1) +
                            "," + view(1) + "," + view(2) + "]");
    driver.step(2);
    auto texture = [&](int child) { return all.child(child).get<runtime::RawImage>()->texture; };
    // Two views on channel 1 share a texture, the one on channel 2 has its own.
    EXPECT_TRUE(texture(0) && texture(0) == texture(1) && texture(2) && texture(2) != texture(0));
    EXPECT_FALSE(all.get<runtime::RawImage>()->texture);
    runtime::destroy(all);
    for (auto& slot : studio->renderProperties) EXPECT_EQ(slot.refCount, 0);
}

TEST_F(Models, InTheWorldAModelIsTheBindersChildUnlessItComesTooLate) {
    holdLoads();
    set("animatedModel", "Figures/Wren");
    SceneObject& view = show(R"("AnimatedModelBinder": {})");
    // Switching off gives up load 0 and switching on asks again, so the first model to arrive is
    // unwanted and the second becomes the child.
    element.setEnabled(false);
    Model late = deliver(0);
    element.setEnabled(true);
    Model model = deliver(1);
    driver.step(2);
    EXPECT_FALSE(late);
    EXPECT_EQ(model->object().parent(), &view);
    set("clearAnimatedModel", 1);
    driver.step(2);
    EXPECT_FALSE(model);
}

}
