/*
 * Steps through a list of sprites by clock time, carrying the unused part of a step over so that
 * the speed does not depend on the update rate.
 */
#include "engine/effects/frame_animation.h"

#include "engine/graphics/shown_sprite.h"
#include "engine/time/clock.h"

#include <cmath>

namespace plum {
namespace {

/// A picture that lasts a whole number of frames must not get one more from a rounding error.
constexpr float kFrameTolerance = 1e-4f;

} // namespace

REGISTER_COMPONENT(FrameAnimation);

void FrameAnimation::Restart() {
    Rewind();
    Play();
}

void FrameAnimation::Rewind() {
    SetFrameIndex(rate < 0 ? static_cast<int>(frames.size()) - 1 : 0);
}

void FrameAnimation::SetFrameIndex(int frame) {
    progress = 0;
    if (!frames.empty()) {
        index = std::clamp(frame, 0, static_cast<int>(frames.size()) - 1);
        ShowSprite(Owner(), frames[index]);
    }
}

float FrameAnimation::Duration() const {
    return rate == 0 ? 0 : static_cast<float>(frames.size()) / std::abs(rate);
}

void FrameAnimation::OnUpdate() {
    progress += std::abs(rate) * GameClock().DeltaTime();
    const int steps = static_cast<int>(progress + kFrameTolerance);
    if (steps == 0) {
        return;
    }

    const int count = static_cast<int>(frames.size());
    const int next = index + (rate < 0 ? -steps : steps);
    // SetFrameIndex clamps `next`, so a finished pass rests on its final picture.
    if (count == 0 || (!loop && (next < 0 || next >= count))) {
        SetFrameIndex(next);
        Pause();
        return;
    }

    // Taken before SetFrameIndex, which resets `progress`.
    const float rest = progress - static_cast<float>(steps);
    // The remainder of a negative number is negative, hence the added `count`: with 5 pictures, -1
    // becomes 4.
    SetFrameIndex((next % count + count) % count);
    progress = rest;
}

} // namespace plum
