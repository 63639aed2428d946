// How the match manager carries out a swap.

#include "match3/engine/match_manager.h"

#include "match3/engine/mission_manager.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/items/item_manager.h"

namespace plum {

namespace {

// A swap starts at this many cells a second and gains speed all the way.
constexpr float kStartSpeed = 7;
constexpr float kCombineHurry = 1;
constexpr float kSwapHurry = 2;
constexpr float kTakeBackHurry = 10;

constexpr float kLiftedScale = 1.5f;
constexpr float kTouchedDepth = -0.3f;
constexpr float kTargetDepth = -0.2f;
constexpr float kPartnerDepth = 0.1f;

/// A piece in a swap, and the cell that holds it until the swap is accepted.
struct Swapped {
    explicit Swapped(Item* piece) : item(piece), cell(piece->m_Board), home(cell->GetBoardPos()) {}

    /// A booster that was already on its way may strike in the middle of a swap.
    bool IsIntact() const { return cell->Piece() == item && !cell->IsPieceBursting(); }

    void Place(Vec3 position, float scale = 1) const {
        if (cell->Piece() == item) {
            item->Owner()->SetWorldPosition(position);
            item->Owner()->SetScale(scale);
        }
    }

    Item* item = nullptr;
    Board* cell = nullptr;
    Vec3 home{0};
};

Vec3 AtDepth(Vec3 position, float depth) {
    return position + Vec3(0, 0, depth);
}

/// Calls `show` in every frame with the progress, from 0 to 1.
template <class Show>
Routine Glide(float hurry, Show show) {
    float speed = kStartSpeed;
    for (float elapsed = 0, covered = 0; covered < 1; elapsed += GameClock().DeltaTime()) {
        speed += hurry * elapsed;
        covered = Clamp01(elapsed * speed);
        show(covered);
        co_await NextFrame();
    }
}

Routine SlideOnto(Swapped touched, Swapped target, bool touchedFires) {
    target.Place(AtDepth(target.home, touchedFires ? kPartnerDepth : -kPartnerDepth));
    return Glide(kCombineHurry, [=](float covered) {
        touched.Place(Lerp(AtDepth(touched.home, kTouchedDepth), target.home, covered),
                      Lerp(kLiftedScale, 1.0f, covered));
    });
}

Routine Exchange(Swapped touched, Swapped target) {
    return Glide(kSwapHurry, [=](float covered) {
        touched.Place(Lerp(AtDepth(touched.home, kTouchedDepth), target.home, covered),
                      Lerp(kLiftedScale, 1.0f, covered));
        target.Place(Lerp(AtDepth(target.home, kTargetDepth), touched.home, covered));
    });
}

Routine TakeBack(Swapped touched, Swapped target) {
    return Glide(kTakeBackHurry, [=](float covered) {
        touched.Place(Lerp(AtDepth(target.home, kTouchedDepth), touched.home, covered));
        target.Place(Lerp(AtDepth(touched.home, kTargetDepth), target.home, covered));
    });
}

bool IsFreeToSwap(const Item* item) {
    const Board* cell = item->m_Board;
    return cell->Piece() == item && cell->IsNowItemSwitch() && !cell->IsBusy();
}

} // namespace

void MatchManager::Switching(Item* touched, Item* target) {
    if (AcceptsTouch() && IsFreeToSwap(touched) && IsFreeToSwap(target)) {
        StartRoutine(Coroutine_Switching(touched, target));
    }
}

Routine MatchManager::Coroutine_Switching(Item* touched, Item* target) {
    const Swapped a(touched);
    const Swapped b(target);
    const bool touchedFires = touched->CheckCombine(target->m_ItemType);
    const bool combines = touchedFires || target->CheckCombine(touched->m_ItemType);
    const bool stands = combines || a.cell->WouldMatchAfterSwap(b.cell);

    PlayLevelSound(LevelClip::Swap);
    Level().effects->SwitchEffect(a.home);
    Level().effects->SwitchEffect(b.home);

    {
        const ActivityHold swapping = attempt.swaps.Hold();
        const CellReservation heldA = a.cell->HoldPieceInPlace();
        const CellReservation heldB = b.cell->HoldPieceInPlace();
        if (combines) {
            co_await SlideOnto(a, b, touchedFires);
        } else {
            co_await Exchange(a, b);
        }
        if (!stands) {
            PlayLevelSound(LevelClip::Popup);
            co_await TakeBack(a, b);
        }
    }

    if (!stands || !a.IsIntact() || !b.IsIntact()) {
        a.Place(a.home);
        b.Place(b.home);
        co_return;
    }

    if (combines) {
        if (touched->m_ItemType == ItemType::JellyMon) {
            a.Place(a.home);
        }
        (touchedFires ? a : b).cell->CombineBrust((touchedFires ? b : a).item->m_ItemType, {a.cell, b.cell});
        touched->m_BrustEffect = touched->m_BrustArround = false;
    } else {
        a.cell->SwapPieceWith(b.cell);
        a.cell->RequestMatchCheck();
        b.cell->RequestMatchCheck();
    }
    ApplyMove(combines);
}

void MatchManager::ApplyMove(bool isCombination) {
    Level().missions->MoveLimitApply();
    Level().missions->MissionInterval();
    Level().items->IntervalApply();
    SwitchingApply.Raise();
    isItemStep = true;
    if (isCombination) {
        ComboPlus(false);
    }
    SetStep(StepType::Matching);
}

} // namespace plum
