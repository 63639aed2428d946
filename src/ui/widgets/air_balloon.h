#pragma once

#include "engine/graphics/sprite.h"
#include "engine/input/pointer_handler.h"
#include "engine/scene/binding.h"

namespace plum {

class Image;
class Label;

/// A balloon with a gift box, which opens to show what is inside.
class AirBalloon : public Component, public PointerHandler {
public:
    /// Packs the box. Without a sprite the picture stays as it is.
    void Create(Sprite gift, const std::string& label);
    void Show(float delayOpen);
    void OpenBox();
    void Hide();
    /// Off: touches go through to what lies behind it.
    void SetTouchable(bool touchable);

private:
    /// Accepts drags: the balloon flies over the board, and a swipe meant for a piece must not count as a tap
    /// and start an ad.
    bool OnDragBegin(const PointerEvent&) override { return true; }

    Ref<SceneObject> giftBox;
    Ref<SceneObject> giftBoxOpened;
    Ref<Image> giftImg;
    Ref<Label> giftLabel;
    RoutineHandle opening;

    FIELDS(AirBalloon, giftBox, giftBoxOpened, giftImg, giftLabel);
};

} // namespace plum
