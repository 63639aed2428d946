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

    /// Called once, and told whether the hit counted.
    using HitCompletion = std::function<void(bool success, Panel* panel)>;

    virtual void Init(Board* board, PanelType type, int def, int val, const std::string& addInfo);
    /// `arroundRoot` is the bursting neighbour, null for a direct hit.
    virtual void Brust(Board* arroundRoot, HitCompletion complete);

    /// Called for a tile that appears during play.
    virtual void Create() {}

    /// Called when this creator tile has made a piece.
    virtual void AddAction() {}

    /// Reports one lost stage to the goals.
    void MissionApply();
    /// Shows picture `def`, counted from 1. A number for which the kind has no picture changes nothing.
    void SetSprite(int def);
    void SetVisible(bool visible);
    /// The finger goes down on the tile, at this point of the board's world. If a booster is selected, it is
    /// used on the cell there.
    void OnTouchBegin(Vec2 point);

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
    /// For a warp, the number of its pair. For a stele, the index of its top left cell.
    int Value = 0;
    /// The seconds from a hit until it counts for its goal and a destroyed tile is removed.
    float PanelDestoryTime = kUsualDestroySeconds;

protected:
    void OnLoaded() override;

    /// Removes one stage, and shows the picture, effects and sound that the catalogue gives for it.
    void LoseStage();
    /// Plays the effects and the sound of a hit that leaves `stage`.
    void ShowHit(int stage, int pictureIndex);
    Vec3 CellPosition() const;

    /// The same object as `m_SpriteRender`, with its animations.
    PieceSprite* picture = nullptr;

private:
    void OnPointerDown(const PointerEvent& event) override { OnTouchBegin(event.world); }

    const TileKind* kind = nullptr;

    // Hides the field list of the flags, which come from the catalogue and not from a prefab.
    FIELDS(Panel);
};

} // namespace plum
