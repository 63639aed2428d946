#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"
#include "map3/play/loop/map_member.h"

#include <vector>

namespace plum {

class SpriteRenderer;

/// The layer of rock candy under a cell's chip. It is no block: every crush of the cell takes one level. It
/// lives as long as its cell.
class RockCandy : public Component, protected MapMember {
public:
    /// 0 for none.
    int Level() const { return level; }

    /// Grows or shrinks to that level, which is cut to the number of pictures.
    void SetLevel(int newLevel);
    /// Takes one level. True when that was the last, which counts for the goal.
    bool Crush();
    /// Takes all levels, and counts for nothing.
    void Remove();

private:
    Sprite PictureOf(int ofLevel) const;

    int level = 0;
    /// By level, from 1.
    std::vector<Sprite> sprites;
    /// The layer, and the picture over it that grows or shrinks during a change.
    Ref<SpriteRenderer> sr;
    Ref<SpriteRenderer> effSr;
    /// Seconds that a change takes.
    float effSpeed = 0.5f;

    FIELDS(RockCandy, sprites, sr, effSr, effSpeed);
};

} // namespace plum
