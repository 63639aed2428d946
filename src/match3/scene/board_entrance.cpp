#include "engine/scene/binding.h"
#include "engine/tween/tween.h"
#include "match3/engine/cells/board.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/items/item.h"

namespace plum {

namespace {

/// When it is shown, the board's pieces spring up in a wave from the upper left corner. The wave must have
/// passed before the goal banner lets play begin.
class BoardEntrance : public Component {
    void OnShow() override {
        for (const Board* cell : MatchManager::Instance()->m_ListBoard) {
            if (cell->Piece()) {
                SceneObject* piece = cell->Piece()->Owner();
                TweenScale(piece, piece->scale.x, seconds)
                    .From(Vec2(0))
                    .SetDelay(delay + delayPerCell * (cell->X + cell->Y))
                    .SetEase(Ease::OutBack);
            }
        }
    }

    float delay = 0;
    float delayPerCell = 0;
    float seconds = 0;

    FIELDS(BoardEntrance, delay, delayPerCell, seconds);
};

} // namespace

REGISTER_COMPONENT(BoardEntrance);

} // namespace plum
