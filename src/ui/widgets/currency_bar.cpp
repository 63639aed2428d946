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

void CurrencyUIView::OnStart() {
    UpdateStamina();
}

void CurrencyUIView::OnUpdate() {
    // The wall clock, because an ad or a pause stops the game but not the lives.
    const WallTicks second = GameClock().UniversalNow() / kWallTicksPerSecond;
    if (std::exchange(shownSecond, second) == second) {
        return;
    }

    const int before = Lives().count;
    UpdateStamina();
    if (Lives().count > before) {
        Bump(staminaIcon);
    }
}

void CurrencyUIView::UpdateStamina() {
    Stamina& lives = Lives();
    const int toNextLife = lives.GetRemainingTime();
    const int unlimited = lives.GetInfinityRemainingTime();
    staminaInfinityImage->SetActive(unlimited > 0);
    staminaText->Owner()->SetActive(unlimited <= 0);
    staminaFullText->SetActive(unlimited <= 0 && lives.IsFull());
    UpdateStaminaText(lives.Left());

    // The second that is running does not count, so the last one reads 00:00.
    const int seconds = unlimited > 0 ? unlimited : toNextLife;
    staminaStatusText->SetText(seconds > 0 ? DateTimeUtility::ToMinuteSecond(seconds - 1) : "");
}

void CurrencyUIView::UpdateStaminaText(int value) {
    staminaText->SetNumber(value);
}

Stamina& CurrencyUIView::Lives() const {
    return stamina ? *stamina : PlayerData::Current().stamina;
}

} // namespace plum
