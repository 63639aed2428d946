#include "events/quests/quest.h"

#include "core/events.h"
#include "engine/base/lists.h"

#include <algorithm>
#include <limits>

namespace plum {

namespace {

/// Quest definitions have their own enums, with the same numbers as the game's enums.
template <class Listed, class Happened>
bool IsListed(const std::vector<Listed>& list, Happened happened) {
    return Contains(list, static_cast<Listed>(happened));
}

} // namespace

float Quest::Progress() const {
    return IsCompleted() ? 1 : static_cast<float>(currentCount) / static_cast<float>(config.targetCount);
}

void Quest::Open() {
    listener = std::make_unique<Object>();
    const Object* owner = listener.get();
    const auto countListed = [this](const auto& list) {
        return [this, &list](auto happened) { Count(IsListed(list, happened) ? 1 : 0); };
    };

    GlobalEventObserver& events = GlobalEventObserver::Instance();
    switch (config.kind) {
    case QuestKind::CoinChange:
        events.ChangeCoinEvent.Add(owner, [this](int change) { OnBalanceChange(change); });
        break;
    case QuestKind::GemChange:
        events.ChangeGemEvent.Add(owner, [this](int change) { OnBalanceChange(change); });
        break;
    case QuestKind::Decor: events.DecorUnlockEvent.Add(owner, [this] { Count(1); }); break;
    case QuestKind::LevelFinish:
        events.FinishLevelEvent.Add(owner, [this](bool won, int moves) { OnLevelFinish(won, moves); });
        break;
    case QuestKind::TriggerSpecialAbility:
        events.TriggerSpecialAbilityEvent.Add(owner, countListed(config.abilityType));
        break;
    case QuestKind::TriggerSpecialBomb:
        events.TriggerSpecialBombEvent.Add(owner, countListed(config.bombTypes));
        break;
    case QuestKind::UseHeadStartBooster:
        events.UseHeadStartBoosterEvent.Add(owner, countListed(config.headStartTypes));
        break;
    case QuestKind::UseInGameBooster:
        events.UseIngameBoosterEvent.Add(owner, countListed(config.boosterTypes));
        break;
    case QuestKind::UseSpin: events.SpinChangeEvent.Add(owner, [this](int spins) { Count(spins); }); break;
    }
}

void Quest::Count(int amount) {
    if (!IsCompleted() && amount > 0) {
        currentCount += std::min(amount, std::numeric_limits<int>::max() - currentCount);
    }
}

void Quest::OnBalanceChange(int change) {
    Count(config.actionType == QuestActionType::Earn ? change : -change);
}

void Quest::OnLevelFinish(bool won, int remainingMoves) {
    const bool isWantedOutcome = won == (config.finishState == QuestFinishState::Win);
    if (!isWantedOutcome) {
        if (config.withStreak && !IsCompleted()) {
            currentCount = 0;
        }
    } else if (!won || remainingMoves >= config.targetRemainingMove) {
        Count(1);
    }
}

} // namespace plum
