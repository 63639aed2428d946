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

/// The season's track, with a free and a paid column. It animates the wins since the last visit, pays the
/// prizes that are reached, and opens the popup that sells the pass.
class UIPopupSeasonPass : public TrackPopup {
public:
    void Show() override;

    /// After the purchase: a ticket flies to the paid column and unlocks it.
    void ShowItemActivate();

private:
    void OnCreate() override;
    /// Adds the next few: all rows at once would make the opening frame late.
    void AddRows();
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
    HANDLERS_EXTENDING(TrackPopup, PressButtonActivate);

    std::vector<Ref<UISeasonPassPack>> seasonPacks;
    /// The item count and the pass state on the screen. They lag behind the player data during an animation.
    int shownCount = 0;
    bool shownActive = false;
    /// The end time of the season on the screen, to notice when a new season has started.
    std::string shownSeasonEnd;
    RoutineHandle filling;
};

} // namespace plum
