#pragma once

#include "engine/base/event.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"
#include "services/ad_kits.h"

namespace plum {

class Image;
class Label;
class Slider;

/// A full-screen stand-in ad. The game's clock stands still meanwhile, so it counts its own time.
class AdCard : public Component {
public:
    void Open(bool withReward);

    Event<> clicked;
    /// The player is back from the background, and still sees the ad.
    Event<> resumed;
    /// The argument is whether the reward was earned.
    Event<bool> left;

private:
    struct Poster {
        Sprite picture;
        Color backdrop;

        FIELDS(Poster, picture, backdrop);
    };

    void OnUpdate() override;
    void OnPause(bool paused) override;
    void ShowTime();

    void OnPictureTapped() { clicked.Raise(); }

    void Leave();

    bool IsEarned() const { return rewarded && seconds >= rewardSeconds; }

    std::vector<Poster> posters;
    float closeSeconds = 1;
    float rewardSeconds = 4;
    Ref<Image> picture;
    Ref<Image> backdrop;
    Ref<SceneObject> close;
    Ref<Image> closeWait;
    Ref<SceneObject> countdown;
    Ref<Slider> progress;
    Ref<Label> secondsLeft;
    Ref<SceneObject> collect;

    FIELDS(AdCard, posters, closeSeconds, rewardSeconds, picture, backdrop, close, closeWait, countdown,
           progress, secondsLeft, collect);
    HANDLERS(OnPictureTapped, Leave);

    size_t timesOpened = 0;
    float seconds = 0;
    bool rewarded = false;
};

/// A stand-in banner or rectangle. It takes the touches inside it.
class AdPanel : public Component {
public:
    void SetPlace(AdPlace newPlace);
    void NextPicture();

    AdFormat format = AdFormat::BANNER;
    Event<> clicked;

private:
    void OnShow() override;

    void OnLateUpdate() override { Arrange(); }

    void Arrange();

    void OnTapped() { clicked.Raise(); }

    std::vector<Sprite> pictures;
    Ref<Image> picture;

    FIELDS(AdPanel, format, pictures, picture);
    HANDLERS(OnTapped);

    AdPlace place = AdPosition::Bottom;
    size_t timesChanged = 0;
};

/// Where the stand-in networks draw: above every canvas, popup and cover, and across scene changes.
class AdSurface : public Component {
public:
    /// Made on first use.
    static AdSurface& Instance();
    static bool IsConsentFormOpen();

    /// Opens the card and clears its listeners. Null if it is already open.
    AdCard* OpenCard(bool withReward);
    /// A new, hidden panel. The caller must destroy it.
    AdPanel* MakePanel(AdFormat format);
    void AskForConsent(std::function<void(bool agreed)> answer);

private:
    void OnConsentAnswered(int agreed);

    Ref<SceneObject> panels;
    Ref<AdCard> card;
    Ref<SceneObject> consentForm;

    FIELDS(AdSurface, panels, card, consentForm);
    HANDLERS(OnConsentAnswered);

    std::function<void(bool)> onConsentAnswered;
};

} // namespace plum
