#include "match3/engine/steps/matching_step.h"

#include "boards/decoration.h"
#include "match3/engine/mission_manager.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/items/jelly_monster.h"

#include <algorithm>

namespace plum {

/// How many other cells match with a cell in its row and in its column. A run too short for a line counts as
/// 0.
struct Runs {
    int across = 0;
    int down = 0;
    /// Both runs end in this cell, and form an L.
    bool isCorner = false;
};

struct MatchShape {
    /// Null for the 2 x 2 block.
    bool (*fits)(Runs) = nullptr;
    ItemType earns = ItemType::None;
    LevelClip sound = LevelClip::None;
};

namespace {

/// The best shape comes first. Four in a row earn the piece that clears a column, and four in a column the
/// piece that clears a row.
constexpr std::array<MatchShape, 7> kShapes{{
    {[](Runs runs) { return runs.across >= 4 || runs.down >= 4; }, ItemType::Rainbow, LevelClip::MatchOfFive},
    {[](Runs runs) { return runs.isCorner; }, ItemType::Bomb, LevelClip::CrossedMatch},
    {[](Runs runs) { return runs.across >= 2 && runs.down >= 2; }, ItemType::Line_C, LevelClip::CrossedMatch},
    {[](Runs runs) { return runs.down >= 3; }, ItemType::Line_X, LevelClip::MatchOfFour},
    {[](Runs runs) { return runs.across >= 3; }, ItemType::Line_Y, LevelClip::MatchOfFour},
    {nullptr, ItemType::Butterfly, LevelClip::MatchOfFour},
    {[](Runs runs) { return runs.across == 2 || runs.down == 2; }},
}};

// Pieces that merge or are eaten burst invisibly, and copies of them fly instead.
constexpr float kMergedDestroySeconds = 0.5f;
constexpr float kSwellScale = 1.5f;
constexpr float kSwellSeconds = 0.1f;
constexpr float kFlightStart = 0.15f;
constexpr Vec3 kInFront{0, 0, -1};

struct Flight {
    float seconds = 0;
    float endScale = 1;
    float scaleSeconds = 0;
};

constexpr Flight kMergeFlight{0.15f, 1, 0.05f};
constexpr Flight kEatenFlight{0.25f, 0.5f, 0.2f};

using Copies = std::vector<Item*>;

void FlyCopy(Board* cell, Vec3 to, Flight flight, const Tween& sequence, Copies& copies) {
    Item* item = cell->Piece();
    item->m_BrustEffect = item->m_BrustScore = item->m_BrustSound = false;
    item->ItemDestoryTime = kMergedDestroySeconds;

    // Copies of other kinds are always created, because the spawn gates count them.
    if (!ShowsDecoration() && item->m_ItemType == ItemType::Normal) {
        return;
    }

    copies.push_back(cell->CreateItem(item->m_ItemType, item->m_Color));
    SceneObject* copy = copies.back()->Owner();
    copy->position += kInFront;
    sequence.Insert(0, TweenScale(copy, kSwellScale, kSwellSeconds).SetEase(Ease::Linear))
        .Insert(kFlightStart, TweenMove(copy, to, flight.seconds).SetEase(Ease::Linear))
        .Insert(kFlightStart, TweenScale(copy, flight.endScale, flight.scaleSeconds).SetEase(Ease::Linear));
    cell->Level().effects->BlockEffect(copy->WorldPosition());
}

void DestroyAtEnd(const Tween& sequence, float pause, Copies copies) {
    sequence.AppendInterval(pause).OnComplete(
        [copies = std::move(copies)] { std::ranges::for_each(copies, &Item::Destroy); });
}

bool Merges(const Board* cell) {
    return cell->IsNowItemDrop() && (cell->Holds(ItemType::Normal) || cell->Holds(ItemType::JellyBear) ||
                                     cell->Holds(ItemType::Chameleon));
}

/// Where the earned piece appears; null when no piece of the shape may burst.
Board* ChooseHome(Board* anchor, const Cells& shape) {
    if (anchor->IsNowItemBrust() && !anchor->IsItemHaveNextItem()) {
        return anchor;
    }
    const auto first = std::ranges::find_if(shape, &Board::IsNowItemBrust);
    return first == shape.end() ? nullptr : *first;
}

/// Runs are listed from the anchor outwards, one side after the other.
bool LiesOnOneSide(const Cells& run, const Board* anchor) {
    return !run.empty() &&
           (run.front()->Index() < anchor->Index()) == (run.back()->Index() < anchor->Index());
}

} // namespace

void MatchingStep::Step_Process() {
    if (MatchMgr.IsMatchingHeld()) {
        return;
    }

    CheckFood();
    Drop();
    const bool matched = CheckMatchCondition();
    CheckRing();

    if (matched) {
        MatchMgr.ComboPlus(true);
        MissionMgr.SequenceInit();
    }
    if (!MatchMgr.IsEndOfMoveHeld() && std::ranges::none_of(MatchMgr.m_ListBoard, &Board::IsBusy)) {
        Settle();
    }
}

void MatchingStep::Settle() {
    // The next steps may run inside `SetStep`. They must not declare a loss before the gauge has placed its
    // bombs.
    const ActivityHold gaugeIsNext = MatchMgr.placer.HoldForNewPiece();

    MatchMgr.ComboText();
    MatchMgr.SetStep(StepType::TimeBomb);
    std::ranges::for_each(MatchMgr.m_ListBoard, &Board::ForgetTravels);
    MatchMgr.placer.ColorBombChargeGen();
}

void MatchingStep::Drop() {
    if (std::ranges::none_of(MatchMgr.m_ListBoard,
                             [](const Board* cell) { return cell->IsNowItemEmpty(); })) {
        return;
    }

    // Two neighbouring chains may want the same piece from between them, and the first to be asked gets it.
    // So that neither is always the first, every second frame asks them in swapped pairs: 1, 0, 3, 2 and so
    // on.
    const Cells& starts = MatchMgr.m_ListDropStart;
    const int count = static_cast<int>(starts.size());
    for (int turn = 0; turn < count; ++turn) {
        int index = turn;
        if (ticTok) {
            index += ticTok2 ? 1 : -1;
            ticTok2 = !ticTok2;
        }
        starts[index >= 0 && index < count ? index : turn]->GravityDropItemRow();
    }
    ticTok = !ticTok;
}

bool MatchingStep::CheckMatchCondition() {
    candidates.clear();
    for (Board* cell : MatchMgr.m_ListBoard) {
        if (!cell->TakeMatchCheck()) {
            continue;
        }
        if (!cell->IsPieceMoving() && !cell->IsPieceBursting() && cell->IsNowItemMatch() &&
            !cell->FindMatchesAround().empty()) {
            candidates.push_back(cell);
        }
    }
    if (candidates.empty()) {
        return false;
    }

    for (const MatchShape& shape : kShapes) {
        for (Board* cell : candidates) {
            if (!cell->IsMatched() && SpecailItemCondition(cell, shape)) {
                Accept(cell, shape);
            }
        }
    }
    MatchMgr.MatchBrust(MatchMgr.m_ListBoard);
    return true;
}

bool MatchingStep::SpecailItemCondition(Board* anchor, const MatchShape& shape) {
    bool fits = false;
    if (shape.fits) {
        anchor->FindMatchesHorizontal(list_x);
        anchor->FindMatchesVertical(list_y);
        const bool isCorner = LiesOnOneSide(list_x, anchor) && LiesOnOneSide(list_y, anchor);
        fits = shape.fits({static_cast<int>(list_x.size()), static_cast<int>(list_y.size()), isCorner});
    } else {
        anchor->FindMatchesSquare(list_x);
        list_y.clear();
        fits = !list_x.empty();
    }

    list_x.push_back(anchor);
    list_x.insert(list_x.end(), list_y.begin(), list_y.end());
    return fits;
}

void MatchingStep::Accept(Board* anchor, const MatchShape& shape) {
    // Monsters do not burst. A match of monsters and one other piece would earn a new piece again and again.
    const bool earnsPiece =
        shape.earns != ItemType::None && std::ranges::count_if(list_x, &Board::IsItemBrust) > 1;
    if (Board* home = earnsPiece ? ChooseHome(anchor, list_x) : nullptr) {
        home->EarnPiece(shape.earns);
    }

    const auto lair =
        std::ranges::find_if(list_x, [](Board* cell) { return cell->Holds(ItemType::JellyMon); });
    JellyMon* monster = lair == list_x.end() ? nullptr : static_cast<JellyMon*>((*lair)->Piece());
    if (monster && !monster->IsFull()) {
        Feed(monster);
    } else if (earnsPiece) {
        Merge(anchor, shape.sound);
    }

    const bool spreadsJam = std::ranges::any_of(list_x, &Board::m_IsJamBoard);
    for (Board* cell : list_x) {
        cell->MarkMatched();
        if (spreadsJam) {
            cell->JamPanelCreate();
        }
    }
}

void MatchingStep::Merge(Board* anchor, LevelClip sound) {
    constexpr float kPause = 0.1f;
    const Vec3 center = anchor->GetBoardPos();

    const Tween sequence = Sequence(&MatchMgr).AppendInterval(kFlightStart + kMergeFlight.seconds);
    Copies copies;
    for (Board* cell : list_x) {
        if (Merges(cell)) {
            FlyCopy(cell, center + kInFront, kMergeFlight, sequence, copies);
        }
    }

    sequence.AppendInterval(kPause).AppendCallback([this, center, sound] {
        PlayLevelSound(sound);
        Level().effects->ItemChangeEffect(center);
    });
    DestroyAtEnd(sequence, kPause, std::move(copies));
}

void MatchingStep::Feed(JellyMon* monster) {
    constexpr float kPause = 0.15f;
    monster->Animation_Eat();

    const Tween sequence = Sequence(&MatchMgr).AppendInterval(kFlightStart + kEatenFlight.seconds);
    Copies copies;
    for (Board* cell : list_x) {
        if (cell->IsNowItemDrop() && cell->Piece() != monster) {
            monster->EatCount();
            FlyCopy(cell, monster->Owner()->WorldPosition(), kEatenFlight, sequence, copies);
        }
    }
    DestroyAtEnd(sequence, kPause, std::move(copies));
}

} // namespace plum
