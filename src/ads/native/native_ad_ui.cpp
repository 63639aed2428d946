#include "ads/native/native_ad_ui.h"

#include "engine/base/random.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/render_target.h"
#include "engine/scene/prefab.h"

#include <algorithm>

namespace plum {

REGISTER_COMPONENT(NativeAdUI);

namespace {

void ShowPicture(Image* image, Sprite picture) {
    image->Owner()->SetActive(true);
    image->sprite = picture;
}

void ShowAnyOf(Image* image, const std::vector<Sprite>& pictures) {
    if (image && !pictures.empty()) {
        ShowPicture(image, LooksRandom().Pick(pictures));
        NativeAdUtility::SetSizeImage(image->Owner(), image->sprite);
    }
}

void SetTextOf(Label* label, const std::string& text) {
    if (label) {
        label->SetText(text);
    }
}

} // namespace

std::string NativeAdSettings::GetTemplate(NativeAdUIType type) const {
    const auto item = std::ranges::find(nativeAdItems, type, &NativeAdItem::type);
    return item != nativeAdItems.end() ? item->prefab : "";
}

void NativeAdSettings::PutPlaceholder(SceneObject* parent) const {
    if (parent && !placeholderUI.empty()) {
        Instantiate(placeholderUI, parent);
    }
}

void NativeAdUI::Fill(const MockUpNativeAd& ad) {
    FillPictures(ad);

    if (!ad.advertiser.empty()) {
        SetTextOf(adAdvertiser, ad.advertiser);
    }
    SetTextOf(adHeadline, ad.headline);
    SetTextOf(adBody, ad.body);
    SetTextOf(adCallToAction, ad.cta);

    // The stars use the same space as the advertiser's name.
    if (starObject) {
        starObject->SetActive(ad.advertiser.empty() && !stars.empty());
    }
}

void NativeAdUI::FillPictures(const MockUpNativeAd& ad) {
    if (adIcon && ad.icon) {
        ShowPicture(adIcon, ad.icon);
    } else {
        ShowAnyOf(adIcon, ad.images);
    }

    if (adChoices) {
        adChoices->sprite = ad.adChoicesLogo;
        adChoices->Owner()->SetActive(static_cast<bool>(ad.adChoicesLogo));
    }
    ShowAnyOf(adImage, ad.images);
}

namespace NativeAdUtility {

Vec2 GetSizeSprite(Sprite picture) {
    return picture ? picture.Size() : Vec2(0);
}

void SetSizeImage(SceneObject* rect, Sprite picture) {
    const Vec2 texture = GetSizeSprite(picture);
    const float height = rect->RectSize().y;
    if (!rect->Parent() || texture.y <= 0 || height <= 0) {
        return;
    }

    const float factor = std::min(texture.y, height) / std::max(texture.y, height);
    const float aspect = texture.x * factor / height;
    const Vec2 room = rect->Parent()->RectSize();
    const float fittedHeight = std::min(room.y, room.x / aspect);

    rect->anchorMin = rect->anchorMax = Vec2(0.5f);
    rect->size = {fittedHeight * aspect, fittedHeight};
}

void LoadStarRating(const std::vector<Ref<Image>>& stars, SceneObject* starObject, float value) {
    if (stars.empty()) {
        return;
    }
    if (value == 0) {
        starObject->SetActive(false);
        return;
    }

    for (const Ref<Image>& star : stars) {
        star->fill = std::clamp(value, 0.0f, 1.0f);
        value -= 1;
    }
}

std::shared_ptr<RenderTarget> BlurTexture(Sprite source, int ratio) {
    constexpr auto kLayer = "native_blur";
    constexpr int kBlurSteps = 2;

    SceneObject* studio = SceneObject::Create("NativeAdBlur");
    studio->ownLayer = LayerNamed(kLayer);
    Camera* camera = studio->AddComponent<Camera>();
    camera->layers = {kLayer};
    studio->size = camera->HalfExtents() * 2.0f;
    studio->AddComponent<Image>()->sprite = source;

    auto blurred = std::make_shared<RenderTarget>(std::max(ratio, 1), kBlurSteps);
    camera->Capture(blurred);
    studio->Destroy();
    return blurred;
}

} // namespace NativeAdUtility

} // namespace plum
