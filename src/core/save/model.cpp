#include "core/save/model.h"

#include "core/hooks.h"
#include "core/save/save_file.h"
#include "core/tables/prices.h"
#include "core/text/date_time.h"
#include "engine/base/lists.h"

namespace plum {

namespace {

constexpr int kFirstRoom = 1;

/// These are not the members' defaults, because defaults also fill in keys that an old save lacks.
PlayerData NewPlayer() {
    PlayerData player;
    player.cointCount = Prices::Instance().startingCoins;
    player.stamina.count = Stamina::MaxStaminaCount;
    return player;
}

void Repair(PlayerData& player) {
    if (player.localFirstActiveTime.empty()) {
        player.localFirstActiveTime = DateTimeUtility::GetNow().ToString();
        player.localLastActiveTime = player.localFirstActiveTime;
    }

    if (!Contains(EnumValues<LanguageType>(), player.languageType)) {
        player.languageType = LanguageType::UNKNOWN;
    }
    player.match3Data.Repair();

    PlayerHomeDesignData& home = player.homeDesignData;
    home.currentRoomId = std::max(home.currentRoomId, kFirstRoom);
    home.SetUnlockRoom(home.currentRoomId);
}

} // namespace

void Model::Load() {
    playerData = save_file::Read().value_or(NewPlayer());
    Repair(playerData);
    playerData.startSessionTime = DateTimeUtility::GetNow().ToString();
    playerData.sessionDurationPlay = 0;

    isLoaded = true;
    Hooks().recordLoaded.Raise(playerData);
}

bool Model::Save() {
    const bool roomLoaded = playRoomData.GetDictionary().size() >= kMinRoomItems;
    if (!isLoaded || playerData.homeDesignData.currentRoomId < kFirstRoom || !roomLoaded) {
        return false;
    }

    playerData.localLastActiveTime = DateTimeUtility::GetNow().ToString();
    return WriteRecord();
}

bool Model::WriteRecord() {
    // Blank data that was never loaded must not overwrite the player's save.
    if (!isLoaded) {
        return false;
    }

    Hooks().recordSaving.Raise(playerData);
    UpdatePlayerHomeDesignData();
    return save_file::Write(RecordText());
}

std::string Model::RecordText() const {
    return ToJson(playerData).Dump();
}

void Model::UpdateCurrentRoomItemData(PlayRoomData::Items items) {
    playRoomData.id = playerData.homeDesignData.currentRoomId;
    playRoomData.UpdateData(std::move(items));

    const UnlockedRoomData* room = playerData.homeDesignData.GetCurrentUnlockedRoomData();
    if (!room) {
        return;
    }

    for (const UnlockedDesignItemData& bought : room->boughtItemData) {
        if (DesignItemData* item = playRoomData.GetItemData(bought.id)) {
            item->unlocked = true;
            item->variantIndex = bought.variantIndex;
            item->variantUnlockedBits = bought.variantUnlockedBits;
        }
    }
}

bool Model::UpdatePlayerHomeDesignData() {
    if (playRoomData.id == 0) {
        return false;
    }

    PlayerHomeDesignData& home = playerData.homeDesignData;
    if (UnlockedRoomData* room = home.GetUnlockedRoomData(playRoomData.FilledForRoomId())) {
        room->boughtItemData.clear();
        for (const auto& item : playRoomData.GetDictionary()) {
            if (item->unlocked || item->paid) {
                room->boughtItemData.push_back(
                    {item->id, item->SavedVariantIndex(), item->variantUnlockedBits});
            }
        }
    }

    home.currentRoomId = playRoomData.id;
    return true;
}

bool Model::GiveLook(int roomId, const std::string& itemId, int look) {
    if (playRoomData.FilledForRoomId() == roomId) {
        DesignItemData* item = playRoomData.GetItemData(itemId);
        if (!item) {
            return false;
        }
        item->UnlockVariant(look);
        return !item->unlocked && !std::exchange(item->paid, true);
    }

    UnlockedRoomData* room = playerData.homeDesignData.GetUnlockedRoomData(roomId);
    if (!room) {
        return false;
    }
    UnlockedDesignItemData* item = FindBy(room->boughtItemData, itemId, &UnlockedDesignItemData::id);
    const bool isNew = !item;
    if (isNew) {
        item = &room->boughtItemData.emplace_back(UnlockedDesignItemData{itemId});
    }
    item->variantUnlockedBits |= 1 << look;
    return isNew;
}

void Model::Reset() {
    playerData = {};
    playRoomData = {};
    save_file::Write(RecordText());
}

void Model::ClearData() {
    save_file::Clear();
}

} // namespace plum
