#pragma once

#include "engine/base/math.h"
#include "match3/stage/stage_enums.h"

namespace plum {

/// The speed of a falling piece, in units a second. It carries over from cell to cell and through warps, so a
/// long fall is one smooth motion.
struct ItemDrop {
    static constexpr float C_StartSpeed = 8.8f;
    static constexpr float E_StartSpeed = 0.5f;

    /// Resets the speed: the piece is at rest.
    void Init();
    /// Resets the speed between two diagonal slides.
    void Init_Side();

    void Copy(const ItemDrop& other) { *this = other; }

    /// The speed for the next frame.
    float Accelerate();
    /// Whether `position` has reached or passed `des` for a piece fed from `drop_Dir`.
    static bool Arrive(DROP_DIR drop_Dir, Vec3 position, Vec3 des);

    /// The speed of a piece that was just created, and of one that was already on the field.
    float C_Speed = C_StartSpeed;
    float E_Speed = E_StartSpeed;
    float Accel = 0;
    /// Slides in a row.
    int consecutively = 0;
    bool CreateDrop = false;
    /// The first drop since the piece came to rest.
    bool FirstBoardDrop = true;
};

} // namespace plum
