#pragma once

#include "core/records/design_item_data.h"
#include "engine/graphics/sprite.h"
#include "engine/input/pointer_handler.h"
#include "engine/scene/binding.h"

#include <functional>
#include <memory>
#include <vector>

namespace plum {

class AtlasSet;
class SpriteRenderer;

/// The effect with which a new look appears.
NAMED_ENUM(DesignItemEffectType, HorizontalBlendWithParticle = 122, BounceScaleWithParticle = 483,
           OnlyParticle = 859);

/// One piece of furniture. Its layers ("sub0", "sub1", ...) show the old, worn look or one of the variants.
/// The floating "icon" offers it. A layer can be touched inside the outline of its picture.
class DesignItemView : public Component {
public:
    static constexpr int DefaultVariantIndex = -1;

    struct Variant {
        Sprite sprite;
        Vec3 offset{0};
        /// An animation shown with this look: water, fire, the cat. Optional.
        Ref<SceneObject> life;

        FIELDS(Variant, sprite, offset, life);
    };

    struct SubVisual {
        /// The worn look. Without a sprite, the item is invisible until it is bought.
        Variant defaultVariant;
        std::vector<Variant> collectionOfVariant;

        FIELDS(SubVisual, defaultVariant, collectionOfVariant);
    };

    /// Shared with `Model::playRoomData`, which keeps it after the scene is gone.
    const std::shared_ptr<DesignItemData>& SharedData() const { return data; }

    DesignItemData& Data() const { return *data; }

    const std::string& GetId() const { return data->id; }

    bool IsUnlocked() const { return data->unlocked; }

    int GetUnlockedCountToUnlock() const { return data->unlockedCountToUnlock; }

    /// Its name in the player's language, or the name in the room file if there is no translation.
    std::string LocalizedName() const;
    SceneObject* GetIcon() const;
    /// The bounds of all its visible layers.
    Rect WorldBounds() const;
    int GetVariantCount() const;
    bool HasDefaultVariant() const;
    /// `current`, if given, counts as unlocked.
    bool IsDependenciesUnlocked(const DesignItemView* current = nullptr) const;
    /// The small picture of a variant: its "_mini" if there is one, else its first layer.
    Sprite PreviewOf(int index) const;

    /// The names of the pictures of all its looks, and of their previews.
    std::vector<std::string> AllPictures() const;

    const std::vector<Ref<SpriteRenderer>>& GetSpriteRenderers() const { return subVisualSpriteRenderers; }

    /// Shows a variant, or with -1 the worn look, and stores the index in the data.
    void SetVariant(int index);
    void SetVisualActive(bool on);
    /// Shows the worn look, or nothing if the item has none.
    void ShowUnbought();

    DesignItemEffectType effectType = DesignItemEffectType::OnlyParticle;
    std::vector<SubVisual> subVisuals;
    /// These must be bought before this one is offered.
    std::vector<Ref<DesignItemView>> unlockDependencies;

private:
    void OnLoaded() override;
    /// Keeps the pictures loaded that it shows, or will soon.
    void HoldPictures();

    std::shared_ptr<DesignItemData> data = std::make_shared<DesignItemData>();
    DesignItemData& primaryData = *data;
    std::vector<Ref<SpriteRenderer>> subVisualSpriteRenderers;
    Ref<AtlasSet> pictures;

    FIELDS(DesignItemView, primaryData, effectType, subVisuals, unlockDependencies);
};

/// Reports a press on any layer of its item.
class DesignItemTouchTrigger : public Component, public PointerHandler {
public:
    std::function<void()> touchAction;

private:
    void OnPointerDown(const PointerEvent& event) override;
};

} // namespace plum
