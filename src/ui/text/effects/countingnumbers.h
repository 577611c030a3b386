#pragma once
// Makes the numbers in the label beside it count to their new values, where they would else jump:
//
//   "Label": {"text": "Lv {level} / {cap}"}, "ViewTextBinder": {}, "CountingNumbers": {}
//
// The logic knows nothing of it, and sets its texts as ever. Numbers may be whole, have decimals or be
// shortened ("12.35K"); those inside markup are left alone. A text is shown at once when the label has only
// just appeared, and when it has more or fewer numbers than the one before.
#include "ui/text/zephtext.h"

namespace Tavik {

class CountingNumbers final : public SceneComponent, public IZephTextEffect {
public:
    float seconds = 0.45f;
    void fields(FieldList& f);

    bool isCounting() const { return _progress < 1; }
    const std::string& finalText() const { return _finalText; }  // the one that was set last

    void onCreated() override;
    void onActivated() override;
    void onDeactivated() override;
    void onFrame() override;
    void onChangeText(const std::string& text) override;

private:
    struct Number {
        std::size_t begin = 0, end = 0;  // in the final text
        int decimals = 0, wholeDigits = 0;
        bool isShortened = false;  // at either end of its way
        double from = 0, to = 0;

        double valueAt(float progress) const;
        std::string textAt(float progress) const;
    };
    static std::vector<Number> numbersIn(const std::string& text);
    void showAt(float progress);

    Ref<ZephTextBase> _label;
    std::string _finalText;
    std::vector<Number> _numbers;
    float _progress = 1;
    int _framesShown = 0;
};

}
