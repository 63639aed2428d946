#pragma once

// The pages that teach a level, as `assets/data/tutorial_pages.json` holds them; docs/levels.md explains
// them.

#include "core/enums.h"
#include "engine/data/fields.h"

#include <string>
#include <vector>

namespace plum {

/// A cell that the page highlights.
struct BoardInfo {
    /// Column and row, from 0 at the top left.
    Vec2 coordinate{0};
    bool touch = false;

    FIELDS(BoardInfo, coordinate, touch);
};

/// A widget that the page highlights.
struct TargetInfo {
    static constexpr int kOnLevelScreen = 2;
    static constexpr int kOnPopupSystem = 3;

    int type = kOnLevelScreen;
    int index = 0;
    bool arrow = false;

    FIELDS(TargetInfo, type, index, arrow);
};

struct TutorialInfo {
    int m_Stage = 0;
    int m_Page = 1;
    std::vector<BoardInfo> List_MaskBoard;
    std::vector<TargetInfo> List_MaskTarget;
    /// Design pixels above the middle of the screen.
    float m_TalkBox_Hight = 700;
    /// The arrow points down at its target, and otherwise up.
    bool m_ArrowBottom = false;
    int m_TextTableIndex = 0;
    /// The colours of the next pieces that enter.
    std::vector<ColorType> List_Seed;

    FIELDS(TutorialInfo, m_Stage, m_Page, List_MaskBoard, List_MaskTarget, m_TalkBox_Hight, m_ArrowBottom,
           m_TextTableIndex, List_Seed);
};

struct TutorialPages {
    static constexpr auto kResource = "data/tutorial_pages";

    std::vector<TutorialInfo> pages;

    FIELDS(TutorialPages, pages);
};

/// The translated text with that number as its key, or else the text from the numbered table. The first word
/// in square brackets is coloured red.
std::string TutorialText(int number);

} // namespace plum
