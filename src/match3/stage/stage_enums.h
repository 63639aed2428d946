#pragma once

// The enumerations that level files store. Their numbers and spellings are part of the file format.

#include "core/enums.h"

namespace plum {

/// The size of the field. Cell (x, y) is counted from the top left and has the index x + 9 * y.
namespace MatchDefine {
inline constexpr int MaxX = 9;
inline constexpr int MaxY = 9;
inline constexpr int MaxColor = kColorCount;
inline constexpr float BoardWidth = 0.72f;
inline constexpr float BoardHeight = 0.72f;
} // namespace MatchDefine

inline constexpr int kCellCount = MatchDefine::MaxX * MatchDefine::MaxY;
/// A level's goals beyond this number are ignored.
inline constexpr int kMaxGoals = 4;
inline constexpr float kCellSize = MatchDefine::BoardWidth;

/// The number is also the depth: positive kinds lie behind the pieces, negative ones in front.
NAMED_ENUM(PanelType, Default_Empty = 101, Default_Full = 100, Creator_Empty = 90, Stele = 82,
           Stele_Hide = 81, Wafer_floor = 80, Jam = 79, JewelTree_D = 35, JewelTree_C = 34, JewelTree_B = 33,
           JewelTree_A = 32, Ring = 31, MagicColor = 30, S_Tree = 29, Cracker = 28, Cake_D = 27, Cake_C = 26,
           Cake_B = 25, Cake_A = 24, ConveyerBelt = 23, IceCream_Block = 22, IceCream_Creator = 21,
           Bread_Block = 20, Fixed_Block = 19, Lolly_Cage = -10, Ice_Cage = -11, Bottle_Cage = -12,
           Creator_Food = -20, Creator_Sprial = -21, Creator_TimeBomb = -22, Creator_Food_Sprial = -23,
           Creator_Food_TimeBomb = -24, Creator_Sprial_TimeBomb = -25, Creator_Key = -26,
           Creator_Key_Food = -27, Creator_Key_TimeBomb = -28, Warp_In = -30, Warp_Out = -31,
           FoodArrive = -32, JellyBearStart = -33);

/// The side a cell's pieces come from. `List` is no direction: it marks the cell as the end of a drop chain.
NAMED_ENUM(DROP_DIR, U = 0, D = 1, L = 2, R = 3, List = 4);

NAMED_ENUM(SQR_DIR, NONE, TOP, BOTTOM, LEFT, RIGHT, TOPRIGHT, TOPLEFT, BOTTOMLEFT, BOTTOMRIGHT);

NAMED_ENUM(MissionType, OrderN = 0, OrderS = 1, Wafer = 2, Food = 3, Bear = 4, IceCream = 5, Jam = 6,
           Stele = 7, Score = 8);

NAMED_ENUM(MissionKind, None = 0, Red = 1, Yellow = 2, Green = 3, Blue = 4, Purple = 5, Orange = 6, Donut = 7,
           Spiral = 8, Bread = 9, LollyCage = 10, IceCage = 11, Cracker = 12, Bottle = 13, S_Tree = 14,
           Line = 15, Line_Line = 16, Cross = 17, Cross_Line = 18, Cross_Cross = 19, Bomb = 20,
           Bomb_Line = 21, Bomb_Cross = 22, Bomb_Bomb = 23, Rainbow = 24, Rainbow_Line = 25,
           Rainbow_Cross = 26, Rainbow_Bomb = 27, Rainbow_Rainbow = 28, TimeBomb = 29, Wafer = 30,
           StrawberryCake = 31, ChocolatePiece = 32, MintCake = 33, Parfait = 34, WhiteCake = 35,
           Hamburger = 36, Bear = 37, IceCream = 38, Jam = 39, Stele = 40, Score = 41);

/// Columns by rows.
NAMED_ENUM(SteleType, Stele_2X1 = 1, Stele_1X2 = 2, Stele_2X2 = 3, Stele_3X2 = 4, Stele_2X3 = 5);

NAMED_ENUM(ConveyerBeltType, Start = 0, Mid = 1, End = 2);
NAMED_ENUM(ConveyerBeltDir, Left = 0, Top = 1, Right = 2, Bottom = 3);

NAMED_ENUM(MysterySettingType, Mystery_Basic = 0, Mystery_Easy = 1, Mystery_Normal = 2, Mystery_Hard = 3,
           Mystery_Candy = 4, Mystery_Special = 5, Mystery_Icecream = 6, Mystery_IceCreamCreator = 7,
           Mystery_Bear = 8, Mystery_Last_Test = 9);

NAMED_ENUM(MysteryItemType, Normal = 0, Line = 1, Bomb = 2, XLine = 3, Rainbow = 4, Normal_Ice = 5,
           Line_Ice = 6, Bomb_Ice = 7, XLine_Ice = 8, Rainbow_Ice = 9, Bread1 = 10, Bread2 = 11, Bread3 = 12,
           Bread4 = 13, Bread5 = 14, IceCream = 15, JellyBear = 16, Spiral = 17, TimeBomb = 18,
           Normal_Lolly = 19, Chameleon = 20, Last = 21);

NAMED_ENUM(S_TreeSettingType, Basic = 0, Easy = 1, Normal = 2, Hard = 3, Last_Test = 4);

NAMED_ENUM(S_TreeItemType, Normal = 0, Line_X = 1, Line_Y = 2, Line_C = 3, Bomb = 4, Rainbow = 5, Donut = 6,
           Spiral = 7, JellyBear = 8, TimeBomb = 9, Mystery = 10, Chameleon = 11, JellyMon = 12, Ghost = 13,
           Key = 14, Last = 15);

/// The goal that counts plain pieces of a colour.
constexpr MissionKind GoalOfColor(ColorType color) {
    return static_cast<MissionKind>(color);
}

constexpr bool IsLinePiece(ItemType type) {
    return type >= ItemType::Line_X && type <= ItemType::Line_C;
}

constexpr bool IsFood(ItemType type) {
    return type >= ItemType::Misson_Food1 && type <= ItemType::Misson_Food6;
}

constexpr bool IsFood(MissionKind kind) {
    return kind >= MissionKind::StrawberryCake && kind <= MissionKind::Hamburger;
}

inline constexpr int kFoodPieceOffset =
    static_cast<int>(ItemType::Misson_Food1) - static_cast<int>(MissionKind::StrawberryCake);

constexpr ItemType FoodOfGoal(MissionKind kind) {
    return static_cast<ItemType>(static_cast<int>(kind) + kFoodPieceOffset);
}

constexpr MissionKind GoalOfFood(ItemType type) {
    return static_cast<MissionKind>(static_cast<int>(type) - kFoodPieceOffset);
}

/// The nine creators that make a piece of their own kind; `Creator_Empty` is not among them.
constexpr bool IsPieceCreator(PanelType type) {
    return type <= PanelType::Creator_Food && type >= PanelType::Creator_Key_TimeBomb;
}

/// Belts and edge markers, which are not part of a cell's stack.
constexpr bool IsSpecialPanel(PanelType type) {
    return type == PanelType::ConveyerBelt || type <= PanelType::Warp_In;
}

/// Stands for all six foods where any of them is meant.
inline constexpr ItemType kAnyFood = ItemType::Misson_Food1;

/// Whether pieces of this kind come in colours. The others must be given `None`.
constexpr bool HasColor(ItemType type) {
    switch (type) {
    case ItemType::JellyBear:
    case ItemType::TimeBomb:
    case ItemType::Mystery:
    case ItemType::Chameleon:
    case ItemType::JellyMon:
    case ItemType::Key: return true;
    default: return type >= ItemType::Normal && type <= ItemType::Bomb;
    }
}

constexpr SQR_DIR SideOf(DROP_DIR side) {
    switch (side) {
    case DROP_DIR::U: return SQR_DIR::TOP;
    case DROP_DIR::D: return SQR_DIR::BOTTOM;
    case DROP_DIR::L: return SQR_DIR::LEFT;
    case DROP_DIR::R: return SQR_DIR::RIGHT;
    default: return SQR_DIR::NONE;
    }
}

constexpr SQR_DIR SideOf(ConveyerBeltDir side) {
    switch (side) {
    case ConveyerBeltDir::Left: return SQR_DIR::LEFT;
    case ConveyerBeltDir::Top: return SQR_DIR::TOP;
    case ConveyerBeltDir::Right: return SQR_DIR::RIGHT;
    case ConveyerBeltDir::Bottom: return SQR_DIR::BOTTOM;
    default: return SQR_DIR::NONE;
    }
}

/// For the four straight sides.
constexpr SQR_DIR Opposite(SQR_DIR side) {
    switch (side) {
    case SQR_DIR::TOP: return SQR_DIR::BOTTOM;
    case SQR_DIR::BOTTOM: return SQR_DIR::TOP;
    case SQR_DIR::LEFT: return SQR_DIR::RIGHT;
    case SQR_DIR::RIGHT: return SQR_DIR::LEFT;
    default: return SQR_DIR::NONE;
    }
}

/// Clockwise by up to three quarters.
constexpr ConveyerBeltDir Turned(ConveyerBeltDir side, int quarters) {
    return static_cast<ConveyerBeltDir>((static_cast<int>(side) + quarters) % 4);
}

constexpr ConveyerBeltDir Opposite(ConveyerBeltDir side) {
    return Turned(side, 2);
}

} // namespace plum
