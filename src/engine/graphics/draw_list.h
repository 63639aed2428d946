#pragma once

#include "engine/base/math.h"
#include "engine/scene/scene_object.h"

#include <vector>

namespace plum {

class Graphic;
class Mask;

/// Everything in the scene that is to be drawn, in the order of drawing. `DrawRank` gives the same order for
/// single objects.
class DrawList {
public:
    static constexpr int kNoMask = -1;

    /// The drawing state of an object, including what it inherits from its ancestors.
    struct State {
        Affine toWorld;
        Rect clip{Vec2(-1e9f), Vec2(1e9f)};
        float depth = 0;
        float opacity = 1;
        LayerId layer = 0;
        int mask = kNoMask;
        bool grey = false;
    };

    struct Item {
        Graphic* graphic = nullptr;
        State state;
    };

    struct MaskUse {
        const Mask* mask = nullptr;
        /// Its `mask` is the enclosing mask.
        State state;
    };

    /// Walks the scene again. Once its lists have grown, it allocates nothing.
    void Collect();

    /// Calls `call(item)` from back to front.
    template <class Call>
    void ForEach(Call call) const {
        for (const SortKey& key : keys) {
            call(items[key.item]);
        }
    }

    const MaskUse& MaskAt(int index) const { return masks[index]; }

private:
    struct SortKey {
        int order = 0;
        float nearness = 0;
        /// The place in tree order of the graphic's object or of its group.
        int unit = 0;
        int item = 0;

        auto operator<=>(const SortKey&) const = default;
    };

    void Visit(const SceneObject& object, State state, const SortKey* group);

    std::vector<Item> items;
    std::vector<SortKey> keys;
    std::vector<MaskUse> masks;
    /// The graphics of the object being visited.
    std::vector<Graphic*> graphics;
    int visited = 0;
};

} // namespace plum
