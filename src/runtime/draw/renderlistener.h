#pragma once
// A component that is also one of these hears when a camera on its object has drawn into its texture.

namespace runtime {

class Camera;
class Texture;

class RenderListener {
public:
    virtual ~RenderListener() = default;
    virtual void onRendered(const Camera& camera) = 0;

protected:
    // Stretches a picture over the whole of a camera's texture, in place of what that showed.
    static void blit(Texture& picture, Texture& target);
};

}
