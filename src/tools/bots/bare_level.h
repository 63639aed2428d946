#pragma once

#include "engine/base/ref.h"
#include "match3/engine/level_view.h"

#include <string_view>

namespace plum {

class SceneObject;

/// A live board without any screen around it. Like a real level, it starts over the first few frames. It is
/// destroyed with this object; create and destroy it only between frames.
class BareLevel {
public:
    explicit BareLevel(int level);
    BareLevel(const BareLevel&) = delete;
    ~BareLevel();

    /// Replaces a level with this level text or JSON, for the rest of the game.
    static void Author(int level, std::string_view text);

private:
    Ref<SceneObject> root;
};

/// The thunder gauge without its animations, so that bots earn the same bombs as a player.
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
