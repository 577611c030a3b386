// Panels from their files: loading, showing, popups that answer, and groups.

#include "platform/assets/assetmanager.h"
#include "runtime/canvas/canvas.h"
#include "runtime/input/input.h"
#include "support/testfolder.h"
#include "ui/element/views.h"
#include "ui/panel/animatedpopup.h"
#include "ui/panel/messagepopup.h"
#include "ui/panel/progresspanel.h"
#include "ui/panel/queuepopup.h"
#include "ui/panel/registry.h"
#include "ui/panel/uiroot.h"

using namespace Tavik;
using namespace Tavik::test;
using Registry = UIPanelElementManager;

namespace {

// Notes the state each showing came from, so a test sees both how often the panel was shown and
// which call counted.
struct Page : UIPanelElement {
    std::vector<int> shownFrom;
    void onPanelShown(const Ptr<StateParam>& param, int prevState) override {
        UIPanelElement::onPanelShown(param, prevState);
        shownFrom.push_back(prevState);
    }
};
struct Bar : Page, IBarPanelElement {};
struct Cover : PopupPanelElement {
    PanelType panelType() const override { return PanelType::FullScreen; }
};

struct Question : MessagePopupUIBase<std::string, std::string> {
    Question() { initialize("Question"); }
    using MessagePopupUIBase::enquire;
    void setData(const std::string& text) override {
        setProperty("text", text);
        // The text goes to the second button, the right one. In the view the template is child 0
        // of the row, so the tests tap child 1 for "no" and child 2 for "yes".
        setButton(buttons[1], {.text = "Yes", .color = ConfirmButtonElement::ColorState::gold});
    }
    void onLeftButtonClick(const Sender&) override { hideAndResolve("no"); }
    void onRightButtonClick(const Sender&) override { hideAndResolve("yes"); }
    void onClickClose(const Sender&) override { hideAndResolve("closed"); }
};

template <template <class, class> class Base> struct Moving : Base<int, bool> {
    // The base depends on a template parameter, so its members are found only through this-> or a
    // using declaration.
    Moving() { this->initialize("Page"); }
    using Base<int, bool>::enquire;
    void _setData(const int&) override {}
    void onClickClose(const Sender&) override { this->hideAndResolve(false); }
};

struct Toast : AnimatedQueuePopupPanelElement<std::string, std::string> {
    Toast() : AnimatedQueuePopupPanelElement(std::make_unique<TweenPlayer>()) { initialize("Toast"); }
    using AnimatedQueuePopupPanelElement::enqueue;
    void onSetData(const std::string& text) override { setProperty("text", text); }
    void showPanelTweenEnded() override { hideAndResolve("seen"); }
    void onClickClose(const Sender&) override { hideAndResolve("closed"); }
    // Plays the part of the view: it reports the end of whatever tween the toast asks for at the
    // moment, be it coming or leaving. Without this call a tween does not end while the view is
    // there.
    void endTween() { act(*this, "tweenEndCallback", getProperty<std::string>("playTween")); }
};

// Writes small view files, loads the root from them and acts as the loading screen itself.
// Answers, events and progress are all added to told, so one string shows what happened and in
// which order.
class Panels : public WithViews, public ILoadingScreen {
protected:
    Panels() {
        for (auto name : {"Page", "Bar", "Cover", "Toast", "LocalUI/Wait"})
            write(name, R"({"box": "fill", "Probe": {}})");
        write("Root", R"({"Canvas": {}})");
        // Names a binder that does not exist, for the test of a group that fails.
        write("Broken", R"({"NoSuchBinder": {}})");
        write("Question", R"({"box": "fill", "Probe": {}, "kids": [
            {"name": "blocking", "box": "fill", "ZephNamespaceScope": {}, "Selectable": {}, "ViewButtonBinder": {}},
            {"name": "buttons", "box": [0, 900, 400, 100], "ZephNamespaceScope": {}, "Row": {},
             "ViewListBinder": {"subUITemplate": "@button"}, "kids": [
                {"name": "button", "box": [0, 0, 200, 100], "active": false,
                 "ZephScope": {}, "Selectable": {}, "ViewButtonBinder": {}}]}]})");
        AssetManager::initialize();
        Registry::setLoadingScreen(this);
        EXPECT_TRUE(root.loadRoot("Root").value());
    }

    void write(const std::string& path, const char* tree) { _assets.write(path + ".tree.json", tree); }
    Ref<SceneObject> view(std::string_view name) const { return root.uiRoot->find(name); }
    static std::size_t popups() { return PopupPanelElement::popupUIStack().size(); }
    // Presses in the middle of the object, turned from world units into pixels. The step between
    // press and release puts them into different frames, and the 30 after it give the panel time
    // to react.
    static void tap(const SceneObject& object) {
        auto& box = object.rectTransform();
        Vec2 at = box.toWorld({box.rect().center(), 0}).xy() * runtime::Canvas::pixelsPerUnit();
        runtime::Input::press(at);
        steps(1);
        runtime::Input::release(at);
        steps(30);
    }
    // Notes in `told` how the future ends.
    void note(const std::string& name, const Future<std::string>& answer) {
        // name is copied into the callbacks because the future may end long after note() has
        // returned.
        answer.onSuccess([=, this](const std::string& value) { told += name + ":" + value + " "; });
        answer.onFailure(
            [=, this](const std::exception_ptr& error) { told += name + ":" + messageOf(error) + " "; });
    }
    // Makes a missing file come as "Page" once the returned promise is kept.
    Promise<bool> recoverLater() {
        Promise<bool> retry;
        root.setLoadPanelRecoverFn([=, this](const std::string&, bool active, AssetLoadOption option, auto&) {
            // The lambda and the caller hold copies of one promise, so resolving the returned one
            // starts the loading of "Page". Until then a panel called "Missing" stays in the
            // middle of loading, and a test can hide or answer it there.
            return retry.future().flatmap([=, this](bool) { return root.loadPanel("Page", active, option); });
        });
        return retry;
    }

    void showPanelLocalized(const std::string& key, bool) override { told += key + " "; }
    void updateLoadingBar(float progress) override { told += toText(progress) + " "; }

    UIRoot& root = UIRoot::instance();
    std::string told;

