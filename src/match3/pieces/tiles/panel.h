#pragma once

#include "engine/input/pointer_handler.h"
#include "engine/scene/component.h"
#include "match3/engine/level_member.h"
#include "match3/pieces/piece_state.h"
#include "match3/stage/stage_enums.h"
#include "match3/stage/tile_flags.h"

#include <string>

namespace plum {

class Board;
class PieceSprite;
class SpriteRenderer;
struct TileKind;

/// A tile: a floor, a block, a cage, a creator or a marker at a cell's edge.
///
/// It is a pooled object that `Init` prepares for a cell. Flags, pictures, goal and the look of a hit come
/// from its row of the tile catalogue. The base class refuses every hit.
class Panel : public Component, public TileFlags, public PointerHandler, public LevelMember {
public:
    static constexpr float kUsualDestroySeconds = 0.25f;

    /// Hears once whether the hit counted.
    using HitCompletion = std::function<void(bool success, Panel* panel)>;

    virtual void Init(Board* board, PanelType type, int def, int val, const std::string& addInfo);
    /// `arroundRoot` is the bursting neighbour, null for a direct hit.
    virtual void Brust(Board* arroundRoot, HitCompletion complete);

    /// It has come into being during play.
    virtual void Create() {}

    /// A creator has made a piece.
    virtual void AddAction() {}

    /// Reports one lost stage to the goals.
    void MissionApply();
    /// Shows picture `def`, counted from 1; one that the kind does not have keeps what is shown.
    void SetSprite(int def);
    void SetVisible(bool visible);
    /// The finger goes down on it: a booster that is being aimed strikes its cell.
    void OnTouchBegin();

    /// Its row of the catalogue.
    const TileKind& Kind() const { return *kind; }

    int CreateScore = 0;
    int DestoryScore = 0;
    SpriteRenderer* m_SpriteRender = nullptr;
    /// The top-left cell of a tile that covers several.
    Board* m_Board = nullptr;
    PanelType m_PanelType = PanelType::Default_Full;
    /// Hits left; for some kinds a shape or a colour.
    int Defence = 1;
    /// A warp's pair number, a stele's anchor cell.
    int Value = 0;
    /// From a hit to its report and the tile's removal.
    float PanelDestoryTime = kUsualDestroySeconds;

protected:
    void OnCreate() override;

    /// Takes one stage, with the picture, effects and sound that the catalogue gives for what is left.
    void LoseStage();
    /// Plays the effects and the sound of a hit that leaves `stage`.
    void ShowHit(int stage, int pictureIndex);
    Vec3 CellPosition() const;

    /// `m_SpriteRender`, with its motions.
    PieceSprite* picture = nullptr;

private:
    void OnPointerDown(const PointerEvent&) override { OnTouchBegin(); }

    const TileKind* kind = nullptr;

    // Hides the field list of the flags, which come from the catalogue and not from a prefab.
    FIELDS(Panel);
};

} // namespace plum
