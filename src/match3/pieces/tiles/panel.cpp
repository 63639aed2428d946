/*
 * Holds what all tiles have in common: set-up from the catalogue, the loss of a stage, and touches
 * for boosters. A kind's own `Brust` usually calls `LoseStage`, which changes the picture and
 * plays the hit, and then reports the result through its callback. `Init` must come before all of
 * this, since it finds the catalogue row and the cell that the other methods read.
 */
#include "match3/pieces/tiles/panel.h"

#include "boards/piece_sprite.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/pieces/catalogue.h"
#include "match3/stage/stage_record.h"

#include <algorithm>

namespace plum {

REGISTER_COMPONENT(Panel);

void Panel::OnLoaded() {
    picture = Owner()->GetComponentInChildren<PieceSprite>();
    m_SpriteRender = picture;
}

void Panel::Init(Board* board, PanelType type, int def, int val, const std::string& /*addInfo*/) {
    kind = FindTileKind(type);
    // Copies only the flags part of the tile. Both lookups must succeed for this type, which
    // `CreatePanel` checks before it hands out a tile.
    static_cast<TileFlags&>(*this) = *GetPanelInfo(type);
    DestoryScore = kind->score;

    m_Board = board;
    m_PanelType = type;
    Defence = def;
    Value = val;
    PanelDestoryTime = kUsualDestroySeconds;

    // A pooled tile may come back in the middle of an animation, or hidden.
    KillTweens(Owner());
    SetVisible(true);
    if (picture) {
        picture->Calm();
        picture->sprite = kind->pictures.Nearest(def - 1);
    }
}

void Panel::Brust(Board* /*arroundRoot*/, HitCompletion complete) {
    Invoke(complete, false, this);
}

void Panel::MissionApply() {
    if (kind->goal != MissionKind::None) {
        Level().missions->MissionApply(Owner(), FamilyOf(kind->goal), kind->goal);
    }
}

void Panel::SetSprite(int def) {
    if (const Sprite sprite = kind->pictures.At(def - 1)) {
        picture->sprite = sprite;
    }
}

void Panel::SetVisible(bool visible) {
    if (picture) {
        picture->Owner()->SetActive(visible);
    }
}

void Panel::OnTouchBegin(Vec2 point) {
    const MatchManager* match = Level().match;
    if (!match->AcceptsTouch() || match->m_TouchState != TouchState::CashItemUse) {
        // Outside booster use, a touch on a tile does nothing here.
        return;
    }

    // Not always `m_Board`, because a tile may cover several cells.
    Board* touched = *std::ranges::min_element(match->m_ListBoard, {}, [point](const Board* cell) {
        return glm::distance(Vec2(cell->GetBoardPos()), point);
    });
    if (TheTutorial().CanTouchingItem(touched)) {
        TheHud().CashItemUse(touched);
    }
}

void Panel::LoseStage() {
    --Defence;
    // From 3 hits the defence falls to 2 and the picture at index 1 is shown. At 0 there is no
    // picture to show, so the last one stays.
    SetSprite(Defence);
    ShowHit(Defence, Defence);
}

void Panel::ShowHit(int stage, int pictureIndex) {
    picture->Squash(0.14f);

    // A kind may have no entry for this stage; then the squash is all that shows.
    if (const TileHit* hit = kind->HitLeaving(stage)) {
        for (const BoardEffect effect : hit->effects) {
            Level().effects->Play(effect, CellPosition(), pictureIndex);
        }
        PlayLevelSound(hit->sound);
    }
}

Vec3 Panel::CellPosition() const {
    return m_Board->GetBoardPos();
}

} // namespace plum
