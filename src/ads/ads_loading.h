#pragma once

#include "engine/scene/binding.h"

#include <any>

namespace plum {

class Button;

/// Covers the screen while a full-screen ad is brought up. It goes after three seconds of game time.
class AdsLoading : public Component {
public:
    void Show(bool autoDismiss);
    void Hide();

    /// `Hide` in the shape of a hub's listener.
    void HideLoadingAds(const std::any& /*argument*/) { Hide(); }

    /// Hides after four real seconds, if `Show` allowed it.
    Routine LoadingAdsCoroutine();

private:
    /// Does nothing: the request it would cancel ends by itself.
    Ref<Button> btnClose;

    FIELDS(AdsLoading, btnClose);

    bool autoDismissAdLoading = false;
};

} // namespace plum
