#include "ads/ad_button.h"

#include "engine/scene/binding.h"

namespace plum {

REGISTER_COMPONENT(AdButton);

void AdButton::Click() {
    Button::Click();
}

} // namespace plum
