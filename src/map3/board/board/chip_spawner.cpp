#include "map3/board/board/chip_spawner.h"

#include "engine/base/random.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/goal_chips.h"
#include "map3/board/chips/simple_chip.h"
#include "map3/play/effects/spawn_tables.h"
#include "map3/play/goals/map_goals.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

std::string ColoredChipName(std::string prefix, int id) {
    return prefix.append(kChipColorNames.at(id));
}

} // namespace

Chip* ChipSpawner::Place(SceneObject* object, int x, int y, std::string name) const {
    Chip* chip = object ? object->GetComponent<Chip>() : nullptr;
    if (!chip) {
        return nullptr;
    }

    object->name = std::move(name);
    if (Slot* cell = board.GetSlot(x, y)) {
        cell->SetChip(chip);
        object->position = Vec3(0);
    }
    return chip;
}

Chip* ChipSpawner::PlaceSpecial(SceneObject* object, int x, int y, std::string name,
                                bool isCombination) const {
    Chip* chip = Place(object, x, y, std::move(name));
    if (chip) {
        chip->ShowCreateEffect();
        if (isCombination) {
            chip->SetMutekiTime(board.defaultMutekiTime);
        }
    }
    return chip;
}

Chip* ChipSpawner::GetNewSimpleChip(int x, int y, int id) const {
    if (!IsChipColor(id)) {
        return nullptr;
    }
    return Place(SpawnStringBlock::GetSpawnBlockObjectSimpleChip(id), x, y, ColoredChipName("Chip_", id));
}

Chip* ChipSpawner::GetNewSimpleChip(int x, int y) const {
    return GetNewSimpleChip(x, y, board.boardData->GetRandomChip());
}

Chip* ChipSpawner::GetNewPlusMoveChip(int x, int y, int id) const {
    if (!IsChipColor(id)) {
        return nullptr;
    }
    SceneObject* object = SpawnStringBlock::GetSpawnBlockObjectPlusMoveChip(id);
    return PlaceSpecial(object, x, y, ColoredChipName("PMChip_", id), false);
}

Chip* ChipSpawner::GetNewBomb(int x, int y, int id, bool isCombination) const {
    if (!IsChipColor(id)) {
        return nullptr;
    }
    SceneObject* object = SpawnStringBlock::GetSpawnBlockObjectSimpleBomb(id);
    return PlaceSpecial(object, x, y, ColoredChipName("Bomb_", id), isCombination);
}

Chip* ChipSpawner::GetNewColorHBomb(int x, int y, int id, bool isCombination) const {
    if (!IsChipColor(id)) {
        return nullptr;
    }
    SceneObject* object = SpawnStringBlock::GetSpawnBlockObjectHBomb(id);
    return PlaceSpecial(object, x, y, ColoredChipName("ColorHBomb", id), isCombination);
}

Chip* ChipSpawner::GetNewColorVBomb(int x, int y, int id, bool isCombination) const {
    if (!IsChipColor(id)) {
        return nullptr;
    }
    SceneObject* object = SpawnStringBlock::GetSpawnBlockObjectVBomb(id);
    return PlaceSpecial(object, x, y, ColoredChipName("ColorVBomb", id), isCombination);
}

Chip* ChipSpawner::GetNewRainbowBomb(int x, int y, bool isCombination) const {
    SceneObject* object = SpawnStringBlock::GetSpawnBlockObject(SpawnStringBlockType::RainbowBomb);
    return PlaceSpecial(object, x, y, "RainbowBomb", isCombination);
}

Chip* ChipSpawner::GetNewCandyChip(int x, int y, bool isCombination) const {
    SceneObject* object = SpawnStringBlock::GetSpawnBlockObject(SpawnStringBlockType::SmallCandy);
    return object ? PlaceSpecial(object, x, y, object->name, isCombination) : nullptr;
}

