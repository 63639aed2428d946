#include "screens/settings/gem_skin_popup.h"

#include "ads/tracking/tracker.h"
#include "core/ledger.h"
#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "engine/base/lists.h"
#include "engine/graphics/label.h"
#include "screens/level/level_passage.h"
#include "ui/popup/popup_system.h"
#include "ui/popup/popup_utility.h"

namespace plum {

REGISTER_COMPONENT(JewelUnlockView);
REGISTER_COMPONENT(PopupSelectJewel);

namespace {

std::string& ChosenSkin() {
    return PlayerData::Current().match3Data.jewelPackId;
}

bool Owns(const std::string& skin) {
    return Contains(PlayerData::Current().match3Data.unlockedJewelPackIds, skin);
}

} // namespace

void JewelUnlockView::SetSelected(bool selected) {
    selectedImage->SetActive(selected);
}

void JewelUnlockView::SetUnlocked(bool unlocked) {
    isUnlocked = unlocked;
    unlockButton->SetActive(!unlocked);
    gemCostText->SetNumber(unlockGemCost);
}

void JewelUnlockView::UnlockButtonPressed() {
    const auto unlock = [this] {
        ChosenSkin() = id;
        if (!Owns(id)) {
            PlayerData::Current().match3Data.unlockedJewelPackIds.push_back(id);
        }
    };
    if (!Trade({.price = Gems(unlockGemCost), .grant = unlock})) {
        OpenPopup(PopupType::PopupGetMoreGems, CurrentPopupBehaviour::KeepShowing);
        return;
    }

    AudioManager::Play_SFX(AudioClipId::Purchased);
    SetUnlocked(true);
    Invoke(UnlockEvent, index);
    Tracker::LogEvent("jewel_pack_unlock_" + id);
}

void PopupSelectJewel::OnStart() {
    currentSelectedId = ChosenSkin();

    for (int index = 0; index < std::ssize(jewelUnlockViews); ++index) {
        JewelUnlockView* view = jewelUnlockViews[index];
        view->index = index;
        view->UnlockEvent = [this](int unlocked) { OnPackSelected(unlocked); };
        view->SetUnlocked(Owns(view->id));
        view->SetSelected(view->isUnlocked && view->id == currentSelectedId);
    }
}

void PopupSelectJewel::OnPackSelected(int index) {
    if (!jewelUnlockViews.at(index)->isUnlocked) {
        return;
    }

    ChosenSkin() = jewelUnlockViews[index]->id;
    for (JewelUnlockView* view : jewelUnlockViews) {
        view->SetSelected(view->index == index);
    }
}

void PopupSelectJewel::SelectButtonPress() {
    if (ChosenSkin() == currentSelectedId) {
        CloseInternal();
        return;
    }

    Tracker::LogEvent("jewel_pack_selected_" + ChosenSkin());
    LeaveLevelFor(LoadSceneUtility::LevelSceneName());
}

void PopupSelectJewel::Close(bool forceDestroying) {
    PopupUtility::ForceClosePopupLiteMessage();
    TerminateInternal(forceDestroying);
}

} // namespace plum
