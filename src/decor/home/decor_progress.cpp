#include "decor/home/decor_progress.h"

#include "core/events.h"
#include "core/save/model.h"
#include "decor/room/room_data.h"
#include "engine/base/lists.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/ui/slider.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(DecorProgressButton);

namespace {

struct Progress {
    static Progress OfCurrentRoom() {
        const PlayRoomData& live = Model::Instance().playRoomData;
        const RoomData* room = RoomDataTable::Instance().GetRoomDataWithId(live.id);
        return {live.GetUnlockedItemCount(), room ? room->maxItemCount : 0};
    }

    int Third() const { return total / 3; }

    int TwoThirds() const { return 2 * total / 3; }

    float Fraction() const { return total > 0 ? static_cast<float>(done) / static_cast<float>(total) : 0; }

    int done = 0;
    int total = 0;
};

std::vector<int>& Awards() {
    return PlayerData::Current().homeDesignData.GetCurrentUnlockedRoomData()->decorAwards;
}

bool IsAwarded(int itemCount) {
    return Contains(Awards(), itemCount);
}

} // namespace

int DecorProgressUtility::DecorAwardAvailable() {
    const Progress room = Progress::OfCurrentRoom();
    if (IsAwarded(room.total)) {
        return kNoAward;
    }
    if (room.done >= room.Third() && !IsAwarded(room.Third())) {
        return 30;
    }
    if (room.done >= room.TwoThirds() && !IsAwarded(room.TwoThirds())) {
        return 60;
    }
    return room.done == room.total ? 100 : kNoAward;
}

bool DecorProgressUtility::IsRoomRewardDue() {
    const Progress room = Progress::OfCurrentRoom();
    return room.total > 0 && room.done >= room.total && !IsAwarded(room.total);
}

void DecorProgressUtility::MarkRoomRewardCollected() {
    if (IsRoomRewardDue()) {
        Awards().push_back(Progress::OfCurrentRoom().total);
    }
}

bool DecorProgressUtility::IsNextRoomWaiting() {
    PlayerHomeDesignData& home = PlayerData::Current().homeDesignData;
    const RoomData* room = RoomDataTable::Instance().GetRoomDataWithId(home.currentRoomId);
    const UnlockedRoomData* next = room ? home.GetUnlockedRoomData(room->nextRoomId) : nullptr;
    return next && next->boughtItemData.empty();
}

void DecorProgressButton::OnCreate() {
    GlobalEventObserver::Instance().DecorApplyEvent.Add(this,
                                                        &DecorProgressButton::OnDecorProgressStateUpdate);
}

void DecorProgressButton::OnStart() {
    progress->SetValue(Progress::OfCurrentRoom().Fraction());
    OnDecorProgressStateUpdate();
    PopupSystem::Instance().ClearPopupEvent.Add(this, &DecorProgressButton::OnPopupsClosed);
}

void DecorProgressButton::OnDecorProgressStateUpdate() {
    const Progress room = Progress::OfCurrentRoom();
    progress->TweenTo(room.Fraction(), 1);
    countText->SetText(fmt::format("{}/{}", room.done, room.total));
    thirdMark->grey = room.done < room.Third();
    twoThirdsMark->grey = room.done < room.TwoThirds();
    notifyObj->SetActive(DecorProgressUtility::DecorAwardAvailable() != DecorProgressUtility::kNoAward);
}

// The room's reward is collected in a popup.
void DecorProgressButton::OnPopupsClosed() {
    if (DecorProgressUtility::DecorAwardAvailable() == DecorProgressUtility::kNoAward) {
        notifyObj->SetActive(false);
    }
}

void DecorProgressButton::OnDecorProgressPressed() {
    if (notifyObj->IsActiveSelf()) {
        LogInfo("Award {}% decor item", DecorProgressUtility::DecorAwardAvailable());
        notifyObj->SetActive(false);
    }
}

} // namespace plum
