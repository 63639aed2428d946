#pragma once

// The older card of a level's goals. The goal banner has taken its place.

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

/// Shows the first four goals, or the score to reach. Closing it begins play.
class PopupMission : public PopupBase {
public:
    void Show() override;
    void Close(bool forceDestroying) override;
    void MissioninfoSetting(const Stage& stage);

private:
    Ref<Label> title;
    Ref<Label> missionscore;
    /// Entry k is the row for k + 1 goals.
    std::vector<Ref<MissionPanel>> missionmenu;

    FIELDS_EXTENDING(PopupMission, PopupBase, title, missionscore, missionmenu);
};

} // namespace plum
