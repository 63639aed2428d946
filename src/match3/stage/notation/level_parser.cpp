/*
 * Turns the text of a level into a `Stage`, line by line. A line that starts with a piece or tile
 * token is a row of the grid; any other starts with a keyword that selects a reader, a kind of
 * tile or a level rule. The readers stack tiles on cells, and a final pass sorts the stacks,
 * numbers the quarters of large tiles, removes pieces where none can be and settles gravity. The
 * grid must come before other tiles because its first row resets the field. The first fault ends
 * the parse with an error.
 */
#include "match3/stage/notation/level_text.h"

#include "engine/base/text.h"
#include "match3/stage/notation/level_rules.h"
#include "match3/stage/notation/vocabulary.h"
#include "match3/stage/tile_flags.h"

#include <algorithm>
#include <functional>

namespace plum {

namespace {

constexpr int kUsualMoves = 20;

/// The way pieces move, which is away from the side they come from.
struct FallWord {
    std::string_view name;
    char arrow = 'v';
    DROP_DIR from = DROP_DIR::U;
};

constexpr FallWord kFallWords[] = {{"down", 'v', DROP_DIR::U},
                                   {"up", '^', DROP_DIR::D},
                                   {"right", '>', DROP_DIR::L},
                                   {"left", '<', DROP_DIR::R}};

// Relies on the four kinds of a large tile having consecutive values, beginning with the `_A`
// kind.
PanelType QuarterOf(PanelType first, int number) {
    return static_cast<PanelType>(static_cast<int>(first) + number);
}

bool CoversFourCells(PanelType type) {
    return type == PanelType::Cake_A || type == PanelType::JewelTree_A;
}

/// The side of `from` that faces `to`, which must lie straight ahead.
ConveyerBeltDir SideTowards(Point from, Point to) {
    // Exactly one coordinate must match. Two equal cells match in both and a diagonal pair in
    // neither, and both cases fail. From 0,4 to 8,4 only the row matches, which gives `Right`.
    if ((from.x == to.x) == (from.y == to.y)) {
        FailLevelText("no straight belt leads from {},{} to {},{}", from.x, from.y, to.x, to.y);
    }
    if (from.y == to.y) {
        return to.x < from.x ? ConveyerBeltDir::Left : ConveyerBeltDir::Right;
    }
    return to.y < from.y ? ConveyerBeltDir::Top : ConveyerBeltDir::Bottom;
}

/// Turns the lines of a level text into a `Stage`.
class LevelParser {
public:
    // The lines are views into `text`, so the text must live as long as the parser.
    explicit LevelParser(std::string_view text) : lines(Split(text, '\n')) {
        stage.limit_Move = kUsualMoves;
        stage.appearColor = {true, true, true, true, true, false};
        stage.defaultSpawnLine = kEveryLine;
        stage.colors.fill(ColorType::Rnd);
        // Without a grid the field starts open, so tiles can be laid at once. The front layer
        // tells a hole from an open cell, and each stack must keep at least one layer.
        stage.panels.fill({{PanelData()}});
        stage.CreateGravity();
    }

    Stage Parse() {
        try {
            while (nextLine < lines.size()) {
                LevelWords words(lines[nextLine++]);
                if (!words.AtEnd()) {
                    ReadLine(words);
                    words.ExpectEnd();
                }
            }
        } catch (const LevelTextError& error) {
            FailLevelText("line {}: {}", nextLine, error.what());
        }

        // Runs once all lines are read, since later lines may still change the tiles and falls it
        // works on. It lies outside the `try`, so its errors carry no line number.
        Finish();
        return stage;
    }

private:
    void ReadLine(LevelWords& words) {
        // Only peeks, so that the grid reader gets the first token again. Tokens are tried first,
        // and a keyword spelt like a token would be taken for a grid row.
        if (ParsePieceToken(words.Peek()) || ParseTileToken(words.Peek())) {
            ReadGridRow(words);
            return;
        }

        const std::string_view keyword = words.Take("a keyword");
        if (keyword == "put") {
            const std::string_view token = words.Take("a token");
            std::ranges::for_each(words.TakeCells(), [&](Point cell) { PutToken(token, cell); });
        } else if (keyword == "stele") {
            ReadStele(words);
        } else if (keyword == "belt") {
            ReadBelt(words);
        } else if (keyword == "warp") {
            ReadWarps(words);
        } else if (keyword == "fall") {
            ReadFall(words);
        } else if (keyword == "chain-ends") {
            // Kept for `Finish`, because a later `fall` line would overwrite the cell's
            // directions.
            std::ranges::copy(words.TakeCells(), std::back_inserter(chainEnds));
        } else if (const TileWord* word = FindTileWord(keyword)) {
            // Tile words are tried before level rules, so a rule must not share a name with a
            // tile.
            ReadTiles(*word, words);
        } else if (!ReadLevelRule(keyword, words, stage)) {
            FailLevelText("\"{}\" is neither a keyword nor a piece", keyword);
        }
    }

