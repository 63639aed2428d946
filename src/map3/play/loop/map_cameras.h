#pragma once

#include "engine/scene/binding.h"

#include <memory>

namespace plum {

class Camera;
class RenderTarget;
class TargetImage;

/// Fits the board's camera, which is on the same object, to the shape of the screen.
class GameCameraSetup : public Component {
public:
    /// The half height for a screen of this width over height.
    float SizeFor(float aspect) const;

    /// The half heights at 3:4 and at 9:21.
    float minSize = 325;
    float maxSize = 400;
    /// It is kept at the same size.
    Ref<Camera> effectCamera;

    FIELDS(GameCameraSetup, minSize, maxSize, effectCamera);

private:
    void OnCreate() override;
    void OnResize() override;
};

/// Lets a camera draw into a texture, and shows that on the `TargetImage` of this object. The win can then
/// fade the whole board as one picture.
class CameraTargetDelegate : public Component {
public:
    TargetImage* GetMaterial() const;
    std::shared_ptr<RenderTarget> GetTexture() const;

private:
    void OnCreate() override;

    Ref<Camera> targetCamera;

    FIELDS(CameraTargetDelegate, targetCamera);
};

} // namespace plum
