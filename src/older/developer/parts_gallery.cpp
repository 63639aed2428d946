#include "ads/native/native_ad_ui.h"
#include "engine/data/resources.h"
#include "match3/scene/older_timers.h"
#include "match3/scene/text_tables.h"
#include "older/shell/loading_overlay.h"
#include "older/shell/platform_managers.h"
#include "older/shell/screen_capture.h"
#include "older/shell/text_widgets.h"

namespace plum {

/// Fills and drives the lone components that the scene OlderParts shows.
class OlderPartsGallery : public Component {
    static constexpr float kOverlaySeconds = 1.5f;

    void OnStart() override {
        TableDataManager& tables = TableDataManager::Instance();
        tables.Load_FreeCoinReward();
        for (int index = 0; index < std::ssize(tables.m_FreeRewardlist); ++index) {
            FreeRewarditem* row = Clone(rewardRow);
            row->Init(index);
            row->cooltimelabel->SetText(
                TimeManager::MakeTimeFromSecond(tables.m_FreeRewardlist[index].cooltime));
        }

        const MockUpNativeAd& sample = Asset<MockUpNativeAdSettings>().mockUpNativeAd;
        ad->Icon->sprite = sample.icon;
        NativeAdWindow::SetTextToLabelWithCollider(ad->Header, sample.headline);
        NativeAdWindow::SetTextToLabelWithCollider(ad->Body, sample.body);
        NativeAdWindow::SetTextToLabelWithCollider(ad->Advertiser, sample.advertiser);
        NativeAdWindow::SetTextToLabelWithCollider(ad->CallToAction, sample.cta);
    }

    void Capture() { StartRoutine(CaptureAndTell()); }

    Routine CaptureAndTell() {
        co_await capture->screenCapture2();
        notes->Add(fmt::format("Captured {} x {} pixels.", capture->captureTexture.width,
                               capture->captureTexture.height));
    }

    void SignIn() { StartRoutine(SignInAndTell()); }

    Routine SignInAndTell() {
        AndroidGameServiceManager::Instance()->Login();
        Older::Loading::Instance()->SetShow(true, LoadingType::Circle);
        co_await Seconds(kOverlaySeconds);

        Older::Loading::Instance()->SetShow(false, LoadingType::Circle);
        const std::optional<std::string> name = AndroidGameServiceManager::Instance()->GetPlayerName();
        notes->Add(name ? fmt::format("Signed in as {}.", *name) : "Not signed in.");
    }

    Ref<FreeRewarditem> rewardRow;
    Ref<NativeAdWindow> ad;
    Ref<ScreenCapture> capture;
    Ref<UITextList> notes;

    FIELDS(OlderPartsGallery, rewardRow, ad, capture, notes);
    HANDLERS(Capture, SignIn);
};

REGISTER_COMPONENT(OlderPartsGallery);

} // namespace plum
