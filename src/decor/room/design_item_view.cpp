/*
 * Shows one look of an item across all its layers and answers questions about its looks and
 * dependencies. OnLoaded collects the layer renderers, which are matched by index with
 * `subVisuals`, so it must run before a look is shown. SetVariant stores the chosen index in the
 * shared data, updates each layer and then renews the list of pictures to keep loaded. The first
 * layer speaks for the whole item: the variant count, the worn look and the previews are read from
 * it.
 */
#include "decor/room/design_item_view.h"

#include "core/text/localization.h"
#include "engine/base/text.h"
#include "engine/graphics/atlas_set.h"
#include "engine/graphics/sprite_renderer.h"

#include <algorithm>

namespace plum {

REGISTER_COMPONENT(DesignItemView);
REGISTER_COMPONENT(DesignItemTouchTrigger);

namespace {

// Looks are compared by address, so `shown` must refer to an element inside `looks`. A copy would
// match none of them, and each animation would be switched off.
void ShowLife(const DesignItemView::SubVisual& looks, const DesignItemView::Variant& shown) {
    const auto update = [&shown](const DesignItemView::Variant& look) {
        if (look.life) {
            look.life->SetActive(&look == &shown);
        }
    };
    update(looks.defaultVariant);
    std::ranges::for_each(looks.collectionOfVariant, update);
}

void AddPicture(std::vector<std::string>& names, Sprite picture) {
    if (picture) {
        names.push_back(picture.Name());
    }
}

} // namespace

void DesignItemView::OnLoaded() {
    for (size_t layer = 0; layer < subVisuals.size(); ++layer) {
        if (const SceneObject* child = Owner()->Find(fmt::format("sub{}", layer))) {
            subVisualSpriteRenderers.emplace_back(child->GetComponent<SpriteRenderer>());
        }
    }
    data->UnlockFreeVariants();
}

// The key is built from the display name: "Cat's Bed" becomes "furniture_cats_bed".
std::string DesignItemView::LocalizedName() const {
    const std::string words = ReplaceAll(ToLower(data->displayName), "'", "");
    return CustomLocalization::Get("furniture_" + ReplaceAll(words, " ", "_"), data->displayName);
}

SceneObject* DesignItemView::GetIcon() const {
    return Owner()->Find("icon");
}

Rect DesignItemView::WorldBounds() const {
    Rect all;
    for (const SpriteRenderer* layer : subVisualSpriteRenderers) {
        if (layer->sprite) {
            const Rect bounds = layer->WorldBounds();
            // The first layer with a picture replaces the empty rectangle, and later ones extend
            // it. If no layer has a picture, the result stays empty.
            all = all.IsEmpty() ? bounds : Rect{glm::min(all.min, bounds.min), glm::max(all.max, bounds.max)};
        }
    }
    return all;
}

int DesignItemView::GetVariantCount() const {
    return subVisuals.empty() ? 0 : static_cast<int>(subVisuals.front().collectionOfVariant.size());
}

bool DesignItemView::HasDefaultVariant() const {
    return !subVisuals.empty() && subVisuals.front().defaultVariant.sprite;
}

// Empty references count as met, and an item without dependencies passes.
bool DesignItemView::IsDependenciesUnlocked(const DesignItemView* current) const {
    return std::ranges::all_of(unlockDependencies, [current](const Ref<DesignItemView>& other) {
        return !other || other == current || other->IsUnlocked();
    });
}

// Variants count from 0 but picture names from 1: for the id "sofa" in the atlas "bath", index 0
// looks for "bath/sofa_1_mini". The index must be valid, since `at` throws otherwise.
Sprite DesignItemView::PreviewOf(int index) const {
    const Sprite whole = subVisuals.at(0).collectionOfVariant.at(index).sprite;
    const std::string atlas = whole.Name().substr(0, whole.Name().find('/'));
    const std::string mini = fmt::format("{}/{}_{}_mini", atlas, data->id, index + 1);
    return Sprite::Exists(mini) ? Sprite(mini) : whole;
}

std::vector<std::string> DesignItemView::AllPictures() const {
    std::vector<std::string> names;
    for (const SubVisual& layer : subVisuals) {
        AddPicture(names, layer.defaultVariant.sprite);
        for (const Variant& look : layer.collectionOfVariant) {
            AddPicture(names, look.sprite);
        }
    }
    for (int index = 0; index < GetVariantCount(); ++index) {
        AddPicture(names, PreviewOf(index));
    }
    return names;
}

// Reads the pictures from the renderers, so it must run after they have changed.
void DesignItemView::HoldPictures() {
    std::vector<std::string> names;
    for (const Ref<SpriteRenderer>& layer : subVisualSpriteRenderers) {
        AddPicture(names, layer->sprite);
    }
    // Its icon offers the first look.
    if (!data->unlocked && GetVariantCount() > 0) {
        AddPicture(names, PreviewOf(0));
        for (const SubVisual& layer : subVisuals) {
            AddPicture(names, layer.collectionOfVariant.front().sprite);
        }
    }

    if (!pictures) {
        pictures = Owner()->AddComponent<AtlasSet>();
    }
    pictures->Hold(std::move(names));
}

void DesignItemView::SetVariant(int index) {
    // Caps an index beyond the last variant: 5 becomes 2 if there are three. With no variants the
    // result is at most -1, the worn look. The capped value is stored even if the next check
    // returns early.
    data->variantIndex = index = std::min(index, GetVariantCount() - 1);
    if (index < DefaultVariantIndex) {
        return;
    }

    for (size_t layer = 0; layer < subVisualSpriteRenderers.size(); ++layer) {
        const SubVisual& looks = subVisuals[layer];
        // One index picks the look on every layer, so each layer needs that many variants.
        const Variant& look = index < 0 ? looks.defaultVariant : looks.collectionOfVariant.at(index);
        SpriteRenderer& renderer = *subVisualSpriteRenderers[layer];

        // A bounce that is still running would move the layer back to the previous look's position.
        CompleteTweens(renderer.Owner());
        renderer.sprite = look.sprite;
        renderer.Owner()->position = look.offset;
        ShowLife(looks, look);
    }
    HoldPictures();
}

void DesignItemView::SetVisualActive(bool on) {
    for (const Ref<SpriteRenderer>& renderer : subVisualSpriteRenderers) {
        renderer->Owner()->SetActive(on);
    }
}

// Without a worn look the layers are switched off, and the stored index stays as it was.
// SetVariant does not switch them on again; that takes SetVisualActive(true).
void DesignItemView::ShowUnbought() {
    if (HasDefaultVariant()) {
        SetVariant(DefaultVariantIndex);
    } else {
        SetVisualActive(false);
        HoldPictures();
    }
}

void DesignItemTouchTrigger::OnPointerDown(const PointerEvent&) {
    Invoke(touchAction);
}

} // namespace plum
