#pragma once

// The older screens have a currency of their own, `GameData::MyGold`. It is not the player's coins.

namespace plum {

int OlderGold();
/// Takes gold away with a negative amount. Stores the new total.
void AddOlderGold(int amount);

} // namespace plum
