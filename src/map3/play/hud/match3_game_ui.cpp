/*
 * Passes the level's calls on to the goal panel and the booster panel, and does itself what
 * concerns the display as a whole: sliding its parts off the screen, tinting the background and
 * fading the offer to skip. OnLoaded makes the list of slides that Hide and Show walk through, so
 * before it they move nothing. The throwing methods only choose an effect, a target and a start,
 * and one shared routine does the rest.
 */
#include "map3/play/hud/match3_game_ui.h"

#include "engine/graphics/canvas_group.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "map3/board/level/map_data.h"
#include "map3/play/effects/spawn_types.h"
#include "map3/play/hud/booster_guide_view.h"
#include "map3/play/hud/booster_panel_view.h"
#include "map3/play/hud/game_progress_info_view.h"
#include "map3/play/hud/purchase_flight.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/results/end_bonus.h"
#include "map3/play/results/level_results.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(Match3GameUI);

namespace {

/// Of every slide and fade of the display.
constexpr float kHudTransitionSeconds = 0.35f;
/// A hidden part stands this many of its own heights beyond its edge of the screen.
constexpr float kHudHideFactor = 1.2f;
/// It takes the blurred room from its usual 0.8 to 0.2.
constexpr float kBackgroundWhileArmed = 0.25f;

/// Both popups lead out of the level, which is not for a won one.
void OpenOverLevel(PopupType type) {
    if (!GameMain::Main().Results().isWon) {
        PopupSystem::Instance().ShowPopup(type, CurrentPopupBehaviour::Close, true);
    }
}

// Empty for a booster without an effect of its own. ThrowPurchasedBoosterItemEffect then starts no
// flight at all.
std::optional<SpawnStringEffectType> PurchaseEffectOf(BoosterType booster) {
    switch (booster) {
    case BoosterType::Hammer: return SpawnStringEffectType::SuccessBuyMagicHammer;
    case BoosterType::Bomb: return SpawnStringEffectType::SuccessBuyCandyPack;
    case BoosterType::Lighting: return SpawnStringEffectType::SuccessBuyBoosterHBomb;
    }
    return std::nullopt;
}

} // namespace

std::string Match3GameUI::GetCollectIconNormalBlockName(const std::string& blockTypeName) {
    return "UI/CollectIcon/" + blockTypeName;
}

// The slides are made here, so that the level can hide the display whichever of the two starts first.
void Match3GameUI::OnLoaded() {
    OptionalSingleton::OnLoaded();

    // The sign chooses the side: the goal panel leaves by the edge opposite to that of the other
    // two. A panel 200 high is hidden 240 beyond its edge.
    edgeSlides.emplace_back(progressInfoView->Owner(), 0, kHudHideFactor);
    edgeSlides.emplace_back(boosterPanelView->Owner(), 0, -kHudHideFactor);
    edgeSlides.emplace_back(settingButton->Owner()->Parent(), 0, -kHudHideFactor);
    settingButton->clicked.Add(this, [] { OpenOverLevel(PopupType::PopupSelectJewel); });
}

void Match3GameUI::OnUpdate() {
    // The overlay of a lesson lies above the popups, so the settings could not be touched under it.
    const bool backPressed = GameInput().WasKeyPressed(Key::Back) && !GameMain::Main().isTutorial;
    // While a popup is showing, the key is left alone here, so a press does not open the settings
    // on top of it.
    if (backPressed && !PopupSystem::Instance().IsShowingPopup()) {
        OpenOverLevel(PopupType::PopupSetting);
    }
}

void Match3GameUI::Reset(int startScore, int moveCount, std::span<const MapDataCollectBlock> collectBlocks,
                         int gid) {
    // All three start equal, so nothing of an earlier level's score is left in them.
    targetScore = oldScore = currentScore = startScore;
    SetMoveCount(moveCount);
    progressInfoView->Reset(collectBlocks, gid);
}

void Match3GameUI::Hide(bool animation) {
    Slide(false, animation);
}

void Match3GameUI::Show(bool animation) {
    Slide(true, animation);
}

void Match3GameUI::Slide(bool visible, bool animation) {
    for (UIEdgeSnapPosition& slide : edgeSlides) {
        // A slide still running would go on moving the part after it has been placed below.
        KillTweens(slide.target);
        // An animated call first puts the part at the opposite end: Show places it off the screen
        // and then slides it in. Without animation the part goes straight to the wanted end. An
        // animated Show of a part that is already visible therefore makes it jump out and come in
        // again.
        slide.SetPositionVisibility(animation ? !visible : visible);
        if (animation && visible) {
            slide.Show(kHudTransitionSeconds).SetEase(Ease::OutBack);
        } else if (animation) {
            slide.Hide(kHudTransitionSeconds).SetEase(Ease::InBack);
        }
    }
}

