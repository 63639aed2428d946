#pragma once

#include "engine/graphics/sprite.h"
#include "engine/input/pointer_handler.h"
#include "engine/scene/binding.h"
#include "tools/editor/cell_record.h"

namespace plum {

class EditorManager;
class ElementView;
class Image;

/// The arrows of one cell. Each is named after the way it points, which is away from its drop direction.
class DropEBoard : public Component {
public:
    void Show(const std::vector<DROP_DIR>& directions);

private:
    Ref<SceneObject> Drop_U;
    Ref<SceneObject> Drop_D;
    Ref<SceneObject> Drop_L;
    Ref<SceneObject> Drop_R;
    Ref<SceneObject> Drop_Last;

    FIELDS(DropEBoard, Drop_U, Drop_D, Drop_L, Drop_R, Drop_Last);
};

/// One cell of the editor's board. It draws a `CellRecord`, and tells the editor what the mouse does on it.
class EBoard : public Component, public PointerHandler {
public:
    void Init(EditorManager* owner, int index);
    void Show(const CellRecord& cell);
    void ShowArrows(bool on);
    /// A small bounce, for a cell that has just been painted.
    void Bounce();

    int X = 0;
    int Y = 0;
    int INDEX = 0;

private:
    bool HearsRightButton() const override { return true; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    bool OnWheel(const PointerEvent& event) override;

    void ShowGround(const CellRecord& cell);
    void ShowStele(const CellRecord& cell);
    void ShowUnder(const CellRecord& cell);
    void ConveyerBeltUpdate(const ConveyerBeltInfo& belt);
    void ShowTop(const CellRecord& cell);
    /// Shifts a picture of several cells, so that this cell's part of it is seen.
    void ShowOwnPart(ElementView& view, Point anchor, Point size) const;

    Ref<Image> checkerboard;
    /// The two pictures of the checkerboard, and the outline of a hole.
    Sprite PanelD_Spr1;
    Sprite PanelD_Spr2;
    Sprite holeOutline;
    // The six layers, from the bottom.
    Ref<ElementView> PanelD;
    Ref<ElementView> PanelB;
    Ref<ElementView> PanelF;
    Ref<ElementView> PanelUn;
    Ref<ElementView> PanelUp;
    Ref<ElementView> PanelT;
    Ref<ElementView> piece;
    /// What bounces.
    Ref<SceneObject> things;
    /// The marks on the open side of a belt's first and last cell, drawn for the left side.
    Ref<SceneObject> beltStart;
    Ref<SceneObject> beltEnd;
    Ref<SceneObject> focusMark;
    Ref<SceneObject> hoverFrame;
    Ref<DropEBoard> Drop_EBoard;
    /// From the middle of the cell to a warp or another marker.
    float markerDistance = 0;
    /// Soil lets the stele under it show through.
    float alphaOverStele = 1;

    FIELDS(EBoard, checkerboard, PanelD_Spr1, PanelD_Spr2, holeOutline, PanelD, PanelB, PanelF, PanelUn,
           PanelUp, PanelT, piece, things, beltStart, beltEnd, focusMark, hoverFrame, Drop_EBoard,
           markerDistance, alphaOverStele);

    Ref<EditorManager> editor;
    /// What the wheel has turned short of a whole notch, as touchpads do.
    float AxiScrollWheel = 0;
};

} // namespace plum
