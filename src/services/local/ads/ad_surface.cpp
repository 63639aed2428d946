#include "services/local/ads/ad_surface.h"

#include "engine/game.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "engine/ui/slider.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(AdCard);
REGISTER_COMPONENT(AdPanel);
REGISTER_COMPONENT(AdSurface);

namespace {

struct SurfaceSlot {
    Ref<AdSurface> surface;
};

/// From (0, 0) at the lower left to (1, 1).
Vec2 AnchorOf(AdPosition position) {
    switch (position) {
    case AdPosition::Top: return {0.5f, 1};
    case AdPosition::Bottom: break;
    case AdPosition::TopLeft: return {0, 1};
    case AdPosition::TopRight: return {1, 1};
    case AdPosition::BottomLeft: return {0, 0};
    case AdPosition::BottomRight: return {1, 0};
    case AdPosition::Center: return {0.5f, 0.5f};
    }
    return {0.5f, 0};
}

} // namespace

void AdCard::Open(bool withReward) {
    const Poster& poster = posters.at(timesOpened++ % posters.size());
    picture->sprite = poster.picture;
    backdrop->color = poster.backdrop;
    rewarded = withReward;
    seconds = 0;

    Owner()->SetActive(true);
    ShowTime();
}

void AdCard::OnUpdate() {
    seconds += kTickSeconds;
    ShowTime();
}

void AdCard::OnPause(bool paused) {
    if (!paused) {
        resumed.Raise();
    }
}

void AdCard::ShowTime() {
    const bool closable = seconds >= closeSeconds;
    close->SetActive(closable);
    closeWait->Owner()->SetActive(!closable);
    closeWait->fill = std::min(seconds / closeSeconds, 1.0f);

    countdown->SetActive(rewarded && !IsEarned());
    collect->SetActive(IsEarned());
    progress->SetValue(seconds / rewardSeconds);
    secondsLeft->SetNumber(std::lround(std::ceil(rewardSeconds - seconds)));
}

void AdCard::Leave() {
    Owner()->SetActive(false);
    left.Raise(IsEarned());
}

void AdPanel::SetPlace(AdPlace newPlace) {
    place = newPlace;
    Arrange();
}

void AdPanel::NextPicture() {
    picture->sprite = pictures.at(timesChanged++ % pictures.size());
}

void AdPanel::OnShow() {
    NextPicture();
    Arrange();
}

void AdPanel::Arrange() {
    SceneObject& panel = *Owner();
    const float canvasWidth = panel.Parent()->RectSize().x;
    const float unit = PixelsPerScreenUnit() * canvasWidth / Viewport().Size().x;

    panel.size = AdViewSize(format) * unit;

    const AdCorner* corner = std::get_if<AdCorner>(&place);
    panel.pivot = AnchorOf(corner ? AdPosition::TopLeft : std::get<AdPosition>(place));
    panel.anchorMin = panel.anchorMax = panel.pivot;
    panel.SetLocalPosition(corner ? Vec2(corner->x, -corner->y) * unit : Vec2(0));
}

AdSurface& AdSurface::Instance() {
    Ref<AdSurface>& surface = PerGame<SurfaceSlot>().surface;
    if (!surface) {
        surface = Instantiate<AdSurface>("ads/stand_in/surface");
        surface->Owner()->KeepAcrossScenes();
        Game::Current().ExemptFromHolds(surface->Owner());
    }
    return *surface;
}

bool AdSurface::IsConsentFormOpen() {
    const AdSurface* surface = PerGame<SurfaceSlot>().surface;
    return surface && surface->consentForm->IsActive();
}

AdCard* AdSurface::OpenCard(bool withReward) {
    if (card->Owner()->IsActive()) {
        return nullptr;
    }

    card->clicked.Clear();
    card->resumed.Clear();
    card->left.Clear();
    card->Open(withReward);
    return card;
}

AdPanel* AdSurface::MakePanel(AdFormat format) {
    return Instantiate<AdPanel>(format == AdFormat::MREC ? "ads/stand_in/rectangle" : "ads/stand_in/banner",
                                panels);
}

void AdSurface::AskForConsent(std::function<void(bool agreed)> answer) {
    onConsentAnswered = std::move(answer);
    consentForm->SetActive(true);
}

void AdSurface::OnConsentAnswered(int agreed) {
    consentForm->SetActive(false);
    Invoke(std::exchange(onConsentAnswered, nullptr), agreed != 0);
}

} // namespace plum