void Match3GameUI::SetMoveCount(int moveCount) {
    currentMoveCount = moveCount;
    progressInfoView->ShowMoves(moveCount);
}

void Match3GameUI::SetTargetScore(int score) {
    // The old score is taken from `currentScore`, not from the former target, and `currentScore`
    // itself stays unchanged.
    oldScore = currentScore;
    targetScore = score;
}

void Match3GameUI::UpdateCollect(CollectBlockType collectBlockType, int count) {
    progressInfoView->UpdateCollect(collectBlockType, count);
}

void Match3GameUI::UpdateBonusCoin(int count, bool playBonusEffect) {
    progressInfoView->UpdateBonusCoin(count, playBonusEffect);
}

void Match3GameUI::UpdateTextBoosterCount() {
    boosterPanelView->UpdateTextBoosterCount();
}

void Match3GameUI::OnBoosterSelected() {
    TintBackground(kBackgroundWhileArmed);
}

void Match3GameUI::OnBoosterDeselected() {
    TintBackground(1);
}

void Match3GameUI::TintBackground(float brightness) {
    for (Graphic* part : GameMain::Main().bgRenderer->GetComponentsInChildren<Graphic>()) {
        // A booster can be disarmed within the 0.35 s of the darkening. Without this, two tweens
        // would pull the same graphic in opposite directions.
        KillTweens(part);
        TweenBrightness(part, brightness, kHudTransitionSeconds);
    }
}

Vec3 Match3GameUI::GetCollectObjectPosition(CollectBlockType collectBlockType) const {
    return progressInfoView->GetCollectObjectPosition(collectBlockType);
}

Vec3 Match3GameUI::GetCollectObjectGameCameraPosition(CollectBlockType collectBlockType) const {
    return ToEffectCamera(GetCollectObjectPosition(collectBlockType));
}

Vec3 Match3GameUI::GetBonusCoinGameCameraPosition() const {
    return ToEffectCamera(progressInfoView->GetBonusCoinPosition());
}

void Match3GameUI::ThrowPurchasedItemEffect(SpawnStringEffectType effectType, int numOfItem) {
    // No start is given, so the flight begins at the position of the effect camera.
    Throw({effectType, progressInfoView->throwingTarget, numOfItem});
}

void Match3GameUI::ThrowPurchasedItemEffectForDigging(SpawnStringEffectType effectType, int numOfItem,
                                                      Vec3 startPos) {
    // The start position counts only on a level whose target is digging. On others the flight
    // begins at the effect camera, as in the method above.
    Throw({effectType, progressInfoView->throwingTarget, numOfItem, startPos});
}

void Match3GameUI::ThrowPurchasedBoosterItemEffect(BoosterType boosterType, int numOfItem) {
    if (const auto effectType = PurchaseEffectOf(boosterType)) {
        // The target is null if the panel has no button for the type. The flight still runs and
        // refreshes the counts, but the item stays where it appeared and no landing is shown.
        Throw({*effectType, boosterPanelView->GetBoosterButtonWithType(boosterType), numOfItem});
    }
}

void Match3GameUI::Throw(const PurchaseFlight& flight) {
    StartRoutine(FlyPurchase(flight));
}

void Match3GameUI::OnFestivalStart() {
    progressInfoView->OnFestivalStart();

    // The object is switched on before the fade, which starts from 0 whatever alpha an earlier
    // fade has left.
    skipFestival->Owner()->SetActive(true);
    TweenAlpha(skipFestival, 1, kHudTransitionSeconds).From(0.0f);
}

void Match3GameUI::OnFestivalEnd() {
    Hide(true);

    // The fade-in may still be running if the festival ends quickly, and it would work against the
    // fade-out.
    KillTweens(skipFestival);
    // The object is switched off only when the fade is complete, or the offer would vanish at
    // once.
    TweenAlpha(skipFestival, 0, kHudTransitionSeconds).OnComplete([this] {
        skipFestival->Owner()->SetActive(false);
    });
}

void Match3GameUI::SkipFestival() {
    // This only passes the request to the bonus. The offer itself is taken away in OnFestivalEnd.
    GameMain::Main().Bonus().SkipFestival();
}

} // namespace plum
