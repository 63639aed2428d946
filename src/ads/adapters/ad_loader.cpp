#include "ads/adapters/ad_loader.h"

#include "engine/base/log.h"

namespace plum {

Routine BaseAdLoader::RequestAd(AdRequest result) {
    // Init may replace the list during a wait.
    const std::vector<std::string> adUnitIds = adProviders;

    for (const std::string& adUnitId : adUnitIds) {
        const AdRequest request;
        try {
            LoadAd(adUnitId, request);
        } catch (const std::exception& error) {
            LogWarning("Error requesting ad: {}", error.what());
            request.Give({});
        }

        const double deadline = GameClock().RealTime() + kAnswerSeconds;
        do {
            co_await NextFrame();
        } while (!request.IsGiven() && GameClock().RealTime() < deadline);

        request.Give({});
        if (request.Value()) {
            result.Give(request.Value());
            co_return;
        }
        OnRequestFailed();
    }
    result.Give({});
}

} // namespace plum
