#include "services/local/ads/local_ad_network.h"

#include "services/local/ads/ad_surface.h"

namespace plum {

void LocalAdNetwork::Start(Callback<> done) {
    Note("start");
    AnswerLater([this, done = std::move(done)] {
        // Its pictures are loaded behind the start screen, not in the middle of play.
        AdSurface::Instance();
        started = true;
        done();
    });
}

void LocalAdNetwork::Request(const std::string& adUnitId,
                             std::function<void(const std::string& error)> answer) const {
    Note("load", adUnitId);

    std::string error;
    if (!started) {
        error = "the kit has not been started";
    } else if (!Succeeds() || Option("neverFills").AsBool()) {
        error = "no fill";
    }
    AnswerLater([answer = std::move(answer), error] { answer(error); },
                static_cast<float>(Option("loadSeconds").AsReal()));
}

void LocalAdNetwork::ShowFullScreen(AdFormat format, const std::string& adUnitId,
                                    const Showing& showing) const {
    const bool withReward = format == AdFormat::REWARDED || format == AdFormat::REWARDED_INTERSTITIAL;

    AnswerLater([this, withReward, adUnitId, showing] {
        const bool fails = Option("failsToDisplay").AsBool();
        AdCard* card = fails ? nullptr : AdSurface::Instance().OpenCard(withReward);
        if (!card) {
            showing.failed(fails ? "the ad is broken" : "another ad is up");
            return;
        }

        Note("show", adUnitId);
        card->clicked.Add(this, showing.clicked);
        card->resumed.Add(this, showing.stillOpen);
        card->left.Add(this, [this, ended = showing.ended](bool rewardEarned) {
            AnswerLater([ended, rewardEarned] { ended(rewardEarned); });
        });
        showing.opened();
    });
}

LocalAdSlot::LocalAdSlot(AdFormat format, AdPlace place) : panel(AdSurface::Instance().MakePanel(format)) {
    panel->SetPlace(place);
}

LocalAdSlot::~LocalAdSlot() {
    if (panel) {
        panel->Owner()->Destroy();
    }
}

void LocalAdSlot::SetLoaded() {
    loaded = true;
    Refresh();
}

void LocalAdSlot::SetWanted(bool on) {
    wanted = on;
    Refresh();
}

void LocalAdSlot::Refresh() {
    panel->Owner()->SetActive(loaded && wanted);
    if (loaded && wanted && !std::exchange(wasSeen, true)) {
        seen.Raise();
    }
}

} // namespace plum
