#pragma once

#include "match3/stage/notation/level_text.h"
#include "match3/stage/stage_record.h"

#include <fmt/format.h>

#include <optional>
#include <string_view>
#include <vector>

namespace plum {

template <class... Args>
[[noreturn]] void FailLevelText(fmt::format_string<Args...> format, Args&&... args) {
    throw LevelTextError(fmt::format(format, std::forward<Args>(args)...));
}

/// The words of one line of level text, read from left to right. Asking for a word that is not there throws.
class LevelWords {
public:
    /// A "#" that stands alone begins a comment.
    explicit LevelWords(std::string_view line);

    bool AtEnd() const { return next == words.size(); }

    /// Empty at the end.
    std::string_view Peek() const { return AtEnd() ? std::string_view() : words[next]; }

    /// `what` describes the expected word in the error message.
    std::string_view Take(std::string_view what);
    /// Takes the next word if it equals `word`.
    bool Skip(std::string_view word);
    int TakeNumber();
    /// One or more words such as "3,4", "0-2,8" and "*,0". A range may run backwards.
    std::vector<Point> TakeCells();
    /// Columns or rows: words such as "4", "0-2" and "*", or "none".
    SpawnLine TakeLines();
    void ExpectEnd() const;

private:
    std::vector<std::string_view> words;
    size_t next = 0;
};

} // namespace plum
