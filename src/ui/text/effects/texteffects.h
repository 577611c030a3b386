#pragma once
// Texts that come and go, and texts that change their material.
#include "core/futures/control.h"
#include "runtime/animation/clip.h"
#include "ui/graphics/stateful.h"
#include "ui/text/zephtext.h"

namespace Tavik {

// Goes on in steps, which end or wrap. Without a text beside it, it switches itself off.
class SteppedTextEffect : public ViewBinder, public IZephTextEffect {
public:
    float interval = 1;          // seconds a step
    std::optional<float> delay;  // before the first one
    runtime::WrapMode wrapMode = runtime::WrapMode::Default;
    bool useUnscaledTime = true;
    bool animationEndCallback = false;  // whether an end that does not wrap calls the callback of that name
    void fields(FieldList& f);

    void onCreated() override;
    void onActivated() override;

protected:
    void countFrame();
    // Brings a position that has left the range back, as the wrap mode says; or else tells the end.
    void handleEnd(int& position, int start, int least, int most);

    Ref<ZephTextBase> myText;
    float timer = 0;
    int increment = 1;
};

// A window of visible characters wanders through the text.
class SdfTextCharacterScrollingMaskEffectBinder : public SteppedTextEffect {
public:
    struct Padding {
        static constexpr bool AS_LIST = true;
        int left = 0, right = 0;
        void fields(FieldList& f) { f("left", left)("right", right); }
    };
    SdfTextCharacterScrollingMaskEffectBinder() { interval = 0.5f; }
    std::optional<float> fixedDuration;  // of the whole way, in place of the interval
    int visibleCharacter = 1;            // how wide the window is
    Padding paddingLR;                   // characters at which it never begins
    void fields(FieldList& f);

    void onActivated() override;
    void onChangeText(const std::string&) override { onActivated(); }
    void onFrame() override;

private:
    int end() const { return myText->characterCount() - paddingLR.right; }
    void advance();
    void applyWindow();
    int _index = 0;
};

// "Loading", "Loading.", "Loading..", "Loading..."
class SdfTextLoadingDotEffectBinder : public SteppedTextEffect {
public:
    int characterOffset = 3;  // how many at the end take part
    void fields(FieldList& f);

    void onActivated() override;
    void onChangeText(const std::string&) override {}
    void onFrame() override;

private:
    int _currentOffset = 0;  // how many are hidden
};

// "state" chooses the material that is named as the font and a suffix: {"materials": {"rare": " Gold"}}.
// Without a suffix the text is set in its plain font.
class ViewStatefulSdfTextMaterialBinder : public ViewStatefulBase<std::string> {
public:
    Ref<ZephTextBase> mySdfText;
    OrderedMap<std::string, std::string> materials;
    void fields(FieldList& f);
    void onCreated() override;

private:
    StateDict generateStateDict() override { return tableOf(materials); }
    void doChangeState(const std::string& state) override;
    FutureControl<Ptr<Material>> _pending{this};
};

}
