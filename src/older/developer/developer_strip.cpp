// Nothing in the game opens the older screens. In the scene OlderShell these components stand in for the
// missing callers, with sample values. They hold no rule.

#include "core/records/player_data.h"
#include "core/save/secure_prefs.h"
#include "engine/graphics/label.h"
#include "engine/input/pointer_handler.h"
#include "match3/engine/match_manager.h"
#include "match3/scene/older_timers.h"
#include "older/developer/sample_map.h"
#include "older/screens/car_port.h"
#include "older/screens/continue_popup.h"
#include "older/screens/mission_popup.h"
#include "older/screens/result_popup.h"
#include "older/screens/reward_box.h"
#include "older/screens/stage_list.h"
#include "older/screens/world_map.h"
#include "ui/popup/popup_system.h"

#include <numeric>

namespace plum {

/// Sets the older screens up, and has a handler for each thing that a developer may want to see.
class DeveloperStrip : public Component {
    static constexpr int kSampleStars = 3;
    static constexpr std::array kSampleStarGold{10, 20, 30};
    static constexpr int kSampleScore = 24800;
    static constexpr int kSampleBestScore = 21000;
    static constexpr int kSampleContinuePrice = 100;

    void OnStart() override { StartRoutine(SetUp()); }

    Routine SetUp() {
        // The scene's root switches to the level once it has loaded the tables and the saved values.
        co_await Until([] { return GameManager::Instance()->GetGameState() == GAMESTATE::ThreeMatch; });

        TimeManager::Instance().Init();
        StageItemManager::Instance()->Init();
        map->Fill();

        const std::vector<Ref<CarPortTruck>>& trucks = CarPortManager::Instance()->m_MyFoodTruckList;
        for (size_t index = 0; index < std::min(trucks.size(), FoodTrucks().size()); ++index) {
            trucks[index]->SetInfo(FoodTrucks()[index]);
        }
    }

    void ShowMap() { MatchManager::Instance()->EndGame(); }

    void ClearStage() {
        BackToLevel();
        StageItemManager::Instance()->rewardstar = kSampleStars;
        StageItemManager::Instance()->DirNextStage();
    }

    void OpenMapBox() {
        ShowMap();
        StageItemManager::Instance()->GoldBoxAchive();
    }

    void ShowGoals() {
        auto* popup = PopupSystem::GetOpenBuilder().SetType(PopupType::MissionPop).Open<MissionPop>();
        popup->MissioninfoSetting(*MatchManager::Instance()->m_CSD);
    }

    void ShowResult() {
        if (result->Owner()->IsActiveSelf()) {
            return;
        }

        const FoodTruckinfo& truck = FoodTrucks().at(1);
        result->Owner()->SetActive(true);
        result->myfoodtruck->SetInfo(truck);
        result->starcnt = kSampleStars;
        result->rewardstarlist = kSampleStarGold;
        result->totalrewardgold = std::reduce(kSampleStarGold.begin(), kSampleStarGold.end(), truck.goldplus);
        result->nowscore = kSampleScore;
        result->bestscore = kSampleBestScore;
        result->myscore->SetNumber(kSampleScore);
        for (size_t star = 0; star < kSampleStarGold.size(); ++star) {
            result->rewardgoldtxtlist.at(star)->SetNumber(kSampleStarGold[star]);
        }

        result->RewardTruckSetting();
        result->foodtruckability();
        result->StartRoutine(result->ResultStarAni());
    }

    void ShowContinue() {
        const bool isFree = MatchManager::Instance()->m_StageIndex <= GameContinuePop::kLastFreeStage;

        offer->Owner()->SetActive(true);
        offer->onclick = true;
        offer->continuePrice = kSampleContinuePrice;
        offer->continueGold_Price->SetNumber(kSampleContinuePrice);
        offer->continueFree->SetActive(isFree);
        offer->continueGold->SetActive(!isFree);
        offer->nowGoldSetting();
    }

    void ShowBox() {
        box->Owner()->SetActive(true);
        box->Init();
        box->AppearADRewardBox();
    }

    void ShowStageClear() {
        stageClear->Owner()->SetActive(true);
        stageClear->Init();
    }

    void GrantGold(int amount) { WorldMapUI::Instance()->GoldSetting(amount); }

    void GrantStars(int count) {
        int& stars = GameManager::Instance()->m_GameData.MyStar;
        stars += count;
        SecurityPlayerPrefs::SetInt("MyStar", stars);
        WorldMapUI::Instance()->StarReFresh();
    }

    static void BackToLevel() {
        // The level-complete popup leaves the blocker on.
        GameManager::Instance()->SetBlockAll(false);
        GameManager::Instance()->SetGameState(GAMESTATE::ThreeMatch);
    }

    Ref<SampleMap> map;
    Ref<GameResultPop> result;
    Ref<GameContinuePop> offer;
    Ref<UI_ADPresent> box;
    Ref<StageClearPop> stageClear;

    FIELDS(DeveloperStrip, map, result, offer, box, stageClear);
    HANDLERS(ShowMap, ClearStage, OpenMapBox, ShowGoals, ShowResult, ShowContinue, ShowBox, ShowStageClear,
             GrantGold, GrantStars);
};

/// Hands a truck below it to the cursor when a drag begins on it. It stands above the trucks, since a dragged
/// truck is hidden and hears nothing more.
class TruckDragging : public Component, public PointerHandler {
    bool OnDragBegin(const PointerEvent& event) override {
        CarPortTruck* truck = event.hit->GetComponentInParent<CarPortTruck>();
        if (!truck || !truck->m_Item) {
            return false;
        }

        truck->m_isFoodTruckMove = true;
        truck->Owner()->SetActive(false);
        CursorManager::Instance()->m_Item = truck->m_Item;
        CursorManager::Set(std::to_string(truck->m_Item->grade));
        return true;
    }

    void OnDragEnd(const PointerEvent&) override { CursorManager::Instance()->OnDrop(); }
};

REGISTER_COMPONENT(DeveloperStrip);
REGISTER_COMPONENT(TruckDragging);

} // namespace plum
