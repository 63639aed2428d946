#include "map3/play/turn_mechanics/turn_mechanics.h"

#include "core/util/utils.h"
#include "map3/board/blocks/candy_factory.h"
#include "map3/board/blocks/crow.h"
#include "map3/board/blocks/green_slime.h"
#include "map3/board/blocks/pastry_bag.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot_gravity.h"
#include "map3/board/chips/simple_chip.h"
#include "map3/board/level/map_data.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/goals/special_goals.h"
#include "map3/play/turn_mechanics/board_motion.h"

namespace plum {

namespace {

constexpr float kLastJamDropSeconds = 0.2f;
constexpr float kChameleonChangeSeconds = 0.8f;
constexpr float kCrowLandingSeconds = 0.1f;
constexpr float kMagicalCrowAttackSeconds = 0.4f;

/// The blocks of a list that still exist, as a copy that may be kept over a wait.
template <class Block>
std::vector<Ref<Block>> LivingBlocks(std::vector<Ref<Block>> blocks) {
    std::erase_if(blocks, [](const Ref<Block>& block) { return !block; });
    return blocks;
}

std::vector<SimpleChip*> FindChameleons(const BoardManager& board) {
    std::vector<SimpleChip*> chameleons;
    for (Chip* chip : board.AllChips()) {
        auto* plain = chip->chipType == ChipType::SimpleChip ? dynamic_cast<SimpleChip*>(chip) : nullptr;
        if (plain && plain->subType == SimpleChipSubType::Chameleon) {
            chameleons.push_back(plain);
        }
    }
    return chameleons;
}

} // namespace

void TurnMechanics::Reset() {
    canBombCandyFactory = false;
    completeBombCandyFactory = true;
}

Routine TurnMechanics::DoMatchEndProcess() {
    BoardManager& board = *game.board;
    const bool hasBottles = !LivingBlocks(board.listCandyFactory).empty();
    const bool isDigging = MapData::Main().target == GoalTarget::Digging;
    if (!hasBottles && !isDigging) {
        co_return;
    }

    co_await game.WaitForRest();
    if (hasBottles) {
        co_await DoBombCandyFactory();
    }
    co_await Utils::WaitFor([this] { return game.CanISpewCandyFactory(); }, kLastJamDropSeconds);

    if (isDigging && game.Specials().CheckDiggingCondition()) {
        co_await board.digging.ProcessDigMoveNextLine();
    }
}

Routine TurnMechanics::DoBombCandyFactory() {
    const auto bottles = LivingBlocks(game.board->listCandyFactory);

    canBombCandyFactory = true;
    completeBombCandyFactory = false;

    // The matches of one throw may fill a bottle that was already passed, so a busy one starts the scan
    // again.
    for (size_t next = 0; next < bottles.size();) {
        if (bottles[next] && !bottles[next]->IsCompleteBombCandyFactory()) {
            next = 0;
            co_await NextFrame();
        } else {
            ++next;
            co_await Until([this] { return game.CanIWait(); });
        }
    }
    Reset();
}

Routine TurnMechanics::DoChameleonChangeColor() {
    const BoardManager& board = *game.board;
    if (FindChameleons(board).empty()) {
        co_return;
    }

    co_await game.WaitForRest();
    if (game.isGameResult) {
        co_return;
    }

    game.isPlaying = false;
    chameleonColorChanged = 0;
    for (SimpleChip* chameleon : FindChameleons(board)) {
        chameleon->DoDynamic();
    }
    if (chameleonColorChanged > 0) {
        co_await Seconds(kChameleonChangeSeconds);
    }

    game.isPlaying = true;
    co_await NextFrame();
    co_await game.WaitForRest();
}

Routine TurnMechanics::DoMoveCrow() {
    const BoardManager& board = *game.board;
    if (LivingBlocks(board.listCrowBlock).empty()) {
        co_return;
    }

    magicalCrowHitCount = 0;
    co_await game.WaitForRest();
    if (game.isGameResult) {
        co_return;
    }

    {
        const BoardMotion motion(game, BoardMotion::Drops::Locked);
        for (Crow* crow : LivingBlocks(board.listCrowBlock)) {
            crow->StartRoutine(crow->DoMoveCrow());
        }

        co_await Seconds(GameMain::CrowMovingTime + kCrowLandingSeconds);
        if (magicalCrowHitCount > 0) {
            co_await Seconds(kMagicalCrowAttackSeconds);
        }
        SlotGravity::Reshading();
    }
    co_await game.WaitForRest();
}

Routine TurnMechanics::DoShotPastryBag() {
    const auto bags = LivingBlocks(game.board->listPastryBag);
    if (bags.empty()) {
        co_return;
    }

    co_await game.WaitForRest();
    co_await Utils::WaitFor([this] { return game.CanIGravity(); }, GameMain::kSettleSeconds);

    std::vector<RoutineHandle> shots;
    for (const Ref<PastryBag>& bag : bags) {
        if (bag && game.Goals().canMakeChocolateJail) {
            shots.push_back(bag->StartRoutine(bag->ShotChocolate()));
        }
        co_await NextFrame();
    }

    for (const RoutineHandle& shot : shots) {
        co_await shot;
    }
    game.Goals().canMakeChocolateJail = true;
}

Routine TurnMechanics::DoBreedingSlime() {
    const auto slimes = LivingBlocks(game.board->listSlime);
    if (slimes.empty()) {
        co_return;
    }

    co_await game.WaitForRest();
    for (const Ref<GreenSlimeParent>& slime : slimes) {
        if (slime) {
            slime->Breeding();
        }
        co_await NextFrame();
    }
}

} // namespace plum
