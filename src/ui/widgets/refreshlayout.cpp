#include "ui/widgets/refreshlayout.h"

namespace Tavik {

// Time for new entries to be made and bound, and for the layouts further down to settle first.
constexpr int FRAMES = 3, MORE_FRAMES_WITH_SUB_GROUPS = 3;

void RefreshLayoutGroupBinder::SubLayoutGroup::setEnabled(bool value) const {
    if (contentSizeFitter) contentSizeFitter->setEnabled(value);
    if (layoutGroup) layoutGroup->setEnabled(value);
}

void RefreshLayoutGroupBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("subLayoutGroup", subLayoutGroup);
}

void RefreshLayoutGroupBinder::onCreated() {
    takeOwn(_own.contentSizeFitter);
    takeOwn(_own.layoutGroup);
}

void RefreshLayoutGroupBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    monitorProperty("refresh", [this](const IUIProperty&) { refresh(); });
}

// Only frames in which it is active count, so one that is hidden does its work when it is next shown.
void RefreshLayoutGroupBinder::refresh() {
    _framesLeft = FRAMES + (subLayoutGroup.empty() ? 0 : MORE_FRAMES_WITH_SUB_GROUPS);
    switchLayouts(true);
}

void RefreshLayoutGroupBinder::onFrame() {
    if (_framesLeft > 0 && --_framesLeft == 0) switchLayouts(false);
}

void RefreshLayoutGroupBinder::switchLayouts(bool on) {
    _own.setEnabled(on);
    for (auto& group : subLayoutGroup) group.setEnabled(on);
}

}
