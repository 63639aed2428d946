#pragma once

#include "core/enums.h"
#include "older/shell/popup_manager.h"

#include <string>
#include <vector>

namespace plum {

class EnhancedAnimationSequences;
class ParticleSystem;
class PositionTweener;
class Rocking;

/// A gold box over the level. After a tap and a watched video it opens, and a special piece flies from it
/// onto the board. It needs `Init` before each appearance.
///
/// Its object carries a `Button`, a `Tweener` and an `Animator` whose clip "BoxOpen" ends in
/// `RewardAnimation`. The first child shows the box. The third is the first of `MoveItems`, and its own first
/// child shows the piece.
class UI_ADPresent : public BackClickPop {
public:
    static constexpr auto CloseBoxSpriteName = "Goldbox_01";
    static constexpr auto OpenBoxSpriteName = "Goldbox_02";
    static constexpr auto BoxOpenAnimKey = "BoxOpen";

    /// Hidden, closed and ready for a tap.
    void Init();
    void AppearADRewardBox();
    void OnClickBox();
    void BoxOpenAnimation();
    /// Draws the piece, and has the board place it.
    void RewardAnimation();
    /// Aims the flights at these places of the board.
    void ItemEffect(const std::vector<Vec3>& boardPositions);
    /// Lets play go on.
    void OnClickSkip();

    void BackButtonClick() override { OnClickSkip(); }

    static int GetRandomCount() { return 1; }

    /// By the odds of the ad-bonus table; `None` when that is empty.
    static ItemType GetItemType();
    static ColorType GetAppearColorType();
    /// The picture's name; empty for a piece that the box does not give.
    static std::string GetItemString(ItemType type, ColorType color);

    /// Hidden when the box opens.
    std::vector<Ref<SceneObject>> HideObjects;
    std::vector<Ref<PositionTweener>> MoveItems;
    /// Hidden and shown by `Init`.
    std::vector<Ref<SceneObject>> DeactiveObjectList;
    std::vector<Ref<SceneObject>> ActiveObjectList;
    Ref<EnhancedAnimationSequences> ClickAnimation;
    Ref<ParticleSystem> _Effect;
    /// Optional.
    Ref<Rocking> cover;
    /// A tap may start a video.
    bool CanUse = false;
    bool Visible = false;

    FIELDS(UI_ADPresent, HideObjects, MoveItems, DeactiveObjectList, ActiveObjectList, ClickAnimation,
           _Effect, cover);
    HANDLERS(Init, AppearADRewardBox, OnClickBox, RewardAnimation, OnClickSkip);

private:
    void ShowBoxPicture(const char* name);
    void SetButtonEnabled(bool on);
    void ShowPiece(ItemType type, ColorType color);
};

} // namespace plum
