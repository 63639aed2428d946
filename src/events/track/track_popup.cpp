#include "events/track/track_popup.h"

#include "engine/graphics/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "shop/rewards/reward_popup.h"
#include "ui/effects/collect_flight.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

constexpr float kPopSeconds = 0.25f;
constexpr float kScrollDelay = 0.5f;
constexpr float kFlightDelay = 0.5f;
/// Time for a prize to fly to its counter and be counted.
constexpr float kWalletSeconds = 2.5f;

} // namespace

void TrackPopup::OnLoaded() {
    EventScreen::OnLoaded();
    bundleHome = bundle->position;
}

void TrackPopup::Show() {
    PlayStandardOpening([this] { canClose = false; });
    BeginOpening();
}

void TrackPopup::Close(bool forceDestroying) {
    opening.Stop();
    flight.Stop();
    Invoke(PreAnimateHideEvent);
    PlayStandardClosing(forceDestroying, [this] { Invoke(PostAnimateHideEvent); });
}

void TrackPopup::BeginOpening() {
    opening.Stop();
    flight.Stop();
    bundle->SetActive(false);
    wallet->SetActive(false);
    canClose = false;
    opening = StartRoutine(OpenThenAllowClosing());
}

Routine TrackPopup::OpenThenAllowClosing() {
    co_await PlayOpening();
    canClose = true;
}

void TrackPopup::FitList() {
    ArrangeLayouts(rows);
    scrollView->Content()->size.y = rows->size.y;
    scrollView->SetVerticalPosition(1);
}

Routine TrackPopup::ShowPopupIntroduce(PopupType introduction, float delay, bool* isIntroduce) {
    co_await Seconds(delay);
    co_await Until([this] { return PopupSystem::Instance().TopPopup() == this; });

    const Ref<PopupBase> message = OpenPopup(introduction, CurrentPopupBehaviour::KeepShowing);
    *isIntroduce = true;
    while (message) {
        co_await NextFrame();
    }
}

Routine TrackPopup::ScrollFromTop(int row) {
    scrollView->SetVerticalPosition(1);
    co_await Seconds(kScrollDelay);
    ScrollTo(row);
    // Do not wait for the tween: a touch ends it early.
    co_await Seconds(kScrollSeconds);
}

void TrackPopup::ScrollTo(int row) {
    KillTweens(scrollView);
    const float position = 1 - scrollPerRow * static_cast<float>(std::max(row, 0));
    scrollView->TweenVerticalPosition(Clamp01(position), kScrollSeconds).SetEase(Ease::OutBack);
}

SceneObject* TrackPopup::PopUpBundle(const std::string& caption) {
    KillTweens(bundle);
    bundle->position = bundleHome;
    bundle->SetActive(true);
    bundleCount->SetText(caption);
    TweenScale(bundle, 1, kPopSeconds).From(0.0f).SetEase(Ease::OutBack);
    return bundle;
}

void TrackPopup::Pay(const Reward& prize) {
    // Before paying, so that the counters start at the old balance.
    if (IsCurrencyReward(prize.type)) {
        walletVisit.Stop();
        walletVisit = StartRoutine(ShowWallet());
    }
    GiveRewards({prize});
}

Routine TrackPopup::ShowWallet() {
    KillTweens(wallet);
    wallet->SetActive(true);
    co_await TweenScale(wallet, 1, kPopSeconds).From(0.0f).SetEase(Ease::OutBack).Finished();

    co_await Until([this] { return PopupSystem::Instance().TopPopup() == this; });
    co_await Seconds(kWalletSeconds);
    co_await TweenScale(wallet, 0, kPopSeconds).SetEase(Ease::InBack).Finished();
    wallet->SetActive(false);
}

Routine TrackPopup::FlyIntoBar(int count) {
    if (count <= 0) {
        co_return;
    }

    PopUpBundle(fmt::format("x{}", count));
    co_await Seconds(kPopSeconds + kFlightDelay);

    bundleCount->SetText("");
    flight = FlyToCollect(bundle, bundleTarget->WorldPosition(), {});
    co_await flight;

    bundle->SetActive(false);
    TweenPunchScale(bundleTarget, Vec2(0.3f), 0.4f);
}

} // namespace plum
