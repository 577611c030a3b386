#pragma once
// Components that make objects of the user interface heard.
#include "runtime/assets/reference.h"
#include "runtime/component.h"
#include "runtime/names.h"

namespace Tavik {

// Asks for a sound whenever its object is activated, by the asset's key. It is heard where the library lists
// that key among its `namedEffects`; any other is only logged. It asks late in the frame, and only if it is
// still active then: a panel that is being loaded, or whose clip is being rewound, shows all its parts for a
// moment.
class VoEnableAudioTrigger final : public SceneComponent {
public:
    AssetReference soundAsset_Enable;
    void fields(FieldList& f);
    void onCreated() override;
    void onActivated() override { _isDue = true; }
    void onLateFrame() override;

private:
    bool _isDue = false;
};

}
