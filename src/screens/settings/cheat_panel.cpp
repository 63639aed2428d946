#include "screens/settings/cheat_panel.h"

#include "core/ledger.h"
#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "engine/base/text.h"
#include "engine/ui/text_field.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"

#include <algorithm>

namespace plum {

REGISTER_COMPONENT(CheatPanel);

namespace {

constexpr int kHighestLevel = 800;

void Cheat(RewardType kind, int amount) {
    Trade({.goods = {{kind, amount}}, .tell = Tell::PriceAndGoods, .countsForQuests = false});
}

} // namespace

void CheatPanel::ApplyCheating() {
    const std::string_view command = inputField->Text();
    if (std::ranges::count(command, '_') != 1 || command.ends_with('_')) {
        return;
    }

    const std::string_view word = command.substr(0, command.find('_'));
    const int value = ParseInt(command.substr(word.size() + 1)).value_or(0);
    PlayerData& player = PlayerData::Current();
    if (word == "coin") {
        Cheat(RewardType::CurrencyCoin, value);
    } else if (word == "gem") {
        Cheat(RewardType::CurrencyGem, value);
    } else if (word == "level") {
        player.noAds = true;
        player.match3Data.level = std::clamp(value, 0, kHighestLevel);
    }
}

void CheatPanel::HackEnergy() {
    Trade({.goods = {{RewardType::CurrencyStaminaInf, kSecondsPerHour}}});
}

void CheatPanel::ResetRace() {
    GardenRaceUtility::ResetGardenRaceData();
}

void CheatPanel::ResetQuest() {
    GardenQuestUtility::ResetQuest();
}

} // namespace plum
