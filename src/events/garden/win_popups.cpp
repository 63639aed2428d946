#include "events/garden/win_popups.h"

#include "core/events.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/text/localization.h"
#include "engine/data/resources.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "events/garden/map_popup.h"
#include "events/garden/quest_rules.h"
#include "ui/widgets/avatars.h"

namespace plum {

REGISTER_COMPONENT(PopupGardenQuestWin);
REGISTER_COMPONENT(PopupGardenRaceWin);

namespace {

/// Four items fit the narrowest screen.
constexpr Vec2 kItemSpacing{1.35f, 1.5f};
constexpr float kSecondsBetweenWinners = 0.06f;

/// Sends a booster's new count to its counter.
void TellBoosterCounter(RewardType type) {
    PlayerMatch3Data& stock = PlayerData::Current().match3Data;
    const auto tell = [](GlobalEventId id, int count) { GlobalEvents().NotifyEvent(id, count); };

    if (type == RewardType::IngameBoosterHammer) {
        tell(GlobalEventId::HammerChange, stock.GetIngameBoosterCount(BoosterType::Hammer));
    } else if (type == RewardType::IngameBoosterBomb) {
        tell(GlobalEventId::CandyPackChange, stock.GetIngameBoosterCount(BoosterType::Bomb));
    } else if (type == RewardType::HeadStartBoosterMove) {
        tell(GlobalEventId::ShuffleChange, stock.GetHeadStartBoosterCount(HeadStartBoosterType::Move));
    } else if (type == RewardType::HeadStartBoosterBomb) {
        tell(GlobalEventId::HorizontalRocketChange,
             stock.GetHeadStartBoosterCount(HeadStartBoosterType::Bomb));
    }
}

} // namespace

void GardenWinPopup::Award(const Rewards& rewards, const std::function<void()>& endEvent) {
    Trade({.goods = rewards, .grant = endEvent});
    for (const Reward& reward : rewards) {
        RewardItemController* item = AddReward(reward);
        if (!IsCurrencyReward(reward.type)) {
            item->CompleteAction = [type = reward.type] { TellBoosterCounter(type); };
        }
    }
    Align(kItemSpacing.x, kItemSpacing.y);
    AudioManager::Play_SFX(AudioClipId::DailyBonus);
}

void PopupGardenQuestWin::Show() {
    GardenWinPopup::Show();
    LoopDelayDo([this] { return !canClose; }, [this] { InitWinner(); });
}

void PopupGardenQuestWin::InitWinner() {
    const PlayerData& player = PlayerData::Current();
    if (player.questCount < GardenQuestUtility::kLevelsToWin) {
        return;
    }

    std::vector<User> winners = player.gardenQuestData.infUser;
    winners.at(0) = PlayerAsContestant();

    Award({{RewardType::CurrencyCoin, GardenQuestUtility::PrizeShare(player.gardenQuestData)}},
          GardenQuestUtility::ResetQuest);

    des->SetText(Localize("garden_quest_shared", winners.size()));
    for (size_t index = 0; index < winners.size(); ++index) {
        PackUser* row = index == 0 ? playerRow.Get() : Clone(rowTemplate);
        row->Init(winners[index]);
        row->Owner()->SetActive(true);
        TweenScale(row->Owner(), 1, 0.35f)
            .From(0.0f)
            .SetEase(Ease::OutBack)
            .SetDelay(static_cast<float>(index) * kSecondsBetweenWinners);
    }
}

void PopupGardenRaceWin::InitInf(const User& user, int rank) {
    winner->Init(user);
    for (int index = 0; index < std::ssize(ranks); ++index) {
        ranks[index]->SetActive(index + 1 == rank);
    }

    const auto& prizes = Asset<GardenRacePrizes>().ranks;
    if (rank >= 1 && rank <= std::ssize(prizes)) {
        des->SetKey(prizes[rank - 1].textKey);
        Award(prizes[rank - 1].rewards);
    }
}

} // namespace plum
