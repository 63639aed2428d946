#pragma once

#include "events/season_pass/season_pass.h"
#include "events/track/track_popup.h"

#include <vector>

namespace plum {

class LevelIndicator;
class PrizeButton;

/// One tier's row.
class UISeasonPassPack : public Component {
public:
    PrizeButton& Side(TypePack side) const;

    Ref<PrizeButton> freeButton;
    Ref<PrizeButton> activeButton;
    Ref<LevelIndicator> textLevelPack;

    FIELDS(UISeasonPassPack, freeButton, activeButton, textLevelPack);
};

/// The season's two-sided track: brings in the wins since the last visit, pays the prizes that are reached,
/// and leads to the purchase of the pass.
class UIPopupSeasonPass : public TrackPopup {
public:
    void Show() override;
    void Close(bool forceDestroying) override;

    /// The pass has been bought: a ticket flies to its column, and opens it.
    void ShowItemActivate();

private:
    void OnCreate() override;
    Routine PlayOpening() override;
    Routine FillBar(int from, int to);
    Routine FlyTicketToPass();
    void ShowBar(int tierIndex, int filled, int width);
    void ShowTiers(bool celebrate = false);

    void OnCollectorPackClaim(int tier, TypePack side);
    void PressButtonActivate();

    Ref<UISeasonPassPack> packObj;
    Ref<Label> currentPackText;
    Ref<SceneObject> activateButton;
    /// Takes the button's place once the pass is bought.
    Ref<SceneObject> activeMark;

    FIELDS_EXTENDING(UIPopupSeasonPass, TrackPopup, packObj, currentPackText, activateButton, activeMark);
    HANDLERS_EXTENDING(PopupBase, PressButtonActivate);

    std::vector<Ref<UISeasonPassPack>> seasonPacks;
    /// How far the rows are unlocked, and whether the pass's side is: both trail the record during an
    /// animation.
    int shownCount = 0;
    bool shownActive = false;
    /// Tells the season on the screen from any later one.
    std::string shownSeasonEnd;
    RoutineHandle filling;
};

} // namespace plum
