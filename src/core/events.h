#pragma once

// Three event hubs, through which areas communicate without including each other. None stores past events.

#include "core/enums.h"
#include "engine/base/event.h"
#include "engine/base/per_game.h"

#include <any>
#include <map>
#include <vector>

namespace plum {

/// The listeners of one hub event. Unlike a plain `Event` it catches no exceptions: one thrown by a listener
/// ends the notification and reaches the code that raised it.
template <class... Args>
class HubEvent : Event<Args...> {
public:
    using Event<Args...>::Add;
    using Event<Args...>::Remove;
    using Event<Args...>::Clear;

    void Raise(Args... args) const {
        const auto snapshot = this->listeners;
        if (!snapshot) {
            return;
        }

        for (const auto& listener : *snapshot) {
            if (!listener.owner.Expired()) {
                (*static_cast<typename Event<Args...>::Call*>(listener.call.get()))(args...);
            }
        }
    }
};

/// The argument of a notification; often empty.
using EventArg = std::any;

/// The argument of `CoinAnimChange` and `GemAnimChange`.
struct CountUp {
    int total = 0;
    int milliseconds = 1000;
};

/// `CoinChange` and `GemChange` carry the new total as an `int`; the booster events may carry it.
NAMED_ENUM(GlobalEventId, CoinChange, GemChange, StarChange, StaminaChange, StaminaInfinityChange,
           CoinAnimChange, GemAnimChange, CandyPackChange, HammerChange, ShuffleChange,
           HorizontalRocketChange, VerticalRocketChange);

NAMED_ENUM(UITransitionEventId, ItemInfoOpen, ItemInfoUnlockConfirmed, ItemInfoUnlockFailed, ItemInfoClose,
           ShowVariant, ApplyOrExitVariant, ShowEdit, HideEdit, ShowRoomView, HideRoomView, ShowDialog,
           HideDialog);

NAMED_ENUM(KQEventId, RemoteConfig, UMPAgree, ShowingAds, ClosedAds);

/// One event bus for each enum type. A listener is a method or a lambda that takes `const EventArg&`, and is
/// removed when its owner is destroyed:
///
///     GlobalEvents().RegisterEvent(GlobalEventId::CoinChange, this, &CurrencyBar::OnCoinChange);
///     GlobalEvents().NotifyEvent(GlobalEventId::CoinChange, player.cointCount);
template <class Id, class Argument = EventArg>
class EventDispatcher {
public:
    static EventDispatcher& Instance() { return PerGame<EventDispatcher>(); }

    template <class Owner, class Listener>
    void RegisterEvent(Id id, Owner owner, Listener listener) {
        allCallbacks[id].Add(owner, std::move(listener));
    }

    /// Removes the latest registration of this method.
    template <class Method>
    void RemoveEvent(Id id, const Object* owner, Method method) {
        if (const auto entry = allCallbacks.find(id); entry != allCallbacks.end()) {
            entry->second.Remove(owner, method);
        }
    }

    void NotifyEvent(Id id, const Argument& argument = {}) const {
        if (const auto entry = allCallbacks.find(id); entry != allCallbacks.end()) {
            entry->second.Raise(argument);
        }
    }

    void ClearEvent() {
        for (auto& [id, listeners] : allCallbacks) {
            listeners.Clear();
        }
    }

private:
    std::map<Id, HubEvent<const Argument&>> allCallbacks;
};

inline EventDispatcher<GlobalEventId>& GlobalEvents() {
    return EventDispatcher<GlobalEventId>::Instance();
}

inline EventDispatcher<UITransitionEventId>& UITransitionEvents() {
    return EventDispatcher<UITransitionEventId>::Instance();
}

/// The hub of the outside services. Each notification reaches the listeners of `Register` first, then those
/// of `RegisterArray`.
class KQEventDispatcher {
public:
    using Arguments = std::vector<EventArg>;

    template <class Owner, class Listener>
    static void Register(KQEventId id, Owner owner, Listener listener) {
        Plain::Instance().RegisterEvent(id, owner, std::move(listener));
    }

    template <class Owner, class Listener>
    static void RegisterArray(KQEventId id, Owner owner, Listener listener) {
        Arrays::Instance().RegisterEvent(id, owner, std::move(listener));
    }

    template <class Method>
    static void Remove(KQEventId id, const Object* owner, Method method) {
        Plain::Instance().RemoveEvent(id, owner, method);
        Arrays::Instance().RemoveEvent(id, owner, method);
    }

    static void Notify(KQEventId id, const EventArg& argument = {});
    static void NotifyArray(KQEventId id, const Arguments& arguments);
    static void Clears();

private:
    using Plain = EventDispatcher<KQEventId>;
    using Arrays = EventDispatcher<KQEventId, Arguments>;
};

/// What happens in the game, mostly for the daily quests:
///
///     GlobalEventObserver::Instance().FinishLevelEvent.Add(this, &Quest::OnLevelFinished);
///     GlobalEventObserver::InvokeFinishLevelEvent(true, movesLeft);
struct GlobalEventObserver {
    static GlobalEventObserver& Instance() { return PerGame<GlobalEventObserver>(); }

    HubEvent<HeadStartBoosterType> UseHeadStartBoosterEvent;
    HubEvent<CashItem> UseIngameBoosterEvent;
    HubEvent<ChipType> TriggerSpecialBombEvent;
    HubEvent<ItemType> TriggerSpecialAbilityEvent;
    HubEvent<bool, int> FinishLevelEvent;
    HubEvent<int> ChangeGemEvent;
    HubEvent<int> ChangeCoinEvent;
    HubEvent<int> SpinChangeEvent;
    HubEvent<> DecorUnlockEvent;
    HubEvent<int> M3MoveChangeEvent;
    HubEvent<> BonusTimeEvent;
    HubEvent<> DecorApplyEvent;

    static void InvokeUseHeadStartBoosterEvent(HeadStartBoosterType booster);
    static void InvokeUseIngameBoosterEvent(CashItem booster);
    static void InvokeTriggerSpecialBombEvent(ChipType chip);
    static void InvokeTriggerSpecialAbilityEvent(ItemType piece);
    static void InvokeFinishLevelEvent(bool won, int remainingMoves);
    static void InvokeChangeGemEvent(int change);
    static void InvokeChangeCoinEvent(int change);
    static void InvokeSpinChangeEvent(int change);
    static void InvokeDecorUnlockEvent();
    static void InvokeM3MoveChangeEvent(int remainingMoves);
    static void InvokeBonusTimeEvent();
    static void InvokeDecorApplyEvent();
};

} // namespace plum
