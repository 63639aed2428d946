#include "tools/editor/editor_cell.h"

#include "engine/base/lists.h"
#include "engine/graphics/clipping.h"
#include "engine/graphics/image.h"
#include "match3/pieces/catalogue.h"
#include "tools/editor/editor_scene.h"
#include "tools/editor/element_view.h"

#include <fmt/format.h>

namespace plum {

REGISTER_COMPONENT(DropEBoard);
REGISTER_COMPONENT(EBoard);

namespace {

constexpr float kCellBounceScale = 1.2f;
constexpr float kCellBounceSeconds = 0.18f;

ElementLook LookOfLayer(const CellRecord& cell, PanelSort sort) {
    return cell.Layer(sort) ? LookOfTile(*cell.Layer(sort)) : ElementLook();
}

/// Turns what was drawn for the left side to this one.
float BeltAngleOf(ConveyerBeltDir side) {
    return -90.0f * static_cast<float>(side);
}

/// The way that pieces move through the cell, with y upwards.
Vec2 FlowThrough(const CellRecord& cell) {
    const bool hasDirection = !cell.arrows.empty() && cell.arrows.front() != DROP_DIR::List;
    const Point towardsSource = StepOf(hasDirection ? cell.arrows.front() : DROP_DIR::U);
    return {-towardsSource.x, towardsSource.y};
}

} // namespace

void DropEBoard::Show(const std::vector<DROP_DIR>& directions) {
    Drop_D->SetActive(Contains(directions, DROP_DIR::U));
    Drop_U->SetActive(Contains(directions, DROP_DIR::D));
    Drop_R->SetActive(Contains(directions, DROP_DIR::L));
    Drop_L->SetActive(Contains(directions, DROP_DIR::R));
    Drop_Last->SetActive(Contains(directions, DROP_DIR::List));
}

void EBoard::Init(EditorManager* owner, int index) {
    editor = owner;
    INDEX = index;
    X = Point::OfIndex(index).x;
    Y = Point::OfIndex(index).y;
    Owner()->name = fmt::format("Cell {},{}", X, Y);
}

void EBoard::Show(const CellRecord& cell) {
    ShowGround(cell);
    ShowStele(cell);

    PanelF->Show(LookOfLayer(cell, PanelSort::Floor));
    PanelF->Picture().color.a = cell.Has(PanelType::Stele) ? alphaOverStele : 1;

    ShowUnder(cell);
    piece->Show(LookOfPiece(cell.piece));
    PanelUp->Show(LookOfLayer(cell, PanelSort::Upper));
    ShowTop(cell);

    focusMark->SetActive(cell.hasFocus);
    Drop_EBoard->Show(cell.arrows);
}

void EBoard::ShowArrows(bool on) {
    Drop_EBoard->Owner()->SetActive(on);
}

void EBoard::Bounce() {
    KillTweens(things);
    TweenScale(things, 1, kCellBounceSeconds).From(kCellBounceScale).SetEase(Ease::OutQuad);
}

void EBoard::ShowGround(const CellRecord& cell) {
    const bool hasFloor = cell.Has(PanelType::Default_Full) || cell.hasFloorUnderCreator;
    checkerboard->sprite = !hasFloor ? holeOutline : INDEX % 2 == 0 ? PanelD_Spr1 : PanelD_Spr2;
    PanelD->Show(cell.Has(PanelType::Creator_Empty) ? LookOfLayer(cell, PanelSort::Default) : ElementLook());
}

void EBoard::ShowStele(const CellRecord& cell) {
    ElementLook look = LookOfLayer(cell, PanelSort::Bottom);
    if (const std::optional<PanelData>& stele = cell.Layer(PanelSort::Bottom)) {
        look.number = stele->value;
        ShowOwnPart(*PanelB, Point::OfIndex(stele->value), SizeOf(static_cast<SteleType>(stele->defence)));
    }
    PanelB->Show(look);
}

void EBoard::ShowUnder(const CellRecord& cell) {
    const std::optional<PanelData>& tile = cell.Layer(PanelSort::Under);
    const bool isJewelTree =
        tile && tile->paneltype >= PanelType::JewelTree_A && tile->paneltype <= PanelType::JewelTree_D;

    PanelUn->Show(LookOfLayer(cell, PanelSort::Under));
    PanelUn->Owner()->GetComponent<ClipRect>()->SetEnabled(isJewelTree);
    if (isJewelTree) {
        ShowOwnPart(*PanelUn, AnchorOf(tile->paneltype, {X, Y}), {2, 2});
    } else {
        ShowOwnPart(*PanelUn, {X, Y}, {1, 1});
    }

    beltStart->SetActive(false);
    beltEnd->SetActive(false);
    if (cell.Has(PanelType::ConveyerBelt)) {
        ConveyerBeltUpdate(cell.m_ConveyerBeltInfo);
    }
}

/// The straight belt is drawn from left to right, the bend from left to bottom.
void EBoard::ConveyerBeltUpdate(const ConveyerBeltInfo& belt) {
    const bool isStraight = belt.Dir_Out == Opposite(belt.Dir_In);
    const bool isMirrored = !isStraight && Turned(belt.Dir_Out, 1) != belt.Dir_In;
    const PictureSet& pictures = FindTileKind(PanelType::ConveyerBelt)->pictures;

    PanelUn->Show({.sprite = pictures.At(isStraight ? 0 : 1),
                   .rotation = BeltAngleOf(belt.Dir_In),
                   .isFlipped = isMirrored});

    beltStart->SetActive(belt.Type == ConveyerBeltType::Start);
    beltStart->rotation = BeltAngleOf(belt.Dir_In);
    beltEnd->SetActive(belt.Type == ConveyerBeltType::End);
    beltEnd->rotation = BeltAngleOf(belt.Dir_Out);
}

/// As in play, a warp's exit lies where pieces come in, and the other markers where they leave.
void EBoard::ShowTop(const CellRecord& cell) {
    ElementLook look = LookOfLayer(cell, PanelSort::Top);
    if (const std::optional<PanelData>& marker = cell.Layer(PanelSort::Top)) {
        const Vec2 flow = FlowThrough(cell);
        const float distance = marker->paneltype == PanelType::Warp_Out ? -markerDistance : markerDistance;

        PanelT->Owner()->SetLocalPosition(flow * distance);
        look.rotation = AngleOf(flow) + 90;
        look.number = IsWarpTile(marker->paneltype) ? std::optional(marker->value) : std::nullopt;
    }
    PanelT->Show(look);
}

void EBoard::ShowOwnPart(ElementView& view, Point anchor, Point size) const {
    const Vec2 middle = Vec2(anchor.x, anchor.y) + Vec2(size.x - 1, size.y - 1) / 2.0f;
    const Vec2 cellsAway(middle.x - X, Y - middle.y);
    view.Picture().Owner()->SetLocalPosition(cellsAway * Owner()->RectSize());
}

void EBoard::OnPointerDown(const PointerEvent& event) {
    editor->BeginStroke(*this, event);
}

void EBoard::OnPointerUp(const PointerEvent&) {
    editor->EndStroke();
}

void EBoard::OnPointerEnter(const PointerEvent&) {
    hoverFrame->SetActive(true);
    editor->ContinueStroke(*this);
}

void EBoard::OnPointerExit(const PointerEvent&) {
    hoverFrame->SetActive(false);
    AxiScrollWheel = 0;
}

bool EBoard::OnWheel(const PointerEvent& event) {
    AxiScrollWheel += event.wheel;
    if (const int notches = static_cast<int>(AxiScrollWheel); notches != 0) {
        AxiScrollWheel -= static_cast<float>(notches);
        editor->TurnWheel(*this, notches);
    }
    return true;
}

} // namespace plum
