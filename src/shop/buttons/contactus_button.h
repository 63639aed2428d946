#pragma once

#include "engine/scene/binding.h"

namespace plum {

class CollectParticles;

/// Dormant: no screen has this button, since the settings pay for the same thing. It pays coins for liking
/// the game's page, once for each installation, and then hides.
class ContactusButton : public Component {
public:
    void StatusUpdate();
    void PlayCollectCoin();

private:
    Routine PayReward();

    /// It should stand outside the button, which hides while the coins still fly.
    Ref<CollectParticles> collectParticles;

    FIELDS(ContactusButton, collectParticles);
    HANDLERS(StatusUpdate, PlayCollectCoin);
};

} // namespace plum
