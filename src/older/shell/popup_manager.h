#pragma once

#include "core/singleton.h"

#include <vector>

namespace plum {

class GameManager;

/// The base of the older popups. They are hidden objects of the scene, and no part of the `PopupSystem`.
class BackClickPop : public Component {
public:
    virtual void BackButtonClick() = 0;
};

/// Lists the older popups, and answers the back key on the older screens. It outlives the scene, and does
/// nothing while there is no level.
class Popup_Manager : public ComponentSingleton<Popup_Manager> {
public:
    /// Hides all its popups.
    void Init();
    /// Holds ads back when the player returns from a free move or from rating the game.
    void OnResumePauseChk();

    bool addisplaychk() const { return false; }

    void AddFreePopSetting() {}

    void ResumeAdsChk() {}

    void adddisplaysetting() {}

    void ADdisplaySettingWithTime() {}

    std::vector<Ref<SceneObject>> popup_list;
    /// Indexes into `popup_list`; the top is last. Nothing pushes onto it.
    std::vector<int> popup_stack;
    /// The popup that a screen has asked for last.
    int popup_index = 0;
    int beforeindex = 0;
    bool isPause = false;
    int missioncnt = 1;
    int limit_stage_num_show_full_ad = 4;

    FIELDS(Popup_Manager, popup_list);

private:
    void OnStart() override;
    void OnPause(bool paused) override;
    void OnUpdate() override;

    void BackOutOfScreen(const GameManager& root);
    void BackOutOfPopup(const GameManager& root);
};

} // namespace plum
