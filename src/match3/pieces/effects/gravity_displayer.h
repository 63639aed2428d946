#pragma once

#include "engine/scene/binding.h"
#include "engine/tween/ease.h"

namespace plum {

class Board;
class Item;
class SpriteRenderer;

/// An arrow on a cell that shows which way pieces fall there. Each arrow starts the arrows of the cells that
/// it feeds, so a wave runs along the chain.
class GravityDisplayer : public Component {
public:
    /// Notes that all pieces fall down in this level, so that no arrows are needed.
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
