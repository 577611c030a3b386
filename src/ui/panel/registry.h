#pragma once
// The game's panels by group and class. Each is made at its first use and lives for the whole run; its view
// comes and goes with the group.
//
//   UIPanelElementManager::register_<PauseUI>("Dungeon", "UI/Dungeon/PauseUI");
//   ...
//   UIPanelElementManager::showPopupPanel<PauseUI>("Dungeon", stateId).resume.setLeftClick(...);
#include <any>
#include <typeindex>

#include "ui/panel/panel.h"

namespace Tavik {

// Marks the panels that stay on screen from page to page.
struct IBarPanelElement {};

// What the player sees while a group loads.
class ILoadingScreen {
public:
    virtual ~ILoadingScreen() = default;
    virtual void showPanelLocalized(const std::string& key, bool showLoadingBar) = 0;
    virtual void updateLoadingBar(float progress) = 0;
};

// A class of panels as a value.
struct PanelClass {
    std::type_index type;
    std::string_view name;
    UIPanelElement* (*make)();

    template <class T> static PanelClass of() {
        return {typeid(T), typeName<T>(), []() -> UIPanelElement* { return new T; }};
    }
};

struct LoadedPanel {
    Ref<ZephScope> scope;
    UIPanelElement* panel = nullptr;
    // Hides the panel and lets the view show its properties from now on.
    void bind() const;
};

class UIPanelElementManager {
public:
    static constexpr auto BAR_GROUP = "MainBase";

    // Throws ArgumentException where the class has a path in that group already. Classes with one path share
    // one view.
    template <class T> static void register_(const std::string& group, const std::string& uiPath) {
        register_(group, PanelClass::of<T>(), uiPath);
    }
    static void register_(const std::string& group, const PanelClass& type, const std::string& uiPath);
    static std::vector<std::string> registeredPaths();  // of all groups

    template <class T> static T& getOrAddUIPanelElement(const std::string& group) {
        return static_cast<T&>(getOrAddUIPanelElement(group, PanelClass::of<T>()));
    }
    static UIPanelElement& getOrAddUIPanelElement(const std::string& group, const PanelClass& type);

    template <std::derived_from<PopupPanelElement> T> static T& getPopupPanel(const std::string& group) {
        return getOrAddUIPanelElement<T>(group);
    }
    // Also where it is shown already.
    template <std::derived_from<PopupPanelElement> T> static T& showPopupPanel(const std::string& group,
                                                                               const StateID& currentStateId,
                                                                               Ptr<StateParam> param = {}) {
        T& popup = getPopupPanel<T>(group);
        popup.UIPanelElement::showPanel(std::move(param), currentStateId.value);
        return popup;
    }

    template <std::derived_from<IBarPanelElement> T> static T& getBar() {
        return getOrAddUIPanelElement<T>(BAR_GROUP);
    }
    // Nothing where it is shown already.
    template <std::derived_from<IBarPanelElement> T>
    static T& showBarPanel(Ptr<StateParam> param, const StateID& currentStateId) {
        return static_cast<T&>(showBar(PanelClass::of<T>(), std::move(param), currentStateId));
    }
    // Nothing where it is not shown.
    template <class T> static void hideBarPanel() { hideBar(typeid(T)); }

    // Loads the views of a group behind the loading screen, which the caller hides after it has bound them.
    // Fails with the first that cannot be loaded. No future at all for a group without registrations.
    static Future<List<LoadedPanel>> preloadUIPanelElementByGroup(const std::string& group);
    // Destroys its views and frees what nobody holds any more. It hides nothing.
    static Future<std::any> removeUIPanelElementByGroup(const std::string& group);

    // Loading and removing throw until the start-up has told where progress is shown.
    static void setLoadingScreen(ILoadingScreen* screen);
    // Just before a group loads: the moment to tell the graphics quality again.
    static IVoEvent<>& preloadBegins();

private:
    static UIPanelElement& showBar(const PanelClass& type, Ptr<StateParam> param,
                                   const StateID& currentStateId);
    static void hideBar(std::type_index type);
};

}
