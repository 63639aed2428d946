#pragma once

#include "events/event_screen.h"

namespace plum {

class Label;
class ScrollView;
class Slider;
struct Reward;

/// Base of the collector and season pass screens: a list with a progress rail, a bar that new items fly into,
/// and an opening animation during which the screen cannot be closed.
///
/// The opening always starts from the player data, so it can be interrupted and played again.
class TrackPopup : public EventScreen {
public:
    void Show() override;
    void Close(bool forceDestroying) override;

protected:
    static constexpr float kScrollSeconds = 1;

    /// Sets up the screen as the player last saw it, then animates the new progress.
    virtual Routine PlayOpening() = 0;

    /// Starts the opening animation, or restarts it.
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
    /// Scales the bundle up from zero at its place in the layout.
    SceneObject* PopUpBundle(const std::string& caption);

    /// Pays a claimed prize and shows the reward screen. For a currency, the counters stay visible until it
    /// has landed.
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
    /// How far one row scrolls the list, as a fraction of the scroll range.
    float scrollPerRow = 0;

    Vec3 bundleHome{0};
    RoutineHandle opening;
    RoutineHandle flight;
    RoutineHandle walletVisit;
};

} // namespace plum
