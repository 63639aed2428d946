#pragma once

#include <string>

namespace plum {

/// The project's own folder, with a separator at its end. Only a program in a build folder finds it.
std::string SourceFolder();

} // namespace plum
