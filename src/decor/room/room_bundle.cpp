/*
 * Turns a room file into a tree of scene nodes and creates rooms from it. Load reads the file into
 * the row structs, checks it and converts it from the top down: the room, its background and
 * items, their layers, and the animations on those. Nodes are tied together by name, so the names
 * written here must match those that DesignItemView looks up. The finished tree is kept in the
 * bundle, so further instances need no second reading of the file.
 */
#include "decor/room/room_bundle.h"

#include "decor/room/camera_setup.h"
#include "decor/room/design_item_view.h"
#include "decor/room/room_data.h"
#include "engine/data/resources.h"

#include <algorithm>

namespace plum {

namespace {

// The format of a room file; see docs/home.md. Picture names leave out the room's atlas.

struct LookRow {
    std::string sprite;
    Vec3 offset{0};

    FIELDS(LookRow, sprite, offset);
};

/// An animation on a look: a style from `styles/room_life.json`, and its position on the picture.
struct LifeRow {
    std::string style;
    Vec2 at{0};
    float scale = 1;
    float rotation = 0;

    FIELDS(LifeRow, style, at, scale, rotation);
};

struct ItemLookRow : LookRow {
    std::vector<LifeRow> life;

    FIELDS_EXTENDING(ItemLookRow, LookRow, life);
};

struct BackgroundRow : LookRow {
    int order = 0;

    FIELDS_EXTENDING(BackgroundRow, LookRow, order);
};

struct LayerRow {
    // Used for the layer's picture and for the animations on its looks, so both are drawn at the
    // same depth.
    int order = 0;
    ItemLookRow defaultVariant;
    std::vector<ItemLookRow> collectionOfVariant;

    FIELDS(LayerRow, order, defaultVariant, collectionOfVariant);
};

// Extends the item data, so its fields stand directly beside the layers and dialogues in an item's
// entry.
struct ItemRow : DesignItemData {
    // The ids of other items. Each item's node is named by its id, which is how the view's
    // references find them.
    std::vector<std::string> unlockDependencies;
    DesignItemEffectType effectType = DesignItemEffectType::OnlyParticle;
    Vec2 icon{0};
    std::vector<Dialogue> dialogues;
    std::vector<LayerRow> subVisuals;
    /// A style for all its layers.
    std::string style;

    FIELDS_EXTENDING(ItemRow, DesignItemData, unlockDependencies, effectType, icon, dialogues, subVisuals,
                     style);
};

struct RoomFile {
    std::vector<BackgroundRow> background;
    std::vector<ItemRow> items;
    /// A prefab with the room's ambient effects.
    std::string ambience;
    std::optional<CameraLimits> fitScreen;

