#pragma once

#include "engine/base/enum_names.h"
#include "engine/base/math.h"
#include "engine/data/fields.h"

#include <array>
#include <vector>

namespace plum {

/// What a step of a lesson waits for.
NAMED_ENUM(LessonAction,
           /// A tap anywhere.
           Tap,
           /// A drag from the step's cell. The lesson then does that swap.
           DragDown, DragLeft,
           /// A tap on the hammer's button, which arms it.
           PressHammer,
           /// A tap on the step's cell, which the armed hammer then strikes.
           HammerCell);

struct LessonStep {
    /// x and y, with y upwards.
    using Cell = std::array<int, 2>;

    /// A straight run of cells that is cut out of the dark sheet as one hole.
    struct Run {
        Cell from{};
        Cell to{};

        FIELDS(Run, from, to);
    };

    LessonAction action = LessonAction::Tap;
    Cell cell{};
    /// Seconds from the end of the step before.
    float delay = 0;
    /// Of the gardener's card, from the middle of the screen.
    float speakerHeight = 0;

    // What stays bright.
    std::vector<Cell> cells;
    std::vector<Run> runs;
    bool showsFirstGoal = false;

    FIELDS(LessonStep, action, cell, delay, speakerHeight, cells, runs, showsFirstGoal);
};

/// The text of a step has the key "match3_tut_<level>_<step>", with steps counted from 1.
struct Lesson {
    int level = 0;
    std::vector<LessonStep> steps;

    FIELDS(Lesson, level, steps);
};

struct LessonTable {
    static constexpr auto kResource = "data/map3/lessons";

    std::vector<Lesson> lessons;

    FIELDS(LessonTable, lessons);
};

} // namespace plum
