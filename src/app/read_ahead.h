#pragma once

namespace plum {

/// Preloads prefabs, atlas indexes and data tables, and measures the texts, behind the loading bar. So no
/// popup or effect has to do that when it first appears. Skipped when the game is not drawn.
void ReadAhead();

} // namespace plum
