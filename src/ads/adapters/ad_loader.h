#pragma once

#include "engine/base/ref.h"
#include "engine/time/routine.h"

#include <memory>
#include <string>
#include <vector>

namespace plum {

/// The answer to a request; empty when it failed.
struct AdResponse {
    explicit operator bool() const { return ad != nullptr; }

    std::string id;
    /// The SDK's ad object, or a placeholder if the SDK keeps the ad itself.
    std::shared_ptr<Object> ad;
};

using AdRequest = Answer<AdResponse>;

/// The waterfall: requests the ad units in order until one returns an ad.
class BaseAdLoader : public Object {
public:
    /// A unit that has not answered by then has failed.
    static constexpr float kAnswerSeconds = 30;

    void Init(std::vector<std::string> adUnitIds) { adProviders = std::move(adUnitIds); }

    Routine RequestAd(AdRequest result);

protected:
    virtual void LoadAd(const std::string& adUnitId, AdRequest request) = 0;

    /// Releases whatever was created for a request that returned no ad.
    virtual void OnRequestFailed() {}

private:
    std::vector<std::string> adProviders;
};

} // namespace plum
