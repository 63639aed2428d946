#pragma once

#include "engine/ui/button.h"

namespace plum {

/// A button that may show an interstitial ad after its click. In a prefab it replaces `Button`.
class AdButton : public Button {
public:
    void Click() override;

    bool m_ShowAd = true;
    /// Skips the checks of level, spending and time.
    bool m_ForceShowAd = false;

    FIELDS_EXTENDING(AdButton, Button, m_ShowAd, m_ForceShowAd);
};

namespace AdButtonUtility {

/// Play time, as `ReadyToShowAd` checks it, is counted from this call.
void StartPlayTime();
bool ReadyToShowAd(bool forceShowAd);
void ShowAds(bool forceShowAd);
/// The time between two ads is counted from this call.
void SaveShowAdTime();

} // namespace AdButtonUtility

} // namespace plum
