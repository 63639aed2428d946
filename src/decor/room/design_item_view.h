#pragma once

#include "core/records/design_item_data.h"
#include "engine/graphics/sprite.h"
#include "engine/input/pointer_handler.h"
#include "engine/scene/binding.h"

#include <functional>
#include <memory>
#include <vector>

namespace plum {

class SpriteRenderer;

/// How a new look arrives.
NAMED_ENUM(DesignItemEffectType, HorizontalBlendWithParticle = 122, BounceScaleWithParticle = 483,
           OnlyParticle = 859);

/// One thing of a room: layers ("sub0", "sub1", ...) that show its worn look or one of its variants, and the
/// floating "icon" that offers it. A layer takes touches inside the outline of the picture it shows.
class DesignItemView : public Component {
public:
    static constexpr int DefaultVariantIndex = -1;

    struct Variant {
        Sprite sprite;
        Vec3 offset{0};
        /// What moves on it while it is shown: water, fire, the cat. Optional.
        Ref<SceneObject> life;

        FIELDS(Variant, sprite, offset, life);
    };

    struct SubVisual {
        /// The worn look; without a sprite the item appears from nothing.
        Variant defaultVariant;
        std::vector<Variant> collectionOfVariant;

        FIELDS(SubVisual, defaultVariant, collectionOfVariant);
    };

    /// The live table of the room shares it, and keeps it after the scene has gone.
    const std::shared_ptr<DesignItemData>& SharedData() const { return data; }

    DesignItemData& Data() const { return *data; }

    const std::string& GetId() const { return data->id; }

    bool IsUnlocked() const { return data->unlocked; }

    int GetUnlockedCountToUnlock() const { return data->unlockedCountToUnlock; }

    /// Its name in the player's language, or as it was authored when there is no text for it.
    std::string LocalizedName() const;
    SceneObject* GetIcon() const;
    /// Around all the layers that it shows.
    Rect WorldBounds() const;
    int GetVariantCount() const;
    bool HasDefaultVariant() const;
    /// `current`, if given, counts as unlocked.
    bool IsDependenciesUnlocked(const DesignItemView* current = nullptr) const;
    /// The small picture of a variant: its "_mini" if there is one, else its first layer.
    Sprite PreviewOf(int index) const;

    const std::vector<Ref<SpriteRenderer>>& GetSpriteRenderers() const { return subVisualSpriteRenderers; }

    /// Shows a variant, or with -1 the worn look, and stores the index in the data.
    void SetVariant(int index);
    void SetVisualActive(bool on);
    /// The worn look, or nothing at all for an item that has none.
    void ShowUnbought();

    DesignItemEffectType effectType = DesignItemEffectType::OnlyParticle;
    std::vector<SubVisual> subVisuals;
    /// These must be bought before this one is offered.
    std::vector<Ref<DesignItemView>> unlockDependencies;

private:
    void OnLoaded() override;

    std::shared_ptr<DesignItemData> data = std::make_shared<DesignItemData>();
    DesignItemData& primaryData = *data;
    std::vector<Ref<SpriteRenderer>> subVisualSpriteRenderers;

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
