#pragma once

#include "engine/base/math.h"

#include <cstdint>
#include <iterator>
#include <span>
#include <utility>

namespace plum {

/// A seeded stream of random numbers that is the same on every machine.
class Random {
public:
    explicit Random(uint64_t seed = 0) : state(seed) {}

    void Seed(uint64_t seed) { state = seed; }

    uint64_t Next();
    /// From `min` (included) to `max` (excluded); `min` when the range is empty.
    int Range(int min, int max);
    float Range(float min, float max);
    /// From 0 (included) to 1 (excluded).
    float Value();

    bool Chance(float probability) { return Value() < probability; }

    Vec2 InsideUnitCircle();
    /// An index drawn in proportion to its weight; -1 when all weights are 0.
    int Weighted(std::span<const int> weights);

    /// A random element. The list must not be empty.
    template <class List>
    decltype(auto) Pick(List& list) {
        return list[Range(0, static_cast<int>(std::size(list)))];
    }

    template <class List>
    void Shuffle(List& list) {
        for (int last = static_cast<int>(std::size(list)) - 1; last > 0; --last) {
            std::swap(list[last], list[Range(0, last + 1)]);
        }
    }

private:
    uint64_t state;
};

/// The running game's random numbers for everything that affects an outcome.
Random& RulesRandom();
/// The running game's random numbers for visual and sound effects. They are separate, so that adding an
/// effect does not change a seeded game.
Random& LooksRandom();

} // namespace plum
