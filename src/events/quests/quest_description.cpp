#include "events/quests/quest_description.h"

#include "core/text/localization.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "events/quests/quest.h"

#include <optional>

namespace plum {

namespace {

constexpr auto kUnnamed = "Quest Error";
constexpr int kSpareMoves = 5;
constexpr size_t kEveryBooster = 5;

std::string Task(const char* key, const QuestConfig& config) {
    return ReplaceAll(Localize(key), "xxx", std::to_string(config.targetCount));
}

std::string LevelText(const QuestConfig& config) {
    if (config.finishState == QuestFinishState::Lose) {
        return Task("task_lose_level", config);
    }
    if (config.withStreak) {
        return Task("task_win_streak", config);
    }
    if (config.targetRemainingMove >= kSpareMoves) {
        return Task("task_win_5moves", config);
    }
    return config.targetRemainingMove == 0 ? Task("task_clear_level", config) : "";
}

std::string BoosterText(const QuestConfig& config) {
    if (config.boosterTypes.size() == kEveryBooster) {
        return fmt::format("Use {} In game Booster", config.targetCount);
    }

    switch (config.boosterTypes.empty() ? CashItem::None : config.boosterTypes.front()) {
    case CashItem::Hammer: return Task("task_use_hammer", config);
    case CashItem::Bomb: return Task("task_use_bomb", config);
    case CashItem::Lightning: return Task("task_use_lighting", config);
    default: return kUnnamed;
    }
}

std::string AbilityText(const QuestConfig& config) {
    if (config.abilityType.empty()) {
        return kUnnamed;
    }

    const bool isRocket = config.abilityType.front() == QuestAbilityType::Hbomb;
    return Task(isRocket ? "task_trigger_hrocket" : "task_trigger_butterfly", config);
}

/// No `default`: the compiler then asks for the text of a new kind.
std::optional<std::string> TextOf(const QuestConfig& config) {
    const bool earns = config.actionType == QuestActionType::Earn;
    switch (config.kind) {
    case QuestKind::LevelFinish: return LevelText(config);
    case QuestKind::UseInGameBooster: return BoosterText(config);
    case QuestKind::TriggerSpecialAbility: return AbilityText(config);
    case QuestKind::CoinChange: return Task(earns ? "task_earn_coins" : "task_spend_coins", config);
    case QuestKind::GemChange: return Task(earns ? "task_earn_gem" : "task_spend_gem", config);
    case QuestKind::Decor: return Task("task_decor", config);
    case QuestKind::UseSpin: return Task("task_spin", config);
    case QuestKind::TriggerSpecialBomb:
    case QuestKind::UseHeadStartBooster: break;
    }
    return std::nullopt;
}

} // namespace

QuestDescription GetQuestDescription(const Quest& quest) {
    const QuestConfig& config = quest.GetConfig();
    if (const std::optional<std::string> text = TextOf(config)) {
        return {*text, quest.currentCount, config.targetCount};
    }

    LogError("Quest{} has no description", EnumName(config.kind));
    return {"error"};
}

} // namespace plum
