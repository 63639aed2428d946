#include "ads/ump_manager.h"

#include "ads/tracking/kq_tracker.h"
#include "core/events.h"
#include "core/util/logger.h"
#include "services/ad_kits.h"

namespace plum {

REGISTER_COMPONENT(UMPManager);

namespace {

constexpr auto kAcceptedEvent = "UMP_consent_accepted";

ConsentKit& Kit() {
    return Service<ConsentKit>();
}

} // namespace

void UMPManager::Init(std::function<void(bool)> consentCallback, std::function<void()> deniedCallback) {
    if (std::exchange(isLoading, true)) {
        return;
    }
    onConsent = std::move(consentCallback);
    onDenied = std::move(deniedCallback);

    if (Kit().CanRequestAds()) {
        Accept();
        return;
    }

    Logger::Error("UMPManager ConsentInformation.Update");
    Kit().RequestUpdate(false, WhileAlive(this, [this](const Error& error) { OnConsentInfoUpdated(error); }));
}

void UMPManager::OnConsentInfoUpdated(const Error& error) {
    if (!isLoading) {
        return;
    }

    Logger::Error("UMPManager OnConsentInfoUpdated");
    if (error) {
        Fail("UMP_consent_error", *error);
    } else if (Kit().CanRequestAds()) {
        KQTracker::LogEvent(kAcceptedEvent);
        Accept();
    } else {
        Logger::Error("UMPManager ConsentForm.LoadAndShowConsentFormIfRequired");
        Kit().ShowFormIfRequired(
            WhileAlive(this, [this](const Error& formError) { OnFormDismissed(formError); }));
    }
}

void UMPManager::OnFormDismissed(const Error& error) {
    if (!isLoading) {
        return;
    }

    if (error) {
        Fail("UMP_consent_show_error", *error);
    } else if (Kit().CanRequestAds()) {
        KQTracker::LogEvent(kAcceptedEvent);
        Accept();
    } else {
        Deny();
    }
}

void UMPManager::Accept() {
    Logger::Error("UMP Agree");
    Finish();
    Invoke(onConsent, true);
}

void UMPManager::Deny() {
    Logger::Error("UMP Denied");
    KQTracker::LogEvent("UMP_consent_denied");
    Finish();
    Invoke(onDenied);
}

void UMPManager::Fail(const std::string& event, const std::string& message) {
    KQTracker::LogEvent(event);
    Logger::Error(message);
    Finish();
    Invoke(onConsent, false);
}

void UMPManager::Finish() {
    KQEventDispatcher::Notify(KQEventId::UMPAgree);
    isLoading = false;
}

} // namespace plum
