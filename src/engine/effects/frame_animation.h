#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"

#include <vector>

namespace plum {

/// Shows one picture after another on the `SpriteRenderer` or `Image` of its object. It plays while it is
/// enabled, and unless it loops it disables itself after the last picture.
class FrameAnimation : public Component {
public:
    /// Continues from the current picture.
    void Play() { SetEnabled(true); }

    void Pause() { SetEnabled(false); }

    /// Goes to the first picture, or with a negative rate to the last, and plays.
    void Restart();

    bool IsPlaying() const { return IsEnabled(); }

    int FrameIndex() const { return index; }

    void SetFrameIndex(int frame);
    /// Seconds for one pass.
    float Duration() const;

    std::vector<Sprite> frames;
    /// Pictures a second; negative plays backwards.
    float rate = 12;
    bool loop = true;

    FIELDS(FrameAnimation, frames, rate, loop);

private:
    void OnLoaded() override { Rewind(); }

    void OnUpdate() override;
    void Rewind();

    int index = 0;
    /// How much of the current picture's time has passed, from 0 to 1.
    float progress = 0;
};

} // namespace plum
