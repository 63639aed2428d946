#pragma once

#include "core/enums.h"
#include "ui/popup/popup_base.h"

#include <vector>

namespace plum {

class Button;
class CollectBlockView;
class Image;
class Label;
class UIGardenRacePlayerPanel;

/// The card of one head-start booster: in stock, for sale, chosen, unlimited or still locked.
class HeadStartBoosterView : public Component {
public:
    bool IsAvailable() const { return available; }

    bool IsUnlimited() const;

    void Infinity();
    void Disable();
    /// With a count of 0 it shows the price instead.
    void SetCount(int count);
    void SetSelected(bool selected);

private:
    void ShowOnly(const SceneObject* mark);

    Ref<Image> iconImage;
    Ref<SceneObject> countBgImage;
    Ref<Label> countText;
    Ref<SceneObject> tickButton;
    Ref<SceneObject> costObject;
    Ref<SceneObject> infinityObject;
    Ref<SceneObject> lockObject;
    /// Shown while the booster is selected for the level.
    Ref<SceneObject> highlight;

    FIELDS(HeadStartBoosterView, iconImage, countBgImage, countText, tickButton, costObject, infinityObject,
           lockObject, highlight);

    bool available = true;
};

/// The popup before every level, with its goals, the head-start boosters and the Play buttons. It costs no
/// life.
///
/// In the level scene it offers a retry or the next level, and closing it leads home.
class PopupGameStart : public PopupBase {
public:
    void Show() override;
    void Close(bool forceDestroying) override;
    void Reactive() override;

    /// For the opener, before the first frame.
    void SetPlayNextLevel();

    void OnBoosterPressed(int index);
    void OnEventButtonGamePlay();
    void OnEventButtonGamePlay3Moves();

private:
    void OnStart() override;
    void OnUpdate() override;

    float PanelHeight() const;
    /// The lowest place at which the panel clears the ad rectangle.
    float HeightOverAd() const;
    bool HasRoomForAd() const;
    void ShowGoals();
    void ShowBoosters();
    void ShowRace();
    /// Unlimited now, or still shown as unlimited: that time may begin or end while the card is open, and
    /// neither costs a booster.
    bool IsFree(int index) const;
    bool BuyBooster(HeadStartBoosterType type);
    bool HasLife() const;
    /// Disables the popup, and returns the function that loads the level.
    std::function<void()> Commit();

    Ref<Label> TextLevel;
    Ref<Label> PlayButtonText;
    Ref<Label> Play3MovesButtonText;
    Ref<Button> btnPlayAds;
    Ref<SceneObject> layoutPlay;
    Ref<SceneObject> layoutNextLevel;
    Ref<SceneObject> afterglow;
    Ref<SceneObject> GoalGroupTransform;
    Ref<CollectBlockView> GoalSample;
    std::vector<Ref<HeadStartBoosterView>> headStartBoosterViews;
    std::vector<Ref<SceneObject>> arrows;
    Ref<UIGardenRacePlayerPanel> gardenRacePlayers;
    /// The highest place that the panel can take on a 9:16 screen. It is there during a booster's lesson.
    float raisedY = 0;
    /// From the panel's middle to its lower edge.
    float panelDepth = 0;

    FIELDS_EXTENDING(PopupGameStart, PopupBase, TextLevel, PlayButtonText, Play3MovesButtonText, btnPlayAds,
                     layoutPlay, layoutNextLevel, afterglow, GoalGroupTransform, GoalSample,
                     headStartBoosterViews, arrows, gardenRacePlayers, raisedY, panelDepth);
    HANDLERS_EXTENDING(PopupBase, OnBoosterPressed, OnEventButtonGamePlay, OnEventButtonGamePlay3Moves);

    bool isRetryState = false;
    bool isPlayNextLevel = false;
    bool hasLesson = false;
    bool reloadMatch3Scene = false;
    int adMoves = 0;
    /// Empty until the first frame.
    std::vector<bool> boosterSelected;
};

} // namespace plum
