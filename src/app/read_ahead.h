#pragma once

namespace plum {

/// Reads the prefabs, the atlases' indexes and the designers' tables and measures the texts while the player
/// looks at the loading bar, so that no popup or effect has to when it first appears. A game that is not
/// drawn skips this.
void ReadAhead();

} // namespace plum
