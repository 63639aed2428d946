#pragma once

// The two older cards of a level's goals. The goal banner has taken their place.

#include "ui/popup/popup_base.h"

#include <vector>

namespace plum {

class Image;
class Label;
struct MissionInfo;
struct Stage;

/// A row of goal icons, each with its count in a label below it in the tree.
class MissionPanel : public Component {
public:
    /// A slot whose goal has no picture stays as it is.
    void MissionListSetting(const std::vector<MissionInfo>& goals);

private:
    std::vector<Ref<Image>> miconlist;

    FIELDS(MissionPanel, miconlist);
};

using MissionMenu = MissionPanel;

/// Shows the first four goals, or the score to reach. Closing it begins play.
class GoalCard : public PopupBase {
public:
    void Show() override;
    void Close(bool forceDestroying) override;

protected:
    /// False, and logged, for a stage without goals.
    bool ShowGoals(const Stage& stage);
    void BeginPlay();

    Ref<Label> title;
    Ref<Label> missionscore;
    /// Entry k is the row for k + 1 goals.
    std::vector<Ref<MissionPanel>> missionmenu;

    FIELDS_EXTENDING(GoalCard, PopupBase, title, missionscore, missionmenu);
};

class PopupMission : public GoalCard {
public:
    void MissioninfoSetting(const Stage& stage);
};

/// The card with an offer: three more moves for a video, once.
class MissionPop : public GoalCard {
public:
    void Show() override;
    void Close(bool forceDestroying) override;
    void MissioninfoSetting(const Stage& stage);

    void Click_MoveAdd_AD();
    /// Switches the offer off.
    void Click_MissionPop();
    /// Lifts the card out of view and begins play, without closing it.
    void Mission_Pop();

private:
    void SetOfferEnabled(bool on);

    Ref<Label> missiontxt;
    /// Its third child holds the button.
    Ref<SceneObject> _AdObj;
    /// Not read: the offer always gives three.
    int _ADMoveCount = 3;

    FIELDS_EXTENDING(MissionPop, GoalCard, missiontxt, _AdObj, _ADMoveCount);
    HANDLERS_EXTENDING(GoalCard, Click_MoveAdd_AD, Click_MissionPop, Mission_Pop);
};

} // namespace plum
