#include "match3/scene/hud.h"

#include "core/events.h"
#include "core/platform/remote_config.h"
#include "engine/effects/animator.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/engine/root/game_manager.h"
#include "match3/pieces/object_pool.h"
#include "match3/pieces/piece_state.h"
#include "match3/scene/booster_button.h"
#include "match3/scene/level_camera.h"
#include "match3/scene/page_tutorial.h"
#include "ui/popup/popup_base.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/air_balloon.h"
#include "ui/widgets/orb_progress.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(UIGamePlay);

namespace {

/// Behind the pieces, and in front of the backdrop.
constexpr float kMaskDepth = 8;
constexpr float kTrailSeconds = 1.5f;
constexpr float kSkipButtonDelay = 2;

/// A capacity of 0 switches the orb off.
float OrbCapacity() {
    return GameRemoteConfigHandler::Instance().thunderEnergyCapa;
}

} // namespace

void UIGamePlay::OnLoaded() {
    OptionalSingleton::OnLoaded();
    ConnectView<LevelHud>(this);
}

void UIGamePlay::OnStart() {
    FitMask();
    GlobalEventObserver::Instance().BonusTimeEvent.Add(this, &UIGamePlay::PutBoostersAway);
}

void UIGamePlay::OnUpdate() {
    // A booster or a swipe is meant for the piece behind the balloon.
    hotAirBalloon->SetTouchable(!onBoosterUsed && !Pieces().SwitchStart);
}

void UIGamePlay::FitMask() {
    const Rect view = Level().root->MatchCamera->WorldView();
    blackMask->Owner()->scale = view.Size();
    blackMask->Owner()->SetWorldPosition(Vec3(view.Center(), kMaskDepth));
}

void UIGamePlay::Init() {
    if (ThreeMatch_Obj) {
        ThreeMatch_Obj->SetActive(true);
    }
    for (SceneObject* arrow : ArowAnim) {
        arrow->SetActive(false);
    }
}

void UIGamePlay::UI_Init() {
    InitBoosters();
    ArmOffers();
    thunderProgress->Owner()->SetActive(OrbCapacity() > 0);
    if (PageTutorialManager* tutorial = PageTutorialManager::Instance()) {
        tutorial->Tutorial_Stage_Init();
    }
}

void UIGamePlay::ShowArrow(int index, bool on) {
    ArowAnim.at(index)->SetActive(on);
}

bool UIGamePlay::IsPlaying() const {
    return Level().match->m_MatchState == MatchState::Playing && !Level().missions->IsLost();
}

bool UIGamePlay::IsBonusTime() const {
    return Level().match->m_MatchState == MatchState::BonusTime;
}

bool UIGamePlay::IsWon() const {
    return IsBonusTime() || Level().match->m_MatchState == MatchState::GameClear;
}

void UIGamePlay::ThunderEnergyCharge(Board* cell) {
    SceneObject* trail =
        IsWon() || OrbCapacity() <= 0 ? nullptr : Level().pool->GetObject(trailParticle, trails);
    if (!trail) {
        return;
    }

    const Vec3 start(BoardToUi(Vec2(cell->Owner()->WorldPosition())), 0);
    const Vec3 orb = thunderProgress->Owner()->WorldPosition();
    const Vec3 middle = Level().root->UICamera->Owner()->WorldPosition() + Vec3(0, (start.y + orb.y) / 2, 0);
    trail->SetWorldPosition(start);
    TweenPath(trail, {middle, orb}, kTrailSeconds).SetEase(Ease::InOutSine).OnComplete([this, trail] {
        Level().pool->Restore(trail);
        OnEnergyArrived();
    });
}

void UIGamePlay::OnEnergyArrived() {
    const float capacity = OrbCapacity();
    if (capacity <= 0) {
        return;
    }

    collectParticle->Play();
    SceneObject* orb = thunderProgress->Owner();
    KillTweens(orb);
    TweenScale(orb, 1, 0.35f).From(Vec2(1.22f)).SetEase(Ease::OutBack);

    currentEnergy += GameRemoteConfigHandler::Instance().thunderEnergyValue;
    const float share = std::fmod(currentEnergy, capacity) / capacity;
    thunderProgress->SetValue(share == 0 && currentEnergy > 0 ? 1 : share, [this] { ColorBombFull = true; });
}

void UIGamePlay::ThunderEnergyReset() {
    if (const float capacity = OrbCapacity(); capacity > 0) {
        currentEnergy = std::fmod(currentEnergy, capacity);
        thunderProgress->SetValue(currentEnergy / capacity, {});
    }
}

bool UIGamePlay::MayOpenMenu() const {
    return IsPlaying() && !onBoosterUsed && !TheTutorial().InTutorial();
}

void UIGamePlay::HoldBoardFor(PopupBase* popup) {
    if (popup) {
        MatchManager* match = Level().match;
        popup->PostAnimateShowEvent =
            WhileAlive(match, [match] { match->SetMatchState(MatchState::PrepareGame); });
        popup->PostAnimateHideEvent =
            WhileAlive(match, [match] { match->SetMatchState(MatchState::Playing); });
    }
}

void UIGamePlay::OnClickPause() {
    if (MayOpenMenu()) {
        HoldBoardFor(OpenPopup(PopupType::PopupPause));
    }
}

void UIGamePlay::OnClickMiniShop() {
    if (MayOpenMenu()) {
        HoldBoardFor(OpenPopup(PopupType::PopupMiniShop, CurrentPopupBehaviour::HideTemporary));
    }
}

void UIGamePlay::ShowSkipBonusTimeButton() {
    skipOffer = StartRoutine(OfferSkip());
}

Routine UIGamePlay::OfferSkip() {
    co_await Seconds(kSkipButtonDelay);
    tapToSkipBonusTime->SetActive(IsBonusTime());

    while (IsBonusTime()) {
        co_await NextFrame();
    }
    tapToSkipBonusTime->SetActive(false);
}

void UIGamePlay::HideSkipBonusTimeButton() {
    skipOffer.Stop();
    tapToSkipBonusTime->SetActive(false);
}

void UIGamePlay::OnClickSkipBonusTime() {
    thunderProgress->PreHideUI();
    HideSkipBonusTimeButton();
    if (IsBonusTime()) {
        Level().match->bonusRound.StopBonusTime();
    }
}

} // namespace plum
