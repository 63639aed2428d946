#pragma once

#include "core/singleton.h"
#include "engine/base/event.h"

namespace plum {

/// Tells the boosters of a map level to disarm, and holds three actions for a developer's buttons.
class UIManager : public ComponentSingleton<UIManager> {
public:
    void CancelBooster() const { eventCancelBooster.Raise(); }

    /// Each gives 99,999, so bind them to no button that a player can reach.
    void hackCoin();
    void hackGem();
    void testEvent();

    Event<> eventCancelBooster;
};

} // namespace plum
