// Walks along a chain of ribbon, whose links may point either way.

#include "map3/board/blocks/ribbon.h"
#include "map3/board/board/board_fixtures.h"

namespace plum {

namespace {

/// A walk that remembers where it came from.
struct RibbonWalk {
    void Step() { from = std::exchange(at, at->GetOtherRibbon(from)); }

    bool IsAtKnot() const { return at && at->knotLevel > 0; }

    Ribbon* from;
    Ribbon* at;
};

bool LeadsToKnot(const Ribbon* start, Ribbon* first) {
    const Ribbon* from = start;
    for (const Ribbon* at = first; at && at != start; from = std::exchange(at, at->GetOtherRibbon(from))) {
        if (at->knotLevel > 0) {
            return true;
        }
    }
    return false;
}

/// Steps on, and points the links of the piece that is left: `back` to the start, and `onward` away from it.
void RelinkAndStep(RibbonWalk& walk, Ref<Ribbon> Ribbon::* back, Ref<Ribbon> Ribbon::* onward) {
    if (!walk.at) {
        return;
    }

    Ribbon* towardsStart = walk.from;
    walk.Step();
    walk.from->*back = towardsStart;
    walk.from->*onward = walk.at;
}

} // namespace

bool CheckCanRemoveRibbonBlock(const Ribbon* start) {
    return start && !LeadsToKnot(start, start->prevRibbon) && !LeadsToKnot(start, start->nextRibbon);
}

void ReplaceRibbonLink(Ribbon* start) {
    if (!start) {
        return;
    }

    RibbonWalk backward{start, start->prevRibbon};
    RibbonWalk forward{start, start->nextRibbon};
    while ((backward.at || forward.at) && !backward.IsAtKnot() && !forward.IsAtKnot()) {
        // On a closed chain the two walks meet on one piece, or pass each other between two.
        if (backward.at == forward.at) {
            forward.at->prevRibbon = nullptr;
            forward.at->nextRibbon = nullptr;
            return;
        }
        if (backward.at == forward.from) {
            return;
        }

        RelinkAndStep(backward, &Ribbon::nextRibbon, &Ribbon::prevRibbon);
        RelinkAndStep(forward, &Ribbon::prevRibbon, &Ribbon::nextRibbon);
    }
}

} // namespace plum
