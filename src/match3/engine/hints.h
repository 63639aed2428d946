#pragma once

#include "engine/tween/tween.h"
#include "match3/engine/cells/board.h"

#include <vector>

namespace plum {

/// Lets pieces pulse while the board waits for the player. The *hint* shows a possible move. The *focus*
/// shows the cells that the level's author has marked, until the first move.
class Hints {
public:
    explicit Hints(const MatchManager& owner) : match(owner) {}

    /// Shows a hint, unless one is shown already.
    void HintOffer();
    /// Hides the hint.
    void HintInit();
    /// The cells of the move to hint at. A line is preferred to a combination, and a low cell to a high one.
    Cells GetHintBoard() const;

    bool IsHintShown() const { return !List_HintItem.empty(); }

    void FocusShow();
    /// Hides the focus.
    void FocusInit();
    /// The marked cells that hold a piece.
    Cells FocusCells() const;
    bool FocusContainsItem(ItemType type) const;

    bool IsFocusShown() const { return !List_FocusItem.empty(); }

private:
    struct Pulse {
        Item* item = nullptr;
        Tween tween;
    };

    static void StartPulses(std::vector<Pulse>& pulses, const Cells& cells);
    static void StopPulses(std::vector<Pulse>& pulses);

    const MatchManager& match;
    std::vector<Pulse> List_HintItem;
    std::vector<Pulse> List_FocusItem;
};

} // namespace plum
