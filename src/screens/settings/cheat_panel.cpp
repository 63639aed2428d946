#include "screens/settings/cheat_panel.h"

#include "core/events.h"
#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "engine/base/text.h"
#include "engine/ui/text_field.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"

#include <algorithm>
#include <limits>

namespace plum {

REGISTER_COMPONENT(CheatPanel);

namespace {

constexpr int kHighestLevel = 800;

// Not through AddCoin and AddGem: the daily quests would count it.
void ChangeBalance(int& balance, int change, GlobalEventId event) {
    const int64_t sum = int64_t{balance} + change;
    balance = static_cast<int>(std::clamp<int64_t>(sum, 0, std::numeric_limits<int>::max()));
    GlobalEvents().NotifyEvent(event, balance);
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
        ChangeBalance(player.cointCount, value, GlobalEventId::CoinChange);
    } else if (word == "gem") {
        ChangeBalance(player.gemCount, value, GlobalEventId::GemChange);
    } else if (word == "level") {
        player.noAds = true;
        player.match3Data.level = std::clamp(value, 0, kHighestLevel);
    }
}

void CheatPanel::HackEnergy() {
    PlayerData::Current().stamina.AddInfinity(kSecondsPerHour);
}

void CheatPanel::ResetRace() {
    GardenRaceUtility::ResetGardenRaceData();
}

void CheatPanel::ResetQuest() {
    GardenQuestUtility::ResetQuest();
}

} // namespace plum
