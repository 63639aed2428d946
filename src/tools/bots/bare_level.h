#pragma once

#include "engine/base/ref.h"
#include "match3/engine/level_view.h"

#include <string_view>

namespace plum {

class SceneObject;

/// The board alone in the running game, without any screen around it. It starts as a level does for a player,
/// over the first few frames, and goes with this object. Make and end it between frames.
class BareLevel {
public:
    explicit BareLevel(int level);
    BareLevel(const BareLevel&) = delete;
    ~BareLevel();

    /// Lets that level be played with this text, or this JSON record, for the rest of the game.
    static void Author(int level, std::string_view text);

private:
    Ref<SceneObject> root;
};

/// The thunder gauge without its flights, so that bots earn the bombs that a player would.
class BareGauge : public Object, public LevelHud {
public:
    BareGauge() { ConnectView<LevelHud>(this); }

    void UI_Init() override { ThunderEnergyReset(); }

    void ThunderEnergyCharge(Board* cell) override;

    float CurrentEnergy() const override { return energy; }

    void ThunderEnergyReset() override { energy = 0; }

private:
    float energy = 0;
};

} // namespace plum
