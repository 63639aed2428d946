#pragma once

#include "engine/scene/binding.h"

#include <vector>

namespace plum {

class Camera;
class SpriteRenderer;

/// Converts a position in the board's world space to the world space of the level's widgets.
Vec2 BoardToUi(Vec2 boardPoint);

/// Fits the level's two cameras to the shape of the screen, stretches the backdrop over it, and keeps
/// decorations at the same relative height. It moves its own object, so that object must hold nothing else.
class TreeMatchCameraSetup : public Component {
public:
    /// The board camera's half height: `maxSize` at 9:23 and on all narrower screens, `minSize` at 3:4.
    float SizeFor(float aspect) const;
    /// A layout check: logs how far the first and the fourth decoration lie apart in height.
    void Execute() const;

    Ref<Camera> math3Cam;
    Ref<Camera> uiCam;
    float minSize = 325;
    float maxSize = 400;
    Ref<SpriteRenderer> bgImg;
    /// These also span the view's width.
    std::vector<Ref<SpriteRenderer>> fixObjectsMath3Camera_TopBottom;
    std::vector<Ref<SceneObject>> fixObjectsUiCamera_TopBottom;
    std::vector<Ref<SceneObject>> fixObjectUGUICam;

    FIELDS(TreeMatchCameraSetup, math3Cam, uiCam, minSize, maxSize, bgImg, fixObjectsMath3Camera_TopBottom,
           fixObjectsUiCamera_TopBottom, fixObjectUGUICam);

private:
    struct Pin {
        Ref<SceneObject> object;
        Ref<Camera> camera;
        /// From -1 at the bottom of the view to 1 at its top.
        float height = 0;
    };

    void OnCreate() override;
    void OnStart() override;

    void OnResize() override { Fit(); }

    void AddPin(SceneObject* object, Camera* camera);
    void Fit();

    float originOrthographicSize = 1;
    std::vector<Pin> pins;
};

/// Whenever it is shown, it moves its two covers next to the first and the last row that the board uses.
class UIBlock : public Component {
    void OnShow() override;

    void OnResize() override { OnShow(); }

    Ref<SceneObject> Top_spr;
    Ref<SceneObject> Bottom_spr;

    FIELDS(UIBlock, Top_spr, Bottom_spr);
};

} // namespace plum
