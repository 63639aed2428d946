#include "decor/home/popup_chain.h"

#include "ads/ad_remote_config.h"
#include "ads/advertisement_manager.h"
#include "core/platform/app_review.h"
#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "core/tables/progression.h"
#include "core/text/localization.h"
#include "core/util/service_utility.h"
#include "decor/home/home_hud.h"
#include "decor/home/input_blocker.h"
#include "engine/base/random.h"
#include "events/collector/collector.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"
#include "events/season_pass/season_pass.h"
#include "shop/gifts/gift_rules.h"
#include "shop/offers/timed_packs.h"
#include "shop/rewards/reward_item.h"
#include "shop/rewards/reward_popup.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_system.h"
#include "ui/popup/popup_utility.h"
#include "ui/widgets/goal_views.h"

namespace plum {

REGISTER_COMPONENT(HomePopupChain);

namespace {

constexpr float kShowDelay = 0.75f;
constexpr float kBlockSeconds = 1.5f;
constexpr float kPauseBetweenRuns = 1;
constexpr float kSecondsBetweenOrderChecks = 1;

struct Rule {
    bool applies = false;
    PopupType popup = PopupType::None;
};

int Level() {
    return PlayerData::Current().match3Data.level;
}

bool IsScreenClear() {
    return !PopupSystem::Instance().IsShowingPopup() && !LoadSceneUtility::IsChanging();
}

PopupOpenBuilder Opening(PopupType type, float delay = kShowDelay) {
    return PopupSystem::GetOpenBuilder()
        .SetType(type)
        .SetCurrentPopupBehaviour(CurrentPopupBehaviour::HideTemporary)
        .SetDelayTime(delay);
}

std::optional<PopupType> PackDue() {
    using enum PackId;
    const int level = Level();
    const Progression::HomeOffers& offers = Progression::Instance().homeOffers;
    const bool seasonalTurn = offers.seasonalPack.Includes(level);
    const bool regularTurn = !IsSeasonalPackOnSale() && offers.regularPack.Includes(level);

    const std::pair<PackId, bool> turns[] = {
        {Christmas, seasonalTurn}, {NewYear, seasonalTurn},
        {Valentine, seasonalTurn}, {Monthly, regularTurn},
        {Weekly, regularTurn},     {Starter, level == TimedPack::Of(Starter).match3LevelToShow},
    };
    for (const auto& [pack, hasTurn] : turns) {
        if (hasTurn && IsOnSale(pack)) {
            return TimedPack::Of(pack).popup;
        }
    }
    return std::nullopt;
}

std::vector<PopupType> RandomCandidates(const Progression::RandomPopup& table) {
    const PlayerData& player = PlayerData::Current();
    const int level = Level();
    const Rule rules[] = {
        {!AdvertisementManager::IsAdFree() &&
             level >= AdSettings().levelStartAds + table.removeAdsLevelsAfterFirstAd,
         PopupType::PopupRemoveAds},
        {!player.fbLiked && level >= table.likeFromLevel, PopupType::PopupLikeFb},
        {IsOnSale(PackId::Monthly), PopupType::PopupMonthlyPack},
        {IsOnSale(PackId::Weekly), PopupType::PopupWeeklyPack},
        {IsOnSale(PackId::Starter), PopupType::PopupStarterPack},
        {!ServiceUtility::InternetAvailable(), PopupType::PopupNoConnection},
        {!SpinUtility::Available() && level >= table.wheelFromLevel, PopupType::PopupSpin},
        {SeasonPassUtility::Unlocked() && SeasonPassUtility::Available(), PopupType::PopupSeasonPass},
    };

    std::vector<PopupType> candidates;
    for (const Rule& rule : rules) {
        if (rule.applies) {
            candidates.push_back(rule.popup);
        }
    }
    return candidates;
}

} // namespace

void HomePopupChain::Begin() {
    StartRoutine(HandleItemCollected());
    StartRoutine(WatchForLateOrders());
}

// A slow store reports its open orders long after the first run of the chain.
Routine HomePopupChain::WatchForLateOrders() {
    for (;;) {
        co_await Seconds(kSecondsBetweenOrderChecks);
        if (directView->IsShown() && IsScreenClear() && !nextRun.IsRunning()) {
            ShowWaitingOrder();
        }
    }
}

Routine HomePopupChain::HandleItemCollected() {
    // The tickets of a season that is over are gone.
    SeasonPassUtility::StartDueSeason();

    const PlayerSeasonPassData& pass = PlayerData::Current().seasonPassData;
    const PlayerCollectorData& collector = PlayerData::Current().collectorData;
    const int tickets = SeasonPassUtility::Unlocked() ? pass.itemCount - pass.claimedItemCountTemp : 0;
    const int items =
        CollectorUtility::Available() ? collector.itemCount - collector.claimedItemCountTemp : 0;

    if (tickets <= 0 && items <= 0) {
        co_await EndOfFrame();
        HandleStartPopups(false);
        co_return;
    }

    blockUI->BlockUI();
    blockUI->UnblockUIDelay(kBlockSeconds);
    co_await Seconds(0.5f);
    ShowCollectedItems(tickets, items);
}

void HomePopupChain::ShowCollectedItems(int tickets, int items) {
    PopupReward* popup = OpenRewardScreen();
    if (!popup) {
        return;
    }

    PlayerData& player = PlayerData::Current();
    if (tickets > 0) {
        popup->Add(RewardType::seasonPassTicket, tickets);
        player.seasonPassData.claimedItemCountTemp = player.seasonPassData.itemCount;
    }
    if (items > 0) {
        const std::string icon = fmt::format("item_0{}", static_cast<int>(player.collectorData.colorType));
        popup->Add(RewardType::collectorItem, items)->SetSprite(CollectIconTable::Instance().GetSprite(icon));
        player.collectorData.claimedItemCountTemp = player.collectorData.itemCount;
    }

    AudioManager::Play_SFX(AudioClipId::AddReward);
    popup->Align(1.5f, 0);
    popup->PostAnimateHideEvent = WhileAlive(this, [this] { RunAgain(); });
}

void HomePopupChain::HandleStartPopups(bool showRandomPopup) {
    blockUI->BlockUI();
    blockUI->UnblockUIDelay(kBlockSeconds);
    if (PopupReward* order = ShowWaitingOrder()) {
        order->PostAnimateHideEvent = WhileAlive(this, [this] { RunAgain(); });
        return;
    }
    if (Level() < Progression::Instance().features.homePopups) {
        return;
    }

    Model::Instance().Save();
    if (ShowItemUnlocked() || ShowWelcomeBack() || ShowIntroduction() || ShowGardenResult() || ShowOffer()) {
        return;
    }

    blockUI->UnblockUI();
    if (showRandomPopup) {
        ShowRandomPopup();
    }
}

PopupReward* HomePopupChain::ShowWaitingOrder() {
    while (const std::optional<Rewards> goods = DeliverWaitingOrder()) {
        directView->CheckButtonStatus();
        if (goods->empty()) {
            PopupUtility::OpenPopupLiteMessage(Localize("re_purchases_success"));
        } else if (PopupReward* screen = ShowRewards(*goods)) {
            return screen;
        }
    }
    return nullptr;
}

bool HomePopupChain::ShowItemUnlocked() {
    int& shownAt = PlayerData::Current().itemUnlocked;
    const int level = Level();
    if (shownAt == level || !Progression::Instance().BoosterUnlockedAt(level)) {
        return false;
    }

    OpenNews(PopupType::PopupItemUnlocked, 1.5f);
    shownAt = level;
    return true;
}

bool HomePopupChain::ShowWelcomeBack() {
    if (!WelcomeBackUtility::Available()) {
        WelcomeBackUtility::Postpone(PlayerData::Current());
        return false;
    }

    // The popup moves the date when it pays, so a player who quits before then keeps the gift.
    OpenNews(PopupType::PopupWelcomeBack, kShowDelay);
    return true;
}

bool HomePopupChain::ShowIntroduction() {
    struct Introduction {
        bool (*isOn)();
        bool& seen;
        PopupType popup;
    };

    PlayerData& player = PlayerData::Current();
    const Introduction introductions[] = {
        {GardenQuestUtility::IsAvailable, player.gardenQuestData.isIntroduced, PopupType::PopupGardenQuest},
        {GardenRaceUtility::IsAvailable, player.gardenRaceData.isIntroduced, PopupType::PopupGardenRace},
        {SeasonPassUtility::Unlocked, player.seasonPassData.isIntroduce, PopupType::PopupSeasonPass},
        {CollectorUtility::Available, player.collectorData.isIntroduce, PopupType::PopupCollector},
    };

    for (const Introduction& event : introductions) {
        if (event.isOn() && !event.seen) {
            OpenNews(event.popup, kShowDelay, [&seen = event.seen] { seen = true; });
            return true;
        }
    }
    return false;
}

bool HomePopupChain::ShowGardenResult() {
    if (GardenQuestUtility::IsLoseQuest() || GardenQuestUtility::IsWinQuest()) {
        OpenNews(PopupType::PopupGardenQuestMap, kShowDelay, [this] {
            PlayerData::Current().gardenQuestData.isIntroduced = true;
            directView->CheckButtonStatus();
        });
        return true;
    }
    if (!GardenRaceUtility::IsLoseRace() && !GardenRaceUtility::IsWinRace()) {
        return false;
    }

    if (PopupBase* map = Opening(PopupType::PopupGardenRaceMap).Open()) {
        map->OnCloseEvent = WhileAlive(this, [this] {
            PlayerData::Current().gardenRaceData.isIntroduced = true;
            directView->CheckButtonStatus();
        });
    }
    return true;
}

bool HomePopupChain::ShowOffer() {
    const Progression& progression = Progression::Instance();
    PlayerData& player = PlayerData::Current();
    const bool ratingTurn = progression.homeOffers.rating.Includes(Level());
    const bool ratingDue = ratingTurn && !player.appRated && player.ratingAskedLevel != Level();

    if (const std::optional<PopupType> pack = PackDue()) {
        Opening(*pack).Open();
    } else if (ratingDue && AdSettings().useIAR) {
        StartRoutine(RunReviewFlow(LogReviewFailure));
    } else if (ratingDue) {
        player.ratingAskedLevel = Level();
        Opening(PopupType::PopupRating).SetBackBlockerEvent(nullptr).Open();
    } else if (!ratingTurn && Level() >= progression.features.dailyBonus && DailyBonusUtility::Available()) {
        Opening(PopupType::PopupDailyBonus).SetBackBlockerEvent(nullptr).Open();
    } else {
        return false;
    }
    return true;
}

void HomePopupChain::ShowRandomPopup() {
    const Progression::RandomPopup& table = Progression::Instance().randomPopup;
    const int roll = RulesRandom().Range(0, 100);
    const bool giftsTurn = roll < table.freeGiftsPercent;
    if (giftsTurn && !ServiceUtility::InternetAvailable()) {
        Opening(PopupType::PopupNoConnection).Open();
    } else if (giftsTurn && Level() >= table.freeGiftsFromLevel) {
        Opening(PopupType::PopupFreeGemAds).Open();
    } else if (!giftsTurn && roll < table.freeGiftsPercent + table.otherOfferPercent) {
        if (const std::vector<PopupType> candidates = RandomCandidates(table); !candidates.empty()) {
            Opening(RulesRandom().Pick(candidates)).Open();
        }
    }
}

void HomePopupChain::OpenNews(PopupType type, float delay, std::function<void()> onClose) {
    if (PopupBase* popup = Opening(type, delay).Open()) {
        popup->OnCloseEvent = WhileAlive(this, [this, onClose] {
            Invoke(onClose);
            RunAgain();
        });
    }
}

void HomePopupChain::RunAgain() {
    blockUI->BlockUI();
    nextRun.Stop();
    nextRun = StartRoutine(RunWhenClear());
}

// A popup also reports closing when it opens another popup, and the chain must not cover that one.
Routine HomePopupChain::RunWhenClear() {
    do {
        co_await Until(IsScreenClear);
        co_await Seconds(kPauseBetweenRuns);
    } while (!IsScreenClear());
    HandleStartPopups(false);
}

} // namespace plum
