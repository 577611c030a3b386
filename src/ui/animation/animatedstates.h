#pragma once
// Shows its children by "state", as ViewStatefulBinder does; but a state that has a clip plays that first.
#include "ui/animation/clipsettings.h"
#include "ui/graphics/stateful.h"

namespace Tavik {

class ViewAnimatedStatefulBinder : public ViewStatefulBinder {
public:
    Ref<runtime::ClipPlayer> myAnimation;
    ClipSettings settings;  // by state
    float mixTime = 0;
    void fields(FieldList& f);

    void onCreated() override;
    void onFrame() override;

private:
    void doChangeState(const std::string& state) override;
    std::optional<AnimationSetting> _activeSetting;
};

}
