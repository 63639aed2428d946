/*
 * Runs the bars and icons around the older map: gold, stars, countdowns and the ways into the
 * popups. Most icon taps first ask the root's `m_isTouch`. `WorldMapUI::GoldSetting` pays gold
 * and, on the map, turns that flag off; `GoldRewardDisplay` shows the sum that was left in
 * `addmoney` and turns the flag on again when it is hidden. A free-coin reward passes through the
 * same payment and also starts a countdown, whose end is saved.
 */
#include "older/screens/world_map.h"

#include "core/save/secure_prefs.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "engine/effects/animator.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/ui/text_field.h"
#include "match3/engine/level_view.h"
#include "match3/scene/older_timers.h"
#include "match3/scene/text_tables.h"
#include "older/motion/sequences.h"
#include "older/screens/car_port.h"
#include "older/screens/gold.h"
#include "older/shell/native_bridge.h"
#include "older/shell/pictures.h"
#include "older/shell/popup_manager.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(UI_WorldMap);
REGISTER_COMPONENT(WorldMap_UI);
REGISTER_COMPONENT(WorldMapUI);
REGISTER_COMPONENT(GoldRewardDisplay);
REGISTER_COMPONENT(MenuManager);
REGISTER_COMPONENT(WorldMapAnimSelecter);
REGISTER_COMPONENT(Older::gateway);
REGISTER_COMPONENT(Older::optionpopup);
REGISTER_COMPONENT(Older::truckinfotxt);

namespace {

constexpr int kFreeCoinPopupIndex = 33;
constexpr int kLastMissionLevel = 5;

bool TakesTouches() {
    return GameManager::Instance()->m_isTouch;
}

} // namespace

Routine UI_WorldMap::SpecialPopDisplay() {
    co_await Seconds(1);
}

void WorldMap_UI::openCarPort() {
    Owner()->SetActive(false);
    ui_carport->Owner()->SetActive(true);
    // Left at `WorldMap`, the scene's root would ignore the way back.
    GameManager::Instance()->SetGameState(GAMESTATE::CarPort);
}

void WorldMapUI::GoldRefresh() {
    MyGold->SetNumber(OlderGold());
}

void WorldMapUI::StarReFresh() {
    MyStar->SetNumber(GameManager::Instance()->m_GameData.MyStar);
}

void WorldMapUI::GoldSetting(int rewardmoney) {
    // Read before the payment, so it holds the old balance: with 100 gold and a reward of 50,
    // `nowMoney` is 100, `addmoney` is 50 and the purse holds 150.
    nowMoney = OlderGold();
    addmoney = rewardmoney;
    AddOlderGold(rewardmoney);

    GameManager* root = GameManager::Instance();
    // Away from the map the gold is paid without a display. Touches must then stay on, since it is
    // the display's going that restores them.
    if (root->GetGameState() == GAMESTATE::WorldMap) {
        root->m_isTouch = false;
        dailyrewardgold->SetActive(true);
    }
}

void WorldMapUI::FreeCoinSetting() {
    // The flag means that a countdown is running. Without one, the effect and the label stay as
    // they are.
    if (TimeManager::Instance().freecoinchk) {
        ShowFreeCoinCountdown();
    }
}

void WorldMapUI::VideoRewardResultSetting() {
    TimeManager::Instance().freecoinchk = true;
    ShowFreeCoinCountdown();
}

void WorldMapUI::ShowFreeCoinCountdown() {
    freecoineffect->SetActive(false);
    freecointime->Owner()->SetActive(true);
}

void WorldMapUI::VideoAdsRewardResult() {
    const std::vector<FreeReward>& rows = TableDataManager::Instance().m_FreeRewardlist;
    const int index = GameManager::Instance()->m_GameData.FreeRewardnowindex;
    // Without a row, neither a countdown starts nor anything is paid.
    if (!HasIndex(rows, index)) {
        return;
    }
    const FreeReward& row = rows[index];

    TimeManager& timers = TimeManager::Instance();
    // Holds the moment when the wait ends, not its length. Saved below, it lets the wait run on
    // while the game is closed.
    timers.m_freecointime = DateTimeUtility::GetNow().AddSeconds(row.cooltime).ticks;
    // Fills the label at once instead of waiting for the next refresh; when the timer has no text,
    // the label is emptied.
    freecointimedisplay(timers.RefreshTimer(timers.m_freecointime, TimeManager::kFreeCoinTimer).value_or(""));
    // Other kinds of reward pay nothing here, yet their countdown has started all the same.
    if (row.type == FreeReward::kGold) {
        GoldSetting(row.reward);
    }
    SecurityPlayerPrefs::SetLong("FreeCoinTime", timers.m_freecointime);
}

