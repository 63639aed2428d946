#pragma once

#include "engine/scene/binding.h"

namespace plum {

/// A coin of the end bonus. It flies to the bonus-coin counter, pays there and hides itself. Like a goal
/// piece, it must hang under a node at the origin with scale 1.
class ThrownBonusCoin : public Component {
public:
    static constexpr auto kPrefab = "map3/flights/bonus_coin";

    /// Its object must be active.
    void Play(Vec3 startPos, Vec3 endPos);

private:
    Routine Fly(Vec3 startPos, Vec3 endPos);
};

} // namespace plum
