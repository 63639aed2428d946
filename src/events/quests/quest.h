#pragma once

#include "core/enums.h"
#include "engine/base/ref.h"
#include "engine/data/fields.h"
#include "engine/graphics/sprite.h"

#include <memory>
#include <string>
#include <vector>

namespace plum {

/// What a quest counts.
NAMED_ENUM(QuestKind, CoinChange, GemChange, Decor, LevelFinish, TriggerSpecialAbility, TriggerSpecialBomb,
           UseHeadStartBooster, UseInGameBooster, UseSpin);

NAMED_ENUM(QuestActionType, Spend = 0, Earn = 1);
NAMED_ENUM(QuestFinishState, Win = 0, Lose = 1);
/// The numbers match `ItemType`.
NAMED_ENUM(QuestAbilityType, Buterfly = 1, Hbomb = 2);
/// The numbers match `ChipType`.
NAMED_ENUM(QuestBombType, SimpleBomb = 3, Rainbow = 4, HBomb = 6, VBomb = 7);

/// A quest's definition from the data file. Each kind uses only some of the fields.
struct QuestConfig {
    /// Unique in the pool. A saved quest refers to its definition by this name.
    std::string name;
    QuestKind kind = QuestKind::LevelFinish;
    int targetCount = 0;
    int rewardGemCount = 0;
    Sprite icon;

    QuestActionType actionType = QuestActionType::Spend;

    QuestFinishState finishState = QuestFinishState::Win;
    int targetRemainingMove = 0;
    /// If set, the opposite outcome resets the count to 0.
    bool withStreak = false;

    // Every entry of a list counts. The first one chooses the quest's text.
    std::vector<QuestAbilityType> abilityType;
    std::vector<QuestBombType> bombTypes;
    std::vector<HeadStartBoosterType> headStartTypes;
    std::vector<CashItem> boosterTypes;

    FIELDS(QuestConfig, name, kind, targetCount, rewardGemCount, icon, actionType, finishState,
           targetRemainingMove, withStreak, abilityType, bombTypes, headStartTypes, boosterTypes);
};

/// One daily quest. Between `Open` and `Close` it counts its kind of `GlobalEventObserver` event. The count
/// of a completed quest never changes.
class Quest : public Object {
public:
    explicit Quest(QuestConfig definition) : config(std::move(definition)) {}

    const QuestConfig& GetConfig() const { return config; }

    bool IsCompleted() const { return currentCount >= config.targetCount; }

    bool IsClaimable() const { return IsCompleted() && !claimed; }

    /// From 0 to 1.
    float Progress() const;

    /// Opening it twice does no harm.
    void Open();

    void Close() { listener.reset(); }

    bool claimed = false;
    /// May be higher than the target.
    int currentCount = 0;

    FIELDS(Quest, claimed, currentCount);

private:
    void Count(int amount);
    void OnBalanceChange(int change);
    void OnLevelFinish(bool won, int remainingMoves);

    QuestConfig config;
    /// Destroying it ends the event subscription.
    std::unique_ptr<Object> listener;
};

} // namespace plum
