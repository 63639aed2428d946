#include "decor/game_decor_controller.h"

#include "core/analytics/analytics.h"
#include "core/events.h"
#include "core/ledger.h"
#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "decor/dialogue/dialogue_controller.h"
#include "decor/home/decor_progress.h"
#include "decor/home/input_blocker.h"
#include "decor/home/popup_chain.h"
#include "decor/home/touch_effect.h"
#include "decor/panels/transition_director.h"
#include "decor/room/camera_setup.h"
#include "decor/room/design_controller.h"
#include "decor/room/room_bundle.h"
#include "decor/room/room_complete_effect.h"
#include "decor/room/room_data.h"
#include "decor/tutorial/tutorial_controller.h"
#include "engine/base/random.h"
#include "engine/graphics/camera.h"
#include "engine/input/input.h"
#include "engine/scene/scenes.h"
#include "events/players/player_services.h"
#include "shop/rewards/reward_popup.h"
#include "ui/effects/decor_blur.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/touch_relays.h"

#include <algorithm>

namespace plum {

REGISTER_COMPONENT(GameDecorController);

namespace {

/// The item that the first tutorial uses.
constexpr auto kTutorialItemName = "Wooden Platform";
/// Seconds before the first line about a room, and about a purchase.
constexpr float kRoomLinesDelay = 1.5f;
constexpr float kItemLinesDelay = 1;

PlayerHomeDesignData& Home() {
    return PlayerData::Current().homeDesignData;
}

} // namespace

// Setting up

void GameDecorController::OnCreate() {
    CrashReport::SetCurrentScene("Dress up");
    blockUI->UnblockUI();

    if (const SceneObject* room = LoadCurrentRoom()) {
        ++Home().GetCurrentUnlockedRoomData()->enterTimeCount;
        const auto* fit = room->GetComponent<RoomFitScreen>();
        fit ? cameraSetup->Execute(*fit) : cameraSetup->Execute();
        TakeItems(*room);
        designController->roomName = roomData->name;
    } else {
        Model::Instance().playRoomData = {};
    }

    ConnectParts();
    CheckCanUnlockNextRoom();
}

SceneObject* GameDecorController::LoadCurrentRoom() {
    const int savedRoomId = Home().currentRoomId;
    if (SceneObject* room = LoadRoom(savedRoomId)) {
        return room;
    }

    LogError("Room {} cannot be shown", savedRoomId);
    return savedRoomId == RoomDataTable::kFirstRoomId ? nullptr : LoadRoom(RoomDataTable::kFirstRoomId);
}

SceneObject* GameDecorController::LoadRoom(int roomId) {
    RoomData* data = RoomDataTable::Instance().GetRoomDataWithId(roomId);
    RoomBundle* bundle = data ? data->GetAssetBundle() : nullptr;
    if (!bundle) {
        return nullptr;
    }

    roomData = data;
    Home().currentRoomId = roomId;
    Home().SetUnlockRoom(roomId);
    return bundle->InstantiateRoom();
}

void GameDecorController::TakeItems(const SceneObject& room) {
    PlayRoomData::Items records;
    for (DesignItemView* item :
         room.Find(RoomData::ItemsOfRoomName)->GetComponentsInChildren<DesignItemView>()) {
        if (item->Data().unlockedCountToUnlock >= 100) {
            item->Data().unlockedCountToUnlock = 0;
        }
        items.emplace_back(item);
        records.push_back(item->SharedData());
    }

    if (std::ssize(items) != roomData->maxItemCount) {
        LogWarning("Room Data Max Item Count and Item Count are not match");
        roomData->maxItemCount = static_cast<int>(items.size());
    }
    Model::Instance().UpdateCurrentRoomItemData(std::move(records));
}

void GameDecorController::ConnectParts() {
    designController->Initialize(items);
    designController->IsTouchEnabled = true;
    designController->UnlockItemFinishEvent = [this](DesignItemView* item) { OnItemUnlocked(item); };
    designController->UnlockItemFailedEvent = [this](DesignItemView*) { OfferToPlay(); };

    dialogueController->Initialize();
    uiTransitionDirector->SetActiveIconsVisible = [this](bool visible) {
        designController->SetActiveIconsVisibleWithAnim(visible);
    };
}

void GameDecorController::OnStart() {
    TellCounter(RewardType::CurrencyCoin);
    TellCounter(RewardType::CurrencyGem);

    if (IsFirstVisit()) {
        BeginFirstVisit();
    }

    AudioManager::Instance().PlayMusic(AudioClipId::DecorMusic, false);
    AudioManager::Instance().CrossInCoroutine(1);
    if (PlayerServicesManager* services = PlayerServicesManager::Existing()) {
        services->ResetTimePlay();
    }
    TouchEffect::Instance();

    PopupSystem::Instance().ShowPopupEvent.Add(this, &GameDecorController::OnPopupShow);
    PopupSystem::Instance().ClearPopupEvent.Add(this, &GameDecorController::OnPopupClear);
    GameInput().keyPressed.Add(this, [this](Key key) {
        if (key == Key::Back) {
            OnBackKey();
        }
    });

    // The player left between a room's last item and its reward.
    if (DecorProgressUtility::IsRoomRewardDue()) {
        OpenRoomReward([this] { popupChain->Begin(); });
    } else {
        popupChain->Begin();
    }
}

bool GameDecorController::IsFirstVisit() const {
    const UnlockedRoomData* saved = Home().GetCurrentUnlockedRoomData();
    return Model::Instance().playRoomData.id == RoomDataTable::kFirstRoomId &&
           saved->boughtItemData.empty() && saved->enterTimeCount == 1;
}

void GameDecorController::BeginFirstVisit() {
    const auto first = std::ranges::find_if(
        items, [](const Ref<DesignItemView>& item) { return item->Data().displayName == kTutorialItemName; });
    if (first != items.end()) {
        dialogueController->FinishEvent.Add(tutorialController.Get(),
                                            &Decor::TutorialController::OnDialogFinish);
        tutorialController->ScheduleFirstTime_EnterLivingRoom(
            (*first)->GetIcon()->GetComponent<IconTouchHandler>());
    }

    blockUI->BlockUI();
    blockUI->UnblockUIDelay(kRoomLinesDelay);
    dialogueController->ShowDialogues(roomData->startDialogs, kRoomLinesDelay);
}

void GameDecorController::OnDestroy() {
    UITransitionEvents().ClearEvent();
    GlobalEvents().ClearEvent();
    if (roomData) {
        Model::Instance().UpdatePlayerHomeDesignData();
        roomData->UnloadAssetBundle(true);
    }
}

void GameDecorController::PrepareBgTexture() {
    if (auto* home = FindComponent<GameDecorController>()) {
        home->designController->SetActiveIconsVisible(false, false);
        Camera::Main()->Capture(DecorBlurImageManager::GetSourceTexture());
    }
}

void GameDecorController::Shownewscene() {
    GameScenes().Load("tesstscene");
}

// Popups

void GameDecorController::ShowPopupMatch3Preparing() {
    const bool hasLife = PlayerData::Current().stamina.Available();
    OpenPopup(hasLife ? PopupType::PopupGameStart : PopupType::PopupStaminaStore,
              CurrentPopupBehaviour::HideTemporary);
}

void GameDecorController::OfferToPlay() {
    PopupBase* offer = PopupSystem::Instance().ShowPopup(PopupType::PopupRequirePlayMatch3,
                                                         CurrentPopupBehaviour::Close, true);
    if (offer) {
        offer->AcceptEvent = WhileAlive(this, [this](PopupValue) { ShowPopupMatch3Preparing(); });
    }
}

void GameDecorController::OnBackKey() {
    if (!PopupSystem::Instance().IsShowingPopup() && !LoadSceneUtility::IsChanging()) {
        OpenPopup(PopupType::PopupQuitGame);
    }
}

void GameDecorController::OnPopupShow(PopupBase*) {
    uiTransitionDirector->Cover(HomeCover::Popup);
}

void GameDecorController::OnPopupClear() {
    uiTransitionDirector->Uncover(HomeCover::Popup);
}

// After a purchase

void GameDecorController::OnItemUnlocked(DesignItemView* item) {
    CheckCanUnlockNextRoom();
    const bool speaking = ShowUnlockItemDialogs(*item) || ShowRandomUnlockDialogs(*item);
    if (designController->IsAllItemsUnlock()) {
        FinishRoom(speaking);
    }
}

void GameDecorController::CheckCanUnlockNextRoom() {
    if (roomData && roomData->nextRoomId > 0 &&
        designController->GetUnlockedItemCount() >= roomData->maxItemCount) {
        Home().SetUnlockRoom(roomData->nextRoomId);
    }
}

bool GameDecorController::ShowUnlockItemDialogs(const DesignItemView& item) {
    const auto* lines = item.Owner()->GetComponent<DesignItemDialogue>();
    if (!lines || lines->dialogues.empty()) {
        return false;
    }

    dialogueController->ShowDialogues(lines->dialogues, kItemLinesDelay, item.WorldBounds());
    return true;
}

bool GameDecorController::ShowRandomUnlockDialogs(const DesignItemView& item) {
    if (randomUnlockDialogsCount > 0 || randomUnlockDialogs.data.empty()) {
        --randomUnlockDialogsCount;
        return false;
    }

    dialogueController->ShowDialogues({randomUnlockDialogs.GetRandom()}, kItemLinesDelay, item.WorldBounds());
    randomUnlockDialogsCount = LooksRandom().Range(1, 3);
    return true;
}

void GameDecorController::FinishRoom(bool speaking) {
    if (roomData->id == RoomDataTable::kFirstRoomId) {
        AppEventTracker::PushEventFinishRoom1();
        AppEventTracker::LogEvent("unlock_room_1");
    } else {
        AppEventTracker::LogEvent(fmt::format("feature_selected_unlockroom{}", roomData->id));
    }

    dialogueController->FinishEvent.Clear();
    dialogueController->FinishEvent.Add(this, &GameDecorController::PlayPostDecorCompleteEffect);
    if (speaking) {
        dialogueController->CombineCurrentWithDialogs(roomData->completeDialogs);
    } else {
        // Without any line it finishes at once.
        dialogueController->ShowDialogues(roomData->completeDialogs, kRoomLinesDelay);
    }
}

void GameDecorController::PlayPostDecorCompleteEffect() {
    dialogueController->FinishEvent.Clear();
    designController->IsTouchEnabled = false;
    AudioManager::Instance().CrossOut(1, false);
    uiTransitionDirector->Cover(HomeCover::RoomCompleteShow);

    postDecorCompleteEffect->Setup(items);
    postDecorCompleteEffect->Play(0.25f, [this] { OnShowEnded(); });
}

void GameDecorController::OnShowEnded() {
    uiTransitionDirector->Uncover(HomeCover::RoomCompleteShow);
    designController->IsTouchEnabled = true;
    AudioManager::Instance().CrossIn(3).SetDelay(1.5f);

    OpenRoomReward([this] {
        if (roomData->id == RoomDataTable::kFirstRoomId) {
            tutorialController->ScheduleFirstTime_CompleteLivingRoom();
        }
    });
}

void GameDecorController::OpenRoomReward(std::function<void()> afterwards) {
    AfterRewards(WhileAlive(this, [this, afterwards = std::move(afterwards)] {
        if (PopupBase* popup = OpenPopup(PopupType::PopupRewardDecorComplete)) {
            popup->PostAnimateHideEvent = WhileAlive(this, afterwards);
        }
    }));
}

} // namespace plum
