#pragma once
// Components that make objects of the user interface heard.
#include "runtime/assets/reference.h"
#include "runtime/component.h"
#include "runtime/names.h"

namespace Tavik {

// Asks for a sound whenever its object is activated, by the asset's key. The audio system knows its sounds by
// other names, so it only logs the key.
class VoEnableAudioTrigger final : public SceneComponent {
public:
    AssetReference soundAsset_Enable;
    void fields(FieldList& f);
    void onCreated() override;
    void onActivated() override;
};

}
