#pragma once

#include "engine/scene/binding.h"

#include <string>
#include <vector>

namespace plum {

NAMED_ENUM(DialogueSide, Left = 0, Right = 1);
NAMED_ENUM(DialogueMood, Content, Doubtful, Thrilled);

/// One line of one of the two characters.
struct Dialogue {
    /// In the player's language, with the words in round brackets coloured; empty for an unknown key.
    std::string GetContent() const;

    /// A text key.
    std::string content;
    /// Who speaks.
    DialogueSide size = DialogueSide::Left;
    DialogueMood mood = DialogueMood::Content;

    FIELDS(Dialogue, content, size, mood);
};

/// Lines from which one is sometimes picked after a purchase.
struct DialogueData {
    /// `data` must not be empty.
    const Dialogue& GetRandom() const;

    std::vector<Dialogue> data;

    FIELDS(DialogueData, data);
};

/// What is said when its item has been bought.
class DesignItemDialogue : public Component {
public:
    std::vector<Dialogue> dialogues;

    FIELDS(DesignItemDialogue, dialogues);
};

} // namespace plum