private:
    const TestAssets _assets;
};

TEST_F(Panels, ShowHideAndComeBackWithANewView) {
    Page page;
    EXPECT_FALSE(page.enabled());
    // A panel that has no name yet has no view to load.
    EXPECT_THROW(page.showPanel(), InvalidOperationException);
    root.attachUI("Page", page, false);
    page.setProperty("text", "kept");
    auto onHid = page.panelHidEvent().register_([&] { told += "hid "; });
    page.showPanel({}, 7);
    steps(1);
    Ref<SceneObject> first = view("Page");
    EXPECT_TRUE(first->isActive());
    // The second hidePanel() finds it hidden already, and the event must not be told again.
    for (int i = 0; i < 2; ++i) page.hidePanel();
    EXPECT_FALSE(first->isActive());
    EXPECT_EQ(told, "hid ");

    // Takes the view away but not the panel. The next showPanel() loads a new view, which gets the
    // text set long before, and the count of children shows that the old one is gone.
    root.removeUI("Page");
    EXPECT_FALSE(first);
    page.showPanel({}, 8);
    steps(1);
    EXPECT_EQ(probe(*view("Page")).text, "kept");
    EXPECT_EQ(page.shownFrom, (std::vector{7, 8}));
    EXPECT_EQ(root.uiRoot->childCount(), 1);
}

TEST_F(Panels, OnlyTheLastWishCountsWhileTheViewLoads) {
    auto retry = recoverLater();
    Page shown, hidden;
    // Both are asked twice while the file is missing. Once it comes, shown hears of the second
    // wish alone, with state 2, and hidden of none.
    for (Page* page : {&hidden, &shown}) {
        page->initialize("Missing");
        page->showPanel({}, 1);
        page->showPanel({}, 2);
    }
    hidden.hidePanel();
    retry.resolve(true);
    EXPECT_EQ(shown.shownFrom, std::vector{2});
    EXPECT_TRUE(hidden.shownFrom.empty());
    log.clear();
}

