#pragma once

#include "engine/scene/binding.h"

#include <any>

namespace plum {

class Button;

/// Covers the screen while a full-screen ad opens. It hides after three seconds of game time.
class AdsLoading : public Component {
public:
    void Show(bool autoDismiss);
    void Hide();

    /// `Hide` with the signature of an event listener.
    void HideLoadingAds(const std::any& /*argument*/) { Hide(); }

    /// Hides after four real seconds, if `Show` allowed it.
    Routine LoadingAdsCoroutine();

private:
    /// The button does nothing: the ad request ends by itself.
    Ref<Button> btnClose;

    FIELDS(AdsLoading, btnClose);

    bool autoDismissAdLoading = false;
};

} // namespace plum
