#pragma once

// Shows pooled effects on the board. A "place" is a point in the space of the board's cell group, where a
// cell is 68 wide whatever the zoom.

#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "engine/time/routine.h"
#include "map3/play/effects/spawn_types.h"

#include <string_view>

namespace plum {

class SceneObject;

/// Where an object stands on the board.
Vec2 PlaceOf(const SceneObject* object);

/// Shows an effect at a place, and returns it to its pool after that many seconds.
/// It is decoration, so it returns null while that is switched off.
SceneObject* ShowEffect(SpawnStringEffectType type, Vec2 place, float seconds);
SceneObject* ShowEffect(SpawnStringBlockType type, Vec2 place, float seconds);
SceneObject* ShowEffect(SpawnStringGamePlayingType type, Vec2 place, float seconds);
/// The same for any template, from the pool "GamePlaying".
SceneObject* ShowEffect(std::string_view name, Vec2 place, float seconds);

/// Hangs an effect under `parent`, at its origin, until `RemoveEffect` or until a pooled parent goes back.
/// Null while decoration is switched off.
SceneObject* AttachEffect(SpawnStringEffectType type, SceneObject* parent);
SceneObject* AttachEffect(SpawnStringBlockType type, SceneObject* parent);
/// Returns a pooled effect, if there is one, and forgets it.
void RemoveEffect(Ref<SceneObject>& effect);

/// Takes a goal piece that is to fly to the goal panel, and puts it at a place. It is made even without
/// decoration, because the time of its flight depends on where it starts.
SceneObject* SpawnGoalPiece(SpawnStringEffectType type, Vec2 place);
SceneObject* SpawnGoalPiece(SpawnStringGamePlayingType type, Vec2 place);

/// A drop flies in a high arc from a thrower to a place. The routine takes one second, with or without
/// decoration.
Routine ThrowDrop(SpawnStringEffectType type, Vec2 from, Vec2 to);
/// The same on a curve that bends towards `control`. Halfway the drop has the scale `middleScale`.
Routine FlyDrop(SpawnStringEffectType type, Vec2 from, Vec2 control, Vec2 to, float middleScale);

/// A bolt of a rainbow bomb, from a place to a point of the world.
void ShowBolt(Vec2 from, Vec2 toWorld);

/// Shakes the board's camera.
void ShakeBoard(float strength, float seconds);

} // namespace plum
