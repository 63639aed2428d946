#include "whole/sensible_player.h"

#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "engine/game.h"
#include "match3/scene/booster_stock.h"
#include "match3/scene/hud.h"
#include "whole/screen.h"

namespace plum {

namespace {

using enum PopupType;

constexpr float kGlanceSeconds = 0.25f;
/// Longer than any pause between two of the popups and tutorials that greet a player.
constexpr int kQuietGlances = 10;
/// In game seconds. The longest valid wait is the show for a finished room, or a row of ads and popups.
constexpr int kPatienceSeconds = 240;
constexpr int kLongestAdSeconds = 65;
/// As a share of the screen. Rectangles and banners stand lower.
constexpr Vec2 kClearOfAds{0.5f, 0.97f};

} // namespace

void SensiblePlayer::GoHome() {
    int quietGlances = 0;
    const auto step = [&] {
        const bool isQuiet = !ClearTheWay() && IsAtHome() && hand.CanPress("Hud/Play");
        quietGlances = isQuiet ? quietGlances + 1 : 0;
        if (IsInLevel()) {
            PutBoosterAway();
            hand.Try("Pause");
        }
    };
    Pursue("get home", [&] { return quietGlances >= kQuietGlances; }, step);
}

void SensiblePlayer::StartLevel() {
    std::optional<int> movesBefore;
    const auto hasMoved = [&] { return movesBefore && IsInLevel() && MovesLeft() != *movesBefore; };

    Pursue("start a level", hasMoved, [&] {
        if (AttendToInterruption()) {
            Glance();
        } else if (DoesBoardWait()) {
            movesBefore = MovesLeft();
            MakeMove();
        } else if (TopPopupType() == PopupStaminaStore) {
            // After the clock was set back, the number of lives may be negative.
            hand.MoveClock(Stamina::StaminaFillDuration *
                           std::max(1 - PlayerData::Current().stamina.count, 1));
            ClearTheWay();
        } else if (hand.TryAny({"ButtonPlay", "ButtonNext", "Hud/Play"}) ||
                   TopPopupType() == PopupGameStart) {
            hand.Wait(2 * kGlanceSeconds);
        } else {
            ClearTheWay();
        }
    });
}

bool SensiblePlayer::FinishLevel() {
    const int level = PlayerData::Current().match3Data.level;
    const auto isOver = [] { return TopPopupType() == PopupGameStart || IsAtHome(); };
    int continuesLeft = continuesPerLevel;

    // The time limit restarts with each move, so that a long level does not count as stuck.
    while (!isOver()) {
        int moves = DoesBoardWait() ? MovesLeft() : -1;
        const auto hasGoneOn = [&] { return isOver() || (DoesBoardWait() && MovesLeft() != moves); };

        Pursue("finish a level", hasGoneOn, [&] {
            if (AttendToInterruption()) {
                Glance();
            } else if (DoesBoardWait()) {
                MakeMove();
            } else if (TopPopupType() == PopupOutofMoves && continuesLeft > 0) {
                hand.Wait(1);
                continuesLeft -= hand.TryAny({"MovesForAd", "MovesForGems"});
                moves = -1;
                hand.Wait(1);
            } else {
                ClearTheWay();
            }
        });
    }
    return PlayerData::Current().match3Data.level > level;
}

bool SensiblePlayer::ClearTheWay() {
    const bool acted = AttendToInterruption() || AnswerPopup() || LeaveHomePanel() ||
                       (IsOpenToView(LoadSceneUtility::StartSceneName) && hand.Try("Play"));
    Glance();
    return acted;
}

bool SensiblePlayer::AttendToInterruption() {
    if (Game::Current().IsHeld() && hand.IsVisible("AdCountdown")) {
        return true;
    }
    if (hand.TryAny({"AdCollect", "AdClose", "ConsentYes", buys ? "ConfirmPurchase" : "RefusePurchase"})) {
        return true;
    }
    return hand.TryAny(
        {"TutorialTrigger", "Tutorial/Trigger", "Tutorial/Shade", "Dialogue/Skip", "SkipPages", "Collect"});
}

void SensiblePlayer::TouchIfStill() {
    stillSteps = Game::Current().IsHeld() ? stillSteps + 1 : 0;
    if (stillSteps > kLongestAdSeconds / kGlanceSeconds) {
        hand.TapAt(kClearOfAds);
        stillSteps = 0;
    }
}

bool SensiblePlayer::AnswerPopup() {
    switch (TopPopupType()) {
    case None: return false;
    case PopupPause: return hand.Try("PopupPause/Quit");
    case PopupGiveup:
    case PopupGameFail: return hand.TryAny({"Home", "Confirm"});
    case PopupQuitGame: return hand.Try("PopupQuitGame/Resume");
    case PopupGardenQuest:
    case PopupGardenRace:
        // Pressed only once: if a service does not answer, the button does nothing.
        if (hand.Try("Start")) {
            hand.Wait(1);
        }
        break;
    default: break;
    }

    const std::string popup = EnumName(TopPopupType());
    return hand.TryAny({popup + "/Continue", popup + "/Claim", popup + "/Close"});
}

bool SensiblePlayer::LeaveHomePanel() {
    if (!IsAtHome()) {
        return false;
    }
    if (hand.CanPress("PricePanel")) {
        hand.TapAt(kClearOfAds);
        return true;
    }
    // A newly bought item needs a look, and the first look is always free.
    return hand.Try("Picker/Exit") || (hand.Try("Picker/Look1") && hand.Try("Picker/Apply")) ||
           hand.TryAny({"RoomPages/Leave", "Done"});
}

void SensiblePlayer::PutBoosterAway() {
    constexpr std::string_view kButtons[] = {"HammerSlot/Booster", "BombSlot/Booster",
                                             "LightningSlot/Booster"};
    if (const CashItem aimed = UIGamePlay::Instance()->SelectCashItem; aimed != CashItem::None) {
        hand.Try(kButtons[SlotOf(aimed)]);
    }
}

void SensiblePlayer::Pursue(std::string_view goal, const std::function<bool()>& isDone,
                            const std::function<void()>& step) {
    // Steps are counted, not seconds: under an ad the game's clock stands still.
    for (int steps = 0; !isDone(); ++steps) {
        if (steps > kPatienceSeconds / kGlanceSeconds || Game::Current().IsQuitRequested()) {
            throw DriverError(fmt::format("Stuck: a sensible player cannot {}", goal));
        }
        TouchIfStill();
        step();
    }
}

void SensiblePlayer::MakeMove() {
    if (const std::optional<BotMove> move = DoesBoardWait() ? bot.Choose() : std::nullopt) {
        Bot::MakeByHand(*move, hand);
    }
    Glance();
}

void SensiblePlayer::Glance() {
    hand.Wait(kGlanceSeconds);
}

} // namespace plum
