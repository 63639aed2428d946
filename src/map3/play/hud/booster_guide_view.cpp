/*
 * Switches the booster buttons between their normal look and the one they have while a booster is
 * armed. Registered boosters form a list, and a booster's place in that list is the index by which
 * one button is kept pressable. Showing the view hides the counts and has Match3GameUI darken the
 * background. Hiding it reverses both and makes the buttons pressable again.
 */
#include "map3/play/hud/booster_guide_view.h"

#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/ui/button.h"
#include "map3/play/boosters/booster.h"
#include "map3/play/hud/booster_info_table.h"
#include "map3/play/hud/match3_game_ui.h"

namespace plum {

REGISTER_COMPONENT(BoosterGuideView);

void BoosterGuideView::RegistBoosterButton(Booster* booster) {
    boosters.emplace_back(booster);
}

void BoosterGuideView::OnShow() {
    for (const Booster* booster : boosters) {
        booster->buttonNumberObj->SetActive(false);
    }
    Match3GameUI::Instance()->OnBoosterSelected();
}

void BoosterGuideView::OnHide() {
    // Not when the whole display is hidden, or its scene ends.
    if (Owner()->IsActiveSelf()) {
        return;
    }

    for (const Booster* booster : boosters) {
        booster->button->SetInteractable(true);
        // A locked booster's number object is left as it is, and a stock of 0 keeps the count
        // hidden.
        if (!booster->IsLocked()) {
            booster->buttonNumberObj->SetActive(booster->Stock() != 0);
        }
    }
    Match3GameUI::Instance()->OnBoosterDeselected();
}

void BoosterGuideView::SetIconImage(BoosterType type) {
    const BoosterInfoTable::BoosterInfo* info = BoosterInfoTable::Instance().Find(type);
    // A type without an entry or a sprite leaves the previous picture and title in place.
    if (info && info->sprite) {
        boosterIcon->sprite = info->sprite;
        boosterIcon->SetNativeSize();
        title->SetKey(info->title);
    }
}

void BoosterGuideView::SetVisualize(bool visible) {
    boosterIcon->SetEnabled(visible);
    title->SetEnabled(visible);
    bg->SetActive(visible);
}

void BoosterGuideView::TurnOnOnlyOneBoosterUI(int uiIndex) {
    for (int index = 0; index < std::ssize(boosters); ++index) {
        // With three buttons and `uiIndex` 1, buttons 0 and 2 are disabled. An index outside the
        // list disables every one.
        boosters[index]->button->SetInteractable(index == uiIndex);
    }
}

} // namespace plum
