#pragma once

#include "engine/base/math.h"

namespace plum {

class Item;

/// Lets a piece leap to `to`, in front of the board: it grows to `peakScale` half-way and lands at
/// `endScale`. Only for the eye; whoever waits for the landing counts the seconds.
void ShowLeap(Item* piece, Vec3 to, float seconds, float peakScale, float endScale = 1);

} // namespace plum