Chip* ChipSpawner::GetBringDownChip(int x, int y) const {
    const int sort = MapBoardData::GetRandomBringDown();
    Chip* chip = Place(SpawnStringBlock::GetSpawnBlockObjectBringDown(sort), x, y, "BringDownObject");
    if (auto* piece = dynamic_cast<BringDownChip*>(chip)) {
        piece->spriteType = static_cast<BringDownChip::BringDownSpriteType>(sort);
        ++board.game->Goals().createdBringDownCount;
    }
    return chip;
}

Chip* ChipSpawner::GetOreoCrackerChip(int x, int y) const {
    Chip* chip =
        Place(SpawnStringBlock::GetSpawnBlockObject(SpawnStringBlockType::OreoCracker), x, y, "Oreo");
    if (chip) {
        ++board.game->Goals().createdBringDownCount;
    }
    return chip;
}

Chip* ChipSpawner::AddPowerup(int x, int y, Powerup powerup, int setChipId) const {
    if (!board.GetSlot(x, y)) {
        return nullptr;
    }

    Chip* old = board.GetChip(x, y);
    int id = setChipId;
    if (id == -1) {
        id = old ? old->id : board.boardData->GetRandomChip();
    }
    if (old) {
        old->ReturnToPool();
    }

    if (powerup == Powerup::ColorRandomLineBomb) {
        constexpr std::array kOutcomes{Powerup::ColorHBomb, Powerup::ColorVBomb, Powerup::None};
        powerup = RulesRandom().Pick(kOutcomes);
    }

    switch (powerup) {
    case Powerup::SimpleBomb: return GetNewBomb(x, y, id, false);
    case Powerup::RainbowBomb: return GetNewRainbowBomb(x, y, false);
    case Powerup::ColorHBomb: return GetNewColorHBomb(x, y, id, false);
    case Powerup::ColorVBomb: return GetNewColorVBomb(x, y, id, false);
    case Powerup::Plus5Move: return GetNewPlusMoveChip(x, y, id);
    case Powerup::BringDownObject: return GetBringDownChip(x, y);
    case Powerup::OreoCracker: return GetOreoCrackerChip(x, y);
    case Powerup::Chameleon: return GetNewChameleon(x, y, id);
    default: return nullptr;
    }
}

Chip* ChipSpawner::GetNewChameleon(int x, int y, int id) const {
    auto* chip = dynamic_cast<SimpleChip*>(GetNewSimpleChip(x, y, id));
    if (chip) {
        chip->SetPowerupChameleon();
    }
    return chip;
}

void ChipSpawner::AddPowerup(Powerup powerup) const {
    std::vector<Chip*> plain = board.AllChips();
    std::erase_if(plain, [](const Chip* chip) { return chip->chipType != ChipType::SimpleChip; });
    if (plain.empty()) {
        return;
    }

    // The last chip is drawn only when it is the only one.
    const Slot* cell = plain[RulesRandom().Range(0, static_cast<int>(plain.size()) - 1)]->Cell();
    AddPowerup(cell->x, cell->y, powerup);
}

void ChipSpawner::SetChipPositionNextDownChip(int x, int y) const {
    const Slot* cell = board.GetSlot(x, y);
    Chip* chip = cell ? cell->GetChip() : nullptr;
    const Slot* next = chip ? cell->GetNearSlotDropDown() : nullptr;
    const Chip* ahead = next ? next->GetChip() : nullptr;
    // A special chip that is being made there counts as falling, but stands still.
    if (!ahead || !ahead->move || ahead->IsAtRest()) {
        return;
    }

    const Vec2 placeAhead = next->Owner()->position + ahead->Owner()->position - cell->Owner()->position;
    chip->Owner()->SetLocalPosition(
        placeAhead + BoardManager::OffsetTowards(cell->GetSideSlotHead(), BoardManager::slotoffset));
    chip->velocity = ahead->velocity;
}

} // namespace plum
