#pragma once

#include "core/singleton.h"

#include <functional>
#include <optional>
#include <string>

namespace plum {

/// Asks for consent to personalised ads, when the second network's kit is not to do so. Every outcome,
/// refusal and failure included, raises `KQEventId::UMPAgree`, so that nobody waits for ever.
class UMPManager : public FlaggedComponentSingleton<UMPManager> {
public:
    /// Exactly one of the two runs: `consentCallback` with false after a failure. Ignored while a flow runs.
    void Init(std::function<void(bool)> consentCallback, std::function<void()> deniedCallback);

private:
    using Error = std::optional<std::string>;

    void OnConsentInfoUpdated(const Error& error);
    void OnFormDismissed(const Error& error);
    void Accept();
    void Deny();
    void Fail(const std::string& event, const std::string& message);
    void Finish();

    std::function<void(bool)> onConsent;
    std::function<void()> onDenied;
    bool isLoading = false;
};

} // namespace plum
