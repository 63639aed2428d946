#pragma once

#include <string>
#include <vector>

namespace plum {

class MatchManager;
class MissionManager;

/// Checks that the cells, pieces, counts and goals of a settled board agree, and gives one line for each
/// fault. Bots and tests call it after every move. In debug and sanitize builds the board calls it itself.
std::vector<std::string> FindBoardFaults(const MatchManager& match, const MissionManager& missions);

} // namespace plum
