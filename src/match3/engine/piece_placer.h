#pragma once

#include "boards/activity.h"
#include "match3/engine/cells/board.h"
#include "match3/stage/stage_record.h"

#include <functional>
#include <vector>

namespace plum {

/// Puts special pieces on the board that no match has earned: head-start boosters, the bombs of the thunder
/// gauge, and gifts for an ad or a continue.
///
/// A new piece is announced first and placed later. The board may move in between, so a cell is *promised* at
/// the start and checked again at the end.
class PiecePlacer {
public:
    using Positions = std::vector<Vec3>;

    /// From the flash in a cell to its new piece.
    static constexpr float kFlashSeconds = 0.1f;

    explicit PiecePlacer(MatchManager& owner) : match(owner) {}

    /// A level starts. The match manager has stopped all routines.
    void Reset();

    Routine PlaceHeadStartBooster();
    /// Turns a full thunder gauge into bombs.
    void ColorBombChargeGen();
    /// Places a bomb for type 1, and a bomb and a colour bomb for type 2.
    void Continue_BonusItem(int continueType, Completion complete);
    /// Tells `chosen` where the pieces will go, and places them `delay` seconds later.
    void AD_BonusItem(std::function<void(const Positions&)> chosen, float delay,
                      std::vector<PieceSpec> pieces);

    /// A bomb of the gauge is on its way. The whole step machine waits for it.
    bool IsBombChargeGenerating() const { return !gaugeBombs.IsIdle(); }

    /// For whoever is about to place a piece. The piece that it replaces counts for its goal, so the level is
    /// not lost while the hold lives.
    ActivityHold HoldForNewPiece() { return CreateCnt.Hold(); }

    bool IsPlacingPieces() const { return !CreateCnt.IsIdle(); }

    /// A random cell with a plain piece that is not promised yet, or null.
    Board* PromiseCell();
    /// The promised cell if it still suits, else another one. Null when there is no room.
    Board* RedeemPromise(Board* cell);

private:
    /// The cells whose pieces a gift may replace. Level 0 is the first choice, level 4 the last.
    Cells GetBoardByStep(int level) const;
    Routine Co_CreateSpecailItem(Board* cell, PieceSpec piece);
    Routine Co_ContinueBonusItem(int continueType, Completion complete);
    Routine Co_AdBonusItem(Cells cells, std::vector<PieceSpec> pieces, float delay);
    /// False when no cell is left for the piece.
    bool StartCharge(ItemType type, ActivityHold untilPlaced = {});
    Routine ColorBombChargeEffect(Board* cell, ItemType type, ActivityHold untilPlaced);

    MatchManager& match;
    ActivityCounter CreateCnt;
    ActivityCounter gaugeBombs;
    Cells promised;
};

} // namespace plum
