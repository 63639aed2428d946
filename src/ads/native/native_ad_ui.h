#pragma once

#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/scene/binding.h"

namespace plum {

class RenderTarget;

NAMED_ENUM(NativeAdUIType, Big, Small);

/// The in-house advertisement.
struct MockUpNativeAd {
    Sprite icon;
    Sprite adChoicesLogo;
    std::vector<Sprite> images;
    std::string headline;
    std::string cta;
    std::string advertiser;
    std::string body;
    std::string url;

    FIELDS(MockUpNativeAd, icon, adChoicesLogo, images, headline, cta, advertiser, body, url);
};

struct MockUpNativeAdSettings {
    static constexpr auto kResource = "data/ads/mock_up_native_ad.json";

    MockUpNativeAd mockUpNativeAd;

    FIELDS(MockUpNativeAdSettings, mockUpNativeAd);
};

struct NativeAdItem {
    NativeAdUIType type = NativeAdUIType::Big;
    /// Its root carries a `NativeAdUI`.
    std::string prefab;

    FIELDS(NativeAdItem, type, prefab);
};

struct NativeAdSettings {
    static constexpr auto kResource = "data/ads/native_ad_settings.json";

    /// Empty when there is none of that type.
    std::string GetTemplate(NativeAdUIType type) const;
    void PutPlaceholder(SceneObject* parent) const;

    /// The prefab shown while there is no ad; may be empty.
    std::string placeholderUI;
    std::vector<NativeAdItem> nativeAdItems;

    FIELDS(NativeAdSettings, placeholderUI, nativeAdItems);
};

/// An ad drawn by the game's own widgets. Every part but the call to action may be absent.
class NativeAdUI : public Component {
public:
    void Fill(const MockUpNativeAd& ad);

    Ref<Image> adIcon;
    Ref<Image> adChoices;
    Ref<Image> adImage;
    Ref<Image> adImageBlur;
    Ref<Label> adHeadline;
    Ref<Label> adBody;
    Ref<Label> adCallToAction;
    Ref<Label> adAdvertiser;
    std::vector<Ref<Image>> stars;
    Ref<SceneObject> starObject;

    FIELDS(NativeAdUI, adIcon, adChoices, adImage, adImageBlur, adHeadline, adBody, adCallToAction,
           adAdvertiser, stars, starObject);

private:
    void FillPictures(const MockUpNativeAd& ad);
};

/// Describes one place for a native ad.
struct NativeAdPlacement {
    Ref<SceneObject> adParent;
    NativeAdUIType adType = NativeAdUIType::Big;
    Ref<NativeAdUI> adView;
};

namespace NativeAdUtility {

/// (0, 0) without a picture.
Vec2 GetSizeSprite(Sprite picture);
/// Gives the object a shape derived from the picture, as large as fits its parent.
void SetSizeImage(SceneObject* rect, Sprite picture);
/// A rating from 0 to 5; 0 hides `starObject`.
void LoadStarRating(const std::vector<Ref<Image>>& stars, SceneObject* starObject, float value);
/// A blurred copy of the picture, `ratio` times smaller than the screen, for a `TargetImage`.
std::shared_ptr<RenderTarget> BlurTexture(Sprite source, int ratio);

} // namespace NativeAdUtility

} // namespace plum
