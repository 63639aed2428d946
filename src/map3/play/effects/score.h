#pragma once

#include "core/singleton.h"

#include <array>

namespace plum {

class Label;

/// What points are given for. 2x2 is a candy, 3x3 a bomb, 4x1 a line bomb and 5x1 a rainbow bomb.
NAMED_ENUM(ScoreType, None = -1, Match3 = 0, ChipCrushByItemBlock, MakeItem2x2, MakeItem3x3, MakeItem4x1,
           MakeItem5x1, CrushItem2x2, CrushItem3x3, CrushItem4x1, CrushItem5x1, MixItem2x2to2x2,
           MixItem2x2to4x1, MixItem2x2to3x3, MixItem2x2to5x1, MixItem4x1to3x3, MixItem4x1to4x1,
           MixItem4x1to5x1, MixItem3x3to3x3, MixItem3x3to5x1, MixItem5x1to5x1, RemainMove, CollectItem, Max);

/// The points of each `ScoreType`, from `data/map3/score_units.json`.
class ScoreManager : public Singleton<ScoreManager> {
public:
    /// For each further chip of a match that makes a special chip.
    static constexpr int baseBlockScore = 20;

    ScoreManager();

    /// 0 for `None`.
    int GetScoreUnit(ScoreType scoreType) const;

private:
    std::array<int, static_cast<size_t>(ScoreType::Max)> scoreArray{};
};

/// A score that floats up from where it was won.
class ScoreEffect : public Component {
public:
    /// `position` is a point of the world. A colour id that is none shows red.
    static void SetScoreEffect(int score, Vec3 position, int colorId);

    void StartScoreEffect(int score, int colorId);

private:
    struct Ink {
        Color fill = kWhite;
        Color outline = kBlack;

        FIELDS(Ink, fill, outline);
    };

    Ref<Label> digits;
    /// By colour id.
    std::array<Ink, 6> inks;
    /// How far it rises.
    float TweenPosYValue = 60;

    FIELDS(ScoreEffect, digits, inks, TweenPosYValue);
};

} // namespace plum
