#pragma once

#include "tools/editor/element_view.h"

#include <string>

namespace plum {

class Painting;

NAMED_ENUM(CompType, Item = 0, Panel = 1, Drop = 2, Etc = 3);
NAMED_ENUM(EtcType, Focus = 0);

/// One thing to paint with: a variant of a palette button. Its object has an `ElementView`.
class Comp : public Component {
public:
    /// Shows its picture, and names its object after the variant.
    void Init();

    virtual ElementLook Look() const = 0;
    /// What tells it from the other variants of its button: "red", "3", "2x3".
    virtual std::string VariantName() const = 0;

    /// What the left button and the right button do to a cell.
    virtual void Apply(Painting& painting, int index) const = 0;
    virtual void Remove(Painting& painting, int index, bool isControl) const = 0;

    /// The left button has been let go, after painting these cells in this order.
    virtual void FinishStroke(Painting&, const std::vector<int>& /*painted*/) const {}

    const CompType m_CompType;

protected:
    explicit Comp(CompType type) : m_CompType(type) {}
};

class ItemComp : public Comp {
public:
    ItemComp(ItemType type, ColorType color) : Comp(CompType::Item), m_ItemType(type), m_ColorType(color) {}

    ElementLook Look() const override;
    std::string VariantName() const override;
    void Apply(Painting& painting, int index) const override;
    void Remove(Painting& painting, int index, bool isControl) const override;

    const ItemType m_ItemType;
    const ColorType m_ColorType;
};

class PanelComp : public Comp {
public:
    PanelComp(PanelType type, int defence);

    ElementLook Look() const override;
    std::string VariantName() const override;
    void Apply(Painting& painting, int index) const override;
    void Remove(Painting& painting, int index, bool isControl) const override;
    void FinishStroke(Painting& painting, const std::vector<int>& painted) const override;

    const PanelType m_PanelType;
    const PanelSort m_PanelSort;
    const int Defence;
    /// Warps and steles get their numbers on the board, so no element has one.
    const int Value = 0;
};

class DropComp : public Comp {
public:
    explicit DropComp(DROP_DIR direction) : Comp(CompType::Drop), m_DropDir(direction) {}

    ElementLook Look() const override;
    std::string VariantName() const override;
    void Apply(Painting& painting, int index) const override;
    void Remove(Painting& painting, int index, bool isControl) const override;

    const DROP_DIR m_DropDir;
};

class EtcComp : public Comp {
public:
    explicit EtcComp(EtcType type) : Comp(CompType::Etc), m_EtcType(type) {}

    ElementLook Look() const override;
    std::string VariantName() const override;
    void Apply(Painting& painting, int index) const override;
    void Remove(Painting& painting, int index, bool isControl) const override;

    const EtcType m_EtcType;
};

/// Random and the six colours, or only `None` for a piece without colour.
std::vector<ColorType> PaletteColorsOf(ItemType type);
/// Every strength, colour or shape that a tile can have.
std::vector<int> PaletteDefencesOf(PanelType type);

} // namespace plum
