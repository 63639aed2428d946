#include "screens/level/level_flow.h"

#include "ads/ad_remote_config.h"
#include "core/events.h"
#include "core/hooks.h"
#include "core/ledger.h"
#include "core/records/player_data.h"
#include "core/save/model.h"
#include "core/sound/audio.h"
#include "core/tables/prices.h"
#include "engine/effects/animator.h"
#include "engine/graphics/image.h"
#include "events/collector/collector.h"
#include "events/garden/race_rules.h"
#include "events/players/cloud_services.h"
#include "events/players/player_services.h"
#include "match3/engine/cells/board.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/pieces/items/item.h"
#include "screens/level/level_banners.h"
#include "screens/level/level_passage.h"
#include "screens/level/win_popup.h"
#include "shop/offers/piggy_bank.h"
#include "shop/rewards/reward_popup.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(PopupLevelFlow);

namespace {

/// Opens without the dark background; the banner turns that on later.
PopupOpenBuilder Banner(PopupType type) {
    return PopupSystem::GetOpenBuilder().SetType(type).SetBackgroundEffectEnabled(false);
}

/// Not lost, or saved by more moves.
bool LevelGoesOn() {
    return MatchManager::Instance()->m_MatchState == MatchState::Playing &&
           !MissionManager::Instance()->IsLost();
}

/// For the level that was played, so before the level number rises.
void RecordTimeAndScore() {
    if (PlayerServicesManager* services = PlayerServicesManager::Existing()) {
        services->UpdateDataLevel();
    }
    GardenRaceUtility::ApplyRaceChange();
    CloudServices::UpdatePlayerScore();
}

/// Enters all that the win has earned into the player data, in one save. The banners, ads and popups that
/// follow take half a minute, and the game may end during any of them.
void RecordWin(const LevelWin& win) {
    ChangeAndSave([&win] {
        if (win.countsForEvents) {
            RecordTimeAndScore();
        }

        PlayerData& player = PlayerData::Current();
        ++player.match3Data.level;
        player.match3Data.turnPlay = 0;
        player.match3Data.winBonus.coins += win.coins;
        player.match3Data.winBonus.gems += Prices::Instance().win.gems;

        PiggyBankUtility::OnGameWin();
        if (win.countsForEvents) {
            player.OnGameWin();
        }
        GlobalEventObserver::InvokeFinishLevelEvent(true, win.movesLeft);
    });
}

void Celebrate(const Completion& accepted) {
    // A popup that stayed open would come back in bonus time, and the pause could give up the won level.
    PopupSystem::Instance().CloseAllPopups();
    if (PopupBase* popup = Banner(PopupType::PopupGameComplete).Open()) {
        popup->AcceptEvent = [accepted](PopupValue) { accepted(); };
    } else {
        accepted();
    }
}

void ShowPopupWin() {
    AudioManager::Play_SFX(AudioClipId::GameWin);

    auto* popup = PopupSystem::GetOpenBuilder().SetType(PopupType::PopupGameWin).Open<PopupGameWin>();
    if (popup) {
        PopupSystem::Instance().SetBackBlockerPressedEventOfCurrentPopup(
            WhileAlive(popup, [popup] { popup->OnPressContinue(); }));
    }
}

/// The piggy bank leaves its night behind, which must not fall a second time.
void ShowPopupWinByNight() {
    ShowPopupWin();
    if (SceneObject* dusk = FindObject("PopupGameWin/Dusk")) {
        dusk->GetComponent<Animator>()->Stop();
        dusk->GetComponent<Image>()->color.a = 1;
    }
}

void ShowPiggyBankAndWin() {
    // Its rest may have ended since the last goal.
    const bool hasGems = PlayerData::Current().piggyBankData.wonGems > 0;
    PopupBase* piggyBank =
        hasGems && PiggyBankUtility::Available() ? OpenPopup(PopupType::PopupPiggyBankCollect) : nullptr;
    if (!piggyBank) {
        ShowPopupWin();
        return;
    }

    AudioManager::Play_SFX(AudioClipId::PiggyBankCollect);
    piggyBank->PostAnimateHideEvent = [] { AfterRewards(ShowPopupWinByNight); };
}

} // namespace