void WorldMapUI::freecointimedisplay(std::string time) {
    freecointime->SetText(std::move(time));
}

void WorldMapUI::saletimedisplay(std::string time) {
    supersaletime->SetText(std::move(time));
}

void WorldMapUI::missiontimedisplay(std::string time) {
    missiontime->SetText(std::move(time));
}

void WorldMapUI::freecoinclick() {
    if (TakesTouches()) {
        Popup_Manager::Instance().popup_index = kFreeCoinPopupIndex;
    }
}

void WorldMapUI::goldplusclick() {
    if (TakesTouches()) {
        PlayLevelSound(LevelClip::Button);
        OpenPopup(PopupType::PopupCoinStore);
        goldplus->Init();
    }
}

void WorldMapUI::PackageiconClick() {
    if (TakesTouches()) {
        PlayLevelSound(LevelClip::Button);
        OpenPopup(PopupType::PopupCoinStore);
    }
}

void WorldMapUI::MissionIconClick() {
    if (!TakesTouches()) {
        return;
    }

    PlayLevelSound(LevelClip::Button);
    // Level 5 still opens the popup. Once `StageClear_Pop` has raised it to 6, a tap only plays
    // the sound and runs the icon's `Init`.
    if (GameManager::Instance()->m_GameData.NowMissionLevel <= kLastMissionLevel) {
        OpenPopup(PopupType::PopupPause);
    }
    missionicon->Init();
}

void WorldMapUI::MoreGameClick() {
    if (TakesTouches()) {
        Native_Brige::CallMoreGame();
    }
}

void WorldMapUI::showUICheat(bool isShow) {
    if (UI_cheat) {
        // Hiding always works, while showing also needs cheat mode.
        UI_cheat->SetActive(isShow && GameManager::Instance()->isCheatModeOn);
    }
}

void WorldMapUI::cheatChangeTimeScale() {
    const std::optional<double> scale = ParseDouble(ui_input_timescale_num->Text());
    // Text that is no number, or a negative one, leaves the speed alone. 0.5 halves it, and 0 is
    // allowed and stops the game's clock.
    if (scale && *scale >= 0) {
        GameClock().timeScale = static_cast<float>(*scale);
    }
}

void GoldRewardDisplay::OnShow() {
    WorldMapUI* bars = WorldMapUI::Instance();
    // `GoldSetting` must have set `addmoney` before it shows this. The gold is already paid by
    // then, so the refresh below brings up the new total.
    amount->SetText(fmt::format("+{}", bars->addmoney));
    bars->GoldRefresh();
    PlayLevelSound(LevelClip::Coin);
    // Switching the object off leads to `OnHide`, which gives touches back.
    After(seconds, [this] { Owner()->SetActive(false); });
}

void GoldRewardDisplay::OnHide() {
    // When the whole map goes, it must not come back with this display still up.
    Owner()->SetActive(false);
    // The root can already be gone when the scene is taken down. Touches return here however the
    // display ends, by its timer or with the map.
    if (GameManager* root = GameManager::Instance()) {
        root->m_isTouch = true;
    }
}

void MenuManager::OnCreate() {
    gamecenter_btn->sprite = OlderPicture("icon_gamecenter");
    more_icon->SetActive(true);
}

void MenuManager::moveToShop() {
    if (TakesTouches()) {
        OpenPopup(PopupType::PopupCoinStore);
    }
}

void WorldMapAnimSelecter::OnShow() {
    anim->Play(animName);
}

void Older::gateway::gatewaybgsetting(int index) {
    // Pictures count from 1: index 0 takes "1_GateWay".
    gatewaybg->sprite = OlderPicture(fmt::format("{}_GateWay", index + 1));
    // Has to follow the new picture, whose size it takes.
    gatewaybg->SetNativeSize();
}

} // namespace plum
