#pragma once

#include "match3/stage/stage_record.h"

namespace plum {

/// The kinds of pieces that have spawn lines.
NAMED_ENUM(TOGGLE_TYPE, DEFAULT = 0, FOOD = 1, SPIRAL = 2, DONUT = 3, TIMEBOMB = 4, MYSTERY = 5,
           CHAMELEON = 6, KEY = 7, NUM = 8);

/// Where a stage says which columns and which rows let one kind in.
struct SpawnLinePair {
    SpawnLine Stage::* byColumn = nullptr;
    SpawnLine Stage::* byRow = nullptr;
};

/// In the order of `TOGGLE_TYPE`.
inline constexpr std::array<SpawnLinePair, static_cast<size_t>(TOGGLE_TYPE::NUM)> kSpawnLinePairs{{
    {&Stage::defaultSpawnLine, &Stage::defaultSpawnLineY},
    {&Stage::foodSpawnLine, &Stage::foodSpawnLineY},
    {&Stage::SpiralSpawnLine, &Stage::SpiralSpawnLineY},
    {&Stage::DonutSpawnLine, &Stage::DonutSpawnLineY},
    {&Stage::TimeBombSpawnLine, &Stage::TimeBombSpawnLineY},
    {&Stage::MysterySpawnLine, &Stage::MysterySpawnLineY},
    {&Stage::ChameleonSpawnLine, &Stage::ChameleonSpawnLineY},
    {&Stage::KeySpawnLine, &Stage::KeySpawnLineY},
}};

} // namespace plum
