#include "decor/home/home_hud.h"

#include "ads/advertisement_manager.h"
#include "core/events.h"
#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "core/tables/progression.h"
#include "core/text/localization.h"
#include "core/util/service_utility.h"
#include "decor/home/decor_progress.h"
#include "engine/base/lists.h"
#include "engine/effects/idle_motion.h"
#include "engine/graphics/label.h"
#include "engine/tween/tween.h"
#include "events/collector/collector.h"
#include "events/garden/quest_rules.h"
#include "events/garden/race_rules.h"
#include "events/season_pass/season_pass.h"
#include "services/device.h"
#include "shop/offers/timed_packs.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/social_page.h"

#include <algorithm>

namespace plum {

REGISTER_COMPONENT(DirectUIView);

namespace {

/// How long the first home screen keeps room for a banner that is still loading. Play would else jump away
/// from the finger whenever the game starts.
constexpr float kBannerSeconds = 3;

} // namespace

void DirectUIView::OnLoaded() {
    const auto prepare = [](Slide& slide) {
        slide.snap = UIEdgeSnapPosition(slide.widget, slide.factors.x, slide.factors.y);
    };
    prepare(currencyPanel);
    std::ranges::for_each(slides, prepare);

    CustomLocalization::UpdateLanguageEvent().Add(this, [this](LanguageType) { CheckButtonStatus(); });
}

void DirectUIView::OnStart() {
    CheckButtonStatus();
    StartRoutine(WatchEventButtons());

    // A loading screen brings the banner, but a returning player's first home screen comes without one.
    if (!LoadSceneUtility::IsChanging()) {
        Ads().ShowBannerAd(LoadSceneUtility::HomeDesignSceneName);
        isBannerAwaited = ServiceUtility::InternetAvailable();
        After(kBannerSeconds, [this] { isBannerAwaited = false; });
    }
    rowPlace = TopOfBanner();
    bottomRow->position.y = rowPlace;
}

void DirectUIView::OnLateUpdate() {
    // The row rises only together with a banner, and sinks as soon as none can come.
    const float top = TopOfBanner();
    if (top != rowPlace && (top == 0 || Ads().IsBannerAdShowing())) {
        rowPlace = top;
        KillTweens(bottomRow);
        TweenLocalMoveY(bottomRow, rowPlace, animateDuration);
    }
}

float DirectUIView::TopOfBanner() const {
    const bool comes = isBannerAwaited || Ads().HasBannerLoaded();
    return comes ? Ads().HeightOfBanner() * Owner()->RectSize().y : 0;
}

void DirectUIView::Show() {
    isShown = true;
    CheckButtonStatus();
    currencyPanel.snap.Show(animateDuration);
    for (Slide& slide : slides) {
        slide.snap.Show(animateDuration);
    }
}

void DirectUIView::Hide(bool withCurrencyPanel) {
    isShown = false;
    withCurrencyPanel ? currencyPanel.snap.Hide(animateDuration) : currencyPanel.snap.Show(animateDuration);
    for (Slide& slide : slides) {
        slide.snap.Hide(animateDuration);
    }
}

void DirectUIView::CheckButtonStatus() {
    const PlayerData& player = PlayerData::Current();
    const int level = player.match3Data.level;
    levelText->SetText(Localize("home_level", level));

    roomsInvitation->SetEnabled(DecorProgressUtility::IsNextRoomWaiting());

    const Progression::Features& features = Progression::Instance().features;
    freeGiftsButton->SetActive(level >= features.freeGifts);
    dailyBonusButton->SetActive(level >= features.dailyBonus);
    questsButton->SetActive(level >= features.quests);
    spinButton->SetActive(level >= GameRemoteConfigHandler::Instance().levelUnlockSpin);
    removeAds->SetActive(false);

    const Progression::HomeOffers& offers = Progression::Instance().homeOffers;
    fanpageButton->SetActive(
        ServiceUtility::InternetAvailable() && !player.fbLiked &&
        (player.cointCount <= offers.likeButtonCoins || offers.likeButton.Includes(level)));

    seasonPass->SetActive(SeasonPassUtility::Unlocked());
    CheckEventButtons();
    CheckPackButtons();
}

Routine DirectUIView::WatchEventButtons() {
    for (;;) {
        co_await Seconds(1);
        CheckEventButtons();
    }
}

void DirectUIView::CheckEventButtons() {
    collector->SetActive(CollectorUtility::Available());
    gardenRace->SetActive(GardenRaceUtility::IsAvailable());
    gardenQuest->SetActive(GardenQuestUtility::IsAvailable());
}

void DirectUIView::CheckPackButtons() {
    const bool seasonal = IsSeasonalPackOnSale();
    const bool monthly = !seasonal && IsOnSale(PackId::Monthly);
    monthlyPack->SetActive(monthly);
    weeklyPack->SetActive(!seasonal && !monthly && IsOnSale(PackId::Weekly));
}

void DirectUIView::OnRoomView() {
    AudioManager::Play_SFX(AudioClipId::PanelIn);
    UITransitionEvents().NotifyEvent(UITransitionEventId::ShowRoomView);
}

void DirectUIView::OnEditItems() {
    AudioManager::Play_SFX(AudioClipId::PanelIn);
    UITransitionEvents().NotifyEvent(UITransitionEventId::ShowEdit);
}

void DirectUIView::OnSetting() {
    AudioManager::Play_SFX(AudioClipId::PopupOpen);
    OpenPopup(PopupType::PopupSetting);
}

void DirectUIView::OnDailyBonus() {
    AudioManager::Play_SFX(AudioClipId::PopupOpen);
    OpenPopup(PopupType::PopupDailyBonus);
}

void DirectUIView::OnFanpage() {
    if (PlayerData::Current().fbLiked) {
        socialPage->Open();
    } else {
        OpenPopup(PopupType::PopupLikeFb);
    }
}

bool DirectUIView::checkPackageAppIsPresent(const std::string& package) {
    const std::vector<std::string> installed = Service<DeviceService>().InstalledPackages();
    return Contains(installed, package);
}

} // namespace plum
