#pragma once

#include "decor/room/design_item_view.h"

#include <vector>

namespace plum {

/// Dormant: previews an item while it is being made. Each look is a child of "sub0" or "sub1", after an
/// optional child named "default".
class DecompressedDesignItem : public Component {
public:
    /// Call after changing a value. The children are read again in the next frame.
    void OnValidate() { hasChanged = true; }

    /// Shows a variant, or with -1 the worn look.
    void SetVariant(int index);

    int GetSubvisualCount() const { return Owner()->ChildCount() - 1; }

    int GetVariantCount() const { return static_cast<int>(first.variants.size()); }

    /// Names the item after its first picture: "sofa_1" makes it "sofa".
    bool replicateSpriteNameToId = true;
    std::string previousItem;
    DesignItemData primaryData;
    Sprite defaultSprite;
    Sprite defaultSprite_2;
    std::vector<Sprite> sprites;
    std::vector<Sprite> sprites_2;
    DesignItemEffectType effectType = DesignItemEffectType::OnlyParticle;

    FIELDS(DecompressedDesignItem, replicateSpriteNameToId, previousItem, primaryData, defaultSprite,
           defaultSprite_2, sprites, sprites_2, effectType);

private:
    struct Layer {
        static Layer Gather(const SceneObject* parent);
        void Show(int index, Sprite worn, const std::vector<Sprite>& looks) const;

        Ref<SceneObject> defaultVariant;
        std::vector<Ref<SceneObject>> variants;
    };

    void OnLoaded() override { OnValidate(); }

    void OnUpdate() override;

    Layer first;
    Layer second;
    bool hasChanged = false;
};

} // namespace plum
