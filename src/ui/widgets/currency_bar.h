#pragma once

#include "core/events.h"
#include "engine/scene/binding.h"
#include "engine/tween/tween.h"

#include <string>

namespace plum {

class Label;
struct Stamina;

/// Implemented by the lives shop. The bar hands it the countdown that it shows.
class StaminaTimeDisplay {
public:
    virtual void UpdateStaminaTimeText(const std::string& text) = 0;

protected:
    ~StaminaTimeDisplay() = default;
};

/// The strip of lives, coins and gems at the top of the home screen (prefab "ui/currency_bar").
///
/// It never reads the balances: it shows the totals from the `GlobalEventId` events, at once or by counting
/// up to them.
class CurrencyUIView : public Component {
public:
    /// A total, and the number on its label, which may still be counting towards it.
    struct Balance {
        /// Each ends a count to an older total.
        void Show(int newTotal);
        void CountTo(int newTotal, float seconds);
        /// Not below zero.
        void CountBy(int change, float seconds);

        Ref<Label> text;
        /// Where flying coins or gems start and land.
        Ref<SceneObject> icon;

        FIELDS(Balance, text, icon);

    private:
        void Write(int number);

        int total = 0;
        int shown = 0;
        Tween counting;
    };

    void UpdateCoin(int value);
    void UpdateGem(int value);
    void UpdateStar(int value);
    /// Count by `delta` from the total.
    void PlayChangeCoinAnim(float duration, int delta);
    void PlayChangeGemAnim(float duration, int delta);

    /// Shows the lives and the time to the next one, or the rest of the unlimited time.
    void UpdateStamina();
    void UpdateStaminaText(int value);

    void OnCoinClicked();
    void OnGemClicked();
    void OnStaminaClicked();

    /// The lives that it shows; the player's own unless others are set before it starts.
    Stamina* stamina = nullptr;

    Balance coins;
    Balance gems;
    /// Where flying lives land.
    Ref<SceneObject> staminaIcon;

private:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

    Stamina& Lives() const;

    Ref<SceneObject> staminaInfinityImage;
    Ref<Label> staminaText;
    Ref<Label> staminaStatusText;
    Ref<SceneObject> staminaFullText;
    Ref<Label> starText;

    FIELDS(CurrencyUIView, coins, gems, staminaInfinityImage, staminaText, staminaStatusText, staminaFullText,
           starText, staminaIcon);
    HANDLERS(OnCoinClicked, OnGemClicked, OnStaminaClicked);

    /// Of the wall clock.
    WallTicks shownSecond = 0;
};

} // namespace plum
