#pragma once

#include "engine/scene/binding.h"
#include "engine/tween/ease.h"

namespace plum {

class Board;
class Item;
class SpriteRenderer;

/// An arrow on a cell that shows which way pieces fall there. Playing it sets off the cells that feed this
/// one, so that a ripple runs up the chain.
class GravityDisplayer : public Component {
public:
    /// Says that the level has no arrows worth showing.
    static void ClearData();

    void Play();
    /// Fades the arrow out.
    void Disable();

private:
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    void OnClickItem(Item* piece);
    Routine Slide();
    Routine FadeOut();

    /// Drawn pointing down.
    Ref<SpriteRenderer> target;
    Curve alphaCurve;
    Curve positionCurve;

    Board* m_Board = nullptr;
    RoutineHandle AnimationRoutine;

    FIELDS(GravityDisplayer, target, alphaCurve, positionCurve);
};

} // namespace plum
