/*
 * Builds objects in two passes. The first walks a flat node depth first, creates the objects, sets
 * their own properties at once and queues each component with a pointer to its JSON. Finish runs
 * the second, which reads the queued fields and then hands the roots to the world. Faults in the
 * data are gathered per object or component and logged, and building goes on.
 */
#include "engine/scene/prefab_builder.h"

#include "engine/base/log.h"
#include "engine/scene/world.h"

#include <algorithm>

namespace plum {
namespace {

struct NamedAnchor {
    std::string_view name;
    Rect anchors;
};

// Center has to stay first, since ReadAnchors falls back to the first entry. In a point anchor min
// equals max; the fill entries span the parent along one axis or both, and y = 1 is the top.
constexpr NamedAnchor kNamedAnchors[] = {
    {"center", {{0.5f, 0.5f}, {0.5f, 0.5f}}}, {"top", {{0.5f, 1}, {0.5f, 1}}},
    {"bottom", {{0.5f, 0}, {0.5f, 0}}},       {"left", {{0, 0.5f}, {0, 0.5f}}},
    {"right", {{1, 0.5f}, {1, 0.5f}}},        {"top-left", {{0, 1}, {0, 1}}},
    {"top-right", {{1, 1}, {1, 1}}},          {"bottom-left", {{0, 0}, {0, 0}}},
    {"bottom-right", {{1, 0}, {1, 0}}},       {"fill", {{0, 0}, {1, 1}}},
    {"fill-x", {{0, 0.5f}, {1, 0.5f}}},       {"fill-y", {{0.5f, 0}, {0.5f, 1}}},
    {"fill-top", {{0, 1}, {1, 1}}},           {"fill-bottom", {{0, 0}, {1, 0}}},
    {"fill-left", {{0, 0}, {0, 1}}},          {"fill-right", {{1, 0}, {1, 1}}},
};

Rect ReadAnchors(const Json& json, ReadContext& context) {
    Rect anchors = kNamedAnchors[0].anchors;
    if (json.IsText()) {
        const auto named = std::ranges::find(kNamedAnchors, json.AsText(), &NamedAnchor::name);
        if (named != std::end(kNamedAnchors)) {
            return named->anchors;
        }
        context.Fail(fmt::format("there is no anchor \"{}\"", json.AsText()));
    } else if (json.Items().size() == 4) {
        // The order is min x, min y, max x, max y: [0, 0, 1, 0.5] covers the lower half of the
        // parent.
        anchors = {{json[0].AsReal(), json[1].AsReal()}, {json[2].AsReal(), json[3].AsReal()}};
    } else {
        Codec<Vec2>::Read(anchors.min, json, context);
        anchors.max = anchors.min;
    }
    return anchors;
}

template <class T>
void Read(T& value, const Json& json, ReadContext& context) {
    Codec<T>::Read(value, json, context);
}

} // namespace

SceneObject* PrefabBuilder::Add(const PrefabLibrary::Node& node, SceneObject* parent) {
    return trees.emplace_back(Build(node, parent));
}

void PrefabBuilder::Finish() {
    // All fields are read before the trees are awakened, so that creation hooks find the data of
    // other components in place too.
    for (const UnreadComponent& unread : components) {
        ReadFields(unread);
    }
    World::Current().Awaken(trees);
}

SceneObject* PrefabBuilder::Build(const PrefabLibrary::Node& node, SceneObject* parent) {
    SceneObject* object = World::Current().NewObject((*node)["name"].AsText(), parent);
    // Keeps the JSON alive for the field pointers queued below, and lets Clone build from it
    // again.
    object->source = node;

    ReadContext context("", ReadContext::Mode::Strict);
    for (const auto& [key, value] : node->Members()) {
        // Null counts as absent, so a node can drop a component or property that its prefab or
        // style brings by setting the key to null.
        if (value.IsNull() || key == "children") {
            continue;
        }

        const ReadContext::Step step(context, key);
        if (IsComponentKey(key)) {
            AddComponent(*object, key, value, context);
        } else {
            ReadProperty(*object, key, value, context);
        }
    }
    Report(*object, context);

    for (const Json& child : (*node)["children"].Items()) {
        // An aliasing pointer: it points at the child but shares ownership of the whole flat tree,
        // so no JSON is copied and a single object keeps all of it in memory.
        Build(PrefabLibrary::Node(node, &child), object);
    }
    return object;
}

void PrefabBuilder::AddComponent(SceneObject& object, std::string_view typeName, const Json& fields,
                                 ReadContext& context) {
    const ComponentType* type = FindComponentType(typeName);
    if (!type) {
        context.Fail("there is no such component");
        return;
    }
    // Adopt, unlike Attach, does not ask the world to refresh the component, whose fields are
    // still unread.
    components.push_back({object.Adopt(type->create()), type, &fields});
}

void PrefabBuilder::ReadProperty(SceneObject& object, std::string_view key, const Json& value,
                                 ReadContext& context) {
    if (key == "name") {
        // The name was applied when the object was created, so only its kind is checked.
        ExpectKind(value, Json::Kind::Text, context);
    } else if (key == "active") {
        Read(object.activeSelf, value, context);
    } else if (key == "at") {
        Read(object.position, value, context);
    } else if (key == "size") {
        Read(object.size, value, context);
    } else if (key == "scale") {
        Read(object.scale, value, context);
    } else if (key == "rotation") {
        Read(object.rotation, value, context);
    } else if (key == "anchor") {
        const Rect anchors = ReadAnchors(value, context);
        object.anchorMin = anchors.min;
        object.anchorMax = anchors.max;
    } else if (key == "pivot") {
        // A pivot takes the same forms as an anchor and uses the centre of the area: "top-left"
        // gives (0, 1), "fill" gives (0.5, 0.5).
        object.pivot = ReadAnchors(value, context).Center();
    } else if (key != "layer") {
        context.Fail("a node has no such key");
    } else if (ExpectKind(value, Json::Kind::Text, context)) {
        object.ownLayer = LayerNamed(value.AsText());
    }
}

void PrefabBuilder::ReadFields(const UnreadComponent& unread) const {
    Component& component = *unread.component;
    ReadContext context("", ReadContext::Mode::Strict);
    context.object = component.Owner();
    const ReadContext::Step step(context, unread.type->name);

    // The flag is read into a local that starts at the present state, then applied through the
    // setter once the other fields are read.
    bool enabled = component.IsEnabled();
    FieldList fields = unread.type->fields(component);
    fields("enabled", enabled);
    fields.Read(*unread.fields, context);
    component.SetEnabled(enabled);
    Report(*component.Owner(), context);
}

void PrefabBuilder::Report(const SceneObject& object, const ReadContext& context) const {
    for (const std::string& fault : context.faults) {
        LogError("{}: {}: {}", origin, object.Path(), fault);
    }
}

} // namespace plum
