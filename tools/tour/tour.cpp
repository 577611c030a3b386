/*
 * Makes one stop in one language and turns what its looks find into lines of text. Tour::visit
 * builds the tour, lets the stop drive it, and then asks for the flaws; an exception on the way
 * replaces them with a single line. Each look adds to the flaws, the panels seen and the notes in
 * _bothSides, and flaws joins these at the end.
 */
#include "tour/tour.h"

#include "client/start/titlescreenui.h"
#include "gameui/loading/loadingui.h"
#include "runtime/assets/assets.h"
#include "runtime/draw/output/screen.h"
#include "tour/appearance.h"
#include "ui/text/languagesettings.h"

namespace Tavik {

Tour::Tour(const Stop& stop, const std::string& language, std::filesystem::path folder)
    : _stop(stop), _folder(std::move(folder)) {
    settings.language = language;
}

// Straight from the file: this is asked before any game has started.
std::vector<std::string> Tour::languages() {
    constexpr auto NAME = "LanguageSettings.languages.json";
    auto offered = runtime::AssetFile{{}, NAME, Assets::root() / NAME}.record<TavikLanguageSettings>();
    std::vector<std::string> keys;
    for (auto& language : offered->settings) keys.push_back(language->key);
    return keys;
}

std::vector<std::string> Tour::visit(const Stop& stop, const std::string& language,
                                     const std::filesystem::path& folder) {
    // Declared outside the try block, so that the game is still there for a picture when the stop
    // throws.
    Tour tour(stop, language, folder);
    try {
        stop.visit(tour);
        tour.log.check();
    } catch (const std::exception& error) {
        if (!folder.empty()) tour.savePicture(folder / formatText("{0}-stuck.{1}.png", stop.name, language));
        return {std::string("The stop got stuck: ") + error.what()};
    }
    return tour.flaws();
}

void Tour::startBare() {
    settings.clickToStart = true;
    launch();
    waitUntilShown("TitleScreenUI");
    TitleScreenUI::instance().hidePanel();
    LoadingUI::instance().hidePanel();
}

void Tour::look(const std::string& name, double secondsToRest) {
    pass(secondsToRest);
    std::string picture = formatText("{0}-{1}.{2}", _stop.name, name, settings.language);
    if (!_folder.empty()) savePicture(_folder / (picture + ".png"));

    // A set, so a flaw that several looks find is told once.
    for (auto& flaw : flawsInAppearance()) _flaws.insert(flaw);
    for (auto& panel : _stop.panels) {
        if (!isShown(panel)) continue;
        _seenPanels.insert(panel);
        _bothSides.note(at(panel));
    }
    lookAtWideWindow(picture);
}

// A maximised window, for a moment in which no time passes.
void Tour::lookAtWideWindow(const std::string& picture) {
    // Read first, because a stop may have chosen a size of its own, which has to be restored.
    Vec2 usual = Screen::size();
    Screen::openHidden(1920, 1040);
    step(4, 0);  // long lists take some to fill again
    for (auto& flaw : picturesThatEndInMidAir()) _flaws.insert(flaw);
    if (!_folder.empty()) savePicture(_folder / (picture + ".wide.png"));
    Screen::openHidden(int(usual.x), int(usual.y));
    step(4, 0);
}

std::vector<std::string> Tour::flaws() const {
    std::vector<std::string> all = _bothSides.gaps();
    all.insert(all.end(), _flaws.begin(), _flaws.end());
    for (auto& panel : _stop.panels)
        if (!_seenPanels.contains(panel)) all.push_back(panel + ": no look has shown it");
    // Comes last, so that an excuse also covers the gaps and the panels never shown.
    for (auto& part : _excused)
        std::erase_if(all, [&](const std::string& flaw) { return flaw.find(part) != flaw.npos; });
    return all;
}

}
