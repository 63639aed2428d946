#include "ui/widgets/currency_bar.h"

#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "engine/graphics/label.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(CurrencyUIView);

namespace {

constexpr float kBumpSize = 0.18f;
constexpr float kBumpSeconds = 0.3f;

/// Makes an icon pulse while its number counts.
void Bump(SceneObject* icon) {
    if (icon && !IsTweening(icon)) {
        icon->SetScale(1);
        TweenPunchScale(icon, Vec2(kBumpSize), kBumpSeconds, 1);
    }
}

} // namespace

void CurrencyUIView::OnCreate() {
    auto& events = GlobalEvents();

    events.RegisterEvent(GlobalEventId::CoinChange, this,
                         [this](const EventArg& total) { UpdateCoin(std::any_cast<int>(total)); });
    events.RegisterEvent(GlobalEventId::GemChange, this,
                         [this](const EventArg& total) { UpdateGem(std::any_cast<int>(total)); });
    events.RegisterEvent(GlobalEventId::StaminaChange, this, [this](const EventArg&) { UpdateStamina(); });

    events.RegisterEvent(GlobalEventId::CoinAnimChange, this, [this](const EventArg& argument) {
        const auto count = std::any_cast<CountUp>(argument);
        coins.CountTo(count.total, count.milliseconds / 1000.0f);
    });
    events.RegisterEvent(GlobalEventId::GemAnimChange, this, [this](const EventArg& argument) {
        const auto count = std::any_cast<CountUp>(argument);
        gems.CountTo(count.total, count.milliseconds / 1000.0f);
    });
}

void CurrencyUIView::OnShow() {
    // Hiding the bar has ended its routine.
    if (hasStarted) {
        OnStart();
    }
}

void CurrencyUIView::OnStart() {
    hasStarted = true;
    UpdateStamina();
    StartRoutine(TickEverySecond());
}

// Coins and gems

void CurrencyUIView::Balance::Show(int newTotal) {
    counting.Kill();
    total = newTotal;
    Write(newTotal);
}

void CurrencyUIView::Balance::CountTo(int newTotal, float seconds) {
    counting.Kill();
    total = newTotal;
    counting = TweenInt(text, shown, newTotal, seconds, [this](int number) {
        if (number != shown) {
            Bump(icon);
        }
        Write(number);
    });
}

void CurrencyUIView::Balance::CountBy(int change, float seconds) {
    CountTo(std::max(0, total + change), seconds);
}

void CurrencyUIView::Balance::Write(int number) {
    shown = number;
    text->SetNumber(number);
}

void CurrencyUIView::UpdateCoin(int value) {
    coins.Show(value);
}

void CurrencyUIView::UpdateGem(int value) {
    gems.Show(value);
}

void CurrencyUIView::UpdateStar(int value) {
    if (starText) {
        starText->SetNumber(value);
    }
}

void CurrencyUIView::PlayChangeCoinAnim(float duration, int delta) {
    coins.CountBy(delta, duration);
}

void CurrencyUIView::PlayChangeGemAnim(float duration, int delta) {
    gems.CountBy(delta, duration);
}

void CurrencyUIView::OnCoinClicked() {
    OpenPopup(PopupType::PopupGemStore);
}

void CurrencyUIView::OnGemClicked() {
    OpenPopup(PopupType::PopupGemStore);
}

// Lives

void CurrencyUIView::OnStaminaClicked() {
    if (Lives().IsFull() || Lives().GetInfinityRemainingTime() > 0) {
        OpenPopup(PopupType::PopupFullStamina);
    } else if (auto* shop = dynamic_cast<StaminaTimeDisplay*>(OpenPopup(PopupType::PopupStaminaStore))) {
        shop->UpdateStaminaTimeText(staminaStatusText->Text());
    }
}

void CurrencyUIView::UpdateStamina() {
    staminaRemainingTime = Lives().GetRemainingTime();
    staminaInfinityRemainingTime = Lives().GetInfinityRemainingTime();
    StaminaSchedule();
}

void CurrencyUIView::UpdateStaminaText(int value) {
    staminaText->SetNumber(value);
}

Stamina& CurrencyUIView::Lives() const {
    return stamina ? *stamina : PlayerData::Current().stamina;
}

Routine CurrencyUIView::TickEverySecond() {
    while (true) {
        const DateTime lastTick = DateTimeUtility::GetUtcNow();
        co_await Seconds(1);
        // An ad holds the game, but not the lives.
        const bool wasHeld = (DateTimeUtility::GetUtcNow() - lastTick).TotalSeconds() > 2;
        wasHeld ? UpdateStamina() : StaminaSchedule();
    }
}

void CurrencyUIView::StaminaSchedule() {
    const bool unlimited = staminaInfinityRemainingTime > 0;
    staminaInfinityImage->SetActive(unlimited);
    staminaText->Owner()->SetActive(!unlimited);

    if (unlimited) {
        staminaStatusText->SetText(DateTimeUtility::ToMinuteSecond(--staminaInfinityRemainingTime));
        staminaFullText->SetActive(false);
        // Lives kept refilling during the unlimited period, so the real remaining time is read again.
        if (staminaInfinityRemainingTime == 0) {
            staminaRemainingTime = Lives().GetRemainingTime();
        }
        return;
    }

    Stamina& lives = Lives();
    staminaFullText->SetActive(lives.IsFull());
    if (lives.IsFull()) {
        staminaRemainingTime = Stamina::StaminaFillDuration;
    } else if (--staminaRemainingTime < 0) {
        // Other code may have called `GetRemainingTime` meanwhile, which has added this life already.
        if (const int left = lives.GetRemainingTime(); left > 1 || lives.IsFull()) {
            staminaRemainingTime = left;
        } else {
            lives.OnRemainingTimeZero();
            staminaRemainingTime = Stamina::StaminaFillDuration;
        }
        Bump(staminaIcon);
    }

    staminaStatusText->SetText(lives.IsFull() ? "" : DateTimeUtility::ToMinuteSecond(staminaRemainingTime));
    UpdateStaminaText(lives.count);
}

} // namespace plum
