#pragma once

// The older world map: its root, its bars and its small parts. The stages on it are in stage_list.h.

#include "core/singleton.h"
#include "match3/engine/root/game_manager.h"

#include <string>
#include <vector>

namespace plum {

class Animator;
class ButtonAniManager;
class Image;
class Label;
class TextField;
class UI_CarPort;

/// The screen's root, for the state `WorldMap`.
class UI_WorldMap : public OptionalSingleton<UI_WorldMap, UI_Base> {
public:
    void StartUI() override {}

    void EndUI() override {}

    void MyDataSetting() {}

    Routine SpecialPopDisplay();

    Ref<UI_CarPort> ui_carport;
    Ref<Image> notice;
    Ref<Image> carporticon;

    FIELDS_EXTENDING(UI_WorldMap, UI_Base, ui_carport, notice, carporticon);
};

/// Stands on the map's root, and switches to the car port.
class WorldMap_UI : public Component {
public:
    void openCarPort();

private:
    Ref<UI_CarPort> ui_carport;

    FIELDS(WorldMap_UI, ui_carport);
    HANDLERS(openCarPort);
};

/// The map's bars: gold and stars, the offers, the free coin and a cheat panel. The buttons do nothing while
/// the scene's root has switched touches off.
class WorldMapUI : public OptionalSingleton<WorldMapUI> {
public:
    void GoldRefresh();
    void StarReFresh();
    /// Pays gold. On the map it also shows the reward, and touches are off until that display has gone.
    void GoldSetting(int rewardmoney);

    /// Shows the free coin's countdown, if that runs.
    void FreeCoinSetting();
    /// Both follow a watched video: the first switches the button to its countdown, the second starts that
    /// and pays.
    void VideoRewardResultSetting();
    void VideoAdsRewardResult();

    void freecointimedisplay(std::string time);
    void saletimedisplay(std::string time);
    void missiontimedisplay(std::string time);

    void freecoinclick();
    void goldplusclick();
    void MissionIconClick();
    void PackageiconClick();
    void MoreGameClick();

    void CancelMoreGame() { isMediumAds = false; }

    /// Shows the panel only in cheat mode.
    void showUICheat(bool isShow);
    void cheatChangeTimeScale();

    // These can be bound to buttons, and do nothing.

    void WorldmapStart() {}

    void MyTruckPostionClick() {}

    void freecoindisplay() {}

    void freecoinlistclick() {}

    void AddMyGold() {}

    void NextMovechk() {}

    void openCarPort() {}

    void ShareClick() {}

    void cheatClearStage() {}

    Routine moneyadd() { co_return; }

    Ref<Label> MyGold;
    Ref<Label> MyStar;
    /// The last reward, and the gold before it.
    int addmoney = 0;
    int nowMoney = 0;
    /// Carries a `GoldRewardDisplay`.
    Ref<SceneObject> dailyrewardgold;
    Ref<ButtonAniManager> goldplus;
    Ref<SceneObject> supersaleicon;
    Ref<Label> supersaletime;
    Ref<Label> missiontime;
    Ref<ButtonAniManager> missionicon;
    Ref<SceneObject> freecoin;
    Ref<Label> freecointime;
    /// Shown while the free coin can be taken.
    Ref<SceneObject> freecoineffect;
    bool isMediumAds = false;
    Ref<SceneObject> UI_cheat;
    Ref<TextField> ui_input_timescale_num;

    // Places for the scene to fill; nothing reads them.
    Color orgColor = kWhite;
    int movegab = 0;
    Ref<SceneObject> mytruckpostion, package1, package2, Share_icon;
    Ref<TextField> ui_input_stage_num;

    FIELDS(WorldMapUI, MyGold, MyStar, dailyrewardgold, goldplus, supersaleicon, supersaletime, missiontime,
           missionicon, freecoin, freecointime, freecoineffect, UI_cheat, ui_input_timescale_num, orgColor,
           movegab, mytruckpostion, package1, package2, Share_icon, ui_input_stage_num);
    HANDLERS(GoldRefresh, StarReFresh, GoldSetting, FreeCoinSetting, VideoRewardResultSetting,
             VideoAdsRewardResult, freecoinclick, goldplusclick, MissionIconClick, PackageiconClick,
             MoreGameClick, CancelMoreGame, showUICheat, cheatChangeTimeScale, WorldmapStart,
             MyTruckPostionClick, freecoindisplay, freecoinlistclick, AddMyGold, NextMovechk, openCarPort,
             ShareClick, cheatClearStage);

private:
    void ShowFreeCoinCountdown();
};

/// Shows the last gold reward for a moment. Whenever it goes, it gives the touches back.
class GoldRewardDisplay : public Component {
    void OnShow() override;
    void OnHide() override;

    Ref<Label> amount;
    float seconds = 1.5f;

    FIELDS(GoldRewardDisplay, amount, seconds);
};

/// The menu bar.
class MenuManager : public Component {
public:
    void moveToShop();

    void moveToGameCenter() {}

    void moveToOption() {}

private:
    void OnCreate() override;

    Ref<Image> gamecenter_btn;
    Ref<SceneObject> more_icon;

    FIELDS(MenuManager, gamecenter_btn, more_icon);
    HANDLERS(moveToShop, moveToGameCenter, moveToOption);
};

/// Plays one clip from its start whenever it is shown.
class WorldMapAnimSelecter : public Component {
    void OnShow() override;

    Ref<Animator> anim;
    std::string animName;

    FIELDS(WorldMapAnimSelecter, anim, animName);
};

namespace Older {

/// The picture of a star gate.
class gateway : public Component {
public:
    /// `index` counts the gates from 0.
    void gatewaybgsetting(int index);

private:
    Ref<Image> gatewaybg;

    FIELDS(gateway, gatewaybg);
};

/// A button that shows the options.
class optionpopup : public Component {
    void OnClick() { option->SetActive(true); }

    Ref<SceneObject> option;

    FIELDS(optionpopup, option);
    HANDLERS(OnClick);
};

class truckinfotxt : public Component {
    std::vector<Ref<Label>> infotxt;

    FIELDS(truckinfotxt, infotxt);
};

} // namespace Older

} // namespace plum
