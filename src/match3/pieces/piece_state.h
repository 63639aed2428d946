#pragma once

#include "boards/activity.h"
#include "boards/level_flow.h"
#include "engine/base/event.h"
#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "match3/stage/stage_enums.h"

namespace plum {

class Item;
class JellyMon;

/// How many objects of the counted kinds are active, flying copies included.
struct LiveCounts {
    /// The counter for pieces of that kind, or null. All foods share one.
    int* Of(ItemType type);

    int donuts = 0;
    int spirals = 0;
    int timeBombs = 0;
    int mysteries = 0;
    int chameleons = 0;
    int jellyBears = 0;
    int keys = 0;
    int foods = 0;
    int iceCreams = 0;
    int iceCreamCreators = 0;
};

/// What all pieces and tiles of a level share. Every level scene starts with a fresh one.
struct PieceState {
    /// Forgets the gesture and the selected monster.
    void ResetTouches();

    /// The piece that the finger went down on, and the one it was dragged onto.
    Ref<Item> Swap_A;
    Ref<Item> Swap_B;
    /// The finger is down and has not reached a neighbour yet.
    bool SwitchStart = false;
    /// This touch has become a drag, so its release is not a tap.
    bool SwitchingTouch = false;
    /// The gravity arrows listen to this.
    Event<Item*> OnItemClick;

    /// The selected jelly monster.
    Ref<JellyMon> m_BrustJellyMon;
    /// From a monster's take-off until it stands in its new cell.
    ActivityCounter JellyMon_Fly;
    bool firstFullJellyMon = true;

    /// A cake's explosion is sweeping the field.
    bool IsCakeAbility = false;
    /// An ice cream was hit since the last ice-cream step.
    bool m_IceCreamBrust = false;
    /// A mystery has been opened in this level, and may have left a tile that no goal counts on.
    bool hasMysteryOpened = false;
    bool useDefaultGravity = false;

    LiveCounts live;
};

PieceState& Pieces();

/// 0 for a kind that is not counted.
int LiveCount(ItemType type);

} // namespace plum
