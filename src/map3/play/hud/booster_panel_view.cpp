/*
 * Builds the booster buttons from a list of types, one prefab instance for each type that has an
 * entry in the info table, and shrinks the panel if the canvas is too low for it. The buttons are
 * made at start, their counts are refreshed right after, and the fitting follows a frame later.
 * Lookups by type then search the list filled here.
 */
#include "map3/play/hud/booster_panel_view.h"

#include "core/records/player_data.h"
#include "core/tables/booster_table.h"
#include "core/util/execute_utility.h"
#include "engine/base/log.h"
#include "engine/scene/prefab.h"
#include "engine/ui/canvas.h"
#include "map3/play/boosters/booster.h"
#include "map3/play/boosters/button_booster.h"
#include "map3/play/hud/booster_guide_view.h"
#include "map3/play/hud/booster_info_table.h"

namespace plum {

REGISTER_COMPONENT(BoosterPanelView);

namespace {

constexpr float kBoosterButtonScale = 1.1f;
/// The panel wants this much room for each unit of its buttons' height.
constexpr float kBoosterPanelRoom = 1.1f;

} // namespace

void BoosterPanelView::OnStart() {
    for (const BoosterType type : boosterTypes) {
        AddButton(type);
    }
    UpdateTextBoosterCount();
    // The fit measures the buttons' positions, so it does not rely on those they have at the
    // moment they are made.
    ExecuteUtility::ExecuteNextFrame(this, [this] { FitToScreen(); });
}

void BoosterPanelView::AddButton(BoosterType type) {
    const BoosterInfoTable::BoosterInfo* info = BoosterInfoTable::Instance().Find(type);
    if (!info) {
        LogError("{}: no entry for {}", BoosterInfoTable::kResource, EnumName(type));
        return;
    }

    Json node;
    node.Set("name", fmt::format("{}Button", EnumName(type)));
    node.Set("prefab", boosterButtonTemplate);
    node.Set("style", info->buttonStyle);
    SceneObject* button = InstantiateNode(node, boosterGroupTransform);
    button->SetScale(kBoosterButtonScale);

    Booster* booster = button->GetComponent<ButtonBooster>()->ForceStart(type);
    // The guide view is set before the booster's own ForceStart, so it is in place when the
    // starting code runs.
    booster->guideView = guideView;
    booster->ForceStart();
    // The size before the append is the index: the first button gets 0, and a type skipped for
    // want of an entry leaves no gap.
    booster->SetUiIndex(static_cast<int>(boosterUI.size()));
    booster->SetImage(info->sprite);
    booster->SetTextGuide(info->guide);
    if (PlayerData::Current().match3Data.level < BoosterUtility::GetIngameUnlockLevel(type)) {
        booster->SetLocked();
    }
    boosterUI.emplace_back(booster);
}

// This matters when the buttons stand in a column.
void BoosterPanelView::FitToScreen() {
    if (boosterUI.empty()) {
        return;
    }

    const SceneObject* first = boosterUI.front()->Owner();
    const SceneObject* last = boosterUI.back()->Owner();
    // Buttons 100 high at scale 1.1, the first and last 390 apart, make 390 + 110 = 500, so 550 is
    // needed. A canvas 495 high then gives a scale of 0.9. The panel is only ever shrunk here, not
    // enlarged.
    const float height = std::abs(last->position.y - first->position.y) + first->size.y * first->scale.y;
    const float needed = height * kBoosterPanelRoom;
    const float available = Owner()->GetComponentInParent<Canvas>()->Size().y;
    if (available < needed) {
        Owner()->SetScale(available / needed);
    }
}

Booster* BoosterPanelView::GetBooster(BoosterType type) const {
    for (Booster* booster : boosterUI) {
        if (booster->boosterType == type) {
            return booster;
        }
    }
    return nullptr;
}

SceneObject* BoosterPanelView::GetBoosterButtonWithType(BoosterType type) const {
    const Booster* booster = GetBooster(type);
    return booster ? booster->Owner() : nullptr;
}

void BoosterPanelView::UpdateTextBoosterCount() {
    for (Booster* booster : boosterUI) {
        booster->UpdateTextBoosterCount();
    }
}

} // namespace plum
