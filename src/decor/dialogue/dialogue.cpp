#include "decor/dialogue/dialogue.h"

#include "core/text/localization.h"
#include "engine/base/random.h"

namespace plum {

REGISTER_COMPONENT(DesignItemDialogue);

namespace {

constexpr auto kEmphasis = "B0309A";

} // namespace

std::string Dialogue::GetContent() const {
    return ColorBrackets(CustomLocalization::Get(content, ""), kEmphasis);
}

const Dialogue& DialogueData::GetRandom() const {
    return LooksRandom().Pick(data);
}

} // namespace plum
