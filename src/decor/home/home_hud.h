#pragma once

#include "engine/scene/binding.h"
#include "ui/widgets/edge_snap.h"

#include <string>
#include <vector>

namespace plum {

class Breathe;
class Label;
class SocialPage;

/// The home screen's HUD: the bars at the top, Play and its neighbours at the bottom, and a column of buttons
/// on each side. It decides which buttons are unlocked, and slides them away when another screen opens. Most
/// side buttons have their own component.
class DirectUIView : public Component {
public:
    void Show();
    /// `withCurrencyPanel` says whether the currency panel goes too. If not, it stays, or comes back.
    void Hide(bool withCurrencyPanel);
    void CheckButtonStatus();

    /// False while something covers the room.
    bool IsShown() const { return isShown; }

    static bool checkPackageAppIsPresent(const std::string& package);

private:
    /// A group of widgets that slides off the screen. `factors` is its hidden offset, in multiples of its
    /// size.
    struct Slide {
        Ref<SceneObject> widget;
        Vec2 factors{0};

        FIELDS(Slide, widget, factors);

        UIEdgeSnapPosition snap;
    };

    void OnLoaded() override;
    void OnStart() override;
    void OnLateUpdate() override;
    /// 0 unless there is a banner, or may soon be one.
    float TopOfBanner() const;

    /// An event, or the pause after it, may end while the player is at home.
    Routine WatchEventButtons();
    void CheckEventButtons();
    void CheckPackButtons();
    void OnRoomView();
    void OnEditItems();
    void OnSetting();
    void OnFanpage();
    void OnDailyBonus();

    Slide currencyPanel;
    std::vector<Slide> slides;
    Ref<Label> levelText;
    /// Stands on the banner, or else on the edge of the screen.
    Ref<SceneObject> bottomRow;
    /// Makes the button of the rooms breathe while the next room waits for its first item.
    Ref<Breathe> roomsInvitation;
    Ref<SceneObject> freeGiftsButton;
    Ref<SceneObject> dailyBonusButton;
    Ref<SceneObject> questsButton;
    Ref<SceneObject> fanpageButton;
    Ref<SocialPage> socialPage;
    Ref<SceneObject> spinButton;
    Ref<SceneObject> removeAds;
    Ref<SceneObject> weeklyPack;
    Ref<SceneObject> monthlyPack;
    Ref<SceneObject> collector;
    Ref<SceneObject> seasonPass;
    Ref<SceneObject> gardenRace;
    Ref<SceneObject> gardenQuest;
    float animateDuration = 0.25f;

    FIELDS(DirectUIView, currencyPanel, slides, levelText, bottomRow, roomsInvitation, freeGiftsButton,
           dailyBonusButton, questsButton, fanpageButton, socialPage, spinButton, removeAds, weeklyPack,
           monthlyPack, collector, seasonPass, gardenRace, gardenQuest, animateDuration);
    HANDLERS(OnRoomView, OnEditItems, OnSetting, OnFanpage, OnDailyBonus);

    bool isShown = true;
    bool isBannerAwaited = false;
    /// Where the bottom row stands, or is gliding to.
    float rowPlace = 0;
};

} // namespace plum
