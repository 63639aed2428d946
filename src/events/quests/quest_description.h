#pragma once

#include <string>

namespace plum {

class Quest;

struct QuestDescription {
    std::string text;
    int currentCount = 0;
    int targetCount = 0;
};

/// The text of a quest's row, in the player's language. A kind without a text is logged and shown as "error".
QuestDescription GetQuestDescription(const Quest& quest);

} // namespace plum
