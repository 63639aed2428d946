#include "ads/ads_loading.h"

#include "engine/ui/button.h"

namespace plum {

REGISTER_COMPONENT(AdsLoading);

void AdsLoading::Show(bool autoDismiss) {
    autoDismissAdLoading = autoDismiss;
    Owner()->SetActive(true);
    After(3, [this] { Hide(); });
}

void AdsLoading::Hide() {
    Owner()->SetActive(false);
}

Routine AdsLoading::LoadingAdsCoroutine() {
    co_await RealSeconds(4);
    if (autoDismissAdLoading) {
        Hide();
    }
}

} // namespace plum
