#pragma once

#include <string>

namespace plum {

struct Stage;

/// A `Stage` as JSON that a person can edit: one line for each setting, and then the lists of cells, row by
/// row.
std::string FormatStageJson(const Stage& stage);

} // namespace plum
