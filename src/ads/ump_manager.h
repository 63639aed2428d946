#pragma once

#include "core/singleton.h"

#include <functional>
#include <optional>
#include <string>

namespace plum {

/// Asks for consent to personalised ads, unless the second network's SDK does that. Every outcome, including
/// refusal and failure, raises `KQEventId::UMPAgree`, so no listener waits forever.
class UMPManager : public FlaggedComponentSingleton<UMPManager> {
public:
    /// Exactly one of the two callbacks runs; after a failure it is `consentCallback(false)`. Ignored while
    /// an earlier request is running.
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
