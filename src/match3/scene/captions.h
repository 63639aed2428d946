#pragma once

#include "match3/pieces/effects/scene_props.h"

namespace plum {

/// A pooled caption over the board: a praise for a combo, or the notice of a shuffle.
class Text_Ani : public BaseRestore {
public:
    /// Shows only the caption with that index, if there is one, and returns to the pool after two seconds.
    void SetTextAni(int index);

    Ref<SceneObject> sel_spr;

private:
    std::vector<Ref<SceneObject>> text_spr;

    FIELDS(Text_Ani, text_spr);
};

/// Returns to the pool when the clip of its animator has ended.
class AnimatorRestore : public BaseRestore {
    void OnShow() override;
};

} // namespace plum
