#pragma once

#include "events/event_screen.h"

namespace plum {

class Label;
class ScrollView;
class Slider;
struct Reward;

/// What the screens of the collector and the season pass share: a list with a rail down it, a bar that new
/// items fly into, and an opening during which the screen cannot be closed.
///
/// The opening always starts from the record, so it may be cut off anywhere and played again.
class TrackPopup : public EventScreen {
public:
    void Show() override;
    void Close(bool forceDestroying) override;

protected:
    static constexpr float kScrollSeconds = 1;

    /// Sets up the screen as the player last saw it, then plays what is new.
    virtual Routine PlayOpening() = 0;

    /// Starts the opening, in place of one that is under way.
    void BeginOpening();
    /// Makes the list as high as its rows.
    void FitList();
    /// Opens the introduction over this screen, sets `isIntroduce`, and ends when it has been closed.
    Routine ShowPopupIntroduce(PopupType introduction, float delay, bool* isIntroduce);
    /// From the top of the list to a row.
    Routine ScrollFromTop(int row);
    void ScrollTo(int row);
    /// The bundle pops up, shows its count, and flies into the bar.
    Routine FlyIntoBar(int count);
    /// The bundle, grown from nothing where the layout has it.
    SceneObject* PopUpBundle(const std::string& caption);

    /// Pays a claimed prize on the reward screen. For a currency, the counters are in view until it has
    /// landed.
    void Pay(const Reward& prize);

    /// The bar of the segment that is being filled, and its count.
    Ref<Slider> levelProgress;
    Ref<Label> levelProgressText;
    /// The rail beside the rows.
    Ref<Slider> progress;

    FIELDS_EXTENDING(TrackPopup, EventScreen, levelProgress, levelProgressText, progress, bundle, bundleCount,
                     bundleTarget, scrollView, rows, wallet, scrollPerRow);

private:
    void OnLoaded() override;
    Routine OpenThenAllowClosing();
    Routine ShowWallet();

    Ref<SceneObject> bundle;
    Ref<Label> bundleCount;
    Ref<SceneObject> bundleTarget;
    Ref<ScrollView> scrollView;
    Ref<SceneObject> rows;
    Ref<SceneObject> wallet;
    /// The share of the list's range that one row scrolls.
    float scrollPerRow = 0;

    Vec3 bundleHome{0};
    RoutineHandle opening;
    RoutineHandle flight;
    RoutineHandle walletVisit;
};

} // namespace plum
