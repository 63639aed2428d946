/*
 * Shows a design item in one of its variants, in two layers that switch together. Setting the
 * change flag makes the next update gather the child objects again, settle the id and the object's
 * name, and apply the stored variant. SetVariant works on the layers of the last gathering, so it
 * changes nothing on screen before the first one.
 */
#include "older/rooms/item_authoring.h"

#include "engine/graphics/shown_sprite.h"

namespace plum {

REGISTER_COMPONENT(DecompressedDesignItem);

DecompressedDesignItem::Layer DecompressedDesignItem::Layer::Gather(const SceneObject* parent) {
    Layer layer;
    // A missing parent gives an empty layer, which Show passes over.
    for (SceneObject* child : parent ? parent->Children() : std::vector<SceneObject*>()) {
        if (child->name == "default") {
            layer.defaultVariant = child;
        } else {
            layer.variants.emplace_back(child);
        }
    }
    return layer;
}

void DecompressedDesignItem::Layer::Show(int index, Sprite worn, const std::vector<Sprite>& looks) const {
    if (defaultVariant) {
        defaultVariant->SetActive(index < 0);
        ShowSprite(defaultVariant, worn);
    }
    for (int variant = 0; variant < std::ssize(variants); ++variant) {
        variants[variant]->SetActive(variant == index);
        // A variant with no sprite in the list gets an empty one, so the second list may be
        // shorter than the first.
        ShowSprite(variants[variant], variant < std::ssize(looks) ? looks[variant] : Sprite());
    }
}

void DecompressedDesignItem::OnUpdate() {
    if (!std::exchange(hasChanged, false)) {
        return;
    }

    first = Layer::Gather(Owner()->Find("sub0"));
    second = Layer::Gather(Owner()->Find("sub1"));

    if (replicateSpriteNameToId && !sprites.empty() && sprites.front()) {
        const std::string& path = sprites.front().Name();
        // With no slash, find gives npos, and adding one wraps to 0, which keeps the whole name.
        // The last two characters are then cut: rooms/lamp_1 gives lamp.
        const std::string picture = path.substr(path.find('/') + 1);
        primaryData.id = picture.substr(0, picture.size() - 2);
    }
    if (!primaryData.id.empty()) {
        Owner()->name = primaryData.id;
    }
    SetVariant(primaryData.variantIndex);
}

void DecompressedDesignItem::SetVariant(int index) {
    if (index != DesignItemView::DefaultVariantIndex) {
        // With three sprites, 5 becomes 2. With none the upper bound is -1, and the outer max
        // still gives 0.
        index = std::max(std::min(index, static_cast<int>(sprites.size()) - 1), 0);
    }

    primaryData.variantIndex = index;
    first.Show(index, defaultSprite, sprites);
    second.Show(index, defaultSprite_2, sprites_2);
}

} // namespace plum
