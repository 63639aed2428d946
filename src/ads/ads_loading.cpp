#include "ads/ads_loading.h"

#include "engine/ui/button.h"

namespace plum {

REGISTER_COMPONENT(AdsLoading);

namespace {

constexpr float kAutoHideSeconds = 3;
constexpr float kDismissRealSeconds = 4;

} // namespace

void AdsLoading::Show(bool autoDismiss) {
    autoDismissAdLoading = autoDismiss;
    Owner()->SetActive(true);
    After(kAutoHideSeconds, [this] { Hide(); });
}

void AdsLoading::Hide() {
    Owner()->SetActive(false);
}

Routine AdsLoading::LoadingAdsCoroutine() {
    co_await RealSeconds(kDismissRealSeconds);
    if (autoDismissAdLoading) {
        Hide();
    }
}

} // namespace plum
