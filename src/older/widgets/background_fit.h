#pragma once

#include "engine/scene/binding.h"

namespace plum {

/// Enlarges its object, undistorted, until it covers the canvas with a little to spare.
class BackgroundFitCamera : public Component {
public:
    void Execute();

private:
    void OnStart() override { Execute(); }

    void OnResize() override;
};

} // namespace plum
