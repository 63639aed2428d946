#include "match3/stage/notation/level_words.h"

#include "engine/base/text.h"

namespace plum {

namespace {

constexpr std::string_view kBlanks = " \t\r";

/// Empty when the text is no range inside the field.
std::vector<int> ParseRange(std::string_view text) {
    const std::vector<std::string_view> ends = Split(text == "*" ? "0-8" : text, '-');
    const std::optional<int> first = ParseInt(ends.front());
    const std::optional<int> last = ParseInt(ends.back());
    if (ends.size() > 2 || !first || !last || !Point{*first, *last}.IsOnField()) {
        return {};
    }

    std::vector<int> numbers{*first};
    while (numbers.back() != *last) {
        numbers.push_back(numbers.back() + (*last > *first ? 1 : -1));
    }
    return numbers;
}

} // namespace

LevelWords::LevelWords(std::string_view line) {
    for (size_t start = line.find_first_not_of(kBlanks); start != std::string_view::npos;) {
        const size_t end = line.find_first_of(kBlanks, start);
        const std::string_view word = line.substr(start, end - start);
        if (word == "#") {
            break;
        }
        words.push_back(word);
        start = line.find_first_not_of(kBlanks, end);
    }
}

std::string_view LevelWords::Take(std::string_view what) {
    if (AtEnd()) {
        FailLevelText("{} is missing", what);
    }
    return words[next++];
}

bool LevelWords::Skip(std::string_view word) {
    const bool isNext = Peek() == word;
    next += isNext;
    return isNext;
}

int LevelWords::TakeNumber() {
    const std::string_view word = Take("a number");
    const std::optional<int> number = ParseInt(word);
    if (!number) {
        FailLevelText("\"{}\" is no number", word);
    }
    return *number;
}

std::vector<Point> LevelWords::TakeCells() {
    std::vector<Point> cells;
    do {
        const std::string_view word = Take("a cell");
        const std::vector<std::string_view> parts = Split(word, ',');
        const std::vector<int> columns = ParseRange(parts.front());
        const std::vector<int> rows = ParseRange(parts.back());
        if (parts.size() != 2 || columns.empty() || rows.empty()) {
            FailLevelText("\"{}\" names no cells: write x,y with numbers from 0 to 8", word);
        }

        for (const int y : rows) {
            for (const int x : columns) {
                cells.push_back({x, y});
            }
        }
    } while (Peek().find(',') != std::string_view::npos);
    return cells;
}

SpawnLine LevelWords::TakeLines() {
    SpawnLine lines{};
    if (Skip("none")) {
        return lines;
    }

    do {
        const std::string_view word = Take("a column or row");
        const std::vector<int> numbers = ParseRange(word);
        if (numbers.empty()) {
            FailLevelText("\"{}\" names no columns or rows", word);
        }
        for (const int number : numbers) {
            lines[number] = true;
        }
    } while (!ParseRange(Peek()).empty());
    return lines;
}

void LevelWords::ExpectEnd() const {
    if (!AtEnd()) {
        FailLevelText("\"{}\" is not understood here", Peek());
    }
}

} // namespace plum
