#include "screens/level/item_unlocked_popup.h"

#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/tables/progression.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "shop/rewards/reward_popup.h"

namespace plum {

REGISTER_COMPONENT(PopupItemUnlocked);

namespace {

constexpr int kShownCount = 2;

std::optional<CashItem> NewBooster() {
    return Progression::Instance().BoosterUnlockedAt(PlayerData::Current().match3Data.level);
}

} // namespace

void PopupItemUnlocked::Show() {
    if (const auto booster = NewBooster()) {
        icon->sprite = icons[static_cast<size_t>(*booster)];
        description->SetKey(descriptionKeys[static_cast<size_t>(*booster)]);
    }
    PlayStandardOpening();
    AudioManager::Play_SFX(AudioClipId::DailyBonus);

    if (OnCloseEvent) {
        TmpCloseEvent = std::exchange(OnCloseEvent, nullptr);
    }
}

void PopupItemUnlocked::ClaimButtonPressed() {
    Rewards shown;
    if (const auto booster = NewBooster()) {
        shown.push_back({RewardOf(*booster), kShownCount});
    }

    if (PopupReward* screen = ShowRewards(shown, {.replacing = this, .spacing = {1.5f, 0}})) {
        screen->OnCloseEvent = TmpCloseEvent;
    }
}

} // namespace plum
