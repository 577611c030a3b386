#pragma once
// A ticker: the label beside it runs to the left through its parent, and comes in again from the right once
// all of it has gone. Its box lies at the parent's left edge; give the parent a Clip.
#include "ui/text/zephtext.h"
#include "ui/view/binder.h"

namespace Tavik {

class TextScrollBinder : public ViewBinder, public IZephTextEffect {
public:
    float speed = 60;  // units a second
    void fields(FieldList& f);

    void onCreated() override;
    void onActivated() override { resetText(); }
    void onChangeText(const std::string&) override { resetText(); }  // it runs on from where it is
    void onFrame() override;

private:
    void resetText();
    Ref<runtime::Label> _label;
};

}
