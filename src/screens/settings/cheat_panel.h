#pragma once

#include "engine/scene/binding.h"

namespace plum {

class TextField;

/// The developer's panel in the settings popup. The game never shows it.
class CheatPanel : public Component {
public:
    /// Runs the command in the text field: "coin_500", "gem_-20", or "level_120", which also removes the ads.
    void ApplyCheating();
    void HackEnergy();
    void ResetRace();
    void ResetQuest();

    Ref<TextField> inputField;

    FIELDS(CheatPanel, inputField);
    HANDLERS(ApplyCheating, HackEnergy, ResetRace, ResetQuest);
};

} // namespace plum