TEST_F(Panels, BuiltInOnesAreBoundAsSoonAsTheyAreLoaded) {
    Page page;
    // Loaded as active, yet switched off until a panel is attached and enabled; otherwise an
    // unbound view would be seen.
    EXPECT_FALSE(root.getPanelFuture("LocalUI/Wait", true).value()->object().activeSelf());
    root.attachUI("LocalUI/Wait", page, true);
    steps(1);
    EXPECT_FALSE(view("Wait")->isActive());
    page.setEnabled(true);
    EXPECT_TRUE(view("Wait")->isActive());
    root.loadLocalPanel("LocalUI/Wait", false);
    EXPECT_TRUE(log.has("Panel Namespace duplicated: LocalUI/Wait, Wait"));
}

TEST_F(Panels, AFullScreenOneStopsTheDrawingBelowIt) {
    Page page;
    Cover cover;
    cover.initialize("Cover");
    MapLog changes(page);
    // Round 0 lets the page listen to a cover that is already shown, round 1 tells it directly.
    // Both must switch the canvas off once and on again when the cover hides.
    for (int round = 0; round < 2; ++round) {
        cover.showPanel();
        round ? page.adjustCanvasForFullScreenPanel(&cover)
              : page.disableCanvasOnPopupShowAndEnableOnHide(cover);
        cover.hidePanel();
        EXPECT_EQ(changes.take(), ".canvas_enable=off .canvas_enable=on");
    }
    // The other way round nothing is written, as a Page does not cover the full screen.
    cover.adjustCanvasForFullScreenPanel(&page);
    EXPECT_FALSE(cover.tryGetProperty<bool>("canvas_enable"));
}

TEST_F(Panels, NestedQuestionsAreAnsweredByTapsTheNewestFirst) {
    Question popup;
    note("A", popup.enquire("A"));
    note("B", popup.enquire("B"));
    steps(2);
    // One view serves both questions: B covers A, and A is written into it again once B has its
    // answer.
    EXPECT_EQ(probe(*view("Question")).text, "B");
    tap(view("Question/buttons")->child(2));
    EXPECT_EQ(probe(*view("Question")).text, "A");
    tap(view("Question/buttons")->child(1));
    EXPECT_FALSE(view("Question")->isActive());
    EXPECT_EQ(popups(), 1u);

    // Who hears an answer may ask again at once.
    popup.enquire("C").onSuccess([&](const std::string&) { note("D", popup.enquire("D")); });
    steps(1);
    for (int i = 0; i < 2; ++i) tap(*view("Question/blocking"));
    EXPECT_EQ(told, "B:yes A:no D:closed ");
}

TEST_F(Panels, AQuestionThatCannotBeWrittenBlocksNoOther) {
    struct Picky : Question {
        void setData(const std::string& text) override {
            if (text == refused) throw Exception("refused");
            Question::setData(text);
        }
        std::string refused = "no";
    } popup;
    // The exception reaches the caller, and the refused question must leave nothing behind,
    // neither before A is shown nor while it is.
    EXPECT_THROW(popup.enquire("no"), Exception);
    note("A", popup.enquire("A"));
    EXPECT_THROW(popup.enquire("no"), Exception);
    note("B", popup.enquire("B"));
    note("C", popup.enquire("C"));
    popup.refused = "B";  // as it comes back
    steps(1);
    // Answering C brings B back, which now refuses to be written. Its future fails with the
    // message and A follows at once. The failure is heard before the answer to C, because the next
    // question is fetched before that answer is passed on.
    tap(view("Question/buttons")->child(2));
    EXPECT_EQ(probe(*view("Question")).text, "A");
    tap(view("Question/buttons")->child(2));
    EXPECT_EQ(told, "B:refused C:yes A:yes ");
    EXPECT_FALSE(popup.enabled());
}

TEST_F(Panels, ClearingThePopupsEndsAlsoWhenOneRefuses) {
    Question polite, stubborn;
    note("A", polite.enquire("A"));
    note("B", polite.enquire("B"));
    note("C", stubborn.enquire("C"));
    // A blocking popup refuses to be closed. Clearing must still come to an end: the stack is
    // emptied, the others fail from the newest to the oldest, and this one stays enabled with its
    // question open.
    stubborn.isBlockingBackEvent = true;
    PopupPanelElement::clearPopupStacks();
    EXPECT_EQ(told, "B:Forced Clean Up A:Forced Clean Up ");
    EXPECT_EQ(popups(), 0u);
    EXPECT_TRUE(stubborn.enabled() && !polite.enabled());
}

