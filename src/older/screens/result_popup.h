#pragma once

#include "older/shell/popup_manager.h"

#include <array>
#include <vector>

namespace plum {

class CarPortTruck;
class Label;
class ParticleSystem;

/// The older result of a level: it reveals the stars one by one, counts up the gold that each pays, marks a
/// new best score, and leads home. A tap on its background skips to the end.
///
/// Whoever shows it fills in the stars, scores and payments, and starts `ResultStarAni`. From then on the
/// events of each star's animation drive it. It does not pay its own total.
class GameResultPop : public BackClickPop {
public:
    /// Reveals the first star, after a moment.
    Routine ResultStarAni();
    void ResultStarNext();
    /// A star has landed.
    void starEffect();
    /// Counts up what the latest star pays.
    void RewardGoldSetting();

    bool BestScorechk() const { return nowscore > bestscore; }

    /// Both bring the buttons, after a moment.
    void RewardFoodTruckPop();

    void playbuttondisplay() { RewardFoodTruckPop(); }

    /// Skips everything.
    void BgClickEvent();
    /// Skips in two taps: first the stars, then the rest.
    void BgClickEventback();

    /// Offers the best truck that the stage has opened.
    void RewardTruckSetting();
    /// Plays the ability of the player's truck, which ends in `truckgoldplusani`.
    void foodtruckability();
    void truckgoldplusani();
    /// Counts up the gold bonus of the player's truck.
    void goldplussetting();
    /// Ends the bursts and opens the pause popup.
    Routine RewardFoodTruck();

    /// Once: shows five times the total, and pays four times.
    void OnAdditionalCoinButtonClick();
    /// Home, and on to the next level's popup.
    void nextlevelclick();
    /// Home.
    void PlayExit();

    void BackButtonClick() override { PlayExit(); }

    // These do nothing.

    void Init() {}

    void MyFoodTruckChange() {}

    void NextStageSetting() {}

    void rewardachive() {}

    void restartclick() {}

    // For whoever shows it.
    int starcnt = 1;
    /// The stars that the stage had before.
    int beforestarcnt = 0;
    int nowscore = 0;
    int bestscore = 0;
    /// What each star pays, and the whole result.
    std::array<int, 3> rewardstarlist{};
    int totalrewardgold = 0;

    /// The stars revealed so far.
    int nowcnt = 0;
    /// The gold that is shown, and what the next count-up adds.
    int nowgold = 0;
    int addgold = 0;
    /// The count-ups so far.
    int StartCount = 0;
    /// The reveal is over or was skipped.
    bool resultskipchk = false;
    int bgclickcnt = 0;
    bool firstskipchk = false;
    bool secondskipchk = false;
    /// A row of `FoodTrucks()`.
    int rewardtruckindex = 0;
    /// The reward truck has been shown.
    bool RewardTruckPopchk = false;

    std::vector<Ref<SceneObject>> m_resultstar;
    /// A burst for each star, and three for the new best score.
    std::vector<Ref<ParticleSystem>> effectstar;
    std::vector<Ref<ParticleSystem>> m_newscoreeffect;
    Ref<Label> titletxt;
    Ref<Label> myscore;
    Ref<Label> rewardgold;
    std::vector<Ref<SceneObject>> rewardgoldlist;
    std::vector<Ref<Label>> rewardgoldtxtlist;
    Ref<SceneObject> newscore;
    Ref<CarPortTruck> rewardtruck;
    Ref<CarPortTruck> myfoodtruck;
    Ref<SceneObject> truckgoldani;
    Ref<SceneObject> restart;
    Ref<SceneObject> nextlevel;
    Ref<Label> nextlabel;
    /// The extra-gold button, and the cover that marks it as spent.
    Ref<SceneObject> AdObj;
    Ref<SceneObject> AdCoverObj;

    // Nothing reads these.
    Ref<SceneObject> m_scaleani;
    int foodtruckabilitychk = 0, tempgrade = 0, tempStage = 0, bestStarCnt = 0;
    bool playbuttondisplaychk = false, nextlevelclickchk = false;

    FIELDS(GameResultPop, m_resultstar, effectstar, m_newscoreeffect, titletxt, myscore, rewardgold,
           rewardgoldlist, rewardgoldtxtlist, newscore, rewardtruck, myfoodtruck, truckgoldani, restart,
           nextlevel, nextlabel, AdObj, AdCoverObj, m_scaleani);
    HANDLERS(BgClickEvent, BgClickEventback, truckgoldplusani, playbuttondisplay, OnAdditionalCoinButtonClick,
             nextlevelclick, PlayExit, restartclick);

private:
    void RevealNextStar();
    /// Says whether any was still hidden.
    bool ShowAllStars();
    void laststarsetting();
    void Vib_Start();
    void Vib_End();

    void StartCountUp();
    Routine rewardgoldani();
    void ShowGold(int amount);

    Routine BestScoreDisplay();
    void ShowNewBestAtOnce();
    void ReportScore() const;

    Routine ButtonDiaplay();
    void ShowButtons();
    void particledisable();

    RoutineHandle countUp;
    RoutineHandle bestDisplay;
    RoutineHandle truckAbility;
};

/// Passes the events of a star's animation on to the result.
class ResultStarAni : public Component {
    void NextSartAni() { m_gameresultpop->ResultStarNext(); }

    void GoldPlusAni() { m_gameresultpop->RewardGoldSetting(); }

    void starEffect() { m_gameresultpop->starEffect(); }

    Ref<GameResultPop> m_gameresultpop;

    FIELDS(ResultStarAni, m_gameresultpop);
    HANDLERS(NextSartAni, GoldPlusAni, starEffect);
};

/// Passes the end of the truck's gold animation on to the result.
class GoldPlueAni : public Component {
public:
    void truckgoldplusaniend();

private:
    Ref<GameResultPop> m_gameresultpop;

    FIELDS(GoldPlueAni, m_gameresultpop);
    HANDLERS(truckgoldplusaniend);
};

} // namespace plum
