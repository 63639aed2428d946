#pragma once

#include <string>

namespace plum {

class Quest;

struct QuestDescription {
    std::string text;
    int currentCount = 0;
    int targetCount = 0;
};

/// What a quest's row says, in the player's language. A kind that has no text is logged and reads "error".
QuestDescription GetQuestDescription(const Quest& quest);

} // namespace plum