TEST_F(Panels, AnimatedOnesStayUntilTheirViewHasLeft) {
    Moving<AnimatorAsyncPopupPanelElement> byStates;
    byStates.enquire(1);
    click(byStates.closeButton);
    EXPECT_EQ(byStates.getProperty<std::string>("animatorState"), "hidePanel");
    // Asked again before the leaving has ended. If the old end callback were still set, it would
    // close the new question.
    byStates.enquire(2);
    EXPECT_FALSE(act(byStates, "animationEndCallback"));  // the old leaving is forgotten
    click(byStates.closeButton);
    EXPECT_TRUE(byStates.enabled());
    act(byStates, "animationEndCallback");
    EXPECT_FALSE(byStates.enabled());

    Moving<AnimatedAsyncPopupPanelElement> byClips;
    auto answer = byClips.enquire(1);
    // The answer is there at the click, but the panel stays for its leaving clip. The end of the
    // clip "showPanel" must not close it; that of "hidePanel" does.
    click(byClips.closeButton);
    act(byClips, "animationEndCallback", std::string("showPanel"));
    EXPECT_TRUE(answer.isSuccess() && byClips.enabled());
    act(byClips, "animationEndCallback", std::string("hidePanel"));
    EXPECT_FALSE(byClips.enabled());
    EXPECT_EQ(popups(), 0u);
}

TEST_F(Panels, WhatIsAnsweredWhileItsViewLoadsDoesNotComeUpAfterwards) {
    auto retry = recoverLater();
    Moving<AnimatorAsyncPopupPanelElement> byStates;
    Moving<AnimatedAsyncPopupPanelElement> byClips;
    struct : AnimatedPopupPanelElement {
    } plain;
    // initialize() replaces the name "Page" from the constructor of Moving, so that all three wait
    // for the missing file.
    for (UIPanelElement* popup : std::initializer_list<UIPanelElement*>{&byStates, &byClips, &plain})
        popup->initialize("Missing");
    byStates.enquire(1);
    byClips.enquire(1);
    plain.showPanel();
    click(byStates.closeButton);
    click(byClips.closeButton);
    plain.hidePanel();
    // The views arrive now, after the answers. None may be shown, and none may be left on the
    // stack, where it would cover later popups.
    retry.resolve(true);
    steps(1);
    EXPECT_FALSE(byStates.enabled() || byClips.enabled() || plain.enabled());
    EXPECT_EQ(popups(), 0u);
    log.clear();
}

TEST_F(Panels, ToastsWaitInLineAndEachHasItsTime) {
    Toast toast;
    for (std::string name : {"A", "B", "C"}) note(name, toast.enqueue(name));
    toast.endTween();
    // After its coming tween a toast stays for 30 steps: after 29 A is still there and has no
    // answer.
    steps(29);
    EXPECT_EQ(probe(*view("Toast")).text + told, "A");
    steps(1);
    toast.endTween();
    steps(20);
    click(toast.closeButton);  // the rest of its time must not end the next one
    // B was closed after 20 steps. With these 20 more its own time would be over, so C would be
    // hit if that time still ran.
    steps(20);
    EXPECT_EQ(probe(*view("Toast")).text, "C");
    toast.endTween();
    steps(30);
    EXPECT_EQ(told, "A:seen B:closed C:seen ");
    // C has its answer but is still leaving; the end of that tween hides the view, and with no
    // toast waiting it stays hidden.
    EXPECT_TRUE(toast.enabled());
    toast.endTween();
    EXPECT_FALSE(view("Toast")->isActive());
    EXPECT_EQ(popups(), 0u);
}

TEST_F(Panels, AToastThatIsForcedAwayWhileItComesBlocksNoOther) {
    Toast toast;
    for (std::string name : {"A", "B"}) note(name, toast.enqueue(name));
    // A is still coming when it is failed from outside. B must then take its turn and stay for its
    // full time as usual.
    PopupPanelElement::clearPopupStacks();
    toast.endTween();
    toast.endTween();
    steps(30);
    EXPECT_EQ(told, "A:Forced Clean Up B:seen ");
}

TEST_F(Panels, AToastWhoseViewIsTakenAwayBlocksNoOther) {
    Toast toast;
    for (std::string name : {"A", "B"}) note(name, toast.enqueue(name));
    root.removeUI("Toast");
    // No tween end is reported here. A has lost its view and must not wait for one, so it ends as
    // seen by itself. B then gets a new view and stays in its coming tween.
    steps(4 * 60);
    EXPECT_EQ(told, "A:seen ");
    ASSERT_TRUE(view("Toast"));
    EXPECT_EQ(probe(*view("Toast")).text, "B");
}

