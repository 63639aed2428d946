#pragma once

#include <tuple>
#include <vector>

namespace plum {

class SceneObject;

/// An object's place in the order of drawing, across all cameras. The greater rank is drawn later and lies
/// on top, so it is the first to be touched.
struct DrawRank {
    /// An object that has no graphic ranks as if it had one of order 0.
    static DrawRank Of(const SceneObject* object);

    // Not a default `<=>`: the C++ library of many phones has none for vectors.
    bool operator<(const DrawRank& other) const {
        return std::tie(camera, order, nearness, unitPath, innerPath) <
               std::tie(other.camera, other.order, other.nearness, other.unitPath, other.innerPath);
    }

    /// The camera's place among those that draw; -1 when none draws the object.
    int camera = -1;
    int order = 0;
    /// The negated depth.
    float nearness = 0;
    /// The sibling indices from the top of the scene down to the object or its group, then on from there.
    std::vector<int> unitPath;
    std::vector<int> innerPath;
};

} // namespace plum
