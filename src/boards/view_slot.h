#pragma once

#include "engine/base/per_game.h"
#include "engine/base/ref.h"

namespace plum {

/// Who answers for an interface of a board's surroundings. While nobody does, its do-nothing defaults answer.
template <class View>
struct ViewSlot {
    Ref<const Object> owner;
    View* connected = nullptr;
    View silent;
};

/// Lets `owner` answer for one of the interfaces for as long as it lives: `ConnectView<LevelHud>(this)`.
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
