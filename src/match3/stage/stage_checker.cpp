#include "match3/stage/stage_checker.h"

#include "match3/stage/notation/vocabulary.h"
#include "match3/stage/stage_data.h"
#include "match3/stage/stage_survey.h"

#include <algorithm>

namespace plum {

namespace {

constexpr int kFewestColors = 4;

constexpr std::array kSides{SQR_DIR::TOP, SQR_DIR::BOTTOM, SQR_DIR::LEFT, SQR_DIR::RIGHT};

bool HasSoundLayers(const std::vector<PanelData>& layers) {
    const auto isKnown = [](const PanelData& tile) { return WordOf(tile.paneltype) != nullptr; };
    if (layers.empty() || !std::ranges::all_of(layers, isKnown)) {
        return false;
    }

    const PanelType ground = layers.front().paneltype;
    if (layers.size() == 1 && (ground == PanelType::Default_Empty || ground == PanelType::Creator_Empty)) {
        return true;
    }

    const auto levelOf = [](const PanelData& tile) { return WordOf(tile.paneltype)->level; };
    const auto atMostOne = [&](TileLevel level) { return std::ranges::count(layers, level, levelOf) <= 1; };
    return ground == PanelType::Default_Full && std::ranges::is_sorted(layers, {}, levelOf) &&
           atMostOne(TileLevel::Ground) && atMostOne(TileLevel::Block) && atMostOne(TileLevel::Cage);
}

bool HasSoundNumber(const PanelData& tile) {
    const TileWord& word = *WordOf(tile.paneltype);
    switch (word.number) {
    case TileNumber::Strength: return tile.defence >= 1 && tile.defence <= word.strongest;
    case TileNumber::Color: return tile.defence >= 1 && tile.defence <= static_cast<int>(ColorType::Rnd);
    case TileNumber::Shape: return SizeOf(static_cast<SteleType>(tile.defence)).x > 0;
    // Of the tiles without a number of their own, only cakes and jewel trees take hits.
    default: return !GetPanelInfo(tile.paneltype)->PanelBrust || tile.defence == word.usual;
    }
}

bool IsSoundPiece(ItemType type, ColorType color) {
    const bool isKnown = ParsePieceToken(PieceToken({type, ColorType::RED})).has_value();
    const bool isColored = IsRealColor(color) || color == ColorType::Rnd;
    return type == ItemType::None || (isKnown && (HasColor(type) ? isColored : color == ColorType::None));
}

/// The cells that have a tile for which `isFaulty` holds.
CellSet WhereTile(const Stage& stage, const std::function<bool(const PanelData&, Point)>& isFaulty) {
    return StageSurvey::Where([&](Point cell) {
        return std::ranges::any_of(stage.panels[cell.Index()].listinfo,
                                   [&](const PanelData& tile) { return isFaulty(tile, cell); });
    });
}

void CheckSettings(StageSurvey& survey, int level) {
    const Stage& stage = survey.stage;
    survey.Expect(stage.limit_Move > MoveReductionOf(level), "no move is left once {} are taken off",
                  MoveReductionOf(level));
    survey.Expect(std::ssize(stage.ColorsInPlay()) >= kFewestColors, "it needs at least {} colours",
                  kFewestColors);
    survey.Expect(
        std::ranges::all_of(stage.focus, [](int index) { return index >= 0 && index < kCellCount; }),
        "a focus cell lies outside the field");
    survey.Expect(stage.TimeBomb_FirstCount > 0, "time bombs would start at {}", stage.TimeBomb_FirstCount);

    for (size_t index = 0; index < stage.JewelTreeItem.size(); ++index) {
        survey.Expect(stage.JewelTreeItem[index] != ItemType::None &&
                          IsSoundPiece(stage.JewelTreeItem[index], stage.JewelTreeItemColor[index]),
                      "jewel {} is no piece, or has the wrong kind of colour", index + 1);
    }
}

void CheckPieces(StageSurvey& survey) {
    const Stage& stage = survey.stage;
    survey.Refuse(survey.Where([&](Point cell) {
        return !IsSoundPiece(stage.items[cell.Index()], stage.colors[cell.Index()]);
    }),
                  "a piece is unknown or has the wrong kind of colour");
    survey.Refuse(survey.Where([&](Point cell) {
        return stage.items[cell.Index()] != ItemType::None && !survey.Allows(cell, &TileFlags::ItemExist);
    }),
                  "a piece stands where a tile bars it");
    survey.Refuse(survey.Where([&](Point cell) {
        return stage.items[cell.Index()] == ItemType::None && survey.Allows(cell, &TileFlags::ItemExist) &&
               !survey.Allows(cell, &TileFlags::ItemDrop);
    }),
                  "a cage is empty");
}

bool IsWholeSquare(const StageSurvey& survey, const PanelData& quarter, Point cell) {
    const Point anchor = AnchorOf(quarter.paneltype, cell);
    const int first = static_cast<int>(quarter.paneltype) - (cell.x - anchor.x) - 2 * (cell.y - anchor.y);
    return std::ranges::all_of(std::array{0, 1, 2, 3}, [&](int number) {
        return survey.Tile(anchor + Point{number % 2, number / 2}, static_cast<PanelType>(first + number));
    });
}

bool IsWholeStele(const StageSurvey& survey, const PanelData& stele, Point cell) {
    const Point anchor = Point::OfIndex(stele.value);
    const Point size = SizeOf(static_cast<SteleType>(stele.defence));

    bool holdsCell = false;
    bool isCovered = false;
    for (int part = 0; part < size.x * size.y; ++part) {
        const Point place = anchor + Point{part % size.x, part / size.x};
        const PanelData* layer = survey.Tile(place, PanelType::Stele);
        if (!layer || layer->value != stele.value || layer->defence != stele.defence) {
            return false;
        }
        holdsCell |= place == cell;
        isCovered |= survey.Tile(place, PanelType::Stele_Hide) != nullptr;
    }
    return holdsCell && isCovered;
}

void CheckTiles(StageSurvey& survey) {
    const Stage& stage = survey.stage;
    survey.Refuse(WhereTile(stage, [](const PanelData& tile, Point) { return !HasSoundNumber(tile); }),
                  "a tile's strength, colour or shape is out of range");

    const auto isLoneQuarter = [&](const PanelData& tile, Point cell) {
        return IsQuarterTile(tile.paneltype) && !IsWholeSquare(survey, tile, cell);
    };
    survey.Refuse(WhereTile(stage, isLoneQuarter), "a cake or a jewel tree lacks a quarter");

    const auto isBrokenStele = [&](const PanelData& tile, Point cell) {
        return tile.paneltype == PanelType::Stele && !IsWholeStele(survey, tile, cell);
    };
    survey.Refuse(WhereTile(stage, isBrokenStele), "a stele is not whole, or has no cover");

    const auto isLoneWarp = [&](const PanelData& tile, Point cell) {
        return IsWarpTile(tile.paneltype) && (stage.FindWarp(tile.paneltype, tile.value) != cell.Index() ||
                                              stage.FindWarp(PanelType::Warp_In, tile.value) < 0 ||
                                              stage.FindWarp(PanelType::Warp_Out, tile.value) < 0);
    };
    survey.Refuse(WhereTile(stage, isLoneWarp), "a warp does not have exactly one partner");

    const CellSet forks =
        survey.Where([&](Point cell) { return stage.DropSidesOf(cell.Index()).size() > 1; });
    survey.Refuse(forks & (survey.WithTile(PanelType::Warp_In) | survey.WithTile(PanelType::Warp_Out)),
                  "a warp lies in a cell with several ways to fall");
}

std::optional<ConveyerBeltInfo> BeltAt(const StageSurvey& survey, Point cell) {
    const PanelData* tile = survey.Tile(cell, PanelType::ConveyerBelt);
    return tile ? ParseRecord<ConveyerBeltInfo>(tile->addData) : std::nullopt;
}

bool IsSoundBelt(const StageSurvey& survey, Point cell) {
    const std::optional<ConveyerBeltInfo> belt = BeltAt(survey, cell);
    if (!belt || belt->Dir_In == belt->Dir_Out || !survey.Allows(cell, &TileFlags::ItemDrop)) {
        return false;
    }

    const auto countInChain = [&](ConveyerBeltType type) {
        const auto isOfType = [&](Point other) {
            const std::optional<ConveyerBeltInfo> each = BeltAt(survey, other);
            return each && each->Type == type && each->WaropIndex == belt->WaropIndex;
        };
        return survey.Where(isOfType).count();
    };
    const std::optional<ConveyerBeltInfo> before = BeltAt(survey, cell + StepOf(belt->Dir_In));
    const std::optional<ConveyerBeltInfo> after = BeltAt(survey, cell + StepOf(belt->Dir_Out));
    const bool isFed =
        before && before->Type != ConveyerBeltType::End && before->Dir_Out == Opposite(belt->Dir_In);
    const bool feeds =
        after && after->Type != ConveyerBeltType::Start && after->Dir_In == Opposite(belt->Dir_Out);

    if (belt->Type == ConveyerBeltType::Mid) {
        return isFed && feeds;
    }
    return (belt->Type == ConveyerBeltType::Start ? feeds : isFed) &&
           countInChain(ConveyerBeltType::Start) == 1 && countInChain(ConveyerBeltType::End) == 1;
}

void CheckBelts(StageSurvey& survey) {
    survey.Refuse(survey.Where([&](Point cell) {
        return survey.Tile(cell, PanelType::ConveyerBelt) && !IsSoundBelt(survey, cell);
    }),
                  "a belt is unreadable, caged, or does not meet its neighbours");
}

void CheckDropDirections(StageSurvey& survey) {
    const Stage& stage = survey.stage;
    const auto isSound = [&stage](const std::vector<DROP_DIR>& sides) {
        if (!stage.isUseGravity) {
            return sides == std::vector{DROP_DIR::U};
        }
        const auto mark = std::ranges::find(sides, DROP_DIR::List);
        return mark != sides.begin() && sides.end() - mark <= 1;
    };

    const bool isLeftOut = !stage.isUseGravity && stage.DropDirs.empty();
    survey.Expect(isLeftOut ||
                      (stage.DropDirs.size() == kCellCount && std::ranges::all_of(stage.DropDirs, isSound)),
                  "the drop directions do not fit isUseGravity, or a cell has none");
}

/// A cell that starts as a block need not be reachable by falling pieces.
void CheckRefills(StageSurvey& survey) {
    const CellSet open = survey.Where([&](Point cell) { return survey.Allows(cell, &TileFlags::ItemExist); });
    const CellSet sources = survey.Entrances(kEveryLine) | survey.BelowCreatorsOf(ItemType::Normal);
    const CellSet fed = survey.Spread(sources, [&](Point cell) { return survey.Onwards(cell); });
    survey.Refuse(open & ~fed & ~survey.WithTile(PanelType::ConveyerBelt), "no new piece ever comes to");

    const CellSet marked = survey.Where([&](Point cell) { return survey.stage.IsListDrop(cell.Index()); });
    const CellSet ends = survey.Where([&](Point cell) {
        return survey.stage.DropSidesOf(cell.Index()).size() > 1 || survey.StraightOn(cell).empty();
    });
    if (marked.any()) {
        survey.Refuse(open & ends & ~marked, "a chain's end is not marked, although others are");
    }
}

/// The colour that a cell's piece matches with: `Rnd` when it can be repainted, `None` when it never matches.
ColorType MatchColor(const StageSurvey& survey, Point cell, bool repaintsPlain) {
    if (!survey.Allows(cell, &TileFlags::ItemMatch) || !HasColor(survey.stage.items[cell.Index()])) {
        return ColorType::None;
    }
    const bool isPlain = survey.stage.items[cell.Index()] == ItemType::Normal;
    return isPlain && repaintsPlain ? ColorType::Rnd : survey.stage.colors[cell.Index()];
}

bool CanShareColor(const StageSurvey& survey, std::initializer_list<Point> cells) {
    ColorType shared = ColorType::Rnd;
    return std::ranges::all_of(cells, [&](Point cell) {
        const ColorType color = MatchColor(survey, cell, true);
        shared = shared == ColorType::Rnd ? color : shared;
        return color != ColorType::None && (color == shared || color == ColorType::Rnd);
    });
}

/// Whether the piece of `from` can be moved one cell towards `side` to make a line or a combination.
bool CanMakeMove(const StageSurvey& survey, Point from, SQR_DIR side) {
    const Point to = from + StepOf(side);
    if (!survey.Allows(from, &TileFlags::ItemSwitch) || !survey.Allows(to, &TileFlags::ItemSwitch)) {
        return false;
    }

    const ItemType moved = survey.stage.items[from.Index()];
    const ItemType partner = survey.stage.items[to.Index()];
    const auto isSpecial = [](ItemType type) {
        return type >= ItemType::Butterfly && type <= ItemType::Rainbow;
    };
    const bool takesAnyColor = moved == ItemType::Rainbow || moved == ItemType::Ghost;
    if ((isSpecial(moved) && isSpecial(partner)) || (takesAnyColor && HasColor(partner))) {
        return true;
    }

    return partner != ItemType::None && std::ranges::any_of(kSides, [&](SQR_DIR way) {
               const Point next = to + StepOf(way);
               const Point behind = to + StepOf(Opposite(way));
               return next != from && (CanShareColor(survey, {from, next, next + StepOf(way)}) ||
                                       (behind != from && CanShareColor(survey, {from, next, behind})));
           });
}

void CheckFirstBoard(StageSurvey& survey) {
    const CellSet movable = survey.Where([&](Point cell) {
        return std::ranges::any_of(kSides, [&](SQR_DIR side) { return CanMakeMove(survey, cell, side); });
    });
    survey.Expect(movable.any(), "the starting pieces allow no move");

    const auto startsLine = [&](Point cell, Point step) {
        const ColorType color = MatchColor(survey, cell, false);
        return IsRealColor(color) && MatchColor(survey, cell + step, false) == color &&
               MatchColor(survey, cell + step + step, false) == color;
    };
    survey.Refuse(
        survey.Where([&](Point cell) { return startsLine(cell, {1, 0}) || startsLine(cell, {0, 1}); }),
        "a ready line of fixed colours starts at");
}

} // namespace

std::vector<std::string> CheckStage(const Stage& stage, int level) {
    StageSurvey survey(stage);
    survey.Refuse(
        survey.Where([&](Point cell) { return !HasSoundLayers(stage.panels[cell.Index()].listinfo); }),
        "a cell's layers are missing, unknown, doubled or out of order");
    // All other checks assume that the layers are valid.
    if (!survey.faults.empty()) {
        return survey.faults;
    }

    CheckSettings(survey, level);
    CheckPieces(survey);
    CheckTiles(survey);
    CheckBelts(survey);
    CheckDropDirections(survey);
    CheckRefills(survey);
    CheckFirstBoard(survey);
    CheckGoals(survey);
    return survey.faults;
}

} // namespace plum
