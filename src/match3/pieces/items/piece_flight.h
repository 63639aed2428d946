#pragma once

#include "engine/base/math.h"

namespace plum {

class Item;

/// Animates a leap to `to`, in front of the board. The piece grows to `peakScale` half-way and lands at
/// `endScale`. The rules do not wait for this animation; they wait for `seconds` themselves.
void ShowLeap(Item* piece, Vec3 to, float seconds, float peakScale, float endScale = 1);

} // namespace plum
