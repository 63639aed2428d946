#pragma once

#include "engine/base/per_game.h"
#include "engine/base/ref.h"

namespace plum {

/// Holds the current implementation of a view interface (display, sound, popups). While none is connected,
/// the interface's default methods are used.
template <class View>
struct ViewSlot {
    Ref<const Object> owner;
    View* connected = nullptr;
    View silent;
};

/// Makes `owner` the implementation of a view interface for as long as it lives:
/// `ConnectView<LevelHud>(this)`.
template <class View, class Owner>
void ConnectView(Owner* owner) {
    ViewSlot<View>& slot = PerGame<ViewSlot<View>>();
    slot.owner = owner;
    slot.connected = owner;
}

template <class View>
View& CurrentView() {
    ViewSlot<View>& slot = PerGame<ViewSlot<View>>();
    return slot.owner ? *slot.connected : slot.silent;
}

} // namespace plum
