#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"

namespace plum {

class Image;

/// The look of a music or effects button: grey and crossed out while it is off.
class SoundSwitch : public Component {
public:
    void Show(bool on);

private:
    Ref<Image> icon;
    Sprite enabledSprite;
    Sprite disabledSprite;

    FIELDS(SoundSwitch, icon, enabledSprite, disabledSprite);
};

} // namespace plum
