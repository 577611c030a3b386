#pragma once
// A character's small figure, as it stands in the battle. The view is UI/Parts/Figure.
#include "core/names.h"
#include "ui/element/element.h"

namespace runtime {
class Figure;
}

namespace Tavik {

struct CharacterCardInfo;

class ChibiCardElement : public UIElement {
public:
    static constexpr std::string_view SkeletonDataAssetPropKey = "skeletonDataAsset";
    ChibiCardElement(Parent parent = {}, std::string_view path = {});

    Ptr<runtime::Figure> skeletonDataAsset() const;
    void setSkeletonDataAsset(const Ptr<runtime::Figure>& figure);

    // The figure before stays until this one has loaded, and for good where it cannot. The last call counts.
    void setSkeletonByInfo(const CharacterCardInfo& info);
    void setSkeletonAsset(const std::string& characterConfigPath);
    void resetView();

private:
    FutureControl<Ptr<runtime::Figure>> _loading{this};
};

}
