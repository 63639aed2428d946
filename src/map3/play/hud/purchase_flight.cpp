/*
 * Plays a purchase from its appearance to its landing, and grants it at the end. The item grows
 * for 0.5 s and flies for 1.5 s, so the grant comes 2 s after the start. The item and the target
 * may each be missing: that drops only the pictures that need them, while the waits, the sounds
 * and the grant stay. The helpers split the work into showing, moving, granting and landing, and
 * FlyPurchase calls them in that order.
 */
#include "map3/play/hud/purchase_flight.h"

#include "core/sound/sound_sfx.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab_pool.h"
#include "map3/board/level/map_data.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/effects/spawn_tables.h"
#include "map3/play/hud/game_progress_info_view.h"
#include "map3/play/hud/hud_effect.h"
#include "map3/play/hud/match3_game_ui.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/results/level_results.h"

namespace plum {

namespace {

constexpr float kPurchaseAppearSeconds = 0.5f;
constexpr float kPurchaseFlightSeconds = 1.5f;
constexpr float kPurchaseMiddleScale = 1.18f;
constexpr float kPurchaseEndScale = 0.5f;

constexpr float kPurchaseLandingSeconds = 1;
constexpr float kPlusTextSeconds = 1.2f;
constexpr float kPlusTextRise = 30;

Vec2 StartOf(const PurchaseFlight& flight) {
    const bool isDugUp = flight.startPosition && MapData::Main().target == GoalTarget::Digging;
    return isDugUp ? *flight.startPosition : GameMain::Main().GameEffectCamera->Owner()->WorldPosition();
}

/// Writes "+5" into the effect's label, if it has one.
void ShowAmountOn(const SceneObject* effect, int count) {
    if (Label* amount = effect->GetComponentInChildren<Label>()) {
        amount->SetText(fmt::format("+{}", count));
    }
}

void ShowPurchase(SceneObject* item, const PurchaseFlight& flight) {
    ShowAmountOn(item, flight.count);
    // The item comes from a pool, so tweens of its last use must not disturb the new ones.
    KillTweens(item);
    item->SetWorldPosition(StartOf(flight));
    TweenScale(item, 1, kPurchaseAppearSeconds).From(Vec2(0)).SetEase(Ease::OutBack);
    // The item goes back after 0.5 + 1.5 = 2 s, the same time that FlyPurchase waits before it
    // grants the purchase.
    MapPools::GameEffect().RestoreAfter(item, kPurchaseAppearSeconds + kPurchaseFlightSeconds);
}

void MovePurchase(SceneObject* item, Vec3 to) {
    // Different easing for x and y bends the path: x swings a little past both ends, while y does
    // not.
    TweenMoveX(item, to.x, kPurchaseFlightSeconds).SetEase(Ease::InOutBack);
    TweenMoveY(item, to.y, kPurchaseFlightSeconds).SetEase(Ease::InOutCubic);
    // The item grows to 1.18 in the first 0.75 s and shrinks to 0.5 in the second.
    Sequence(item)
        .Append(TweenScale(item, kPurchaseMiddleScale, kPurchaseFlightSeconds / 2))
        .Append(TweenScale(item, kPurchaseEndScale, kPurchaseFlightSeconds / 2));
}

void GrantPurchase(const PurchaseFlight& flight) {
    // Anything but moves needs only its counts refreshed. Moves are really added here, at the
    // landing.
    if (flight.effectType != SpawnStringEffectType::SuccessBuyMove) {
        Match3GameUI::Instance()->UpdateTextBoosterCount();
        return;
    }

    GameMain& game = GameMain::Main();
    game.IncreaseMoveCount(flight.count);
    // The two amounts that the offer after a loss sells.
    if (flight.count == 3 || flight.count == 5) {
        // The moves are added before this call, so the game goes on with them already counted.
        game.Results().DoGameContinue();
    }
}

void ShowPurchaseLanding(const PurchaseFlight& flight) {
    ShowEffectOn(flight.target, SpawnStringEffectType::UIEffectAddMove, kPurchaseLandingSeconds);

    SceneObject* text =
        ShowEffectOn(flight.target, SpawnStringEffectType::TextEffectAddStuffs, kPlusTextSeconds);
    // The pool may have no text to give, and the landing then shows only the other effect. The
    // text rises 30 during its whole 1.2 s.
    if (text) {
        ShowAmountOn(text, flight.count);
        KillTweens(text);
        TweenLocalMoveY(text, kPlusTextRise, kPlusTextSeconds).SetEase(Ease::OutBack);
    }
}

} // namespace

// The flight is taken by value, because the routine goes on after Throw has returned and the
// callers pass temporaries. A reference would point to a dead object after the first wait.
Routine FlyPurchase(PurchaseFlight flight) {
    // The hold is a local of the routine, so the flight stays counted through both waits and until
    // the landing has been started.
    const ActivityHold inFlight = GameMain::Main().throwingMoveEffectCount.Hold();

    // The item is only a picture: without one the purchase is granted all the same.
    const Ref<SceneObject> item = SpawnStringEffect::GetSpawnEffectObject(flight.effectType);
    if (item) {
        ShowPurchase(item, flight);
    }
    SoundSFX::Play(SFXIndex::BuyBooster);
    co_await Seconds(kPurchaseAppearSeconds);

    // The target's place is read only now, after the item has appeared. If the target moves during
    // the flight, the item does not follow it.
    if (item && flight.target) {
        MovePurchase(item, ToEffectCamera(flight.target->WorldPosition()));
    }
    co_await Seconds(kPurchaseFlightSeconds);

    SoundSFX::Play(SFXIndex::IncreaseBooster);
    GrantPurchase(flight);
    if (flight.target) {
        ShowPurchaseLanding(flight);
    }
}

} // namespace plum
