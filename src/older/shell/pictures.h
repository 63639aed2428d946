#pragma once

// The older screens know pictures and fonts by bare names, such as "Goldbox_01". The table
// assets/data/older/pictures.json says which of the game's own stands for each.

#include "engine/graphics/sprite.h"

#include <string>

namespace plum {

/// An empty name gives no picture; so does an unknown one, which is logged.
Sprite OlderPicture(const std::string& name);
/// A font file's name; empty, which is the game's own font, for an unknown resource.
std::string OlderFont(const std::string& resource);

} // namespace plum
