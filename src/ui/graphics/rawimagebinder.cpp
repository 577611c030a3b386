/*
 * Shows a texture by name on a raw image. A name goes from changeTexture to the shared loader, and
 * the result comes back through changeTexture2D, which ends in onUpdateTexture for the colour and,
 * in the fitted binder, the ratio. The loader must be set before the first name arrives. The
 * material binder adds tiling, offset and other values, written straight to its material.
 */
#include "ui/graphics/rawimagebinder.h"

#include "runtime/canvas/layout/sizes.h"

namespace Tavik::UI {

static ViewRawImageBinder::Loader& imageLoader() {
    // Allocated and never freed, so it can be used at whatever time other statics are made or
    // destroyed.
    static auto& loader = *new ViewRawImageBinder::Loader;
    return loader;
}

void ViewRawImageBinder::setLoader(Loader loader) { imageLoader() = std::move(loader); }

void ViewRawImageBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("myRawImage", myRawImage)("canChangeTexture", canChangeTexture)("canChangeColor", canChangeColor);
    f("setColors", setColors)("emptyColor", emptyColor)("activeColor", activeColor);
}

void ViewRawImageBinder::onCreated() {
    takeOwn(myRawImage);
    // Brings the colour in line with the texture that the image already has; onUpdateTexture uses
    // the image unchecked.
    if (myRawImage) onUpdateTexture();
}

void ViewRawImageBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    if (canChangeTexture) monitor("texture2d", &ViewRawImageBinder::changeTexture);
    if (canChangeColor) monitor("color", &ViewRawImageBinder::changeColor);
}

void ViewRawImageBinder::changeTexture(const std::string& name) {
    // A repeated name starts no second load. An empty name is let through each time, and clears
    // the image.
    if (name == _lastTextureName && !name.empty()) return;
    // The earlier load is let go first, so that a late result cannot replace the new picture.
    _textureSetter.clear();
    // Until the new texture comes the image has none, and shows emptyColor if setColors is on.
    changeTexture2D(nullptr);
    _lastTextureName = name;
    if (name.empty()) return;
    if (!imageLoader()) return LogUtil::logError("There is no loader for the texture " + name);
    _textureSetter.setFuture(imageLoader()(name), {this, &ViewRawImageBinder::changeTexture2D});
}

void ViewRawImageBinder::changeTexture2D(const Ptr<Texture>& texture) {
    if (!isThere(myRawImage, "Raw Image")) return;
    myRawImage->texture = texture;
    onUpdateTexture();
}

void ViewRawImageBinder::changeColor(Color color) {
    if (isThere(myRawImage, "Raw Image")) myRawImage->color = color;
}

void ViewRawImageBinder::onUpdateTexture() {
    if (setColors) myRawImage->color = myRawImage->texture ? activeColor : emptyColor;
}

void ViewAspectFittedRawImageBinder::onUpdateTexture() {
    ViewRawImageBinder::onUpdateTexture();
    auto fitter = object().get<runtime::AspectRatioFitter>();
    // Without a texture the last ratio stays; 512 by 256 gives 2.
    if (auto& texture = myRawImage->texture; fitter && texture)
        fitter->ratio = texture->size().x / texture->size().y;
}

// ---- its material

void ViewRawImageMaterialBinder::fields(FieldList& f) {
    ViewRawImageBinder::fields(f);
    f("myMaterial", myMaterial)("canChangeParameter", canChangeParameter);
    f("canChangeTilingScale", canChangeTilingScale)("canChangeTilingOffset", canChangeTilingOffset);
}

void ViewRawImageMaterialBinder::onCreated() {
    ViewRawImageBinder::onCreated();
    // The image's own material, not a copy as in ViewMaterialBinder, so changes show wherever it
    // is used.
    if (!myMaterial && myRawImage) myMaterial = myRawImage->material;
}

void ViewRawImageMaterialBinder::monitorProperties() {
    ViewRawImageBinder::monitorProperties();
    if (canChangeTilingScale)
        monitor<TextureVector>("textureTiling", [this](auto v) { changePlacement(v, &Color::r, &Color::g); });
    if (canChangeTilingOffset)
        monitor<TextureVector>("textureOffset", [this](auto v) { changePlacement(v, &Color::b, &Color::a); });
    if (canChangeParameter) monitor("materialParameter", &ViewRawImageMaterialBinder::changeParameters);
}

void ViewRawImageMaterialBinder::changePlacement(const TextureVector& texture, float Color::*x,
                                                 float Color::*y) {
    auto& [name, vector] = texture;
    // Textures that the material does not hold are passed over silently.
    if (!myMaterial || !myMaterial->values.find(runtime::propertyId(name))) return;
    int id = runtime::propertyId(name + "_ST");
    auto* known = myMaterial->values.find(id);
    Color placement = known ? known->value : Color{1, 1, 0, 0};
    // One colour holds both pairs: tiling (2, 3) turns {1, 1, 0, 0} into {2, 3, 0, 0}, and a later
    // offset (0.5, 0) makes it {2, 3, 0.5, 0}.
    placement.*x = vector.x;
    placement.*y = vector.y;
    myMaterial->values.set(id, placement);
}

void ViewRawImageMaterialBinder::changeParameters(const Parameters& parameters) {
    if (!myMaterial) return;
    auto& values = myMaterial->values;
    // A value of an unknown type is logged and the rest still apply; bool is not among the
    // accepted types.
    for (auto [name, value] : parameters) {
        if (auto* number = std::any_cast<float>(&value))
            values.set(name, *number);
        else if (auto* whole = std::any_cast<int>(&value))
            values.set(name, float(*whole));
        else if (auto* color = std::any_cast<Color>(&value))
            values.set(name, *color);
        else if (auto* four = std::any_cast<Vec4>(&value))
            values.set(name, Color{(*four)[0], (*four)[1], (*four)[2], (*four)[3]});
        else
            LogUtil::logError(formatText("Unknown Parameter Type: {0}", typeName(value.type())));
    }
}

}
