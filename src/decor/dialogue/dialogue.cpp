#include "decor/dialogue/dialogue.h"

#include "core/text/localization.h"
#include "engine/base/per_game.h"
#include "engine/base/random.h"

#include <set>

namespace plum {

REGISTER_COMPONENT(DesignItemDialogue);

namespace {

constexpr auto kEmphasis = "B0309A";

struct HeardLines {
    std::set<std::string> keys;
};

} // namespace

std::string Dialogue::GetContent() const {
    return ColorBrackets(CustomLocalization::Get(content, ""), kEmphasis);
}

const Dialogue& DialogueData::GetRandom() const {
    std::set<std::string>& heard = PerGame<HeardLines>().keys;
    std::vector<const Dialogue*> fresh;
    for (const Dialogue& line : data) {
        if (!heard.contains(line.content)) {
            fresh.push_back(&line);
        }
    }
    if (fresh.empty()) {
        heard.clear();
        return GetRandom();
    }

    const Dialogue& line = *LooksRandom().Pick(fresh);
    heard.insert(line.content);
    return line;
}

} // namespace plum
