#include "screens/level/level_flow.h"

#include "ads/ad_remote_config.h"
#include "core/hooks.h"
#include "core/sound/audio.h"
#include "events/collector/collector.h"
#include "events/players/player_services.h"
#include "match3/engine/cells/board.h"
#include "match3/pieces/items/item.h"
#include "screens/level/level_banners.h"
#include "screens/level/level_passage.h"
#include "screens/level/win_popup.h"
#include "shop/offers/piggy_bank.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(PopupLevelFlow);

namespace {

/// Opens without the dark background; the banner turns that on later.
PopupOpenBuilder Banner(PopupType type) {
    return PopupSystem::GetOpenBuilder().SetType(type).SetBackgroundEffectEnabled(false);
}

void ShowPopupWin(int bonusCoins) {
    AudioManager::Play_SFX(AudioClipId::GameWin);

    auto* popup = PopupSystem::GetOpenBuilder().SetType(PopupType::PopupGameWin).Open<PopupGameWin>();
    if (popup) {
        popup->SetBonusCoin(bonusCoins);
        PopupSystem::Instance().SetBackBlockerPressedEventOfCurrentPopup(
            WhileAlive(popup, [popup] { popup->OnPressContinue(); }));
    }
}

} // namespace

void PopupLevelFlow::OnCreate() {
    ConnectView<LevelFlow>(this);
    ConnectView<PieceCollector>(this);
    Hooks().levelLeft.Add(this, [this] { abandoned = true; });
}

void PopupLevelFlow::ShowGoalBanner(const std::vector<GoalPicture>& goals, Completion hidden) {
    auto* banner = Banner(PopupType::PopupGameMessageStart).Open<PopupGameMessageStart>();
    if (!banner) {
        hidden();
        return;
    }

    banner->MissioninfoSetting(goals);
    banner->PostAnimateHideEvent = std::move(hidden);
}

void PopupLevelFlow::ShowLevelComplete(Completion accepted) {
    if (abandoned) {
        return;
    }

    if (PopupBase* popup = Banner(PopupType::PopupGameComplete).Open()) {
        popup->AcceptEvent = [accepted](PopupValue) { accepted(); };
    } else {
        accepted();
    }
}

void PopupLevelFlow::ShowWinAd(Completion closed) {
    AfterInterstitial("win", AdSettings().showAdsBeforeShowWin && IsInterstitialDue(), std::move(closed));
}

void PopupLevelFlow::ShowWin(int bonusCoins) {
    PopupBase* piggyBank =
        PiggyBankUtility::Available() ? OpenPopup(PopupType::PopupPiggyBankCollect) : nullptr;
    if (!piggyBank) {
        ShowPopupWin(bonusCoins);
        return;
    }

    AudioManager::Play_SFX(AudioClipId::PiggyBankCollect);
    piggyBank->PostAnimateHideEvent = [bonusCoins] { ShowPopupWin(bonusCoins); };
}

void PopupLevelFlow::ShowOutOfMoves() {
    if (!abandoned) {
        AudioManager::Play_SFX(AudioClipId::GameFail);
        OpenPopup(PopupType::PopupOutofMoves);
    }
}

void PopupLevelFlow::ShowFail() {
    if (!abandoned) {
        OpenPopup(PopupType::PopupGameFail);
    }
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

} // namespace plum