    /// Cells that the grid leaves out are holes.
    void ReadGridRow(LevelWords& words) {
        if (gridRows == 0) {
            // The fill below would wipe out tiles laid earlier. Cells set by `put` count too, even
            // if they hold just a piece.
            if (hasTiles) {
                FailLevelText("the grid must come before all other tiles");
            }
            stage.panels.fill({{{PanelType::Default_Empty}}});
        }

        // `gridRows` carries on from the last grid row, even when other lines stand between them.
        // A row or column too many fails in `LayersOf`.
        for (Point cell{0, gridRows++}; !words.AtEnd(); ++cell.x) {
            PutToken(words.Take("a token"), cell);
        }
    }

    void PutToken(std::string_view token, Point cell) {
        if (const std::optional<PanelData> tile = ParseTileToken(token)) {
            if (tile->paneltype != PanelType::Default_Empty) {
                // Opens the cell first, as `Lay` would otherwise skip a hole.
                Open(cell);
            }
            Lay(*tile, cell);
        } else if (const std::optional<PieceSpec> piece = ParsePieceToken(token)) {
            // This also checks that the cell is on the field, which keeps the two indexes below in
            // range.
            Open(cell);
            stage.items[cell.Index()] = piece->type;
            stage.colors[cell.Index()] = piece->color;
        } else {
            FailLevelText("\"{}\" is neither a piece nor a block", token);
        }
    }

    std::vector<PanelData>& LayersOf(Point cell) {
        if (!cell.IsOnField()) {
            FailLevelText("{},{} lies outside the field", cell.x, cell.y);
        }
        // From here on a first grid row is refused.
        hasTiles = true;
        return stage.panels[cell.Index()].listinfo;
    }

    // Replaces the front layer alone, so tiles stacked above it stay.
    void Open(Point cell) { LayersOf(cell).front() = PanelData(); }

    /// Replaces a tile of the same kind. Holes are skipped, so an area may include them.
    void Lay(const PanelData& tile, Point cell) {
        std::vector<PanelData>& layers = LayersOf(cell);
        if (tile.paneltype == PanelType::Default_Empty) {
            // A hole replaces the whole stack, so nothing laid earlier remains on it.
            layers = {tile};
        } else if (layers.front().paneltype != PanelType::Default_Empty) {
            std::erase_if(layers, [&tile](const PanelData& old) { return old.paneltype == tile.paneltype; });
            layers.push_back(tile);
        }
    }

    /// The nine lines that follow, one character for each cell.
    void ReadMap(const std::function<void(char, Point)>& read) {
        for (int y = 0; y < MatchDefine::MaxY; ++y) {
            // A text that ends too early yields an empty row, which fails the length check below.
            std::string row(nextLine < lines.size() ? lines[nextLine++] : "");
            // Lets a map be written with gaps between its characters and with Windows line ends.
            std::erase_if(row, [](char letter) { return letter == ' ' || letter == '\t' || letter == '\r'; });
            if (row.size() != MatchDefine::MaxX) {
                FailLevelText("a map has nine rows of nine characters");
            }

            for (int x = 0; x < MatchDefine::MaxX; ++x) {
                // A dot leaves the cell as it is.
                if (row[x] != '.') {
                    read(row[x], {x, y});
                }
            }
        }
    }

    static PanelData TileOf(const TileWord& word, std::string_view number) {
        // For a kind without numbers, any mark other than a dot in a map therefore lays the usual
        // tile.
        if (word.number == TileNumber::Nothing || number.empty()) {
            return {word.type, word.usual};
        }

        const std::optional<ColorType> color = ParseColorLetter(number.front());
        if (word.number == TileNumber::Color && color) {
            // The colour goes into the same member, `defence`, that holds the strength of other
            // kinds.
            return {word.type, static_cast<int>(*color)};
        }
        if (word.number == TileNumber::Strength && ParseInt(number)) {
            return {word.type, *ParseInt(number)};
        }
        FailLevelText("\"{}\" does not go with {}", number, word.name);
    }

