#include "map3/map_test.h"

#include "engine/base/text.h"
#include "tools/bots/map/map_bot.h"
#include "tools/bots/map/map_text.h"

#include <algorithm>

namespace plum {

namespace {

std::vector<std::string_view> WordsOf(std::string_view text) {
    std::vector<std::string_view> words = Split(Trim(text), ' ');
    std::erase(words, "");
    return words;
}

BoardPosition ParseMapCell(std::string_view text) {
    const std::vector<std::string_view> numbers = Split(text, ',');
    return {ParseInt(numbers.at(0)).value(), ParseInt(numbers.at(1)).value()};
}

} // namespace

void MapTest::Load(MapData record) {
    bareLevel.reset();
    bareLevel.emplace(std::move(record));
    if (!shuffles) {
        Level().shuffleOrder = kNoShuffles;
    }
}

void MapTest::Start(MapData record) {
    Load(std::move(record));
    Settle();
}

std::string MapTest::FillerRows(std::string_view puts) {
    constexpr std::array kFiller{"N1", "N3", "N4", "N5", "N6"};

    CellGrid<std::string> items;
    for (const auto [x, y] : kGridPositions) {
        items(x, y) = kFiller[(x + 2 * y) % kFiller.size()];
    }
    for (const std::string_view put : Split(puts, ';')) {
        const std::vector<std::string_view> words = WordsOf(put);
        for (size_t index = 1; index < words.size(); ++index) {
            std::string& item = items[ParseMapCell(words[index])];
            item = fmt::format("{}{}", words[0].starts_with(':') ? item : "", words[0]);
        }
    }

    std::string rows;
    for (int y = kGridSize - 1; y >= 0; --y) {
        for (int x = 0; x < kGridSize; ++x) {
            rows += items(x, y) + (x + 1 < kGridSize ? " " : "\n");
        }
    }
    return rows;
}

void MapTest::StartOnFiller(std::string_view puts, MapLevelText level) {
    level.rows = FillerRows(puts);
    Start(level);
}

void MapTest::Drag(BoardPosition from, BoardPosition to) {
    driver.PointerDown(ScreenPointOf(from));
    driver.PointerMove(ScreenPointOf(to));
    driver.PointerUp(ScreenPointOf(to));
}

LevelOutcome MapTest::Move(BoardPosition from, BoardPosition to) {
    Drag(from, to);
    return Settle();
}

void MapTest::Tap(BoardPosition cell) {
    driver.Tap(ScreenPointOf(cell));
}

LevelOutcome MapTest::Crush(BoardPosition cell, const CellCrush& crush) {
    Level().EventCounter();
    Field().SlotCrush(cell.x, cell.y, crush);
    return Settle();
}

LevelOutcome MapTest::Settle() {
    // Yarn, figures and friends take up to a second before they show that they were hit.
    constexpr float kQuietSeconds = 1.25f;
    constexpr int kMostChanges = 30;

    for (int change = 0; change < kMostChanges && SettleLevel() == LevelOutcome::Waiting; ++change) {
        const std::string before = DescribeLevel();
        StepSeconds(kQuietSeconds);
        if (CurrentOutcome() == LevelOutcome::Waiting && Level().IsCompletedThrowCollectItem() &&
            DescribeLevel() == before) {
            EXPECT_THAT(FindBoardFaults(), testing::IsEmpty()) << before;
            return LevelOutcome::Waiting;
        }
    }

    const LevelOutcome outcome = CurrentOutcome();
    if (outcome != LevelOutcome::Won && outcome != LevelOutcome::Lost) {
        ADD_FAILURE() << "The board does not settle: " << DescribeMachine() << "\n" << DescribeLevel();
    }
    return outcome;
}

std::string MapTest::ItemAt(BoardPosition cell) {
    return FormatMapCell(Cell(cell));
}

int MapTest::CountOf(std::string_view element) {
    return static_cast<int>(std::ranges::count_if(kGridPositions, [&](BoardPosition cell) {
        const std::string item = ItemAt(cell);
        return std::ranges::count(Split(item, ':'), element) > 0;
    }));
}

std::string MapTest::BoardText() {
    return Rows(FormatMapBoard(Field()));
}

std::string MapTest::Rows(std::string_view text) {
    std::string rows;
    for (const std::string_view line : Split(Trim(text), '\n')) {
        rows += fmt::format("{}\n", fmt::join(WordsOf(line), " "));
    }
    return rows;
}

std::string MapTest::Goals() {
    return FormatMapGoals();
}

} // namespace plum
