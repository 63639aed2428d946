/*
 * Plays through the daily routine of a returning player, one habit at a time. A habit opens
 * something from the home screen with Use, which presses a button and lets SitThrough deal with
 * the ads and rewards that follow, and then goes home so that the next button is within reach.
 * Waiting for a goal is left to the sensible player's Pursue, which throws when it takes too long.
 */
#include "whole/regular_player.h"

#include "core/records/player_data.h"
#include "decor/room/design_controller.h"
#include "decor/room/design_item_view.h"
#include "engine/game.h"
#include "whole/screen.h"

namespace plum {

namespace {

/// More prizes than any popup offers at once.
constexpr int kMostClaims = 30;
/// Enough for a track to scroll to its place, and for the wheel to stop.
constexpr float kShowSeconds = 8;

bool CanAfford(const Currency& price) {
    const PlayerData& player = PlayerData::Current();
    switch (price.type) {
    case CurrencyType::Coin: return player.cointCount >= price.value;
    case CurrencyType::Gem: return player.gemCount >= price.value;
    // Other prices, such as watching an ad, take nothing from the purse.
    default: return true;
    }
}

} // namespace

RegularPlayer::RegularPlayer(uint64_t seed) : player(seed) {
    // The default is 0, with which FinishLevel would never pay for more moves.
    player.continuesPerLevel = 4;
}

void RegularPlayer::TakeGifts() {
    if (Use("daily_bonus_button")) {
        Use("PopupDailyBonus/Claim");
        GoHome();
    }
    if (Use("free_gifts_button")) {
        // Stops at the first step of the ladder that costs money.
        for (int step = 0; step < kMostClaims && !hand.IsVisible("Current/Paid") && Use("Current/Card");) {
            ++step;
        }
        GoHome();
    }
    if (Use("wheel_button")) {
        Use("PopupSpin/WatchAd");
        // Ends when the button can no longer be pressed; the limit only guards against a wheel
        // that never runs out.
        for (int spin = 0; spin < kMostClaims && hand.Try("PopupSpin/Spin"); ++spin) {
            hand.Wait(kShowSeconds);
            SitThrough();
        }
        GoHome();
    }
}

void RegularPlayer::JoinGardenEvents() {
    Look("garden_race_button");
    Look("garden_quest_button");
}

void RegularPlayer::PlayLevels(int wins, int tries) {
    for (; wins > 0 && tries > 0; --tries) {
        player.StartLevel();
        // A won level counts as 1 and a lost one as 0. With 2 wins and 3 tries, a loss and two
        // wins use up all tries, while two wins in a row leave one unused.
        wins -= player.FinishLevel();
    }
    GoHome();
}

void RegularPlayer::ClaimPrizes() {
    ClaimAll("quests_button", {"PopupDailyQuest/Claim"});
    ClaimAll("collector_button", {"PopupCollector/Prize"});
    ClaimAll("season_pass_button", {"PopupSeasonPass/Free", "PopupSeasonPass/Pass"});
}

void RegularPlayer::Furnish() {
    // The next room is tried only when nothing could be bought here. The loop ends when both fail.
    while (BuyFurniture() || EnterNextRoom()) {
        GoHome();
    }
}

void RegularPlayer::Buy(std::string_view homeButton, std::initializer_list<std::string_view> offer) {
    if (Use(homeButton)) {
        hand.Wait(kShowSeconds);
        // While this is set, AttendToInterruption confirms purchases instead of refusing them. It
        // is cleared before going home, so that offers met on the way are declined.
        player.buys = true;
        for (const std::string_view button : offer) {
            Use(button);
        }
        player.buys = false;
        GoHome();
    }
}

void RegularPlayer::Look(std::string_view homeButton) {
    if (Use(homeButton)) {
        GoHome();
    }
}

bool RegularPlayer::Use(std::string_view name) {
    if (!hand.Try(name)) {
        return false;
    }
    SitThrough();
    return true;
}

void RegularPlayer::SitThrough() {
    constexpr int kQuietGlances = 6;

    int quietGlances = 0;
    const auto step = [&] {
        // AttendToInterruption must come first: it does the pressing, and a check before it could
        // keep an ad from being closed. One busy glance sets the count back to 0, so six quiet
        // ones in a row are needed, at least 1.5 seconds.
        const bool isQuiet = !player.AttendToInterruption() && !Game::Current().IsHeld() &&
                             TopPopupType() != PopupType::PopupReward;
        quietGlances = isQuiet ? quietGlances + 1 : 0;
        player.Glance();
    };
    player.Pursue("see the end of an ad or a reward", [&] { return quietGlances >= kQuietGlances; }, step);
}

void RegularPlayer::ClaimAll(std::string_view homeButton, std::initializer_list<std::string_view> prizes) {
    if (!Use(homeButton)) {
        return;
    }

    hand.Wait(kShowSeconds);
    for (int claim = 0; claim < kMostClaims && hand.TryAny(prizes); ++claim) {
        SitThrough();
    }
    GoHome();
}

bool RegularPlayer::BuyFurniture() {
    // Buys the first offer he can pay for and returns at once. Furnish calls again, which reads
    // the offers anew.
    for (const Ref<DesignItemView>& item : FindComponent<DesignController>()->Offers()) {
        const Currency price = item->Data().costToUnlock;
        if (CanAfford(price)) {
            hand.Press(item->GetId() + "/icon");
            hand.Until("PricePanel");
            // The panel closes as soon as a press counts. None does while it opens, or while an ad covers it.
            const auto hasOrdered = [this] { return !hand.IsVisible("PricePanel"); };
            player.Pursue("order furniture", hasOrdered, [this] {
                hand.Try("PricePanel");
                SitThrough();
            });

            const auto isPicking = [this] { return hand.CanPress("Picker/Apply"); };
            if (price.type == CurrencyType::Ads && !isPicking()) {
                // The ad has failed.
                return false;
            }
            // The looks stay open here. The GoHome in Furnish chooses one by way of
            // LeaveHomePanel.
            player.Pursue("get to the looks of what he has paid for", isPicking, [this] { SitThrough(); });
            return true;
        }
    }
    return false;
}

bool RegularPlayer::EnterNextRoom() {
    // This must be a reference, so that the last Pursue sees the room change.
    PlayerHomeDesignData& home = PlayerData::Current().homeDesignData;
    const int next = home.currentRoomId + 1;
    if (!home.GetUnlockedRoomData(next)) {
        return false;
    }

    const Vec2 screen = Game::Current().ScreenSize();
    Use("Hud/Rooms");
    // Swipes left across half the screen: at 540 x 960 from x 432 to x 162, at a height of about
    // 547.
    hand.Drag(screen * Vec2(0.8f, 0.57f), screen * Vec2(0.3f, 0.57f));
    SitThrough();
    Use("RoomPages/Enter");
    player.Pursue(
        "enter the next room", [&] { return home.currentRoomId == next; }, [this] { SitThrough(); });
    return true;
}

} // namespace plum
