#pragma once
// The entry of the game. A program that has registered the game's files, opened a screen and perhaps changed
// the settings makes one; everything else follows from that:
//
//   runtime::createObject("ClientMain").add<ClientMain>();
//   Runtime::run();
#include "client/start/steps.h"
#include "runtime/component.h"

namespace Tavik {

enum class ClientSettingFlag : std::uint16_t {
    BuildBytes = 1,
    ShowTutorials = 2,
    ShowSubTutorials = 4,
    LoadBundle = 8,
    AllowPrefetchBundle = 16,
    UseLocalImages = 32,
    SimulateWebGL = 64,
    EnableAnalytics = 128,
    DummyData = 256,
    ShowAllTutorial = ShowTutorials | ShowSubTutorials,
    ReleaseSetting = ShowAllTutorial | LoadBundle | AllowPrefetchBundle | EnableAnalytics,
};
constexpr ClientSettingFlag operator|(ClientSettingFlag a, ClientSettingFlag b) {
    return ClientSettingFlag(std::uint16_t(a) | std::uint16_t(b));
}

namespace ClientSettingFlagExtension {
constexpr bool hasFlag(ClientSettingFlag setting, ClientSettingFlag flag) {
    return (setting | flag) == setting;
}
}

class ClientMain : public SceneComponent {
public:
    static Ref<ClientMain> instance() { return _instance; }
    static bool isDevelopmentMode();
    static std::optional<std::string> getLocalUserId();
    // Sets frame rate, sharpness and the pictures that load from now on.
    static void handleQualityChanged(const std::string& quality);

    // As they are while the game is developed; a release replaces both when it is created.
    std::string authMethod = "Development";
    ClientSettingFlag setting = ClientSettingFlag::BuildBytes | ClientSettingFlag::AllowPrefetchBundle |
                                ClientSettingFlag::UseLocalImages;
    Callback<> onDispose;

    Ptr<StartState::Param> createStartUpParam() const;

    void onCreated() override;
    void onDestroyed() override;
    void onAppQuit() override;

private:
    void initialize();
    void initReleaseBootstrapParams();
    void initAssets();

    static inline Ref<ClientMain> _instance;
    Ref<SceneObject> _hiddenCamera;
};

}
