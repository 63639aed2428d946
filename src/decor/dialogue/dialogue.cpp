#include "decor/dialogue/dialogue.h"

#include "core/text/localization.h"
#include "engine/base/per_game.h"
#include "engine/base/random.h"

#include <algorithm>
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
    if (std::ranges::all_of(data, [&](const Dialogue& line) { return heard.contains(line.content); })) {
        heard.clear();
    }

    const Dialogue* line = nullptr;
    do {
        line = &LooksRandom().Pick(data);
    } while (!heard.insert(line->content).second);
    return *line;
}

} // namespace plum