    FIELDS(RoomFile, background, items, ambience, fitScreen);
};

// The view applies one variant index to all layers and takes the count from the first. Layers with
// 3 and 3 variants pass; 3 and 2 fail, because index 2 would be missing on the second. An item
// without layers fails too.
bool IsDrawable(const ItemRow& item) {
    const auto hasEveryLook = [&item](const LayerRow& layer) {
        return layer.collectionOfVariant.size() == item.subVisuals.front().collectionOfVariant.size() &&
               !layer.collectionOfVariant.empty();
    };
    return !item.subVisuals.empty() && std::ranges::all_of(item.subVisuals, hasEveryLook);
}

// In the atlas "bath", "sofa_1" becomes "bath/sofa_1". An empty name must stay empty, because that
// is how an item without a worn look is recognized.
LookRow InAtlas(LookRow look, const std::string& atlas) {
    if (!look.sprite.empty()) {
        look.sprite = atlas + "/" + look.sprite;
    }
    return look;
}

Json BackgroundNode(const BackgroundRow& row, const std::string& atlas) {
    return Json::Map{
        {"name", row.sprite},
        {"at", ToJson(row.offset)},
        {"SpriteRenderer", Json::Map{{"sprite", InAtlas(row, atlas).sprite}, {"order", row.order}}},
    };
}

// AddLifeNode names the node with this and VariantOf refers to it, so both must use the same name,
// without the atlas.
std::string LifeName(const LookRow& look) {
    return look.sprite + "_life";
}

void AddLifeNode(Json::List& nodes, const ItemLookRow& look, int order) {
    if (look.life.empty()) {
        return;
    }

    Json::List children;
    for (const LifeRow& row : look.life) {
        // A separate node holds the position, so that the style can move and scale its own root.
        children.emplace_back(Json::Map{
            {"at", ToJson(row.at)},
            {"scale", ToJson(row.scale)},
            {"rotation", ToJson(row.rotation)},
            {"children", Json::List{Json::Map{{"name", row.style}, {"style", row.style}}}},
        });
    }
    // Starts inactive; the view switches it on when its look is shown.
    nodes.emplace_back(Json::Map{
        {"name", LifeName(look)},
        {"active", false},
        {"DrawGroup", Json::Map{{"order", order}}},
        {"children", children},
    });
}

// The renderer gets no picture here, since the view sets it with the first look. The name must
// stay "sub" plus the index, because the view finds its layers that way.
Json LayerNode(const ItemRow& item, size_t index) {
    const LayerRow& layer = item.subVisuals[index];
    Json::List life;
    AddLifeNode(life, layer.defaultVariant, layer.order);
    for (const ItemLookRow& look : layer.collectionOfVariant) {
        AddLifeNode(life, look, layer.order);
    }

    Json node = Json::Map{
        {"name", fmt::format("sub{}", index)},
        {"SpriteRenderer", Json::Map{{"order", layer.order}}},
        {"TouchArea", "Sprite"},
        {"children", life},
    };
    if (!item.style.empty()) {
        node.Set("style", item.style);
    }
    return node;
}

Json VariantOf(const ItemLookRow& look, const std::string& atlas) {
    // InAtlas takes and returns a plain LookRow, which drops the `life` rows. The variant instead
    // gets the name of the animation's node, and only if there is one.
    Json variant = ToJson(InAtlas(look, atlas));
    if (!look.life.empty()) {
        variant.Set("life", LifeName(look));
    }
    return variant;
}

Json LooksOf(const LayerRow& layer, const std::string& atlas) {
    Json::List variants;
    for (const ItemLookRow& look : layer.collectionOfVariant) {
        variants.push_back(VariantOf(look, atlas));
    }
    return Json::Map{
        {"defaultVariant", VariantOf(layer.defaultVariant, atlas)},
        {"collectionOfVariant", variants},
    };
}

Json ItemNode(const ItemRow& item, const std::string& atlas) {
    Json::List looks;
    Json::List children;
    children.emplace_back(
        Json::Map{{"name", "icon"}, {"prefab", "decor/offer_icon"}, {"at", ToJson(item.icon)}});
    // Looks and layer nodes are added in the same order, so the node "sub0" belongs to the first
    // entry of `looks`.
    for (size_t index = 0; index < item.subVisuals.size(); ++index) {
        looks.push_back(LooksOf(item.subVisuals[index], atlas));
        children.push_back(LayerNode(item, index));
    }

    // The explicit type writes just the base part of the row, without the fields that ItemRow
    // adds.
    const Json view = Json::Map{
        {"primaryData", ToJson<DesignItemData>(item)},
        {"effectType", ToJson(item.effectType)},
        {"subVisuals", looks},
        {"unlockDependencies", ToJson(item.unlockDependencies)},
    };
    return Json::Map{
        {"name", item.id},
        {"DesignItemView", view},
        {"DesignItemTouchTrigger", Json::Map{}},
        {"DesignItemDialogue", Json::Map{{"dialogues", ToJson(item.dialogues)}}},
        {"children", children},
    };
}

Json RoomNode(const RoomFile& file, const std::string& atlas) {
    Json::List children;
    std::vector<std::string> pictures;
    for (const BackgroundRow& row : file.background) {
        children.push_back(BackgroundNode(row, atlas));
        // The room's own atlas set lists just the background pictures. Each item holds its own,
        // according to the look it shows.
        pictures.push_back(InAtlas(row, atlas).sprite);
    }

    Json::List items;
    for (const ItemRow& item : file.items) {
        items.push_back(ItemNode(item, atlas));
    }
    children.emplace_back(Json::Map{{"name", RoomData::ItemsOfRoomName}, {"children", items}});

    if (!file.ambience.empty()) {
        children.emplace_back(Json::Map{{"prefab", file.ambience}});
    }

    Json room = Json::Map{
        {"name", RoomData::RoomTemplateName},
        {"style", "room"},
        {"AtlasSet", ToJson(pictures)},
        {"children", children},
    };
    // Without limits in the file, this node sets none.
    if (file.fitScreen) {
        room.Set("RoomFitScreen", ToJson(*file.fitScreen));
    }
    return room;
}

} // namespace

// Returns null if the text can't be parsed, doesn't fit the rows, or lists no items; a single
// undrawable item rejects the whole room. The order of the checks matters: `json` is dereferenced
// only once it is known to hold a value. The empty list needs its own check, because `all_of`
// accepts it.
std::shared_ptr<RoomBundle> RoomBundle::Load(const std::string& name) {
    const std::string path = "data/rooms/" + name;
    const std::optional<Json> json = Json::Parse(resources::Text(path));

    RoomFile file;
    if (!json || !FromJson(file, *json, path, ReadContext::Mode::Strict) || file.items.empty() ||
        !std::ranges::all_of(file.items, IsDrawable)) {
        return nullptr;
    }

    const auto bundle = std::make_shared<RoomBundle>();
    bundle->name = name;
    // The room's name is also the name of its atlas.
    bundle->room = RoomNode(file, name);
    return bundle;
}

// Each call creates another room from the same tree and remembers it for DestroyInstances.
SceneObject* RoomBundle::InstantiateRoom() {
    return instances.emplace_back(InstantiateNode(room, nullptr, name));
}

void RoomBundle::DestroyInstances() {
    // The list is emptied before the first room is destroyed, so nothing that runs during the
    // destruction finds old entries in it. Rooms that are already gone are skipped.
    for (const Ref<SceneObject>& instance : std::exchange(instances, {})) {
        if (instance) {
            instance->Destroy();
        }
    }
}

} // namespace plum
