#pragma once
// Texts that appear letter by letter. "text" begins one, and so does whoever writes the text beside the
// binder; "typewriterInstant" shows one whole. "typewriterSpeed" is in letters a second, and
// "typewriterDuration" sets that for the present text.
#include "ui/text/zephtext.h"
#include "ui/view/binder.h"

namespace Tavik {

class ViewTypeWriterBinderBase : public ViewBinder, public IZephTextEffect {
public:
    int charsPerSecond = 40;
    bool canChangeSpeed = false, canChangeDuration = false;
    bool useUnscaledTime = true;
    bool animationEndCallback = false;  // whether it calls the callback of that name
    void fields(FieldList& f);
    void monitorProperties() override;

    virtual void changeText(const std::string& text) = 0;
    virtual void instantFinish(const std::string& text) = 0;
    void changeSpeed(int speed) { charsPerSecond = speed; }
    void changeDuration(float seconds);

protected:
    virtual int length() const = 0;
    double secondsPerChar() const { return 1.0 / std::max(charsPerSecond, 1); }
    void reportEnd();
};

// Writes ever longer beginnings of the text, and rests after each sentence. Its end is told once for each
// text, also when it is hidden on the way.
class ViewTypeWriterBinder : public ViewTypeWriterBinderBase {
public:
    std::optional<float> endOfLineDelay = 4;  // a rest is as long as so many letters
    Ref<IZephText> myText;
    void fields(FieldList& f);

    void changeText(const std::string& text) override;
    void instantFinish(const std::string& text) override;
    void onChangeText(const std::string& text) override;

    void onCreated() override { takeOwn(myText); }
    void onFrame() override;  // it is enabled only while it writes
    void onDeactivated() override;

private:
    int length() const override;
    double now() const;
    void writeUpToCursor();

    std::string _fullText;
    std::size_t _cursor = 0;  // in bytes
    double _nextCharTime = 0;
    bool _isPerforming = false, _isFinished = false;
};

// Uncovers a text that is laid out whole, so that no word jumps to the next line. Only "typewriterInstant"
// tells an end.
class ViewSdfTextTypeWriterBinder : public ViewTypeWriterBinderBase {
public:
    Ref<ZephTextBase> myText;
    void fields(FieldList& f);

    void changeText(const std::string& text) override { myText->setText(text); }
    void instantFinish(const std::string& text) override;
    void onChangeText(const std::string& text) override;

    void onCreated() override { takeOwn(myText); }
    void onFrame() override;

private:
    int length() const override { return myText->characterCount(); }
    double _timer = 0;
};

}
