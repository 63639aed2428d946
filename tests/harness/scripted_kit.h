#pragma once

#include "engine/base/per_game.h"
#include "services/ad_kits.h"

#include <stdexcept>
#include <vector>

namespace plum {

/// A full-screen ad that raises only the events that the test tells it to.
struct ScriptedAd : FullScreenAd {
    std::string ResponseInfo() const override { return "scripted"; }

    bool CanShow() const override { return !used; }

    void Destroy() override { used = true; }

    void Show(Callback<std::string> onReward) override {
        if (throwsOnShow) {
            throw std::runtime_error("the kit is broken");
        }
        used = true;
        reward = std::move(onReward);
    }

    Callback<std::string> reward;
    bool used = false;
    bool throwsOnShow = false;
};

/// The first network's SDK, with every load waiting for the test's answer.
struct ScriptedKit : AdObjectKit {
    struct Request {
        std::shared_ptr<ScriptedAd> Fill() const {
            const auto ad = std::make_shared<ScriptedAd>();
            done(ad, "");
            return ad;
        }

        void Fail() const { done(nullptr, "no fill"); }

        AdFormat format;
        std::string adUnitId;
        LoadResult done;
    };

    static ScriptedKit& Install() {
        return static_cast<ScriptedKit&>(Provide<AdObjectKit>(std::make_shared<ScriptedKit>()));
    }

    void Initialize(Callback<> done) override { done(); }

    void SetVolume(float) override {}

    void Load(AdFormat format, const std::string& adUnitId, LoadResult done) override {
        requests.push_back({format, adUnitId, std::move(done)});
    }

    std::shared_ptr<AdView> CreateView(AdFormat, const std::string&, AdPlace) override {
        throw std::runtime_error("the scripted kit has no views");
    }

    Request Latest(AdFormat format) const {
        for (auto request = requests.rbegin(); request != requests.rend(); ++request) {
            if (request->format == format) {
                return *request;
            }
        }
        throw std::runtime_error("no such ad was requested");
    }

    std::vector<Request> requests;
};

} // namespace plum
