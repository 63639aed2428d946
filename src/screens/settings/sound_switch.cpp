#include "screens/settings/sound_switch.h"

#include "engine/graphics/image.h"

namespace plum {

REGISTER_COMPONENT(SoundSwitch);

void SoundSwitch::Show(bool on) {
    icon->sprite = on ? enabledSprite : disabledSprite;
    Owner()->GetComponent<Image>()->grey = !on;
}

} // namespace plum
