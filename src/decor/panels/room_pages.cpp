#include "decor/panels/room_pages.h"

#include "core/events.h"
#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "decor/room/room_data.h"
#include "engine/base/lists.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/ui/button.h"
#include "engine/ui/page_view.h"

namespace plum {

REGISTER_COMPONENT(RoomPageElement);
REGISTER_COMPONENT(RoomScrollPageView);

namespace {

/// Change of the light's opacity per second.
constexpr float kLightSpeed = 4;

const UnlockedRoomData* SavedEntryOf(const RoomData& room) {
    return PlayerData::Current().homeDesignData.GetUnlockedRoomData(room.id);
}

} // namespace

void RoomPageElement::SetRoomSprite(Sprite picture) {
    roomImage->sprite = picture;
}

void RoomPageElement::SetUnLocked(int unlockedCount, int totalCount) {
    unlockCountText->SetText(fmt::format("{}/{}", unlockedCount, totalCount));
    ShowOpened(true);
}

void RoomPageElement::SetLocked() {
    ShowOpened(false);
}

void RoomPageElement::ShowOpened(bool opened) {
    unlockCountText->Owner()->Parent()->SetActive(opened);
    padlock->SetActive(!opened);
    roomImage->grey = !opened;
}

void RoomScrollPageView::OnCreate() {
    for (int index = 0; index < std::ssize(RoomDataTable::Instance().data); ++index) {
        RoomPageElement* page = Clone(sampleRoomPage);
        page->Owner()->name = fmt::format("RoomPage{}", index + 1);
        page->button->clicked.Add(this, [this, index] { OnRoomPressed(index); });
        roomPages.emplace_back(page);
    }
    scroll->pageChanged.Add(this, &RoomScrollPageView::OnSelectionPageChanged);
}

void RoomScrollPageView::OnShow() {
    Model& model = Model::Instance();
    model.UpdatePlayerHomeDesignData();

    const std::vector<RoomData>& rooms = RoomDataTable::Instance().data;
    for (int index = 0; index < std::ssize(rooms); ++index) {
        const RoomData& room = rooms[index];
        RoomPageElement& page = *roomPages[index];

        page.SetRoomSprite(Sprite(room.circleSprite));
        if (const UnlockedRoomData* saved = SavedEntryOf(room)) {
            page.SetUnLocked(static_cast<int>(saved->boughtItemData.size()), room.maxItemCount);
        } else {
            page.SetLocked();
        }

        if (room.id == model.playRoomData.id) {
            scroll->SetStartingPage(index);
            OnSelectionPageChanged(index);
        }
    }
}

RoomPageElement* RoomScrollPageView::GetRoomPageElement(int index) const {
    return HasIndex(roomPages, index) ? roomPages[index].Get() : nullptr;
}

void RoomScrollPageView::OnRoomPressed(int index) {
    scroll->GoToPage(index);
}

void RoomScrollPageView::OnSelectionPageChanged(int page) {
    const RoomData& room = RoomDataTable::Instance().data.at(page);
    const bool opened = SavedEntryOf(room) != nullptr;

    AudioManager::Play_SFX(AudioClipId::ScrollRoomChage);
    roomNameText->SetKey(room.name);
    descriptionText->SetKey(room.description);
    enterButton->Owner()->SetActive(opened);
    lockedHint->SetActive(!opened);

    targetAlpha = opened ? 1 : 0;
    for (const Ref<ParticleSystem>& particles : particleSystems) {
        opened ? particles->Play() : particles->Stop();
    }
    if (opened) {
        selectedRoomId = room.id;
    }
}

void RoomScrollPageView::OnLateUpdate() {
    const float step = kLightSpeed * GameClock().DeltaTime();
    lightImage->color.a += std::clamp(targetAlpha - lightImage->color.a, -step, step);

    for (const Ref<RoomPageElement>& page : roomPages) {
        const float away = std::abs(page->Owner()->WorldPosition().x) / distanceToMinScale;
        page->Owner()->SetScale(Lerp(maxScale, minScale, Clamp01(away)));
    }
}

void RoomScrollPageView::OnEnter() {
    AudioManager::Play_SFX(AudioClipId::PanelIn);

    Model& model = Model::Instance();
    if (selectedRoomId == model.playRoomData.id) {
        Exit();
        return;
    }

    // `SetRoomId` would clear the items before the old room is written to the player data.
    model.playRoomData.id = selectedRoomId;
    model.UpdatePlayerHomeDesignData();
    LoadSceneUtility::ReloadCurrentScene();
}

void RoomScrollPageView::OnExit() {
    AudioManager::Play_SFX(AudioClipId::ClickFailed);
    Exit();
}

void RoomScrollPageView::Exit() {
    UITransitionEvents().NotifyEvent(UITransitionEventId::HideRoomView);
}

} // namespace plum