    void ReadTiles(const TileWord& word, LevelWords& words) {
        // A tile word alone on its line announces a map.
        if (words.AtEnd()) {
            ReadMap([&](char letter, Point cell) { Lay(TileOf(word, {&letter, 1}), cell); });
            return;
        }

        const std::vector<Point> cells = words.TakeCells();
        // A number after a kind that has none is left unread, so the check for the end of the line
        // can reject it.
        const bool hasNumber = word.number != TileNumber::Nothing && !words.AtEnd();
        const PanelData tile = TileOf(word, hasNumber ? words.Take("a number") : "");
        for (const Point cell : cells) {
            Lay(tile, cell);
        }
    }

    void ReadStele(LevelWords& words) {
        const std::vector<Point> anchors = words.TakeCells();
        const std::string_view name = words.Take("a shape");
        // Builds the enumerator's name, so "2x1" is looked up as "Stele_2X1".
        const std::optional<SteleType> shape = ParseEnum<SteleType>("Stele_" + ReplaceAll(name, "x", "X"));
        if (!shape) {
            FailLevelText("a stele is 2x1, 1x2, 2x2, 3x2 or 2x3, not \"{}\"", name);
        }
        // 0 stands for a line that names no cover.
        const int cover = words.AtEnd() ? 0 : words.TakeNumber();

        const Point size = SizeOf(*shape);
        for (const Point anchor : anchors) {
            for (int part = 0; part < size.x * size.y; ++part) {
                // Walks the shape row by row. With a width of 3, part 4 lies at column 1, row 1
                // from the anchor.
                const Point cell = anchor + Point{part % size.x, part / size.x};
                // Each part stores the anchor's index in `value`, which links the parts and lets
                // the printer tell the anchor from the rest. `Lay` also fails for a cell off the
                // field, before the index below is used.
                Lay({PanelType::Stele, static_cast<int>(*shape), anchor.Index()}, cell);
                // A cover named here replaces an old one. Otherwise an existing cover stays, and a
                // cell without one gets strength 1.
                if (cover > 0 || !stage.panels[cell.Index()].Find(PanelType::Stele_Hide)) {
                    Lay({PanelType::Stele_Hide, std::max(cover, 1)}, cell);
                }
            }
        }
    }

    void ReadBelt(LevelWords& words) {
        // An area counts as its first cell only, here and at the corners.
        std::vector<Point> path{words.TakeCells().front()};
        while (words.Skip(">")) {
            const Point corner = words.TakeCells().front();
            const Point step = StepOf(SideTowards(path.back(), corner));
            // Fills in the cells between corners: 0,4 > 2,4 > 2,6 becomes 0,4, 1,4, 2,4, 2,5, 2,6.
            // The loop ends because `SideTowards` has refused corners that do not lie straight
            // ahead.
            while (path.back() != corner) {
                path.push_back(path.back() + step);
            }
        }
        if (path.size() < 2) {
            FailLevelText("a belt needs a way, such as 0,4 > 8,4");
        }

        const bool isLoop = path.front() == path.back();
        const size_t last = path.size() - 1;
        // All cells of a belt share this number, which starts at 1.
        ++beltCount;
        // A loop has its first cell in the path twice. Starting at 1 lays that cell once, as the
        // last one.
        for (size_t index = isLoop ? 1 : 0; index <= last; ++index) {
            const bool isStart = index == 0;
            const bool isEnd = index == last && !isLoop;
            const Point cell = path[index];

            ConveyerBeltInfo belt{.Type = ConveyerBeltType::Mid, .WaropIndex = beltCount};
            if (!isStart) {
                belt.Dir_In = SideTowards(cell, path[index - 1]);
            }
            // In a loop the last cell wraps round to `path[1]`, because `path[0]` is the same
            // cell. With `last` at 4, index 4 gives 1, while index 3 gives 4 as usual. The end of
            // an open belt leads straight on.
            belt.Dir_Out = isEnd ? Opposite(belt.Dir_In) : SideTowards(cell, path[index % last + 1]);
            if (isStart) {
                // A start has no cell before it, so its way in is derived from its way out and
                // must be set after it. On 0,4 > 8,4 the start goes in at the left and out at the
                // right.
                belt.Dir_In = Opposite(belt.Dir_Out);
            }
            if (isStart || isEnd) {
                belt.Type = isStart ? ConveyerBeltType::Start : ConveyerBeltType::End;
            }
            Lay({PanelType::ConveyerBelt, 1, 0, ToJson(belt).Dump()}, cell);
        }
    }

