#include "ads/native/native_ad_manager.h"

#include "engine/data/resources.h"
#include "engine/scene/prefab.h"

namespace plum {

namespace {

/// Serves the game's own advertisement, which never fails to load.
class MockUpNativeAdAdapter : public BaseAdAdapter {
public:
    MockUpNativeAdAdapter() : BaseAdAdapter("MockUpNativeAdAdapter", AdFormat::NATIVEAD) {}

    void SetNativeAdUI(NativeAdUI* view) { nativeAdUI = view; }

private:
    void LoadAdInternal(const std::string& adId) override {
        adManager->After(0.5f, [adId, request = completionSource] {
            request.Give(AdResponse{adId, std::make_shared<Object>()});
        });
    }

    void ShowInternal() override {
        if (!nativeAdUI) {
            Hide();
            return;
        }

        nativeAdUI->Fill(Asset<MockUpNativeAdSettings>().mockUpNativeAd);
        KQTracker::LogEvent("in_house_ad", "showed", nativeAdUI->Owner()->name);
        KQTracker::LogEvent("in_house_ad_showed");
    }

    void HideInternal() override { log(" Hide Mock ad"); }

    void DestroyInternal() override {
        log(" Destroy Mock ad");
        ad.reset();
    }

    Ref<NativeAdUI> nativeAdUI;
};

const NativeAdSettings& Settings() {
    return Asset<NativeAdSettings>();
}

} // namespace

std::unique_ptr<BaseAdAdapter> NativeAdManager::InitAdapters(AdNetwork adNetwork) {
    return adNetwork == AdNetwork::MOCKUP ? std::make_unique<MockUpNativeAdAdapter>() : nullptr;
}

void NativeAdManager::ShowIn(SceneObject* parent, NativeAdUIType viewType) {
    adParent = parent;
    type = viewType;
    currentAdUI = nullptr;

    parent->DestroyChildren();
    Settings().PutPlaceholder(parent);

    if (!CheckInitialized()) {
        return;
    }
    if (Settings().GetTemplate(type).empty()) {
        log(" no template found for type {}", EnumName(type));
    } else if (CheckParentVisible()) {
        Show();
    }
}

bool NativeAdManager::CheckParentVisible() const {
    const bool visible = adParent && adParent->IsActive();
    if (!visible) {
        log(" parent object not active or visible");
    }
    return visible;
}

void NativeAdManager::ShowInternal(BaseAdAdapter& adapter) {
    const std::string prefab = Settings().GetTemplate(type);
    currentAdUI = nullptr;

    // The place may have been hidden or destroyed while the ad loaded; its placeholder then stays.
    if (!prefab.empty() && CheckParentVisible()) {
        adParent->DestroyChildren();
        currentAdUI = Instantiate<NativeAdUI>(prefab, adParent);
        lastTimeShowAd = DateTimeUtility::GetUtcNow();
    }
    static_cast<MockUpNativeAdAdapter&>(adapter).SetNativeAdUI(currentAdUI);
}

void NativeAdManager::Hide() {
    BaseAdManager::Hide();
    if (currentAdUI) {
        currentAdUI->Owner()->SetActive(false);
    }
}

void NativeAdManager::Destroy() {
    BaseAdManager::Destroy();
    if (currentAdUI) {
        currentAdUI->Owner()->Destroy();
        currentAdUI = nullptr;
    }
}

} // namespace plum