TEST_F(Panels, AGroupLosesItsViewsAndKeepsItsLogic) {
    Registry::register_<Page>("MainBase", "Page");
    Registry::register_<Bar>("MainBase", "Bar");
    Registry::register_<Cover>("MainBase", "Cover");
    Registry::getOrAddUIPanelElement<Toast>("MainBase");
    // A class has one name within a group; a second name for Page is refused.
    EXPECT_THROW(Registry::register_<Page>("MainBase", "Bar"), ArgumentException);
    EXPECT_FALSE(Registry::preloadUIPanelElementByGroup("Unknown"));
    auto& bar = Registry::getBar<Bar>();
    // Each group has its own panel of a class, so the bar of "Dungeon" is another one.
    EXPECT_NE(&bar, &Registry::getOrAddUIPanelElement<Bar>("Dungeon"));
    bar.setProperty("text", "gold");

    const StateID home(4);
    // The second round starts from a group whose views were all removed. The panels are the same,
    // so the text "gold", set once before the loop, must show again in a new view.
    for (int round = 0; round < 2; ++round) {
        told.clear();
        auto loaded = Registry::preloadUIPanelElementByGroup("MainBase");
        steps(2);
        for (auto& panel : loaded.value()) panel.bind();
        // Showing a bar that is shown already changes nothing: two rounds with two calls each
        // leave two entries in shownFrom.
        for (int i = 0; i < 2; ++i) Registry::showBarPanel<Bar>({}, home);
        steps(1);
        EXPECT_EQ(probe(*view("Bar")).text, "gold");
        EXPECT_FALSE(view("Page")->isActive());
        Registry::showPopupPanel<Cover>("MainBase", home).hidePanel();

        Registry::hideBarPanel<Bar>();
        auto removed = Registry::removeUIPanelElementByGroup("MainBase");
        steps(2);
        EXPECT_TRUE(removed.isSuccess());
        EXPECT_EQ(root.uiRoot->childCount(), 0);
        // Four panels are loaded, so the progress goes up in quarters.
        EXPECT_EQ(told, "Loading_UILoad_UI 0.25 0.5 0.75 1 0.5 ");
    }
    EXPECT_EQ(bar.shownFrom, (std::vector{4, 4}));
}

TEST_F(Panels, AGroupWithABrokenFileFails) {
    Registry::register_<Page>("Common", "Broken");
    auto loaded = Registry::preloadUIPanelElementByGroup("Common");
    // The future fails with the name of the panel. The block on the loading screen must be lifted
    // on this way out too, or later loads would show none.
    EXPECT_EQ(messageOf(loaded.exception()), "The panel Broken cannot be loaded.");
    EXPECT_FALSE(AssetManager::assetLoader().blockShowLoadingUi);
    EXPECT_TRUE(log.has("NoSuchBinder"));
    log.clear();
}

TEST_F(Panels, ALoadingOneFollowsOnlyTheNewestFuture) {
    struct Spinner : WaitingPanel {
        std::vector<float> shown;
        int count = 0;
        void showProgress(float progress) override { shown.push_back(progress); }
        void showPanel(bool) override { ++count; }
        void hidePanel() override { --count; }
    } spinner;
    // The functions give the progress of each promise while it is open.
    Promise<int> older([] { return 0.25f; }), newer([] { return 0.5f; });
    for (auto& promise : {older, newer}) {
        spinner.monitorProgress(promise.future());
        spinner.showWhileWaiting(promise.future());
    }
    steps(1);
    newer.resolve(1);
    spinner.showWhileWaiting(newer.future());
    steps(3);
    // Each monitorProgress() shows its value at once. The step after that adds 0.5 alone, since
    // the older future is no longer followed, and after the newer one has ended nothing more
    // comes.
    EXPECT_EQ(spinner.shown, (std::vector{0.25f, 0.5f, 0.5f}));
    // Two waits were begun and the newer has ended. Waiting for a future that has already ended
    // leaves nothing open, so the count stands at 1 for the older one.
    EXPECT_EQ(spinner.count, 1);
}

}
