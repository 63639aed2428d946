#pragma once

#include "core/events.h"
#include "engine/scene/binding.h"

#include <string>

namespace plum {

class Label;
struct Stamina;

/// Implemented by the lives shop, so that it opens with the bar's countdown already filled in.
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
    void UpdateCoin(int value);
    void UpdateGem(int value);
    void UpdateStar(int value);
    /// Animate the shown number by `delta`, but not below zero.
    void PlayChangeCoinAnim(float duration, int delta);
    void PlayChangeGemAnim(float duration, int delta);

    /// Reads the remaining times again, and shows them.
    void UpdateStamina();
    void UpdateStaminaText(int value);

    void OnCoinClicked();
    void OnGemClicked();
    void OnStaminaClicked();

    /// The lives that it shows; the player's own unless others are set before it starts.
    Stamina* stamina = nullptr;

    /// Where flying coins, gems and lives start and land.
    Ref<SceneObject> coinIcon;
    Ref<SceneObject> gemIcon;
    Ref<SceneObject> staminaIcon;

private:
    void OnCreate() override;
    void OnShow() override;
    void OnStart() override;

    void OnPause(bool) override { UpdateStamina(); }

    void OnFocus(bool) override { UpdateStamina(); }

    void CountCoinsTo(int target, float duration);
    void CountGemsTo(int target, float duration);
    Stamina& Lives() const;
    Routine TickEverySecond();
    void StaminaSchedule();

    Ref<Label> coinText;
    Ref<Label> gemText;
    Ref<SceneObject> staminaInfinityImage;
    Ref<Label> staminaText;
    Ref<Label> staminaStatusText;
    Ref<SceneObject> staminaFullText;
    Ref<Label> starText;

    FIELDS(CurrencyUIView, coinText, gemText, staminaInfinityImage, staminaText, staminaStatusText,
           staminaFullText, starText, coinIcon, gemIcon, staminaIcon);
    HANDLERS(OnCoinClicked, OnGemClicked, OnStaminaClicked);

    int coinCount = 0;
    int gemCount = 0;
    int staminaRemainingTime = 0;
    int staminaInfinityRemainingTime = 0;
    bool hasStarted = false;
};

} // namespace plum
