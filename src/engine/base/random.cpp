#include "engine/base/random.h"

#include <cmath>

namespace plum {

uint64_t Random::Next() {
    // SplitMix64. The standard library's distributions differ between implementations; this does not.
    uint64_t bits = state += 0x9e3779b97f4a7c15;
    bits = (bits ^ bits >> 30) * 0xbf58476d1ce4e5b9;
    bits = (bits ^ bits >> 27) * 0x94d049bb133111eb;
    return bits ^ bits >> 31;
}

int Random::Range(int min, int max) {
    if (max <= min) {
        return min;
    }

    const uint64_t count = static_cast<int64_t>(max) - min;
    return static_cast<int>(min + static_cast<int64_t>(Next() % count));
}

float Random::Range(float min, float max) {
    return Lerp(min, max, Value());
}

float Random::Value() {
    constexpr int kMantissaBits = 24;
    return static_cast<float>(Next() >> (64 - kMantissaBits)) / (1 << kMantissaBits);
}

Vec2 Random::InsideUnitCircle() {
    const float radius = std::sqrt(Value());
    return Rotated({radius, 0}, Range(0.0f, 360.0f));
}

int Random::Weighted(std::span<const int> weights) {
    int total = 0;
    for (const int weight : weights) {
        total += std::max(weight, 0);
    }

    int draw = Range(0, total);
    for (size_t index = 0; index < weights.size(); ++index) {
        draw -= std::max(weights[index], 0);
        if (draw < 0) {
            return static_cast<int>(index);
        }
    }
    return -1;
}

} // namespace plum
