#include "decor/panels/panel_placement.h"

#include "engine/scene/game_object.h"

namespace plum {

namespace {

/// In canvas units.
constexpr float kEdgeMargin = 12;

} // namespace

void PlaceBesideIcon(GameObject* panel, Vec2 icon, float distance) {
    panel->SetWorldPosition(Vec2(icon.x, icon.y > 0 ? icon.y - distance : icon.y + distance));

    const float play = (panel->Parent()->RectSize().x - panel->RectSize().x) / 2 - kEdgeMargin;
    panel->position.x = play > 0 ? std::clamp(panel->position.x, -play, play) : 0;
}

} // namespace plum