    void ReadWarps(LevelWords& words) {
        const std::vector<Point> entries = words.TakeCells();
        // Without a ">" there are no exits, and the count check below reports it.
        const std::vector<Point> exits = words.Skip(">") ? words.TakeCells() : std::vector<Point>();
        if (entries.size() != exits.size()) {
            FailLevelText("every warp entry needs one exit, as in 0-2,8 > 6-8,0");
        }

        for (size_t index = 0; index < entries.size(); ++index) {
            // An entry and the exit at the same place in the list share a number, which runs on
            // through the whole level.
            ++warpCount;
            Lay({PanelType::Warp_In, 1, warpCount}, entries[index]);
            Lay({PanelType::Warp_Out, 1, warpCount}, exits[index]);
        }
    }

    // `field` selects what to search by, so one lookup serves the arrows of a map and the words of
    // a line. Both 'v' and "down" give `DROP_DIR::U`.
    template <class Key>
    static DROP_DIR SideOfFall(Key FallWord::* field, Key key) {
        const auto word = std::ranges::find(kFallWords, key, field);
        if (word == std::end(kFallWords)) {
            FailLevelText("\"{}\" is no way to fall", key);
        }
        return word->from;
    }

    void ReadFall(LevelWords& words) {
        if (words.AtEnd()) {
            ReadMap([this](char arrow, Point cell) {
                stage.DropDirs[cell.Index()] = {SideOfFall(&FallWord::arrow, arrow)};
            });
            return;
        }

        const std::vector<Point> cells = words.TakeCells();
        std::vector<DROP_DIR> sides;
        // Needs at least one word and keeps the written order: "down left" gives `U`, then `R`.
        do {
            sides.push_back(SideOfFall(&FallWord::name, words.Take("a way to fall")));
        } while (!words.AtEnd());
        for (const Point cell : cells) {
            stage.DropDirs[cell.Index()] = sides;
        }
    }

    /// The text has the same token for all four quarters of a cake or jewel tree. This gives each quarter its
    /// own kind.
    void NumberQuarters(Point anchor, PanelType first) {
        // The anchor keeps the first kind. Numbers 1, 2 and 3 are the cells to its right, below it
        // and diagonally below it.
        for (int number = 1; number < 4; ++number) {
            const Point cell = anchor + Point{number % 2, number / 2};
            if (!cell.IsOnField() || !stage.panels[cell.Index()].Find(first)) {
                FailLevelText("the {} at {},{} must cover 2 x 2 cells", WordOf(first)->name, anchor.x,
                              anchor.y);
            }
            // The renamed quarters no longer match the first kind, so `Finish` does not take them
            // for anchors of their own.
            std::ranges::find(LayersOf(cell), first, &PanelData::paneltype)->paneltype =
                QuarterOf(first, number);
        }
    }

    void Finish() {
        // Cells must be visited in rising order, so that the top left quarter of a large tile is
        // met first.
        for (int index = 0; index < kCellCount; ++index) {
            std::vector<PanelData>& layers = stage.panels[index].listinfo;
            // Stable, so tiles of the same level stay in the order of the text. Each kind laid
            // must have a word, quarter kinds included, as its level is read from there.
            std::ranges::stable_sort(layers, {},
                                     [](const PanelData& tile) { return WordOf(tile.paneltype)->level; });

            for (const PanelData& tile : layers) {
                if (CoversFourCells(tile.paneltype)) {
                    NumberQuarters(Point::OfIndex(index), tile.paneltype);
                }
                // A single layer that allows no piece is enough to clear the cell, even if the
                // text put a piece there.
                if (!GetPanelInfo(tile.paneltype)->ItemExist) {
                    stage.items[index] = ItemType::None;
                    stage.colors[index] = ColorType::None;
                }
            }
        }

        for (const Point cell : chainEnds) {
            // Comes after the cell's own directions, which stay in place.
            stage.DropDirs[cell.Index()].push_back(DROP_DIR::List);
        }
        // False only if each cell has `U` as its single direction. One chain end is enough to make
        // it true.
        stage.isUseGravity = std::ranges::any_of(
            stage.DropDirs, [](const auto& sides) { return sides != std::vector{DROP_DIR::U}; });
    }

    Stage stage;
    std::vector<std::string_view> lines;
    size_t nextLine = 0;
    int gridRows = 0;
    bool hasTiles = false;
    int beltCount = 0;
    int warpCount = 0;
    std::vector<Point> chainEnds;
};

} // namespace

Stage ParseLevel(std::string_view text) {
    return LevelParser(text).Parse();
}

} // namespace plum
