#include "decor/panels/panel_placement.h"

#include "engine/scene/binding.h"

namespace plum {

namespace {

/// In canvas units.
constexpr float kEdgeMargin = 12;

void MoveBetweenEdges(SceneObject* panel) {
    const float play = (panel->Parent()->RectSize().x - panel->RectSize().x) / 2 - kEdgeMargin;
    panel->position.x = play > 0 ? std::clamp(panel->position.x, -play, play) : 0;
}

/// A screen that gets narrower while a panel is open must not push its buttons out of reach.
class StaysBetweenEdges : public Component {
    void OnLateUpdate() override { MoveBetweenEdges(Owner()); }
};

REGISTER_COMPONENT(StaysBetweenEdges);

} // namespace

void PlaceBesideIcon(SceneObject* panel, Vec2 icon, float distance) {
    panel->SetWorldPosition(Vec2(icon.x, icon.y > 0 ? icon.y - distance : icon.y + distance));
    MoveBetweenEdges(panel);
}

} // namespace plum
