#pragma once

#include "match3/pieces/effects/scene_props.h"

namespace plum {

/// A pooled caption over the board: one of the combo words, or the notice of a shuffle.
class Text_Ani : public BaseRestore {
public:
    /// Shows that caption alone, or none for an index it lacks. It returns to the pool after two seconds.
    void SetTextAni(int index);

    Ref<SceneObject> sel_spr;

private:
    std::vector<Ref<SceneObject>> text_spr;

    FIELDS(Text_Ani, text_spr);
};

/// Returns to the pool when the clip that its animator plays on every showing has ended.
class AnimatorRestore : public BaseRestore {
    void OnShow() override;
};

} // namespace plum
