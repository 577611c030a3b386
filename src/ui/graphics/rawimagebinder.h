#pragma once
// Binders that load the texture named by "texture2d" into a RawImage, which is not seen until it is there.
#include <any>
#include <array>

#include "core/names.h"
#include "runtime/canvas/image.h"
#include "ui/view/binder.h"

namespace Tavik::UI {

class ViewRawImageBinder : public ViewBinder {
public:
    using Loader = std::function<Future<Ptr<Texture>>(const std::string& name)>;
    static void setLoader(Loader loader);

    Ref<runtime::RawImage> myRawImage;
    bool canChangeTexture = true, canChangeColor = true;
    bool setColors = true;  // to one of these two, whenever the texture changes
    Color emptyColor{0, 0, 0, 0}, activeColor;
    void fields(FieldList& f);

    void onCreated() override;
    void monitorProperties() override;

    void changeTexture(const std::string& name);  // the last one counts; an empty name shows nothing
    void changeTexture2D(const Ptr<Texture>& texture);
    void changeColor(Color color);

protected:
    virtual void onUpdateTexture();

private:
    std::string _lastTextureName;
    FutureControl<Ptr<Texture>> _textureSetter{this};
};

// Gives the AspectRatioFitter beside it the shape of each texture.
class ViewAspectFittedRawImageBinder : public ViewRawImageBinder {
    void onUpdateTexture() override;
};

// Also writes values of the image's material, for all who share that.
class ViewRawImageMaterialBinder : public ViewRawImageBinder {
public:
    // "textureTiling" and "textureOffset", for a texture of the material. They are kept as its value
    // name + "_ST": scale x and y, offset x and y.
    using TextureVector = std::pair<std::string, Vec2>;
    // "materialParameter": each is a float, an int, a Color or a Vec4.
    using Parameters = OrderedMap<std::string, std::any>;
    using Vec4 = std::array<float, 4>;

    Asset<Material> myMaterial;
    bool canChangeTilingScale = false, canChangeTilingOffset = false, canChangeParameter = false;
    void fields(FieldList& f);

    void onCreated() override;
    void monitorProperties() override;

private:
    void changePlacement(const TextureVector& texture, float Color::*x, float Color::*y);
    void changeParameters(const Parameters& parameters);
};

}
