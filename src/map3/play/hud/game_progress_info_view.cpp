/*
 * Keeps a list that pairs each kind of goal with its icon, and uses it for later work on a goal:
 * changing its count, finding its place, naming the kinds shown. Reset fills the list from the
 * level's goals, scales and arranges the row, and registers the kinds with the animation
 * controller. Changes of the moves and hits on goals get short effects, and a flag keeps the hits
 * from piling up. When the festival starts, the icons are switched off and the coin counter grows
 * in.
 */
#include "map3/play/hud/game_progress_info_view.h"

#include "core/text/localization.h"
#include "engine/base/lists.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "engine/ui/layout.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/input/animation_controller.h"
#include "map3/board/level/map_data.h"
#include "map3/play/effects/bonus_scale_animation.h"
#include "map3/play/hud/hud_effect.h"
#include "map3/play/loop/game_main.h"
#include "ui/widgets/goal_views.h"

namespace plum {

REGISTER_COMPONENT(GameProgressInfoView);

namespace {

/// With this many moves or fewer, their number pulses at every change.
constexpr int kFewMovesLeft = 5;
constexpr float kMovesPulseScale = 2;
constexpr float kMovesPulseSeconds = 0.2f;

constexpr float kGoalHitSeconds = 0.9f;
/// The least time between two hit effects, whichever goals are hit.
constexpr float kGoalHitPause = 0.1f;

constexpr float kCounterSwapSeconds = 0.35f;
constexpr float kCoinCounterDelay = 0.3f;

} // namespace

// The depth of the given point is ignored, and the result lies at depth 0.
Vec3 ToEffectCamera(Vec3 displayPoint) {
    const GameMain& game = GameMain::Main();
    return {game.GameEffectCamera->PointSeenBy(game.UIGameCamera, Vec2(displayPoint)), 0};
}

void GameProgressInfoView::Reset(std::span<const MapDataCollectBlock> collectBlocks, int gid) {
    TextLevel->SetText(Localize("home_level", gid));

    int shownCount = 0;
    for (size_t index = 0; index < collectBlocks.size(); ++index) {
        const MapDataCollectBlock& goal = collectBlocks[index];
        // A goal without a block type, or with a count of 0 or less, gets no icon and does not
        // count towards the scale of the row.
        if (!goal.blockType.empty() && goal.count > 0 && GoalSample) {
            AddGoal(goal, index == 0 ? *GoalSample : *Clone(GoalSample, GoalGroupTransform));
            ++shownCount;
        }
    }

    for (const GoalIcon& icon : goalIcons) {
        icon.view->UpdateSize();
    }
    // Two icons use `goalRowScales[1]`. With no icon, or more icons than the list has entries, the
    // row keeps the scale it has.
    if (HasIndex(goalRowScales, shownCount - 1)) {
        GoalGroupTransform->SetScale(goalRowScales[shownCount - 1]);
    }
    // This comes after the sizes and the scale are set, so that the icons are placed by their
    // final measures.
    ArrangeLayouts(GoalGroupTransform);

    AnimationController::Instance().RegistGoalAnimation(GoalKinds());
}

void GameProgressInfoView::AddGoal(const MapDataCollectBlock& goal, CollectBlockPlayView& view) {
    const CollectBlockType kind = goal.GetCollectBlockType();
    view.Owner()->SetActive(true);
    // A callback and not a number, so the view gets the board's current count whenever it asks.
    view.friendsOnBoard = [] { return BoardManager::Main()->remainRescueFriendInBoard; };
    view.SetData(kind, goal.count, CollectBlockView::GetCollectSprite(kind, goal.blockType));

    // A kind already in the list keeps its place in the order and only changes its view, so
    // lookups find the latest one.
    if (GoalIcon* earlier = FindBy(goalIcons, kind, &GoalIcon::kind)) {
        earlier->view = &view;
    } else {
        goalIcons.push_back({kind, &view});
    }
}

void GameProgressInfoView::ShowMoves(int moves) {
    TextMoveCount->SetNumber(moves);

    if (moves <= kFewMovesLeft && !GameMain::Main().isBonusTime) {
        SceneObject* number = TextMoveCount->Owner();
        // The pulse lasts 0.4 s. A change within that time must end the old pulse first, or two
        // sequences would pull at the same scale.
        KillTweens(number);
        Sequence(number)
            .Append(TweenScale(number, kMovesPulseScale, kMovesPulseSeconds))
            .Append(TweenScale(number, 1, kMovesPulseSeconds));
    }
}

void GameProgressInfoView::UpdateCollect(CollectBlockType kind, int count) {
    CollectBlockPlayView* view = GetCollectObject(kind);
    if (!view) {
        return;
    }

    view->UpdateTargetCount(count);
    // The count above is updated in any case. Only the effect is left out, when the panel is
    // inactive or another hit was shown less than 0.1 s ago.
    if (Owner()->IsActive() && enableCreateCollectEffect) {
        ShowHit(*view);
    }
}

void GameProgressInfoView::ShowHit(const CollectBlockPlayView& view) {
    // One flag serves all the goals: of several pieces that land together, only the first shows an
    // effect.
    enableCreateCollectEffect = false;
    DelayedCall(this, kGoalHitPause, [this] { enableCreateCollectEffect = true; });
    ShowEffectOn(view.targetImage->Owner(), SpawnStringEffectType::BringDownUIEffectDecrease,
                 kGoalHitSeconds);
}

void GameProgressInfoView::UpdateBonusCoin(int count, bool playBonusEffect) {
    bonusCoinText->SetNumber(count);
    if (playBonusEffect) {
        bonusCoin->Trigger();
    }
}

void GameProgressInfoView::OnFestivalStart() {
    for (const GoalIcon& icon : goalIcons) {
        icon.view->Owner()->SetActive(false);
    }

    SceneObject* counter = bonusCoin->Owner();
    counter->SetActive(true);
    // The counter waits 0.3 s and grows for 0.35 s, so it has its full size 0.65 s after the icons
    // are switched off.
    TweenScale(counter, 1, kCounterSwapSeconds)
        .From(Vec2(0))
        .SetDelay(kCoinCounterDelay)
        .SetEase(Ease::OutBack);
}

std::vector<CollectBlockType> GameProgressInfoView::GoalKinds() const {
    std::vector<CollectBlockType> kinds;
    for (const GoalIcon& icon : goalIcons) {
        kinds.push_back(icon.kind);
    }
    return kinds;
}

CollectBlockPlayView* GameProgressInfoView::GetCollectObject(CollectBlockType kind) const {
    const GoalIcon* icon = FindBy(goalIcons, kind, &GoalIcon::kind);
    return icon ? icon->view.Get() : nullptr;
}

Vec3 GameProgressInfoView::GetCollectObjectPosition(CollectBlockType kind) const {
    // A listed kind whose view is gone gives the zero point, not the middle of the row. That is
    // only for kinds that are not listed.
    if (const GoalIcon* icon = FindBy(goalIcons, kind, &GoalIcon::kind)) {
        return icon->view ? icon->view->targetImage->Owner()->WorldPosition() : Vec3(0);
    }
    return GoalGroupTransform ? GoalGroupTransform->WorldPosition() : Vec3(0);
}

Vec3 GameProgressInfoView::GetBonusCoinPosition() const {
    return bonusCoinImage->WorldPosition();
}

} // namespace plum
