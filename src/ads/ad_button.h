#pragma once

#include "engine/ui/button.h"

namespace plum {

/// A button that does its job and then may bring up an interstitial. In data it takes the place of `Button`.
class AdButton : public Button {
public:
    void Click() override;

    bool m_ShowAd = true;
    /// Skips the rules of level, spending and time.
    bool m_ForceShowAd = false;

    FIELDS_EXTENDING(AdButton, Button, m_ShowAd, m_ForceShowAd);
};

namespace AdButtonUtility {

/// The rule of play time counts from this call.
void StartPlayTime();
bool ReadyToShowAd(bool forceShowAd);
void ShowAds(bool forceShowAd);
/// The period between ads counts from this call.
void SaveShowAdTime();

} // namespace AdButtonUtility

} // namespace plum
