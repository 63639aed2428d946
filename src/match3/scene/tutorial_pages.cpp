/*
 * Finds the text of a tutorial page by number, turns its written line breaks into real ones and
 * marks a bracketed word in red.
 */
#include "match3/scene/tutorial_pages.h"

#include "core/text/localization.h"
#include "engine/base/text.h"
#include "match3/scene/text_tables.h"

namespace plum {

std::string TutorialText(int number) {
    std::string text = CustomLocalization::Get(std::to_string(number), "");
    if (text.empty()) {
        text = TableDataManager::GetLocalizeText(number);
    }
    // The tables hold a backslash and an "n", as a real line break would end the row.
    text = ReplaceAll(text, "\\n", "\n");

    const size_t open = text.find('[');
    // Without a "[" the search starts at `npos` and finds nothing, so this one result covers both
    // missing brackets.
    const size_t close = text.find(']', open);
    if (close == std::string::npos) {
        return text;
    }
    const std::string word = text.substr(open + 1, close - open - 1);
    // Colours each place where the same bracketed word occurs; other bracketed words keep their
    // brackets.
    return ReplaceAll(text, "[" + word + "]", "<color=#ff0000ff>" + word + "</color>");
}

} // namespace plum
