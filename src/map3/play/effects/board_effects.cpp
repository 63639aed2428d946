/*
 * Shows effects and drops on the board, taking their objects from the map's pools. Places are
 * relative to the board's cell group, and PlaceOf converts an object's position to them.
 * ShowEffect returns its object to the pool after a time, while AttachEffect leaves that to
 * RemoveEffect. Effects may be null when decoration is off, so callers have to check. Goal pieces
 * are spawned regardless of that setting.
 */
#include "map3/play/effects/board_effects.h"

#include "boards/decoration.h"
#include "boards/lightning_bolt.h"
#include "engine/graphics/camera.h"
#include "engine/scene/prefab_pool.h"
#include "engine/tween/tween.h"
#include "map3/board/board/board_manager.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/effects/spawn_tables.h"
#include "map3/play/flights/throw_collect_item.h"

namespace plum {

namespace {

/// Shakes the board when its object is shown: the jolt of a blast.
class BoardJolt : public Component {
    // Runs at each showing, so an object that is reused from a pool shakes the board again.
    void OnShow() override { ShakeBoard(strength, seconds); }

    float strength = 4;
    float seconds = 0.25f;

    FIELDS(BoardJolt, strength, seconds);
};

SceneObject* EffectParent() {
    return BoardManager::Main()->slotGroup;
}

SceneObject* PlacedAt(SceneObject* object, Vec2 place) {
    if (object) {
        object->position = Vec3(place, -1);
    }
    return object;
}

// The pool has to be the one that the effect was taken from, as the effect is given back to it.
SceneObject* ShownFor(PrefabPool& pool, SceneObject* effect, Vec2 place, float seconds) {
    if (effect) {
        pool.RestoreAfter(effect, seconds);
    }
    return PlacedAt(effect, place);
}

} // namespace

REGISTER_COMPONENT(BoardJolt);

// Climbs from the object to the cell group and applies each local transform on the way. Without
// scaling or rotation, a chip at (10, 0) in a cell at (100, 50) gives (110, 50). If the climb
// passes the root without meeting the group, the place is in world coordinates and is converted.
Vec2 PlaceOf(const SceneObject* object) {
    const SceneObject* board = EffectParent();
    Vec2 place(0);
    for (const SceneObject* step = object; step != board; step = step->Parent()) {
        if (!step) {
            return board->WorldToLocal(place);
        }
        place = step->LocalToParent().Point(place);
    }
    return place;
}

SceneObject* ShowEffect(SpawnStringEffectType type, Vec2 place, float seconds) {
    if (!ShowsDecoration()) {
        return nullptr;
    }
    SceneObject* effect = SpawnStringEffect::GetSpawnEffectObject(type, EffectParent());
    return ShownFor(MapPools::GameEffect(), effect, place, seconds);
}

SceneObject* ShowEffect(SpawnStringBlockType type, Vec2 place, float seconds) {
    if (!ShowsDecoration()) {
        return nullptr;
    }
    return ShownFor(MapPools::Blocks(), SpawnStringBlock::GetSpawnBlockObject(type), place, seconds);
}

SceneObject* ShowEffect(SpawnStringGamePlayingType type, Vec2 place, float seconds) {
    return ShowEffect(SpawnStringGamePlaying::Get(type), place, seconds);
}

SceneObject* ShowEffect(std::string_view name, Vec2 place, float seconds) {
    if (!ShowsDecoration()) {
        return nullptr;
    }
    PrefabPool& pool = MapPools::GamePlaying();
    return ShownFor(pool, pool.Take(name, EffectParent()), place, seconds);
}

SceneObject* AttachEffect(SpawnStringEffectType type, SceneObject* parent) {
    return ShowsDecoration() ? SpawnStringEffect::GetSpawnEffectObject(type, parent) : nullptr;
}

SceneObject* AttachEffect(SpawnStringBlockType type, SceneObject* parent) {
    SceneObject* effect = ShowsDecoration() ? SpawnStringBlock::GetSpawnBlockObject(type) : nullptr;
    if (effect) {
        // This kind is spawned without a parent, so it is attached afterwards.
        effect->SetParent(parent, false);
    }
    return effect;
}

void RemoveEffect(Ref<SceneObject>& effect) {
    // The reference is emptied first, so a second call does nothing. An object without a home pool
    // is left as it is.
    SceneObject* object = std::exchange(effect, nullptr);
    if (PrefabPool* pool = object ? PrefabPool::HomeOf(object) : nullptr) {
        pool->Restore(object);
    }
}

// Nothing here times its return, so the piece stays until its user removes it.
SceneObject* SpawnGoalPiece(SpawnStringEffectType type, Vec2 place) {
    return PlacedAt(SpawnStringEffect::GetSpawnEffectObject(type, EffectParent()), place);
}

SceneObject* SpawnGoalPiece(SpawnStringGamePlayingType type, Vec2 place) {
    return PlacedAt(SpawnStringGamePlaying::GetSpawnObject(type, EffectParent()), place);
}

Routine ThrowDrop(SpawnStringEffectType type, Vec2 from, Vec2 to) {
    constexpr float kNozzleHeight = 30;
    constexpr float kArcHeight = 300;

    // The control point lies midway and 300 above the higher end. From (0, 0) to (200, 100) it is
    // (100, 400), and the drop starts at (0, 30).
    const Vec2 control((from.x + to.x) / 2, std::max(from.y, to.y) + kArcHeight);
    return FlyDrop(type, from + Vec2(0, kNozzleHeight), control, to, 1);
}

Routine FlyDrop(SpawnStringEffectType type, Vec2 from, Vec2 control, Vec2 to, float middleScale) {
    constexpr float kFlightSeconds = 1;
    constexpr float kTrailSeconds = 0.5f;

    // Shown for 1.5 s, so that the trail has half a second to run out after the landing.
    if (SceneObject* drop = ShowEffect(type, from, kFlightSeconds + kTrailSeconds)) {
        const auto pose = [=](float progress) {
            drop->position = QuadraticBezier(Vec3(from, -1), Vec3(control, -1), Vec3(to, -1), progress);
            drop->SetScale(Lerp(1.0f, middleScale, FlightArc(progress)));
        };
        TweenValue(drop, 0, 1, kFlightSeconds, pose).SetEase(Ease::Linear);
    }
    // Waits even when no drop is shown, so the caller's timing does not depend on decoration.
    co_await Seconds(kFlightSeconds);
}

// The two ends use different coordinates: the start is relative to the cell group, the target is
// in the world.
void ShowBolt(Vec2 from, Vec2 toWorld) {
    constexpr float kReachSeconds = 0.08f;
    if (const SceneObject* effect = ShowEffect("RainbowBolt", from, 0.5f)) {
        effect->GetComponentInChildren<LightningBolt>()->Strike(toWorld, kReachSeconds);
    }
}

void ShakeBoard(float strength, float seconds) {
    if (Camera* camera = Camera::Main()) {
        camera->Shake(strength, seconds);
    }
}

} // namespace plum
