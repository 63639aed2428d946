#pragma once

#include <string>

namespace plum {

struct Stage;

/// A record as JSON that a person can edit: one line for each setting, and after them the long lists of the
/// cells, row by row.
std::string FormatStageJson(const Stage& stage);

} // namespace plum
