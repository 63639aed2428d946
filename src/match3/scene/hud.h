#pragma once

#include "core/singleton.h"
#include "core/tables/progression.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"
#include "engine/tween/tween.h"
#include "match3/engine/level_member.h"
#include "match3/engine/level_view.h"
#include "match3/scene/booster_stock.h"

#include <array>

namespace plum {

class AirBalloon;
class Animator;
class BoosterButton;
class OrbProgress;
class ParticleSystem;
class PopupBase;
class SpriteRenderer;

/// The head-up display of a level: the thunder orb, pause, mini shop and skip (hud.cpp), the three boosters
/// (hud_boosters.cpp), and what a rewarded ad pays for (hud_offers.cpp). Goals and moves are the level
/// screen's.
class UIGamePlay : public OptionalSingleton<UIGamePlay>, public LevelMember, public LevelHud {
public:
    void Init() override;
    void UI_Init() override;
    void ShowArrow(int index, bool on) override;

    /// The energy arrives with its trail, a second and a half later.
    void ThunderEnergyCharge(Board* cell) override;
    void ThunderEnergyReset() override;

    float CurrentEnergy() const override { return currentEnergy; }

    void ShowSkipBonusTimeButton() override;
    void HideSkipBonusTimeButton();

    void CashItemUpdate(CashItem item);
    /// `None` deselects. A booster that has run out opens its shop.
    void CashItemSelect(CashItem item);
    void CashItemUse(Board* cell) override;

    /// These launch the balloon with a random gift, or with three moves. A balloon that is already flying is
    /// replaced.
    void ShowSurpriseRabbit();
    void ShowExtraMoveRabbit();
    void HideSurpriseRabbit();
    /// A sine wave from one point towards another, with a point for each whole unit of the distance.
    static std::vector<Vec3> SineTo(Vec3 from, Vec3 to);

    CashItem SelectCashItem = CashItem::None;
    /// A booster is being aimed.
    bool onBoosterUsed = false;
    std::array<int, kBoosterCount> CashUseCnt{};
    bool ColorBombFull = false;
    /// The free hammer has been paid out in this level.
    bool hammerAds = false;
    /// The balloon's gift; `None` stands for coins.
    CashItem rabbitBooster = CashItem::None;
    int rabbitAmount = 0;

private:
    void OnLoaded() override;
    void OnStart() override;
    void OnUpdate() override;

    void OnResize() override { FitMask(); }

    /// The level runs, and has been neither won nor lost.
    bool IsPlaying() const;
    bool IsWon() const;
    bool IsBonusTime() const;
    void FitMask();
    void OnEnergyArrived();
    Routine OfferSkip();

    bool MayOpenMenu() const;
    void HoldBoardFor(PopupBase* popup);
    void OnClickPause();
    void OnClickMiniShop();
    void OnClickSkipBonusTime();

    void InitBoosters();
    void PutBoostersAway();
    void OnClickBooster(CashItem item);
    void OnClickLockedBooster(int index);
    void OnBoosterSelected(CashItem item);
    void OnBoosterDeselected();
    void Dim(bool aiming);
    Routine C0_CashItemUse(Board* cell, CashItem item);

    void ArmOffers();
    void OnM3MoveChange(int remaining);
    void LaunchBalloon(CashItem gift, int amount);
    void OnClickRabbit();
    void OnClickGetMoves();
    void OnClickGetBoosterAds();
    void PayBalloonMoves(int moves);

    Ref<SceneObject> ThreeMatch_Obj;
    /// Its clip "out" takes it off the screen.
    Ref<Animator> boosterBar;
    std::array<Ref<BoosterButton>, kBoosterCount> boosterButtons;
    Ref<SceneObject> freeHammer;
    /// The stage from which each booster can be used, and on which a tutorial page explains it.
    std::array<int, kBoosterCount> List_CashItemUnLock = Progression::Instance().boosters;
    std::vector<Ref<SceneObject>> ArowAnim;
    Ref<SceneObject> tapToSkipBonusTime;
    Ref<SpriteRenderer> blackMask;

    Ref<OrbProgress> thunderProgress;
    std::string trailParticle;
    Ref<SceneObject> trails;
    Ref<ParticleSystem> collectParticle;

    Ref<AirBalloon> hotAirBalloon;
    Ref<SceneObject> startPoint;
    Ref<SceneObject> endPoint;
    Curve customEase = Ease::Linear;
    Sprite coinPicture;

    FIELDS(UIGamePlay, ThreeMatch_Obj, boosterBar, boosterButtons, freeHammer, ArowAnim, tapToSkipBonusTime,
           blackMask, thunderProgress, trailParticle, trails, collectParticle, hotAirBalloon, startPoint,
           endPoint, customEase, coinPicture);
    HANDLERS(OnClickPause, OnClickMiniShop, OnClickSkipBonusTime, OnClickBooster, OnClickLockedBooster,
             OnClickRabbit, OnClickGetMoves, OnClickGetBoosterAds);

    float currentEnergy = 0;
    int m3MoveCount = 0;
    bool offersArmed = false;
    RoutineHandle skipOffer;
    RoutineHandle pendingBalloonHide;
};

} // namespace plum
