/*
 * Breaks the buttons on a net of yarn and unravels the strands between its nodes. BlockCrush takes
 * button levels, and the last one starts a path to each straight side. Each path breaks the two
 * halves of a strand, removes the node it leaves and goes on from the next node in the same
 * direction. It stops at a missing link or at a button, which gives way by itself once its last
 * strand is broken.
 */
#include "map3/board/blocks/yarn.h"

#include "core/sound/sound_sfx.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/input/content_assistant.h"
#include "map3/play/effects/board_effects.h"

#include <fmt/format.h>

namespace plum {

namespace {

constexpr int kMostButtonLevels = 3;
/// From a button's last hit until it comes off.
constexpr float kButtonBreakSeconds = 0.5f;
/// For each half of a strand.
constexpr float kUnravelSeconds = 0.1f;

} // namespace

REGISTER_COMPONENT(Yarn);

void Yarn::CreateYarn(Side side) {
    if (dicYarnImg.contains(side)) {
        return;
    }

    // A half strand runs from the middle of the cell to its edge, so its own middle lies a quarter
    // of a cell out.
    const Vec2 middle = BoardManager::OffsetTowards(side, BoardManager::slotoffset / 4);
    dicYarnImg[side] = ContentAssistant::GetItem("YarnImg", Owner(), middle, middle.y != 0 ? 270 : 0);
}

void Yarn::SetSideYarn(Side side, Yarn* yarn) {
    dicYarn[side] = yarn;
}

void Yarn::CreateClothButton(int level) {
    if (level >= 1 && level <= kMostButtonLevels) {
        SetButtonLevel(level);
    }
}

void Yarn::SetButtonLevel(int level) {
    clothButtonLevel = level;
    if (button) {
        button->Destroy();
    }
    button =
        level > 0 ? ContentAssistant::GetItem(fmt::format("ribbon_0{}_before", level), Owner()) : nullptr;
}

void Yarn::BlockCrush(int /*fromCrushId*/, int /*subId*/) {
    if (clothButtonLevel == 0) {
        return;
    }

    SoundSFX::PlayCap(SFXIndex::ClothButtonBreak);
    // The effect follows the level before the hit: level 3 shows the third one, and level 1 the
    // first, for longer.
    ShowEffect(NthOf(SpawnStringEffectType::RemoveClothButtonHP1, clothButtonLevel - 1), Place(),
               clothButtonLevel == 1 ? 1.5f : 1);
    SetButtonLevel(clothButtonLevel - 1);
    if (clothButtonLevel == 0) {
        StartRoutine(ProcessCrushClothButton());
    }
}

Routine Yarn::ProcessCrushClothButton() {
    co_await Seconds(kButtonBreakSeconds);
    SoundSFX::PlayCap(SFXIndex::ClothButtonBreakFinal);
    for (const Side side : Utils::straightSides) {
        RemoveYarnPath(side);
    }
}

void Yarn::RemoveYarnPath(Side side) {
    StartRoutine(ProcessRemoveYarnPath(side));
}

Routine Yarn::ProcessRemoveYarnPath(Side side) {
    const Side back = Utils::MirrorSide(side);
    co_await Seconds(kUnravelSeconds);
    BreakStrand(side);
    co_await Seconds(kUnravelSeconds);

    const auto link = dicYarn.find(side);
    if (link == dicYarn.end()) {
        co_return;
    }
    // The next node is read before DestroyBlock, since the links belong to the node that goes.
    // Paths to several sides may reach this point, and DestroyBlock lets only the first remove it.
    Yarn* next = link->second;
    DestroyBlock();
    if (!next || next->destroying) {
        co_return;
    }

    // The next node holds the other half of the strand, on the side that faces back.
    next->BreakStrand(back);
    if (next->clothButtonLevel == 0) {
        next->RemoveYarnPath(side);
    } else if (next->dicYarnImg.empty()) {
        next->CrushClothButtonAllLevel();
    } else {
        // A button with strands left stays. Its link back is dropped, so that a later path from it
        // does not look for the removed node.
        next->dicYarn.erase(back);
    }
}

void Yarn::BreakStrand(Side side) {
    const auto strand = dicYarnImg.find(side);
    // Paths start to all four sides, so a side without a strand must pass without effect or sound.
    if (strand == dicYarnImg.end()) {
        return;
    }

    ShowEffect(SpawnStringEffectType::RemoveYarn, PlaceOf(strand->second), 1);
    SoundSFX::PlayCap(SFXIndex::YarnBreak);
    strand->second->Destroy();
    dicYarnImg.erase(strand);
}

void Yarn::CrushClothButtonAllLevel() {
    StartRoutine(ProcessCrushClothButtonAllLevel());
}

Routine Yarn::ProcessCrushClothButtonAllLevel() {
    // The effect has to be chosen before the level is cleared: 2 gives the first of the finishing
    // effects, 3 the second.
    const SpawnStringEffectType effect =
        clothButtonLevel <= 1
            ? SpawnStringEffectType::RemoveClothButtonHP1
            : NthOf(SpawnStringEffectType::RemoveClothButtonHP2Finish, clothButtonLevel - 2);
    ShowEffect(effect, Place(), 1.5f);
    SetButtonLevel(0);
    co_await Seconds(kButtonBreakSeconds);

    SoundSFX::PlayCap(SFXIndex::ClothButtonBreakFinal);
    // Waits as long as a path takes over one strand, so the button goes 0.7 seconds after it
    // broke.
    co_await Seconds(2 * kUnravelSeconds);
    DestroyBlock();
}

void Yarn::DestroyBlock() {
    if (!destroying) {
        Remove();
    }
}

} // namespace plum
