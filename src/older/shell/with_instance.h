#pragma once

#include "engine/base/per_game.h"
#include "engine/scene/binding.h"

namespace plum {

/// A component that others reach through `Instance()`: the one of its type that was made last. It is known
/// from the moment its scene is loaded, also while its object is hidden. A subclass that overrides one of
/// these two hooks calls it first.
template <class T, class Base = Component>
class WithInstance : public Base {
public:
    /// Null when there is none.
    static T* Instance() { return PerGame<Ref<T>>(); }

protected:
    void OnLoaded() override { BecomeInstance(); }

    void OnCreate() override { BecomeInstance(); }

private:
    void BecomeInstance() { PerGame<Ref<T>>() = static_cast<T*>(this); }
};

} // namespace plum
