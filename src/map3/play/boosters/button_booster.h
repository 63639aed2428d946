#pragma once

#include "core/enums.h"
#include "engine/scene/binding.h"

namespace plum {

class Booster;

/// The root of a booster button. It is given its booster when the panel makes it, and passes presses on.
class ButtonBooster : public Component {
public:
    /// Adds the booster of that type to this object. An unknown type gets the hammer.
    Booster* ForceStart(BoosterType type);
    void UseBoosterInterface();

    Ref<Booster> booster;

    HANDLERS(UseBoosterInterface);
};

} // namespace plum
