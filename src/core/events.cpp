#include "core/events.h"

namespace plum {

void KQEventDispatcher::Notify(KQEventId id, const EventArg& argument) {
    NotifyArray(id, Arguments(1, argument));
}

void KQEventDispatcher::NotifyArray(KQEventId id, const Arguments& arguments) {
    Plain::Instance().NotifyEvent(id, arguments.empty() ? EventArg() : arguments.front());
    Arrays::Instance().NotifyEvent(id, arguments);
}

void KQEventDispatcher::Clears() {
    Plain::Instance().ClearEvent();
    Arrays::Instance().ClearEvent();
}

void GlobalEventObserver::InvokeUseHeadStartBoosterEvent(HeadStartBoosterType booster) {
    Instance().UseHeadStartBoosterEvent.Raise(booster);
}

void GlobalEventObserver::InvokeUseIngameBoosterEvent(CashItem booster) {
    Instance().UseIngameBoosterEvent.Raise(booster);
}

void GlobalEventObserver::InvokeTriggerSpecialBombEvent(ChipType chip) {
    Instance().TriggerSpecialBombEvent.Raise(chip);
}

void GlobalEventObserver::InvokeTriggerSpecialAbilityEvent(ItemType piece) {
    Instance().TriggerSpecialAbilityEvent.Raise(piece);
}

void GlobalEventObserver::InvokeFinishLevelEvent(bool won, int remainingMoves) {
    Instance().FinishLevelEvent.Raise(won, remainingMoves);
}

void GlobalEventObserver::InvokeChangeGemEvent(int change) {
    Instance().ChangeGemEvent.Raise(change);
}

void GlobalEventObserver::InvokeChangeCoinEvent(int change) {
    Instance().ChangeCoinEvent.Raise(change);
}

void GlobalEventObserver::InvokeSpinChangeEvent(int change) {
    Instance().SpinChangeEvent.Raise(change);
}

void GlobalEventObserver::InvokeDecorUnlockEvent() {
    Instance().DecorUnlockEvent.Raise();
}

void GlobalEventObserver::InvokeM3MoveChangeEvent(int remainingMoves) {
    Instance().M3MoveChangeEvent.Raise(remainingMoves);
}

void GlobalEventObserver::InvokeBonusTimeEvent() {
    Instance().BonusTimeEvent.Raise();
}

void GlobalEventObserver::InvokeDecorApplyEvent() {
    Instance().DecorApplyEvent.Raise();
}

} // namespace plum
