/*
 * Cuts the knots on a chain of ribbon and unrolls the chain piece by piece. A hit enters through
 * BlockCrush, which lowers the knot and starts RemoveKnotEffect. If the board then allows the
 * chain to go, that piece opens and passes the unrolling to its neighbours through
 * RemoveNextRibbon, which calls their BlockCrush in turn. Each of them plays RemoveRibbonEffect
 * and passes it on, while checkRemove keeps it from running back.
 */
#include "map3/board/blocks/ribbon.h"

#include "map3/board/board/board_fixtures.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/scoped_switches.h"
#include "map3/board/input/content_assistant.h"
#include "map3/play/effects/board_effects.h"

#include <fmt/format.h>

#include <optional>

namespace plum {

namespace {

constexpr int kMostKnotLevels = 3;

// Seconds: the last knot opens, one piece unrolls, a piece without neighbours unrolls.
constexpr float kRibbonOpenSeconds = 1.167f;
constexpr float kRibbonPieceSeconds = 0.233f;
constexpr float kRibbonEndSeconds = 0.5f;

/// The side from which a corner unrolls against the direction of its effect.
Side ReverseSideOfCorner(std::string_view corner) {
    if (corner == "BL") {
        return Side::Bottom;
    }
    if (corner == "TL") {
        return Side::Left;
    }
    return corner == "TR" ? Side::Top : Side::Right;
}

void TurnRibbonEffect(SceneObject* effect, float degrees) {
    if (effect) {
        effect->rotation = degrees;
    }
}

} // namespace

REGISTER_COMPONENT(Ribbon);

void Ribbon::Initialize(std::string shape) {
    Initialize();
    prevRibbon = nullptr;
    nextRibbon = nullptr;
    curRibbonName = std::move(shape);
    look->rotation = KnotAngle();
}

// Any name with a "V" in it counts as upright. Corners get 0, like "H".
float Ribbon::KnotAngle() const {
    return curRibbonName.find('V') != std::string::npos ? 270 : 0;
}

void Ribbon::CreateKnot(int level, std::string shape) {
    if (level >= 1 && level <= kMostKnotLevels) {
        // The name must be set before the level, because SetKnotLevel turns the new knot's picture
        // by KnotAngle, which reads it.
        curRibbonName = std::move(shape);
        SetKnotLevel(level);
    }
}

void Ribbon::SetKnotLevel(int level) {
    knotLevel = level;
    if (knot) {
        knot->Destroy();
    }
    knot = level > 0 ? ContentAssistant::GetItem(fmt::format("Obstacle_Knot_{}", level), Owner(), {0, 0},
                                                 KnotAngle())
                     : nullptr;
}

// At an end of the chain the answer is null, since the missing link differs from `ribbon`. Passing
// null on an end piece gives its one neighbour, so a walk along the chain can start that way.
Ribbon* Ribbon::GetOtherRibbon(const Ribbon* ribbon) const {
    if (prevRibbon != ribbon) {
        return prevRibbon;
    }
    return nextRibbon != ribbon ? nextRibbon.Get() : nullptr;
}

void Ribbon::BlockCrush(int /*fromCrushId*/, int /*subId*/) {
    if (knotLevel > 0) {
        SetKnotLevel(knotLevel - 1);
        // A level has already been taken off, so RemoveKnotEffect sees what is left: 0 means that
        // this hit cut the knot.
        StartRoutine(RemoveKnotEffect());
    } else if (std::exchange(CanRemoveRibbon, false)) {
        StartRoutine(RemoveRibbonEffect());
    }
}

Routine Ribbon::RemoveKnotEffect() {
    SoundSFX::PlayCap(SFXIndex::RibbonCut);
    // The piece stays if its knot has levels left, or if it has none but the board does not let
    // the chain go yet. The effect follows the remaining level: a knot that falls from 3 to 2
    // shows the third one.
    if (knotLevel > 0 || !CheckCanRemoveRibbonBlock(this)) {
        const SpawnStringEffectType cut = NthOf(SpawnStringEffectType::RemoveKnotHP1, knotLevel);
        TurnRibbonEffect(ShowEffect(cut, Place(), knotLevel == 0 ? 1 : 0.75f), KnotAngle());
        co_return;
    }

    checkRemove = true;
    ReplaceRibbonLink(this);
    ShowPictures(false);
    TurnRibbonEffect(ShowEffect(SpawnStringEffectType::RemoveRibbonStart, Place(), kRibbonOpenSeconds),
                     KnotAngle());
    co_await Seconds(kRibbonOpenSeconds);

    // The neighbours come before Remove, because RemoveNextRibbon still needs this piece's links
    // and cell.
    RemoveNextRibbon();
    Remove();
}

void Ribbon::RemoveNextRibbon() {
    for (Ribbon* neighbour : {prevRibbon.Get(), nextRibbon.Get()}) {
        // Marks the neighbour and skips it if it was marked before. When B in A-B-C opens, A and C
        // are marked, and A then finds B marked and does not turn back.
        if (!neighbour || std::exchange(neighbour->checkRemove, true)) {
            continue;
        }

        neighbour->startDir = neighbour->slot->Position().SideTowards(slot->Position());
        // Without this flag, BlockCrush does nothing on a piece that has no knot.
        neighbour->CanRemoveRibbon = CheckCanRemoveRibbonBlock(this);
        neighbour->BlockCrush(-1, -1);
    }
}

SpawnStringEffectType Ribbon::UnrollEffect() const {
    if (curRibbonName == "H" || curRibbonName == "V") {
        return prevRibbon || nextRibbon ? SpawnStringEffectType::RemoveRibbonHV
                                        : SpawnStringEffectType::RemoveRibbonEnd;
    }
    if (curRibbonName.find('S') != std::string::npos) {
        return SpawnStringEffectType::RemoveRibbonEdge;
    }
    // A "BL" corner reached from the bottom plays the reverse effect, and one reached from the
    // left plays the plain one.
    return startDir == ReverseSideOfCorner(curRibbonName) ? SpawnStringEffectType::RemoveRibbonCornerReverse
                                                          : SpawnStringEffectType::RemoveRibbonCorner;
}

Routine Ribbon::RemoveRibbonEffect() {
    const SpawnStringEffectType effect = UnrollEffect();
    const float seconds =
        effect == SpawnStringEffectType::RemoveRibbonEnd ? kRibbonEndSeconds : kRibbonPieceSeconds;
    // The distance of -1 points away from startDir: a piece reached from its left unrolls to the
    // right, and `end` is the middle of its right edge.
    const Vec2 travel = BoardManager::OffsetTowards(startDir, -1);
    const Vec2 end = Place() + travel * (BoardManager::slotoffset / 2);
    ShowPictures(false);
    TurnRibbonEffect(ShowEffect(effect, Place(), seconds), AngleOf(travel));

    // The optional lets the sound start only for a piece with neighbours, yet last until the
    // routine ends.
    std::optional<ScopedSoundLoop> rustle;
    if (prevRibbon || nextRibbon) {
        rustle.emplace(SFXIndex::RibbonRoll);
        if (SceneObject* roller = ShowEffect(SpawnStringEffectType::RemoveRibbonRolling, Place(), seconds)) {
            KillTweens(roller);
            TweenLocalMove(roller, end, seconds).SetEase(Ease::Linear);
        }
    }
    co_await Seconds(seconds);

    if (effect == SpawnStringEffectType::RemoveRibbonEdge) {
        ShowEffect(SpawnStringEffectType::RemoveRibbonRollingEnd, end, kRibbonEndSeconds);
    }
    RemoveNextRibbon();
    Remove();
}

} // namespace plum
