#pragma once

#include "core/singleton.h"

namespace plum {

NAMED_ENUM(LoadingType, Circle = 0, Icon = 1);

namespace Older {

/// Covers the screen and shows one of two spinners. It starts hidden, unless it was shown before.
class Loading : public OptionalSingleton<Loading> {
public:
    void SetShow(bool visible, LoadingType type);

    bool m_isShow = false;

private:
    void OnStart() override;

    Ref<SceneObject> root;
    /// The circle and the icon.
    Ref<SceneObject> loading1;
    Ref<SceneObject> loading2;

    FIELDS(Loading, root, loading1, loading2);
};

} // namespace Older

} // namespace plum
