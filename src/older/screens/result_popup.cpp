#include "older/screens/result_popup.h"

#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "engine/base/lists.h"
#include "engine/effects/animator.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/label.h"
#include "match3/engine/level_view.h"
#include "match3/engine/match_manager.h"
#include "older/screens/car_port.h"
#include "older/screens/gold.h"
#include "older/shell/wiring.h"
#include "ui/popup/popup_system.h"

#include <numeric>

namespace plum {

REGISTER_COMPONENT(GameResultPop);
REGISTER_COMPONENT(ResultStarAni);
REGISTER_COMPONENT(GoldPlueAni);

namespace {

constexpr std::array kStarSounds{LevelClip::Star1, LevelClip::Star2, LevelClip::Star3};
constexpr int kAllStars = 3;
constexpr float kFirstStarDelay = 0.5f;
constexpr float kShakeScale = 1.05f;
constexpr float kShakeSeconds = 0.03f;

constexpr float kCountUpScale = 1.4f;
constexpr float kCountUpSeconds = 0.5f;
constexpr int kExtraGoldFactor = 5;

/// The wait before each burst of a new best score.
constexpr std::array kNewBestDelays{0.3f, 0.2f, 0.2f};
// The mark of a new best score grows a step each frame.
constexpr float kNewBestFirstHeight = 35;
constexpr float kNewBestStep = 3;
constexpr int kNewBestFrames = 30;
constexpr float kNewBestSkippedHeight = 125;

constexpr float kButtonsDelay = 0.5f;
constexpr float kCoverDelay = 0.4f;
constexpr float kTruckAbilityDelay = 0.5f;
constexpr float kTruckRewardDelay = 0.7f;
constexpr float kMusicFadeSeconds = 1;
constexpr float kNextLevelPopupDelay = 0.5f;

using Bursts = std::vector<Ref<ParticleSystem>>;

void PlayBurst(const Bursts& bursts, int index) {
    if (HasIndex(bursts, index)) {
        bursts[index]->Owner()->SetActive(true);
        bursts[index]->Play();
    }
}

void StopBursts(const Bursts& bursts, size_t count) {
    for (size_t index = 0; index < std::min(count, bursts.size()); ++index) {
        bursts[index]->Stop();
    }
}

void LeaveForHome(std::function<void()> afterwards = {}) {
    LoadSceneUtility::LoadScene(
        LoadSceneUtility::HomeDesignSceneName, [] { AudioManager::Instance().CrossIn(kMusicFadeSeconds); },
        std::move(afterwards));
}

} // namespace

Routine GameResultPop::ResultStarAni() {
    co_await Seconds(kFirstStarDelay);
    RevealNextStar();
}

void GameResultPop::ResultStarNext() {
    if (nowcnt < starcnt) {
        RevealNextStar();
    }
}

void GameResultPop::RevealNextStar() {
    if (resultskipchk) {
        return;
    }

    if (HasIndex(m_resultstar, nowcnt) && HasIndex(rewardstarlist, nowcnt)) {
        addgold = rewardstarlist[nowcnt];
        m_resultstar[nowcnt++]->SetActive(true);
    } else {
        // There is no such star, so no animation will tell of its landing.
        nowcnt = starcnt;
        laststarsetting();
    }
}

bool GameResultPop::ShowAllStars() {
    const bool wereHidden = nowcnt < starcnt;
    for (int index = 0; index < starcnt && HasIndex(m_resultstar, index); ++index) {
        m_resultstar[index]->SetActive(true);
        SetFlag(m_resultstar[index]->GetComponent<Animator>(), "REST", true);
    }
    nowcnt = starcnt;
    return wereHidden;
}

void GameResultPop::starEffect() {
    if (resultskipchk) {
        return;
    }

    PlayBurst(effectstar, nowcnt - 1);
    if (HasIndex(kStarSounds, nowcnt - 1)) {
        PlayLevelSound(kStarSounds[nowcnt - 1]);
    }
    Vib_Start();
    laststarsetting();
}

void GameResultPop::Vib_Start() {
    Owner()->SetScale(kShakeScale);
    After(kShakeSeconds, [this] { Vib_End(); });
}

void GameResultPop::Vib_End() {
    Owner()->SetScale(1);
}

void GameResultPop::laststarsetting() {
    if (nowcnt != starcnt) {
        return;
    }

    bgclickcnt = 1;
    if (!resultskipchk) {
        RewardFoodTruckPop();
        if (BestScorechk()) {
            bestDisplay.Stop();
            bestDisplay = StartRoutine(BestScoreDisplay());
        }
    }
    ReportScore();
}

void GameResultPop::ReportScore() const {
    GameManager::Instance()->GPGS_AchivenmentCompare(AchievementType::Score, nowscore);
}

void GameResultPop::RewardGoldSetting() {
    if (!resultskipchk) {
        StartCountUp();
    }
}

void GameResultPop::StartCountUp() {
    countUp.Stop();
    countUp = StartRoutine(rewardgoldani());
}

Routine GameResultPop::rewardgoldani() {
    ++StartCount;
    nowgold += addgold;
    if (addgold > 0) {
        rewardgold->Owner()->SetScale(kCountUpScale);
    }
    ShowGold(nowgold);
    PlayLevelSound(LevelClip::Coin);
    co_await Seconds(kCountUpSeconds);

    rewardgold->Owner()->SetScale(1);
    if (StartCount >= kAllStars && nowgold <= 0) {
        AdCoverObj->SetActive(true);
    }
}

void GameResultPop::ShowGold(int amount) {
    rewardgold->SetText(fmt::format("+{}", amount));
}

Routine GameResultPop::BestScoreDisplay() {
    for (int burst = 0; burst < std::ssize(kNewBestDelays); ++burst) {
        co_await Seconds(kNewBestDelays[burst]);
        PlayBurst(m_newscoreeffect, burst);
        PlayLevelSound(LevelClip::HighScore);
    }

    newscore->SetActive(true);
    for (int frame = 0; frame < kNewBestFrames; ++frame) {
        newscore->size.y = kNewBestFirstHeight + kNewBestStep * frame;
        co_await NextFrame();
    }
}

void GameResultPop::ShowNewBestAtOnce() {
    StopBursts(m_newscoreeffect, 2);
    newscore->SetActive(true);
    newscore->size.y = kNewBestSkippedHeight;
}

void GameResultPop::RewardFoodTruckPop() {
    StartRoutine(ButtonDiaplay());
}

Routine GameResultPop::ButtonDiaplay() {
    co_await Seconds(kButtonsDelay);
    ShowButtons();
    resultskipchk = true;

    co_await Seconds(kCoverDelay);
    AdCoverObj->SetActive(true);
}

void GameResultPop::ShowButtons() {
    restart->SetActive(true);
    nextlevel->SetActive(true);
    nextlabel->Owner()->SetActive(true);
}

void GameResultPop::BgClickEvent() {
    if (std::exchange(resultskipchk, true)) {
        return;
    }

    if (ShowAllStars()) {
        Vib_Start();
    }
    StopBursts(effectstar, effectstar.size());
    if (starcnt == kAllStars) {
        rewardtruck->Owner()->SetActive(false);
    }

    truckAbility.Stop();
    SetFlag(myfoodtruck->ani, "ABILITY_CHK", false);
    truckgoldani->SetActive(false);
    ShowButtons();

    if (BestScorechk()) {
        bestDisplay.Stop();
        ShowNewBestAtOnce();
    }

    countUp.Stop();
    ShowGold(totalrewardgold);
    rewardgold->Owner()->SetScale(1);
    if (totalrewardgold <= 0) {
        AdCoverObj->SetActive(true);
    }
    ReportScore();
}

void GameResultPop::BgClickEventback() {
    if (bgclickcnt == 0) {
        nowgold = std::reduce(rewardstarlist.begin(), rewardstarlist.end());
        firstskipchk = true;
        bgclickcnt = 1;
        ShowAllStars();
        laststarsetting();
        StopBursts(effectstar, effectstar.size());
    } else if (bgclickcnt == 1) {
        secondskipchk = true;
        bgclickcnt = 2;
        truckgoldani->SetActive(false);
        ShowNewBestAtOnce();
        if (!RewardTruckPopchk) {
            RewardFoodTruckPop();
        }
    }
}

void GameResultPop::RewardTruckSetting() {
    const int firstStage = GameManager::Instance()->m_rewardtrucklevel;
    const int stage = MatchManager::Instance()->m_StageIndex;
    if (stage < firstStage || beforestarcnt >= kAllStars) {
        return;
    }

    const std::vector<FoodTruckinfo>& trucks = FoodTrucks();
    const auto truck = std::find_if(trucks.rbegin(), trucks.rend(), [&](const FoodTruckinfo& row) {
        return row.openlevel >= firstStage && row.openlevel <= stage;
    });
    if (truck == trucks.rend()) {
        return;
    }

    rewardtruckindex = static_cast<int>(&*truck - trucks.data());
    rewardtruck->Owner()->SetActive(true);
    rewardtruck->SetInfo(*truck);

    CarPortManager* carPort = CarPortManager::Instance();
    if (carPort && starcnt == kAllStars && rewardstarlist.back() != 0) {
        carPort->AddFoodTruck(truck->grade);
    }
}

void GameResultPop::foodtruckability() {
    truckAbility = After(kTruckAbilityDelay, [this] {
        PlayLevelSound(LevelClip::ScoreCount);
        SetFlag(myfoodtruck->ani, "ABILITY_CHK", true);
    });
}

void GameResultPop::truckgoldplusani() {
    if (!resultskipchk) {
        truckgoldani->SetActive(true);
    }
}

void GameResultPop::goldplussetting() {
    if (resultskipchk || !myfoodtruck->m_Item) {
        return;
    }

    if (const auto* row = FindBy(FoodTrucks(), myfoodtruck->m_Item->grade, &FoodTruckinfo::grade)) {
        addgold = row->goldplus;
        StartCountUp();
    }
}

Routine GameResultPop::RewardFoodTruck() {
    co_await Seconds(kTruckRewardDelay);
    particledisable();
    resultskipchk = true;
    OpenPopup(PopupType::PopupPause);
}

void GameResultPop::particledisable() {
    for (const Bursts* bursts : {&effectstar, &m_newscoreeffect}) {
        for (ParticleSystem* burst : *bursts) {
            burst->Stop();
            burst->Owner()->SetActive(false);
        }
    }
}

void GameResultPop::OnAdditionalCoinButtonClick() {
    if (AdCoverObj->IsActiveSelf()) {
        return;
    }

    AdCoverObj->SetActive(true);
    nowgold = kExtraGoldFactor * totalrewardgold;
    addgold = 0;
    StartCountUp();
    AddOlderGold((kExtraGoldFactor - 1) * totalrewardgold);
    resultskipchk = true;
}

void GameResultPop::nextlevelclick() {
    LeaveForHome([] {
        PopupSystem::GetOpenBuilder()
            .SetType(PopupType::PopupRequirePlayMatch3)
            .SetDelayTime(kNextLevelPopupDelay)
            .Open();
    });
}

void GameResultPop::PlayExit() {
    LeaveForHome();
}

void GoldPlueAni::truckgoldplusaniend() {
    Owner()->SetActive(false);
    m_gameresultpop->goldplussetting();
    m_gameresultpop->RewardFoodTruckPop();
}

} // namespace plum
