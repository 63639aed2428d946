#pragma once

#include "older/shell/popup_manager.h"

#include <vector>

namespace plum {

class Label;

/// The older offer to go on after a lost level: free up to stage 20, and for gold above it. Whoever shows it
/// sets the kind and the price, and `onclick`.
class GameContinuePop : public BackClickPop {
public:
    static constexpr int kLastFreeStage = 20;

    void nowGoldSetting();
    /// With too little gold it opens the coin store, and can be pressed again.
    void Click_Continue();
    // All three give up.
    void Click_EndGame();
    void EndGameClick();
    void BackButtonClick() override;

    void Init() {}

    /// For `MissionManager::ContinueBonus`.
    int continueType = 0;
    int continuePrice = 0;
    int failCnt = 0;
    /// A press on continue is accepted.
    bool onclick = false;

    Ref<Label> nowgold;
    Ref<Label> infotxt;
    Ref<SceneObject> endgame;
    std::vector<Ref<SceneObject>> continuelist;
    Ref<SceneObject> continueFree;
    Ref<Label> continueFree_Label;
    Ref<SceneObject> continueAds;
    Ref<Label> continueAds_Label;
    Ref<SceneObject> continueGold;
    Ref<Label> continueGold_Price;
    Ref<Label> continueGold_Label;
    Ref<SceneObject> Specialicon;

    FIELDS(GameContinuePop, nowgold, infotxt, endgame, continuelist, continueFree, continueFree_Label,
           continueAds, continueAds_Label, continueGold, continueGold_Price, continueGold_Label, Specialicon);
    HANDLERS(nowGoldSetting, Click_Continue, Click_EndGame, EndGameClick);

private:
    void SetSlidingDown(bool on);
};

} // namespace plum
