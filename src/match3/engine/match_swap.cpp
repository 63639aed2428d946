// How the match manager carries out a swap, and how it tells which swaps would stand.

#include "match3/engine/match_manager.h"

#include "match3/engine/mission_manager.h"
#include "match3/engine/steps/steps.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/items/item_manager.h"

namespace plum {

namespace {

constexpr std::array kStraightSides{SQR_DIR::TOP, SQR_DIR::BOTTOM, SQR_DIR::LEFT, SQR_DIR::RIGHT};

// A swap starts at this many cells a second and gains speed all the way.
constexpr float kStartSpeed = 7;
constexpr float kCombineHurry = 1;
constexpr float kSwapHurry = 2;
constexpr float kTakeBackHurry = 10;

constexpr float kLiftedScale = 1.5f;
constexpr float kTouchedDepth = -0.3f;
constexpr float kTargetDepth = -0.2f;
constexpr float kPartnerDepth = 0.1f;

/// A piece and the cell that holds it until the swap stands.
struct Swapped {
    explicit Swapped(Item* piece) : item(piece), cell(piece->m_Board), home(cell->GetBoardPos()) {}

    /// A booster that was already on its way may strike in the middle of a swap.
    bool IsIntact() const { return cell->m_Item == item && !cell->m_ItemBrusting; }

    void Place(Vec3 position, float scale = 1) const {
        if (cell->m_Item == item) {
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

/// Calls `show` with the share of the way covered, every frame until that is 1.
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

bool WouldMatch(Board* first, Board* second) {
    std::swap(first->m_Item, second->m_Item);
    const bool matches = !first->FindMatchesAround().empty() || !second->FindMatchesAround().empty();
    std::swap(first->m_Item, second->m_Item);
    return matches;
}

bool IsFreeToSwap(const Item* item) {
    const Board* cell = item->m_Board;
    return cell->m_Item == item && cell->IsNowItemSwitch() && !cell->IsBusy();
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
    const bool stands = combines || WouldMatch(a.cell, b.cell);

    PlayLevelSound("blockchange");
    EffectManager::Instance()->SwitchEffect(a.home);
    EffectManager::Instance()->SwitchEffect(b.home);

    // Marked as moving, the two neither fall nor are replaced while they glide.
    attempt.swapping = a.cell->m_DropAnim = b.cell->m_DropAnim = true;
    if (combines) {
        co_await SlideOnto(a, b, touchedFires);
    } else {
        co_await Exchange(a, b);
    }
    if (!stands) {
        PlayLevelSound("popup");
        co_await TakeBack(a, b);
    }
    attempt.swapping = a.cell->m_DropAnim = b.cell->m_DropAnim = false;

    if (!stands || !a.IsIntact() || !b.IsIntact()) {
        a.Place(a.home);
        b.Place(b.home);
        co_return;
    }

    if (combines) {
        Pieces().Swap_A = touched;
        Pieces().Swap_B = target;
        if (touched->m_ItemType == ItemType::JellyMon) {
            a.Place(a.home);
        }
        (touchedFires ? a : b).cell->CombineBrust((touchedFires ? b : a).item->m_ItemType);
        touched->m_BrustEffect = touched->m_BrustArround = false;
    } else {
        std::swap(a.cell->m_Item, b.cell->m_Item);
        std::swap(touched->m_Board, target->m_Board);
        a.cell->m_MatchingCheck = b.cell->m_MatchingCheck = true;
    }
    ApplyMove(combines);
}

void MatchManager::ApplyMove(bool isCombination) {
    MissionManager::Instance()->MoveLimitApply();
    MissionManager::Instance()->MissionInterval();
    ItemManager::Instance()->IntervalApply();
    SwitchingApply.Raise();
    BaseStep::isItemStep() = true;
    if (isCombination) {
        ComboPlus(false);
    }
    SetStep(StepType::Matching);
}

bool MatchManager::IsPossibleMatch(const Board* cell, ColorType color, SQR_DIR exception) const {
    if (!cell || !cell->IsNowItemSwitch()) {
        return false;
    }

    const auto run = [=](SQR_DIR side) {
        return side == exception ? 0 : cell->FindMatches_Dir_Recursive(color, side);
    };
    return run(SQR_DIR::LEFT) + run(SQR_DIR::RIGHT) > 1 || run(SQR_DIR::TOP) + run(SQR_DIR::BOTTOM) > 1;
}

bool MatchManager::IsPossibleCombin(const Board* first, const Board* second) const {
    if (!first || !second || !first->IsNowItemSwitch() || !second->IsNowItemSwitch()) {
        return false;
    }
    return first->m_Item->CheckCombine(second->m_Item->m_ItemType) ||
           second->m_Item->CheckCombine(first->m_Item->m_ItemType);
}

Cells MatchManager::GetCanSwitching(const Board* cell) const {
    Cells partners;
    if (!cell->IsNowItemSwitch()) {
        return partners;
    }

    for (const SQR_DIR side : kStraightSides) {
        if (cell->IsNowItemMatch() &&
            IsPossibleMatch(cell->At(side), cell->m_Item->m_Color, Opposite(side))) {
            partners.push_back(cell->At(side));
        }
    }
    if (!partners.empty()) {
        return partners;
    }

    for (const SQR_DIR side : kStraightSides) {
        if (IsPossibleCombin(cell, cell->At(side))) {
            partners.push_back(cell->At(side));
        }
    }
    return partners;
}

} // namespace plum