void PopupLevelFlow::OnCreate() {
    ConnectView<LevelFlow>(this);
    ConnectView<PieceCollector>(this);
    Hooks().levelLeft.Add(this, [this] { abandoned = true; });
}

void PopupLevelFlow::ShowGoalBanner(const std::vector<GoalPicture>& goals, Completion hidden) {
    PopupOpenBuilder opening = Banner(PopupType::PopupGameMessageStart);
    if (!AreRewardsCollected()) {
        // It has come on the way here, and comes back after the banner.
        opening.SetCurrentPopupBehaviour(CurrentPopupBehaviour::HideTemporary);
    }
    auto* banner = opening.Open<PopupGameMessageStart>();
    if (!banner) {
        hidden();
        return;
    }

    banner->MissioninfoSetting(goals);
    banner->PostAnimateHideEvent = std::move(hidden);
}

void PopupLevelFlow::CompleteLevel(const LevelWin& win, Completion accepted) {
    if (abandoned || std::exchange(won, true)) {
        return;
    }

    RecordWin(win);
    AfterRewards(WhileAlive(this, [accepted] { Celebrate(accepted); }));
}

void PopupLevelFlow::ShowWinAd(Completion closed) {
    // What bonus time has added. Nothing is saved while an ad holds the game.
    Model::Instance().WriteRecord();
    AfterInterstitial("win", AdSettings().showAdsBeforeShowWin && IsInterstitialDue(), std::move(closed));
}

void PopupLevelFlow::ShowWin() {
    AfterRewards(WhileAlive(this, ShowPiggyBankAndWin));
}

void PopupLevelFlow::ShowOutOfMoves() {
    StartRoutine(OfferMoves());
}

Routine PopupLevelFlow::OfferMoves() {
    // A reward that has just come is collected first: whoever gives up would not see it again. Moves that are
    // still counting up may save the level.
    co_await Until([] { return AreRewardsCollected() && !MissionManager::Instance()->IsCountingMovesUp(); });
    if (abandoned || LevelGoesOn()) {
        co_return;
    }

    AudioManager::Play_SFX(AudioClipId::GameFail);
    OpenPopup(PopupType::PopupOutofMoves);

    // An ad may pay moves late, behind this offer or the question that follows it. Their ways out cost a
    // life.
    co_await Until([] {
        const PopupBase* top = PopupSystem::Instance().TopPopup();
        const bool isSaved = LevelGoesOn() || MissionManager::Instance()->IsCountingMovesUp();
        return isSaved && !(top && IsHeld(top));
    });
    for (const PopupType type : {PopupType::PopupOutofMoves, PopupType::PopupGiveup}) {
        PopupSystem::Instance().Dismiss(PopupSystem::Instance().FindPopup(type));
    }
}

void PopupLevelFlow::ShowFail() {
    AfterRewards(WhileAlive(this, [this] {
        if (!abandoned) {
            OpenPopup(PopupType::PopupGameFail);
        }
    }));
}

void PopupLevelFlow::CalTimePlay(bool playing) {
    if (PlayerServicesManager* services = PlayerServicesManager::Existing()) {
        services->CalTimePlay(playing);
    }
}

void PopupLevelFlow::CollectItem(const Board& cell) {
    if (const Item* piece = cell.Piece()) {
        CollectorUtility::CollectItem(piece->m_ItemType, piece->m_Color);
    }
}

// The pieces of bonus time: one save for all that burst in this frame.
void PopupLevelFlow::OnLateUpdate() {
    if (won && CollectorUtility::ApplyItemCount()) {
        Model::Instance().WriteRecord();
    }
}

} // namespace plum
