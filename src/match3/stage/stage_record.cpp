/*
 * Answers questions about one level's data: how sides and tile shapes become cell steps, where a
 * cell's pieces come from, which goals count and what a weighted draw yields. Drop and belt sides
 * are converted to the same set of sides, so one step table serves them all, with y growing
 * downwards. The stage queries cache nothing and so follow changes made while the level runs.
 * Missing data falls back to a neutral result in several places, such as a feed from above or the
 * first outcome.
 */
#include "match3/stage/stage_record.h"

#include "core/records/player_data.h"
#include "engine/base/lists.h"
#include "engine/base/random.h"

#include <algorithm>

namespace plum {

namespace {

// The entries are positional and the four int members share one type, so a swapped pair would
// still compile and give a piece the wrong limits.
constexpr std::array<SpawnGateFields, 6> kSpawnGates{{
    {ItemType::Spiral, &Stage::Spiral_MinExist, &Stage::Spiral_MaxExist, &Stage::Spiral_Interval,
     &Stage::Spiral_SpawnCnt, &Stage::SpiralSpawnLine},
    {ItemType::Donut, &Stage::Donut_MinExist, &Stage::Donut_MaxExist, &Stage::Donut_Interval,
     &Stage::Donut_SpawnCnt, &Stage::DonutSpawnLine},
    {ItemType::TimeBomb, &Stage::TimeBomb_MinExist, &Stage::TimeBomb_MaxExist, &Stage::TimeBomb_Interval,
     &Stage::TimeBomb_SpawnCnt, &Stage::TimeBombSpawnLine},
    {ItemType::Mystery, &Stage::Mystery_MinExist, &Stage::Mystery_MaxExist, &Stage::Mystery_Interval,
     &Stage::Mystery_SpawnCnt, &Stage::MysterySpawnLine},
    {ItemType::Chameleon, &Stage::Chameleon_MinExist, &Stage::Chameleon_MaxExist, &Stage::Chameleon_Interval,
     &Stage::Chameleon_SpawnCnt, &Stage::ChameleonSpawnLine},
    {ItemType::Key, &Stage::Key_MinExist, &Stage::Key_MaxExist, &Stage::Key_Interval, &Stage::Key_SpawnCnt,
     &Stage::KeySpawnLine},
}};

/// Null for the families that need no flag.
bool Stage::* FlagOf(MissionType family) {
    switch (family) {
    case MissionType::OrderN: return &Stage::isOrderNMission;
    case MissionType::OrderS: return &Stage::isOrderSMission;
    case MissionType::Wafer: return &Stage::isWaferMission;
    case MissionType::Food: return &Stage::isFoodMission;
    case MissionType::Bear: return &Stage::isBearMission;
    case MissionType::IceCream: return &Stage::isIceCreamMission;
    case MissionType::Jam: return &Stage::isJamMission;
    default: return nullptr;
    }
}

/// One row of a table of weights, with exactly one entry for each outcome.
template <class Outcome, class Setting>
std::vector<int> WeightsOf(const std::vector<std::vector<int>>& table, Setting setting) {
    // A negative setting wraps to a huge row number and so counts as missing, like one past the
    // end.
    const auto row = static_cast<size_t>(setting);
    std::vector<int> weights = row < table.size() ? table[row] : std::vector<int>();
    // Pads a short row with zeros and cuts a long one, so columns and outcomes match one to one.
    weights.resize(static_cast<size_t>(Outcome::Last));
    return weights;
}

template <class Outcome>
Outcome DrawOutcome(const std::vector<int>& weights) {
    // The drawn column number is itself the outcome's enum value. A negative result is no column
    // and becomes 0, the first outcome.
    return static_cast<Outcome>(std::max(RulesRandom().Weighted(weights), 0));
}

bool LeavesTile(MysteryItemType outcome) {
    return (outcome >= MysteryItemType::Normal_Ice && outcome <= MysteryItemType::IceCream) ||
           outcome == MysteryItemType::Normal_Lolly;
}

} // namespace

Point StepOf(SQR_DIR side) {
    switch (side) {
    case SQR_DIR::TOP: return {0, -1};
    case SQR_DIR::BOTTOM: return {0, 1};
    case SQR_DIR::LEFT: return {-1, 0};
    case SQR_DIR::RIGHT: return {1, 0};
    case SQR_DIR::TOPRIGHT: return {1, -1};
    case SQR_DIR::TOPLEFT: return {-1, -1};
    case SQR_DIR::BOTTOMLEFT: return {-1, 1};
    case SQR_DIR::BOTTOMRIGHT: return {1, 1};
    // A side without a direction gives (0, 0), so adding the step leaves a cell in place.
    default: return {};
    }
}

Point StepOf(DROP_DIR side) {
    return StepOf(SideOf(side));
}

Point StepOf(ConveyerBeltDir side) {
    return StepOf(SideOf(side));
}

Point SizeOf(SteleType shape) {
    switch (shape) {
    case SteleType::Stele_2X1: return {2, 1};
    case SteleType::Stele_1X2: return {1, 2};
    case SteleType::Stele_2X2: return {2, 2};
    case SteleType::Stele_3X2: return {3, 2};
    case SteleType::Stele_2X3: return {2, 3};
    default: return {};
    }
}

bool IsWarpTile(PanelType type) {
    return type == PanelType::Warp_In || type == PanelType::Warp_Out;
}

bool IsQuarterTile(PanelType type) {
    return (type >= PanelType::Cake_A && type <= PanelType::Cake_D) ||
           (type >= PanelType::JewelTree_A && type <= PanelType::JewelTree_D);
}

Point AnchorOf(PanelType quarter, Point cell) {
    // The quarters must be numbered A to D in reading order, with the jewel tree's values above
    // the cake's. Other tile types give a meaningless anchor. Example: a D quarter in cell (5, 4)
    // has number 3, and 3 % 2 = 1 and 3 / 2 = 1 lead to (4, 3).
    const PanelType first = quarter >= PanelType::JewelTree_A ? PanelType::JewelTree_A : PanelType::Cake_A;
    const int number = static_cast<int>(quarter) - static_cast<int>(first);
    return {cell.x - number % 2, cell.y - number / 2};
}

const PanelData* Pannels::Find(PanelType type) const {
    return FindBy(listinfo, type, &PanelData::paneltype);
}

MissionType FamilyOf(MissionKind kind) {
    // Foods have no case below, so without this test they would end up among the orders.
    if (IsFood(kind)) {
        return MissionType::Food;
    }

    switch (kind) {
    case MissionKind::Wafer: return MissionType::Wafer;
    case MissionKind::Bear: return MissionType::Bear;
    case MissionKind::IceCream: return MissionType::IceCream;
    case MissionKind::Jam: return MissionType::Jam;
    case MissionKind::Stele: return MissionType::Stele;
    case MissionKind::Score: return MissionType::Score;
    // The remaining kinds are split by enum position, so where a new kind is inserted decides its
    // family.
    default: return kind >= MissionKind::Line ? MissionType::OrderS : MissionType::OrderN;
    }
}

int Stage::LimitMove() const {
    return limit_Move - PlayerData::Current().giam_limitmove;
}

void Stage::CreateGravity() {
    DropDirs.resize(kCellCount);
    for (std::vector<DROP_DIR>& sides : DropDirs) {
        // Gives a cell without sides one slot, so that `front()` is valid. Sides after the first
        // are kept.
        sides.resize(std::max<size_t>(sides.size(), 1));
        sides.front() = DROP_DIR::U;
    }
}

std::vector<DROP_DIR> Stage::DropSidesOf(int index) const {
    std::vector<DROP_DIR> sides = index < std::ssize(DropDirs) ? DropDirs[index] : std::vector<DROP_DIR>();
    // The `List` mark sits among the real sides but names no direction, so it must not reach code
    // that turns sides into steps.
    std::erase_if(sides, [](DROP_DIR side) { return SideOf(side) == SQR_DIR::NONE; });
    // Covers a cell without an entry as well as one that held only marks, so callers may use
    // `front()` unchecked.
    if (sides.empty()) {
        sides.push_back(DROP_DIR::U);
    }
    return sides;
}

bool Stage::IsListDrop(int index) const {
    return index < std::ssize(DropDirs) && Contains(DropDirs[index], DROP_DIR::List);
}

bool Stage::SpawnsAt(Point cell) const {
    return defaultSpawnLine[cell.x] && (!isUseGravity || defaultSpawnLineY[cell.y]);
}

int Stage::FindWarp(PanelType end, int pair) const {
    for (int index = 0; index < kCellCount; ++index) {
        for (const PanelData& layer : panels[index].listinfo) {
            if (layer.paneltype == end && layer.value == pair) {
                return index;
            }
        }
    }
    return -1;
}

std::vector<ColorType> Stage::ColorsInPlay() const {
    std::vector<ColorType> inPlay;
    for (size_t index = 0; index < appearColor.size(); ++index) {
        if (appearColor[index]) {
            // Slot 0 stands for colour 1: switches set at slots 0 and 2 give colours 1 and 3.
            inPlay.push_back(static_cast<ColorType>(index + 1));
        }
    }
    return inPlay;
}

bool Stage::HasGoal(MissionKind kind) const {
    return Contains(missionInfo, kind, &MissionInfo::kind);
}

bool Stage::CountsFamily(MissionType family) const {
    const auto flag = FlagOf(family);
    // A family without a flag counts from the start and cannot be switched off, since
    // `SetCountsFamily` ignores it.
    return !flag || this->*flag;
}

void Stage::SetCountsFamily(MissionType family, bool on) {
    if (const auto flag = FlagOf(family)) {
        this->*flag = on;
    }
}

std::span<const SpawnGateFields, 6> SpawnGates() {
    return kSpawnGates;
}

const SpawnGateFields* FindSpawnGate(ItemType kind) {
    return FindBy(kSpawnGates, kind, &SpawnGateFields::kind);
}

std::span<const ItemType> PiecesOfCreator(PanelType creator) {
    using enum ItemType;
    // The map is static and const, so the spans returned from it stay valid between calls.
    static const std::map<PanelType, std::vector<ItemType>> kPieces{
        {PanelType::Creator_Food, {Misson_Food1}},
        {PanelType::Creator_Sprial, {Spiral}},
        {PanelType::Creator_TimeBomb, {TimeBomb}},
        {PanelType::Creator_Food_Sprial, {Misson_Food1, Spiral}},
        {PanelType::Creator_Food_TimeBomb, {Misson_Food1, TimeBomb}},
        {PanelType::Creator_Sprial_TimeBomb, {Spiral, TimeBomb}},
        {PanelType::Creator_Key, {Key}},
        {PanelType::Creator_Key_Food, {Key, Misson_Food1}},
        {PanelType::Creator_Key_TimeBomb, {Key, TimeBomb}},
    };
    const auto entry = kPieces.find(creator);
    return entry == kPieces.end() ? std::span<const ItemType>() : entry->second;
}

MysteryItemType MysteryData::Draw(MysterySettingType setting, bool onlyItem) const {
    std::vector<int> weights = WeightsOf<MysteryItemType>(List_Prob, setting);
    for (size_t column = 0; column < weights.size(); ++column) {
        if (onlyItem && LeavesTile(static_cast<MysteryItemType>(column))) {
            // Zeroing the weight instead of erasing it keeps the later columns at their outcome
            // numbers. If only tile outcomes had weight, the draw falls back to outcome 0.
            weights[column] = 0;
        }
    }
    return DrawOutcome<MysteryItemType>(weights);
}

S_TreeItemType S_TreeData::Draw(S_TreeSettingType setting) const {
    return DrawOutcome<S_TreeItemType>(WeightsOf<S_TreeItemType>(List_Prob, setting));
}

} // namespace plum
