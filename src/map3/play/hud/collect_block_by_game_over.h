#pragma once

#include "core/collect_block_type.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"

namespace plum {

class Image;
class Label;

/// A goal's line for a game-over screen: its picture, and how many were missing. No screen uses it.
class CollectBlockByGameOver : public Component {
public:
    void SetData(CollectBlockType kind, int remainCount, int targetCount, Sprite sprite);
    /// A target of 0 or less shows the check mark in place of the counts.
    void UpdateTargetCount(int remainCount, int targetCount);
    void SetDataForTreasure(int remainCount, int targetCount);

    Ref<Image> ImageTarget;
    Ref<SceneObject> ObjCheck;
    Ref<Label> TextTargetCount;
    Ref<Label> TextTreasureHeader;
    Ref<Label> TextTreasureFooter;

    FIELDS(CollectBlockByGameOver, ImageTarget, ObjCheck, TextTargetCount, TextTreasureHeader,
           TextTreasureFooter);
};

} // namespace plum
