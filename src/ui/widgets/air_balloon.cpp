#include "ui/widgets/air_balloon.h"

#include "engine/graphics/canvas_group.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"

namespace plum {

REGISTER_COMPONENT(AirBalloon);

void AirBalloon::Create(Sprite gift, const std::string& label) {
    if (gift && giftImg) {
        giftImg->sprite = gift;
    }
    if (giftLabel) {
        giftLabel->SetText(label);
    }
    giftBox->SetActive(true);
    giftBoxOpened->SetActive(false);
}

void AirBalloon::Show(float delayOpen) {
    Owner()->SetActive(true);
    opening.Stop();
    opening = After(delayOpen, [this] { OpenBox(); });
}

void AirBalloon::OpenBox() {
    giftBox->SetActive(false);
    giftBoxOpened->SetActive(true);
}

void AirBalloon::Hide() {
    Owner()->SetActive(false);
}

void AirBalloon::SetTouchable(bool touchable) {
    Owner()->GetComponent<CanvasGroup>()->blocksTouches = touchable;
}

} // namespace plum
