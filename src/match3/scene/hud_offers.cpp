// The rewards for watching an ad during a level: the balloon's gift, three moves, or a hammer. An ad may end
// after the level has gone, so a reward that the player keeps is paid without the display.

#include "core/analytics/analytics.h"
#include "core/events.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/tables/booster_table.h"
#include "core/tables/prices.h"
#include "core/tables/progression.h"
#include "engine/base/random.h"
#include "match3/engine/mission_manager.h"
#include "match3/scene/hud.h"
#include "match3/scene/level_screen.h"
#include "services/analytics_services.h"
#include "shop/rewards/reward_popup.h"
#include "shop/store/selling.h"
#include "ui/widgets/air_balloon.h"

#include <algorithm>
#include <cmath>

namespace plum {

namespace {

constexpr int kAdMoves = 3;

constexpr float kBoxOpensAfter = 1.5f;
/// Units a second.
constexpr float kBalloonSpeed = 0.2f;

void LogFeature(const std::string& name) {
    if (auto* analytics = FindService<AnalyticsService>()) {
        analytics->LogEvent("feature_" + name, {{"status", Json("true")}});
    }
}

/// The bomb has no event.
void AnnounceCount(CashItem booster) {
    const int count =
        PlayerData::Current().match3Data.GetIngameBoosterCount(static_cast<BoosterType>(booster));
    if (booster == CashItem::Hammer) {
        GlobalEvents().NotifyEvent(GlobalEventId::HammerChange, count);
    } else if (booster == CashItem::Lightning) {
        GlobalEvents().NotifyEvent(GlobalEventId::CandyPackChange, count);
    }
}

/// `None` stands for coins.
void PayGift(CashItem gift, int amount) {
    const Rewards rewards{{gift == CashItem::None ? RewardType::CurrencyCoin : RewardOf(gift), amount}};
    Trade({.goods = rewards});
    HandToLevel(rewards);

    if (PopupReward* popup = OpenRewardScreen()) {
        RewardItemController* item = popup->AddReward(rewards.front(), CounterUpdate::CountByAmount);
        if (gift != CashItem::None) {
            item->CompleteAction = [gift] { AnnounceCount(gift); };
        }
        popup->Align(0, 0);
    }
}

} // namespace

void UIGamePlay::ArmOffers() {
    if (PlayerData::Current().match3Data.level >= Progression::Instance().features.balloon &&
        !std::exchange(offersArmed, true)) {
        GlobalEventObserver::Instance().M3MoveChangeEvent.Add(this, &UIGamePlay::OnM3MoveChange);
        GlobalEventObserver::Instance().BonusTimeEvent.Add(this, &UIGamePlay::HideSurpriseRabbit);
    }
}

void UIGamePlay::OnM3MoveChange(int remaining) {
    const Progression::Balloon& balloon = Progression::Instance().balloon;
    if (++m3MoveCount == balloon.giftAfterMoves) {
        After(0.5f, [this] { ShowSurpriseRabbit(); });
    } else if (remaining == balloon.extraMovesWhenLeft) {
        After(1, [this] { ShowExtraMoveRabbit(); });
    }
}

void UIGamePlay::ShowSurpriseRabbit() {
    const int level = PlayerData::Current().match3Data.level;
    const int unlocked =
        std::ranges::count_if(List_CashItemUnLock, [level](int stage) { return stage <= level; });
    const Prices& prices = Prices::Instance();
    const int coins = prices.balloonCoinStep * prices.balloonCoinSteps.GetRandom();
    const auto gift = static_cast<CashItem>(RulesRandom().Range(-1, unlocked));
    LaunchBalloon(gift, gift == CashItem::None ? coins : 1);
}

void UIGamePlay::ShowExtraMoveRabbit() {
    LaunchBalloon(CashItem::ExtraMove, kAdMoves);
}

void UIGamePlay::LaunchBalloon(CashItem gift, int amount) {
    HideSurpriseRabbit();
    if (IsWon()) {
        return;
    }

    rabbitBooster = gift;
    rabbitAmount = amount;
    const Sprite picture =
        gift == CashItem::None ? coinPicture : Sprite(BoosterTable::Instance().SpriteOf(gift));
    hotAirBalloon->Create(picture, fmt::format("+{}", amount));
    hotAirBalloon->Show(kBoxOpensAfter);

    std::vector<Vec3> path = SineTo(startPoint->WorldPosition(), endPoint->WorldPosition());
    // A path begins where its object stands.
    path.erase(path.begin());
    TweenPath(hotAirBalloon->Owner(), std::move(path), kBalloonSpeed)
        .SetSpeedBased()
        .SetEase(customEase)
        .OnComplete([this] { pendingBalloonHide = After(1, [this] { HideSurpriseRabbit(); }); });
}

std::vector<Vec3> UIGamePlay::SineTo(Vec3 from, Vec3 to) {
    const Vec2 way(to - from);
    std::vector<Vec3> points;
    for (float along = 0; along <= glm::length(way); ++along) {
        points.push_back(from + Vec3(Rotated({along, std::sin(along)}, AngleOf(way)), 0));
    }
    return points;
}

void UIGamePlay::HideSurpriseRabbit() {
    pendingBalloonHide.Stop();
    KillTweens(hotAirBalloon->Owner());
    hotAirBalloon->Hide();
    hotAirBalloon->Owner()->SetWorldPosition(startPoint->WorldPosition());
}

void UIGamePlay::OnClickRabbit() {
    if (!IsPlaying()) {
        return;
    }

    HideSurpriseRabbit();
    OfferForAd({.placement = "rabbit_ads",
                .grant = [self = Ref<UIGamePlay>(this), gift = rabbitBooster, amount = rabbitAmount] {
                    if (gift != CashItem::ExtraMove) {
                        PayGift(gift, amount);
                    } else if (self) {
                        self->PayBalloonMoves(amount);
                    }
                    AudioManager::Instance().PlaySFX(AudioClipId::Purchased);
                    LogFeature("rabbit_ads");
                }});
}

void UIGamePlay::PayBalloonMoves(int moves) {
    Level().missions->AD_MoveAddCnt(moves);
    UI_ThreeMatch::Instance()->StartUI_Animation(0);
    for (SceneObject* arrow : ArowAnim) {
        arrow->SetActive(false);
    }
    LogFeature("rabbit_extra_move");
    AppEventTracker::LogEventRewardAd("rabbit_extra_move", true);
}

void UIGamePlay::OnClickGetMoves() {
    if (IsPlaying()) {
        OfferForAd({.placement = "get_more_move", .grant = WhileAlive(this, [this] {
                                                      Level().missions->AD_MoveAddCnt(kAdMoves);
                                                      LogFeature("get_more_move");
                                                  })});
    }
}

void UIGamePlay::OnClickGetBoosterAds() {
    if (IsPlaying()) {
        OfferForAd({.placement = "get_booster_ads", .grant = [self = Ref<UIGamePlay>(this)] {
                        if (self) {
                            self->hammerAds = true;
                        }
                        PayGift(CashItem::Hammer, 1);
                        LogFeature("get_booster_ads");
                    }});
    }
}

} // namespace plum
