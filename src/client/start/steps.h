#pragma once
// The start of the game, from the first frame to the door of the main menu, in the order of this file.
#include "client/backend/services.h"
#include "client/start/startupflowstate.h"

namespace Tavik {

// Hands the start-up parameters to all steps.
struct StartState final : StartUpFlowState<StartState> {
    struct Param : StateParam {
        SharedData bootstrapParams;
        void addStartUpParam(const std::string& key, SharedValue value) {
            bootstrapParams.add(key, std::move(value));
        }
    };
    StartState() : StartUpFlowState(GameStateID::Start, GameStateID::SplashScreen) {}
    void _onEnter() override;
};

struct SplashScreenState final : StartUpFlowState<SplashScreenState> {
    SplashScreenState() : StartUpFlowState(GameStateID::SplashScreen, GameStateID::LanguageSetup) {}
    void _onEnter() override;
};

// Chooses the language and waits for its fonts.
struct LanguageSetupState final : StartUpFlowState<LanguageSetupState> {
    LanguageSetupState() : StartUpFlowState(GameStateID::LanguageSetup, GameStateID::Bootstrapping) {}
    void _onEnter() override;
    // That of the start-up parameters, else the one shown last, else the system's.
    std::string startUpLanguage() const;

private:
    Registration _fontChanges;
};

// The canvas, the system's own texts and the built-in panels: from here on the player sees something.
struct BootstrappingState final : StartUpFlowState<BootstrappingState> {
    BootstrappingState() : StartUpFlowState(GameStateID::Bootstrapping, GameStateID::InfoLoad) {}
    void _onEnter() override;
    void onExit(const GameStateID* next) override;

private:
    RegistrationGroup _handles;
};

// All tables.
struct InfoLoadState final : StartUpFlowState<InfoLoadState> {
    InfoLoadState() : StartUpFlowState(GameStateID::InfoLoad, GameStateID::UILoad) {}
    void _onEnter() override;
};

// Applies the picture quality; at the first start it is chosen by the device's memory.
struct UILoadState final : StartUpFlowState<UILoadState> {
    UILoadState() : StartUpFlowState(GameStateID::UILoad, GameStateID::SoundLoad) {}
    void _onEnter() override;
};

// The audio system, the volumes and the first tune. Without an audio system the game goes on in silence.
struct SoundLoadState final : StartUpFlowState<SoundLoadState> {
    SoundLoadState() : StartUpFlowState(GameStateID::SoundLoad, GameStateID::Initialization) {}
    void _onEnter() override;
    bool isLoadSoundBankInCurrentState() const { return !param<bool>("DelayLoadSound"); }
};

// The scene of the battle, which stays for the whole run of the program.
struct InitializationState : StartUpStep {
    InitializationState() : StartUpStep(GameStateID::Initialization, GameStateID::Click2Start) {}
    void _onEnter() override;

protected:
    using StartUpStep::StartUpStep;
    virtual Future<bool> loadBattleScene();
    // The game plays offline, so the profile is a sample that nothing needs.
    virtual void onInitializeController(const AuthenticationResultData& /*profile*/) {}
};

// Waits on the title screen, where the start-up parameters ask for it.
struct Click2StartState final : StartUpFlowState<Click2StartState> {
    Click2StartState() : StartUpFlowState(GameStateID::Click2Start, GameStateID::SoundDelayLoad) {}
    void _onEnter() override;
    void start();
};

// The place for sounds that may only load after the player's first click. Each loads when it is first played.
struct SoundDelayLoadState final : StartUpFlowState<SoundDelayLoadState> {
    SoundDelayLoadState() : StartUpFlowState(GameStateID::SoundDelayLoad, GameStateID::UIInitialization) {}
    void _onEnter() override;
    bool isLoadSoundBankInCurrentState() const { return param<bool>("DelayLoadSound"); }
};

// Makes the game's panels known, the first time, and loads those that all screens share.
class UIInitializationState final : public StartUpFlowState<UIInitializationState> {
public:
    struct Param : StateParam {
        explicit Param(bool showTutorials) : showTutorials(showTutorials) {}
        bool showTutorials;
    };
    UIInitializationState() : StartUpFlowState(GameStateID::UIInitialization, GameStateID::Landing) {}

private:
    void _onEnter() override;
    void onExit(const GameStateID* next) override;
    bool _initialized = false;
};

// The first of the main menu's group: tells it whether tutorials are shown. Whose save's file cannot be read
// is asked here whether he wants to begin anew.
struct LandingState final : StartUpFlowState<LandingState> {
    LandingState() : StartUpFlowState(GameStateID::Landing, GameStateID::MainMenu) {}
    void _onEnter() override;
    void onExit(const GameStateID* next) override;

private:
    void land();
};

}
