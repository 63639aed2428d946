// What the level screen plays over the board: goal flights, booster scenes and floating numbers.

#include "core/events.h"
#include "engine/effects/animator.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "match3/engine/cells/board.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/object_pool.h"
#include "match3/scene/goal_item.h"
#include "match3/scene/level_screen.h"
#include "ui/widgets/goal_views.h"

namespace plum {

namespace {

/// A flight bends towards a point this far right of the middle, just beyond the screen's edge.
constexpr float kFlightSwing = 0.9f;
/// The part of the way that a flight covers in one frame, and how much that grows in a second.
constexpr float kFlightSpeed = 0.02f;
constexpr float kFlightLagPerSequence = 0.003f;
constexpr float kFlightAcceleration = 0.01f;

/// Columns and rows, indexed by `SteleType` minus 1.
constexpr std::array<Vec2, 5> kSteleShapes{{{2, 1}, {1, 2}, {2, 2}, {3, 2}, {2, 3}}};
/// In the world of the widgets.
constexpr float kShardAreaPerCell = 0.126f;

struct Booster {
    Routine (UI_ThreeMatch::*scene)(Board*, Completion);
    Routine (AbilityManager::*ability)(Board*, Completion);
};

constexpr std::array<Booster, kBoosterCount> kBoosters{{
    {&UI_ThreeMatch::Co_Hammer_Scene, &AbilityManager::Hammer},
    {&UI_ThreeMatch::Co_Bomb_Scene, &AbilityManager::CrossBomb},
    {&UI_ThreeMatch::Co_Thunder_Scene, &AbilityManager::ColorThunder},
}};

/// Text and outline colours, indexed by `ColorType`. The first pair is for everything without a colour.
constexpr std::array<std::array<const char*, 2>, 7> kScoreColors{{
    {"#ffffff", "#383a3a"},
    {"#ff2828", "#7d1414"},
    {"#ffff00", "#7d7d00"},
    {"#10e410", "#087208"},
    {"#00a0ff", "#00507d"},
    {"#ff00ff", "#7d007d"},
    {"#ff7d00", "#7d3c00"},
}};

void ReturnToPool(SceneObject* object) {
    KillTweens(object);
    ObjectPool::Instance()->Restore(object);
}

Wait UntilClipEnds(const SceneObject* scene) {
    return Until(
        [animator = Ref<Animator>(scene->GetComponent<Animator>())] { return !animator->IsPlaying(); });
}

void Wobble(SceneObject* object) {
    const Tween shake = Sequence(object);
    for (const float angle : {-10, 10, -10, 10, -10, 10, -10, 0}) {
        shake.Append(TweenRotate(object, angle, 0.1f).SetEase(Ease::Linear));
    }
}

} // namespace

Routine UI_ThreeMatch::GetMissionItemAnim(GoalFlight flight) {
    SceneObject* icon = TakeAt(PF_GetMissionItem, flight.from);
    icon->GetComponentInChildren<Image>()->sprite = GoalSprite(flight.kind);
    if (flight.pop) {
        TweenScale(icon, 1.5f, 0.2f).SetLoops(2, Loop::Yoyo);
        co_await Seconds(0.2f);
    }
    co_await FlyToGoal(icon, flight);
}

Routine UI_ThreeMatch::GetMissionItemAnim_Stele(GoalFlight flight) {
    SceneObject* icon = TakeAt(PF_GetStele, flight.from);
    Image* picture = icon->GetComponentInChildren<Image>();
    const std::string name =
        fmt::format("goals/{}_0{}", GoalItem::GetMissionSpriteName(flight.kind), flight.steleType);
    picture->sprite = Sprite::Exists(name) ? Sprite(name) : GoalSprite(flight.kind);
    picture->SetNativeSize();
    if (flight.pop) {
        TweenScale(icon, 1.3f, 0.2f);
    }
    Wobble(icon);

    SceneObject* shards = TakeAt(PF_StelePiece, flight.from);
    if (flight.steleType >= 1 && flight.steleType <= std::ssize(kSteleShapes)) {
        const Vec2 area = kSteleShapes[flight.steleType - 1] * kShardAreaPerCell;
        shards->GetComponent<ParticleSystem>()->area = area / shards->WorldScale();
    }
    co_await Seconds(0.8f);

    if (flight.pop) {
        TweenScale(icon, 1, 0.2f);
    }
    PlayLevelSound(LevelClip::Collected);
    co_await FlyToGoal(icon, flight);
}

Routine UI_ThreeMatch::FlyToGoal(Ref<SceneObject> icon, GoalFlight flight) {
    const bool hasView = flight.goalIndex < std::ssize(listGoalItem);
    const Vec3 end =
        (hasView ? listGoalItem[flight.goalIndex]->Owner() : &*goalGroupTransform)->WorldPosition();
    const Vec3 start = icon->WorldPosition();
    const Vec3 middle =
        Level().root->UICamera->Owner()->WorldPosition() + Vec3(kFlightSwing, (start.y + end.y) / 2, 0);

    float speed = std::max(kFlightSpeed - kFlightLagPerSequence * flight.sequence, 0.0f);
    float progress = 0;
    while (true) {
        speed += GameClock().DeltaTime() * kFlightAcceleration;
        progress += speed;
        if (progress > 1) {
            break;
        }
        icon->rotation = progress * 360;
        icon->SetWorldPosition(Vec2(QuadraticBezier(start, middle, end, progress)));
        co_await NextFrame();
    }
    ReturnToPool(icon);
}

Routine UI_ThreeMatch::UseBooster(Board* cell, CashItem item, Ref<Component> host) {
    const ActivityHold endOfMove = Level().match->HoldEndOfMove();
    const Booster& booster = kBoosters.at(SlotOf(item));
    const Completion strike = [this, cell, item, host, ability = booster.ability] {
        const Completion report = [item] { GlobalEventObserver::InvokeUseIngameBoosterEvent(item); };
        host->StartRoutine((Level().abilities->*ability)(cell, report));
    };
    Routine scene = (this->*booster.scene)(cell, strike);
    co_await scene;
}

Routine UI_ThreeMatch::Co_Hammer_Scene(Board* cell, Completion ability) {
    const Vec3 place = cell->Owner()->WorldPosition();
    SceneObject* hammer = TakeAt(PF_Cash_Hammer, place, sceneOffsets[SlotOf(CashItem::Hammer)]);
    co_await Seconds(0.55f);

    Level().effects->HammerEffect(place);
    ability();
    co_await UntilClipEnds(hammer);
    ReturnToPool(hammer);
}

Routine UI_ThreeMatch::Co_Bomb_Scene(Board* cell, Completion ability) {
    const Vec3 place = cell->Owner()->WorldPosition();
    SceneObject* bomb = TakeAt(PF_Cash_Bomb, place, sceneOffsets[SlotOf(CashItem::Bomb)]);
    PlayLevelSound(LevelClip::CrossBombDrop);
    co_await Seconds(0.38f);

    PlayLevelSound(LevelClip::CrossBombFuse);
    co_await Seconds(0.12f);

    Level().effects->HammerEffect(place);
    ability();
    ReturnToPool(bomb);
}

Routine UI_ThreeMatch::Co_Thunder_Scene(Board* cell, Completion ability) {
    SceneObject* bolt =
        TakeAt(PF_Cash_Thunder, cell->Owner()->WorldPosition(), sceneOffsets[SlotOf(CashItem::Lightning)]);
    PlayLevelSound(LevelClip::Popup);
    co_await UntilClipEnds(bolt);

    PlayLevelSound(LevelClip::PieceChange);
    ability();
    ReturnToPool(bolt);
}

void UI_ThreeMatch::ScoreText(int score, Vec3 position, ColorType type) {
    SceneObject* number = TakeAt(PF_ScoreText, position);
    Label* label = number->GetComponent<Label>();
    const auto& colors = kScoreColors[IsRealColor(type) ? static_cast<size_t>(type) : 0];
    label->SetNumber(score);
    label->color = *Color::Parse(colors[0]);
    label->outline = Color::Parse(colors[1]);

    number->SetScale(0);
    Sequence(number)
        .Append(TweenScale(number, 1.5f, 0.2f).SetEase(Ease::OutCubic))
        .Append(TweenScale(number, 1, 0.2f).SetEase(Ease::OutBack))
        .AppendInterval(2)
        .Insert(0.5f, TweenMoveY(number, number->WorldPosition().y + 0.1f, 0.4f).SetEase(Ease::OutQuad))
        .Insert(0.7f, TweenAlpha(label, 0, 0.3f))
        .OnComplete([this, number] { Level().pool->Restore(number); });
}

} // namespace plum
