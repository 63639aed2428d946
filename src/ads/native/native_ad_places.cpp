#include "ads/native/native_ad_places.h"

#include "ads/ad_start_up.h"
#include "ads/native/native_ad_manager.h"
#include "engine/data/resources.h"

namespace plum {

namespace {

constexpr float kRefreshSeconds = 300;

} // namespace

NativeAdPlaces::NativeAdPlaces(AdStartUp* adStartUp) : startUp(adStartUp) {}

void NativeAdPlaces::Prepare(SceneObject* parent) {
    if (!startUp->IsConfigured()) {
        Asset<NativeAdSettings>().PutPlaceholder(parent);
        return;
    }
    if (!parent || Find(parent) || startUp->ItemsOf(AdFormat::NATIVEAD).empty()) {
        return;
    }

    Asset<NativeAdSettings>().PutPlaceholder(parent);
    Logger::Error("NativeAdManager create object and init");
    places.push_back({parent, SceneObject::Create("NativeAdManager")->AddComponent<NativeAdManager>()});
}

void NativeAdPlaces::Show(SceneObject* parent, NativeAdUIType type, float delayTime) {
    if (!startUp->IsConfigured()) {
        return;
    }

    if (startUp->ItemsOf(AdFormat::NATIVEAD).empty()) {
        Asset<NativeAdSettings>().PutPlaceholder(parent);
    } else {
        StartRoutine(ShowAfter(parent, type, delayTime));
    }
}

Routine NativeAdPlaces::ShowAfter(Ref<SceneObject> parent, NativeAdUIType type, float delayTime) {
    co_await Seconds(delayTime);

    Prepare(parent);
    const Ref<NativeAdManager> manager = Find(parent);
    if (manager && !manager->IsInitialized()) {
        manager->refreshPeriod = kRefreshSeconds;
        manager->Init(startUp->ItemsOf(AdFormat::NATIVEAD), AdNetwork::ADMOB);
    }
    co_await Seconds(0.5f);

    if (manager && parent) {
        const std::string line = "Show native ad " + EnumName(type);
        Logger::Error(line);
        KQTracker::CrashlyticsLog(line);
        manager->ShowIn(parent, type);
    }
}

NativeAdManager* NativeAdPlaces::Find(const SceneObject* parent) const {
    for (const Place& place : places) {
        if (parent && place.parent == parent && place.manager) {
            return place.manager;
        }
    }
    return nullptr;
}

void NativeAdPlaces::HideAll() {
    for (const Place& place : places) {
        if (place.manager) {
            Guarded("native ad", [&] { place.manager->Hide(); });
        }
    }
}

void NativeAdPlaces::DestroyAll() {
    for (const Place& place : std::exchange(places, {})) {
        if (place.manager) {
            place.manager->Owner()->Destroy();
        }
    }
}

} // namespace plum
