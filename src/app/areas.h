#pragma once

// One function for each area of the game, each in a file `compose_<area>.cpp` of its own. It provides the
// area's services and adds its listeners to `Hooks()`, before any object exists. Objects that live for the
// whole game belong in `assets/prefabs/core/services.json`.

namespace plum {

/// The stand-ins of the outside services, or the real ones.
void ComposeServices();
void ComposeCore();
void ComposeAds();
void ComposeEvents();
void ComposeShop();
void ComposeLevelScene();
void ComposeMap();

} // namespace plum
