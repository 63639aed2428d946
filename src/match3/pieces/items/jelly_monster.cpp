/*
 * Runs the monster's cycle of eating, being selected, jumping and starting again. `EatCount` fills
 * it, and a tap on a full one makes it the single selected monster in `Pieces()`, which
 * `JellyMonDrop` then sends off. `Jump` shows the leap and waits, and `Land` fires the ability and
 * creates a new monster in the target, or back at the start if there is no room. The selection and
 * the touch state belong together: while a target is awaited, both are set.
 */
#include "match3/pieces/items/jelly_monster.h"

#include "boards/piece_sprite.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/catalogue.h"
#include "match3/pieces/items/piece_flight.h"

namespace plum {

REGISTER_COMPONENT(JellyMon);

namespace {

void ShowFrame(const JellyMon* monster, bool on) {
    if (monster) {
        monster->Owner()->Find("Selected")->SetActive(on);
    }
}

// Moves the frame, the shared pointer, the display and the touch state together; null takes the
// selection back. The old frame goes off first, so selecting the same monster again leaves its
// frame on.
void Select(JellyMon* monster) {
    ShowFrame(Pieces().m_BrustJellyMon, false);
    ShowFrame(monster, true);
    Pieces().m_BrustJellyMon = monster;
    TheDisplay().JellyMon_Select(monster != nullptr);
    MatchManager::Instance()->SetTouchState(monster ? TouchState::JellyMonDrop : TouchState::Switching);
}

bool HasRoomForMonster(const Board* cell) {
    return cell->IsPanelItemExist() && !cell->Holds(ItemType::JellyMon);
}

} // namespace

void JellyMon::Init(Board* board, ItemType type, ColorType color, int val, bool copy) {
    // `SetSprite` chooses between hungry and full by this count, so a reused piece must be back at
    // 0 before it is set up.
    m_EatCnt = 0;
    Item::Init(board, type, color, val, copy);
    SetGlowing(false);
    ShowFrame(this, false);
    ShowFrame(Pieces().m_BrustJellyMon, false);

    // The selection is cleared below, so the board must not keep waiting for a jump target.
    if (Pieces().m_BrustJellyMon && Level().match->m_TouchState == TouchState::JellyMonDrop) {
        Select(nullptr);
    }
    Pieces().m_BrustJellyMon = nullptr;
}

void JellyMon::SetSprite(int index) {
    // The six full pictures follow the six hungry ones.
    if (index >= 0) {
        // With six colours, index 2 shows picture 2 while hungry and picture 8 when full.
        Item::SetSprite(IsFull() ? index + MatchDefine::MaxColor : index);
    }
}

void JellyMon::SetGlowing(bool on) {
    Owner()->Find("TouchEffect")->SetActive(on);
}

void JellyMon::Animation_Eat() {
    const std::span<const Sprite> frames = Kind().strip.Of(m_Color);
    picture->PlayStrip(frames, Kind().stripRate);
    PlayLevelSound(LevelClip::MonsterEat);

    // Another bite restarts the wait, so the check comes after the last animation. A strip of 12
    // frames at 24 a second takes half a second.
    eating.Stop();
    eating = After(static_cast<float>(frames.size()) / Kind().stripRate, [this] {
        picture->Squash(0.18f);
        FullCheck();
    });
}

void JellyMon::FullCheck() {
    if (IsFull()) {
        SetFullSprite();
    }
}

void JellyMon::CopyJellyMon(int eatcnt) {
    m_EatCnt = eatcnt;
    FullCheck();
}

void JellyMon::SetFullSprite() {
    SetColor(m_Color);
    SetGlowing(true);

    if (Pieces().firstFullJellyMon && Level().match->m_StageIndex == LevelTutorial::kJellyMonStage) {
        // Cleared before the routine starts, so a second monster that fills up does not open the
        // page again.
        Pieces().firstFullJellyMon = false;
        StartRoutine(Tutorial());
    }
}

Routine JellyMon::Tutorial() {
    const MatchManager* match = Level().match;
    while (match->m_StepType != StepType::Wait) {
        // A level that ends first never gets back to waiting for a move, so the routine gives up.
        if (match->m_StepType == StepType::Clear || match->m_StepType == StepType::Fail) {
            co_return;
        }
        co_await NextFrame();
    }
    TheTutorial().StartJellyMonPage(m_Board);
}

void JellyMon::OnTouchRelease() {
    Item::OnTouchRelease();

    const PieceState& touch = Pieces();
    if (!IsTouchable() || touch.SwitchingTouch || !IsFull()) {
        return;
    }
    // While a monster is selected, a tap on any full one only cancels; choosing a different
    // monster takes a second tap.
    if (touch.m_BrustJellyMon) {
        Select(nullptr);
        return;
    }

    Select(this);
    if (TheTutorial().InTutorial()) {
        TheTutorial().Tutorial_End();
    }
}

void JellyMon::JellyMonDrop(Board* target) {
    const PieceState& touch = Pieces();
    if (!touch.SwitchingTouch && touch.JellyMon_Fly.IsIdle() && touch.m_BrustJellyMon &&
        !target->Holds(ItemType::JellyMon)) {
        // A routine of the piece would end with the piece, and the level would wait for the landing for ever.
        target->Level().abilities->StartRoutine(touch.m_BrustJellyMon->Jump(target));
    }
}

Routine JellyMon::Jump(Board* target) {
    constexpr float kJumpSeconds = 1;
    constexpr float kPeakScale = 2;

    // Held until the routine ends, so it covers the landing as well as the leap, and
    // `JellyMonDrop` refuses a second jump meanwhile.
    const ActivityHold jumping = Pieces().JellyMon_Fly.Hold();
    Board* start = m_Board;

    SetGlowing(false);
    ShowFrame(this, false);
    PlayLevelSound(LevelClip::MonsterJump);
    TheDisplay().JellyMon_Select(false);
    Level().match->hints.HintInit();
    ShowLeap(this, target->GetBoardPos(), kJumpSeconds, kPeakScale);

    // The monster must not fall when a booster makes room below its cell.
    CellReservation held = start->HoldPieceInPlace();
    co_await Seconds(kJumpSeconds);
    // The landing may empty and refill the start cell, so the hold on its piece ends first.
    held.Release();

    // Turns the callback of `Land` into something to wait for; without it the jump would count as
    // over while the ability still runs.
    const Answer<bool> landed;
    Land(start, target, [landed] { landed.Give(true); });
    co_await landed;
}

void JellyMon::Land(Board* start, Board* target, Completion complete) {
    MatchManager* match = Level().match;
    Pieces().m_BrustJellyMon = nullptr;
    // The player may be aiming a booster by now.
    if (match->m_TouchState == TouchState::JellyMonDrop) {
        match->SetTouchState(TouchState::Switching);
    }
    if (start->m_IsJamBoard) {
        target->JamPanelCreate();
    }

    const ColorType color = GetColorRandom(false);
    // The piece may have been removed during the leap, and its object must then be left alone. The
    // landing goes on without it. The count is cleared before the colour is set, so that the
    // hungry picture is chosen.
    if (start->Piece() == this) {
        m_EatCnt = 0;
        SetColor(color);
        picture->Squash(0.3f);
    }

    Level().abilities->Ability_JellyMon(target, 1, [this, start, target, color, complete] {
        // Asked again because the cell may have changed while the ability ran. The old monster has
        // to go before `GenItem`, since `home` can be this same cell.
        if (start->Piece() == this) {
            start->ItemDestroy();
        }

        // A booster may have brought a block or another monster into the target since the take-off.
        Board* home = HasRoomForMonster(target) ? target : start;
        home->GenItem(ItemType::JellyMon, color)->Wobble();
        home->RequestMatchCheck();
        // Comes last, as it lets `Jump` finish and give up its hold.
        complete();
    });
}

} // namespace plum
