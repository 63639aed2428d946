#pragma once

// Dormant components: a designer can add them to a room, but no room uses them.

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"

#include <string>

namespace plum {

namespace Garden {

/// Turns its object for ever.
class Rotate : public Component {
public:
    /// Degrees a second.
    float Speed = 1;

    FIELDS(Rotate, Speed);

private:
    void OnUpdate() override { Owner()->rotation += Speed * GameClock().DeltaTime(); }
};

} // namespace Garden

/// Marks where a room's dialogue belongs.
class RoomDialog : public Component {};

/// Holds the widgets of a room's card in a list.
class RoomElement : public Component {
public:
    int roomId = 0;
    Ref<SceneObject> unlockCountText;
    Ref<SceneObject> button;
    Ref<SceneObject> lockedImage;
    Ref<SceneObject> selectedImage;
    Sprite previewSprite;

    FIELDS(RoomElement, roomId, unlockCountText, button, lockedImage, selectedImage, previewSprite);
};

NAMED_ENUM(ItemEffectKind, HorizontalBlendWithParticle, BounceScaleWithParticle, ParticleOnly);

struct ItemEffectType {
    ItemEffectKind type = ItemEffectKind::HorizontalBlendWithParticle;

    FIELDS(ItemEffectType, type);
};

/// A guest speaker: a name, and the prefab of a portrait.
struct DialogueSpeakerData {
    std::string npcName;
    std::string avatarTemplate;

    FIELDS(DialogueSpeakerData, npcName, avatarTemplate);
};

} // namespace plum
