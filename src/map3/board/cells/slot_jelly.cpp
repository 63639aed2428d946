// The jelly floor of a cell.

#include "core/sound/sound_sfx.h"
#include "engine/scene/prefab_pool.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/level/map_data.h"
#include "map3/play/effects/board_effects.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/hud/match3_game_ui.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

void ShowFloorLayer(SceneObject* layer) {
    if (layer) {
        layer->SetActive(true);
    }
}

} // namespace

void Slot::GenerateJellyLayer() {
    JellyLayer = MakeHiddenLayer("JellyLayer");
}

// Both ways of painting ask this first, so a cell is painted once at most and a rail cell never.
bool Slot::TakesJelly() const {
    return !isRailRoad && !IsPaintedJelly && MapData::Main().target == GoalTarget::Jelly;
}

// The cell counts as painted at once, and only its layer appears later. A second call during the
// delay is therefore turned away by `TakesJelly`, and the goal is not lowered twice for one cell.
void Slot::PaintJelly(bool decreaseCollect) {
    constexpr float delayPaintJellyTime = 1.4f;

    if (!TakesJelly()) {
        return;
    }

    IsPaintedJelly = true;
    if (decreaseCollect) {
        game->Goals().DecreaseCollect(CollectBlockType::Jelly, false);
    }

    // The effect stands in for the layer until that shows.
    if (SceneObject* effect = AttachEffect(SpawnStringEffectType::JellyLayerMake, Owner())) {
        MapPools::GameEffect().RestoreAfter(effect, delayPaintJellyTime);
    }
    SoundSFX::PlayCap(SFXIndex::JellyMake);
    After(delayPaintJellyTime, [this] { ShowFloorLayer(JellyLayer); });
}

void Slot::PaintJellyFirst() {
    if (TakesJelly()) {
        // Set before the routine starts, so that `PaintJelly` leaves the cell alone while the drop
        // is still waiting or in flight. The goal is not lowered on this path.
        IsPaintedJelly = true;
        StartRoutine(FlyFirstJelly());
    }
}

Routine Slot::FlyFirstJelly() {
    constexpr float kStartDelay = 1;
    constexpr float kSplashSeconds = 1.9f;
    constexpr Vec2 kBendAboveCell{0, 300};
    constexpr float kMiddleScale = 2;

    co_await Seconds(kStartDelay);
    SoundSFX::PlayCap(SFXIndex::JellyMake);

    const Vec2 place = PlaceOf(Owner());
    // Without the display the drop both starts and ends at the cell, and the routine still runs to
    // its end.
    Vec2 start = place;
    if (const Match3GameUI* display = Match3GameUI::Instance()) {
        start = board->ToBoard(display->GetCollectObjectGameCameraPosition(CollectBlockType::Jelly));
    }
    co_await FlyDrop(SpawnStringEffectType::JamShootPurple, start, place + kBendAboveCell, place,
                     kMiddleScale);

    ShowEffect(SpawnStringEffectType::JamSpreadPurple, place, kSplashSeconds);
    SoundSFX::PlayCap(SFXIndex::JamDrop);
    ShowFloorLayer(JellyLayer);
    // Comes last, after the flight has been awaited and the layer switched on, so whoever waits
    // for this flag finds the floor already shown.
    board->isFirstJellyComplete = true;
}

void Slot::GenerateEmptyLayer() {
    EmptyLayer = MakeHiddenLayer("EmptyLayer");
}

void Slot::EnableEmptyLayer() {
    ShowFloorLayer(EmptyLayer);
}

} // namespace plum
