#pragma once

#include "engine/scene/binding.h"

namespace plum {

/// A thing on the screen that one page of a level's tutorial points at.
struct TutorialTarget {
    int Stage = 0;
    int Page = 0;
    int Index = 0;
    Ref<SceneObject> Obj;

    FIELDS(TutorialTarget, Stage, Page, Index, Obj);
};

} // namespace plum
