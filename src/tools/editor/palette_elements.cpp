#include "tools/editor/palette_elements.h"

#include "engine/base/text.h"
#include "match3/pieces/catalogue.h"
#include "match3/stage/notation/vocabulary.h"
#include "tools/editor/painting.h"

namespace plum {

namespace {

constexpr std::array kPaletteColors{ColorType::Rnd,  ColorType::RED,    ColorType::YELLOW, ColorType::GREEN,
                                    ColorType::BLUE, ColorType::PURPLE, ColorType::ORANGE};

std::string PaletteColorName(ColorType color) {
    return color == ColorType::Rnd ? "random" : ToLower(EnumName(color));
}

} // namespace

void Comp::Init() {
    Owner()->name = VariantName();
    Owner()->GetComponentInChildren<ElementView>()->Show(Look());
}

// Pieces

ElementLook ItemComp::Look() const {
    return LookOfPiece({m_ItemType, m_ColorType});
}

std::string ItemComp::VariantName() const {
    return HasColor(m_ItemType) ? PaletteColorName(m_ColorType) : GoalName(FindPieceKind(m_ItemType)->goal);
}

void ItemComp::Apply(Painting& painting, int index) const {
    painting.SetItem(index, {m_ItemType, m_ColorType});
}

void ItemComp::Remove(Painting& painting, int index, bool isControl) const {
    painting.DeleteItem(index, isControl);
}

// Tiles

PanelComp::PanelComp(PanelType type, int defence)
    : Comp(CompType::Panel), m_PanelType(type), m_PanelSort(FindTileRule(type)->layer), Defence(defence) {}

ElementLook PanelComp::Look() const {
    switch (m_PanelType) {
    case PanelType::Default_Empty: return {Sprite("editor/hole")};
    case PanelType::Cake_A: return {Sprite("editor/cake")};
    default: return LookOfTile({m_PanelType, Defence});
    }
}

std::string PanelComp::VariantName() const {
    const TileWord& word = *WordOf(m_PanelType);
    const Point size = SizeOf(static_cast<SteleType>(Defence));

    switch (word.number) {
    case TileNumber::Strength: return std::to_string(Defence);
    case TileNumber::Color: return PaletteColorName(static_cast<ColorType>(Defence));
    case TileNumber::Shape: return fmt::format("{}x{}", size.x, size.y);
    default: return ReplaceAll(word.name, "creator-", "");
    }
}

void PanelComp::Apply(Painting& painting, int index) const {
    painting.SetPanel_Click(index, m_PanelType, Defence);
}

void PanelComp::Remove(Painting& painting, int index, bool) const {
    painting.DeletePanel(index, m_PanelType);
}

void PanelComp::FinishStroke(Painting& painting, const std::vector<int>& painted) const {
    if (m_PanelType == PanelType::ConveyerBelt) {
        painting.JoinBelt(painted);
    }
}

// Drop directions

ElementLook DropComp::Look() const {
    return LookOfDrop(m_DropDir);
}

std::string DropComp::VariantName() const {
    switch (m_DropDir) {
    case DROP_DIR::U: return "down";
    case DROP_DIR::D: return "up";
    case DROP_DIR::L: return "right";
    case DROP_DIR::R: return "left";
    default: return "last";
    }
}

void DropComp::Apply(Painting& painting, int index) const {
    painting.SetDropDir(index, m_DropDir);
}

void DropComp::Remove(Painting& painting, int index, bool) const {
    painting.DeleteDropDir(index);
}

// The focus mark

ElementLook EtcComp::Look() const {
    return {Sprite("board/select_frame")};
}

std::string EtcComp::VariantName() const {
    return ToLower(EnumName(m_EtcType));
}

void EtcComp::Apply(Painting& painting, int index) const {
    painting.SetEtc(index);
}

void EtcComp::Remove(Painting& painting, int index, bool) const {
    painting.DeleteEtc(index);
}

// The variants of a kind

std::vector<ColorType> PaletteColorsOf(ItemType type) {
    return HasColor(type) ? std::vector(kPaletteColors.begin(), kPaletteColors.end())
                          : std::vector{ColorType::None};
}

std::vector<int> PaletteDefencesOf(PanelType type) {
    const TileWord& word = *WordOf(type);

    std::vector<int> defences;
    switch (word.number) {
    case TileNumber::Nothing: defences.push_back(word.usual); break;
    case TileNumber::Strength:
        for (int strength = 1; strength <= word.strongest; ++strength) {
            defences.push_back(strength);
        }
        break;
    case TileNumber::Color:
        for (const ColorType color : kPaletteColors) {
            defences.push_back(static_cast<int>(color));
        }
        break;
    case TileNumber::Shape:
        for (const SteleType shape : EnumValues<SteleType>()) {
            defences.push_back(static_cast<int>(shape));
        }
        break;
    }
    return defences;
}

} // namespace plum
