// The panels of the start, which are there before the tables are.
#include "client/errors/errorconfirmationui.h"
#include "client/updates/appupdateconfirmationui.h"
#include "gameui/loading/loadingui.h"
#include "gameui/loading/miniloadingui.h"
#include "runtime/draw/output/screen.h"
#include "tour/stops.h"

namespace Tavik {

// The settings must be made before launch. With clickToStart the title screen stays until someone
// clicks, so the look has time to rest for 1.5 seconds.
static void title(Tour& tour) {
    tour.settings.clickToStart = true;
    tour.launch();
    tour.waitUntilShown("TitleScreenUI");
    tour.look("waiting", 1.5);
}

static void loading(Tour& tour) {
    tour.startBare();
    LoadingUI::instance().showPanelLocalized("Loading_InfoLoad", true);
    LoadingUI::instance().updateLoadingBar(0.6f);
    tour.look("screen");
    // The large panel goes first, so that the next look shows the small sign by itself.
    LoadingUI::instance().hidePanel();

    MiniLoadingUI::instance().showPanel(true);
    MiniLoadingUI::instance().setLoadingProgress(0.4f);
    tour.look("sign");
}

static void errors(Tour& tour) {
    using enum ErrorResolution;
    tour.startBare();
    auto& dialog = ErrorConfirmationUI::instance();
    // Announced before the error is raised, because Tour::visit checks the log once the stop is
    // over.
    tour.log.expect("NO_NETWORK_CONNECTION");
    dialog.showError(std::make_exception_ptr(NetworkConnectionException()), Ignore | Retry | SoftRestart);
    tour.look("network");
    tour.tap("ErrorConfirmationUI", "retryButton");

    // Tour::flaws applies excuses at the very end, to every flaw with this text in it, so one call
    // covers all looks of the stop.
    tour.excuse("cannot be loaded");  // causes are told in English
    dialog.showFatalError(std::make_exception_ptr(Exception("The panel UI/Home cannot be loaded.")));
    tour.look("fatal");
}

static void update(Tour& tour) {
    tour.startBare();
    AppUpdateConfirmationUI::instance().showPanel(
        makePtr<AppUpdateConfirmationUI::Param>("https://example.org"));
    tour.look("needed");
}

// Players, unlike developers, see a frame around the game.
static void windows(Tour& tour) {
    tour.settings.develop = false;
    tour.settings.clickToStart = true;
    tour.launch();
    tour.waitUntilShown("TitleScreenUI");
    // Each look opens its own wide window for a moment and then returns to the size set here, so
    // both shapes survive their looks.
    Screen::openHidden(1280, 720);
    tour.look("wide", 1.5);
    // This size is not set back: it is the last look, and each stop has a process of its own.
    Screen::openHidden(450, 1000);
    tour.look("tall");
}

Stops startStops() {
    return {
        {"title", title, {"TitleScreenUI"}},
        {"windows", windows, {"SafeFrameUI"}},
        {"loading", loading, {"LoadingUI", "MiniLoadingUI"}},
        {"errors", errors, {"ErrorConfirmationUI"}},
        {"update", update, {"AppUpdateConfirmationUI"}},
    };
}

}
