/*
 * Resolves prefab, scene and style JSON into flat nodes and caches the finished prefabs and
 * scenes. Apply does the work by laying a node over a flat map in a fixed order: its prefab, its
 * styles, its own keys, its children, then its "set" changes, so that later layers win. It
 * recurses through Prefab, Flatten and ApplyStyle, all under one depth counter that ends circular
 * references. Results are shared as pointers to const, and a failed load is not cached here.
 */
#include "engine/scene/prefab_library.h"

#include "engine/base/log.h"
#include "engine/data/resources.h"
#include "engine/scene/binding.h"

#include <vector>

namespace plum {
namespace {

/// Deeper than any real tree: only a style or prefab that contains itself reaches it.
constexpr int kMaxDepth = 48;

/// Turns `"Image": "ui/heart"` into `"Image": {"sprite": "ui/heart"}`.
Json WithoutShorthand(std::string_view typeName, const Json& value) {
    // A map is in long form already, and null has to stay null because it drops the component.
    const ComponentType* type = value.IsMap() || value.IsNull() ? nullptr : FindComponentType(typeName);
    if (!type) {
        return value;
    }

    // The field list is taken from an instance, so a throwaway one is made. The shorthand goes to
    // the first field in the list, which makes the order of a type's fields part of the file
    // format.
    const std::unique_ptr<Component> sample = type->create();
    const FieldList fields = type->fields(*sample);
    return fields.All().empty() ? value : Json(Json::Map{{std::string(fields.All().front().name), value}});
}

// Components merge field by field, one level deep; other values are replaced whole. Laying {"y":
// 3} over {"x": 1, "y": 2} gives {"x": 1, "y": 3} under a component key, but just {"y": 3} under a
// plain one.
void LayKey(Json& flat, std::string_view key, const Json& value) {
    Json* existing = flat.Find(key);
    if (!IsComponentKey(key) || !existing || !existing->IsMap() || !value.IsMap()) {
        flat.Set(key, value);
        return;
    }

    for (const auto& [field, fieldValue] : value.Members()) {
        existing->Set(field, fieldValue);
    }
}

// Children add up instead of merging, so a node's own come after those of its prefab and styles.
void AppendChild(Json& flat, Json child) {
    Json* children = flat.Find("children");
    (children ? *children : flat.Set("children", Json::List())).Append(std::move(child));
}

/// The nearest descendant of that name or path, as `SceneObject::Find` would choose it.
const Json* FindNode(const Json& flat, std::string_view path) {
    const size_t slash = path.find('/');
    std::vector<const Json*> queue{&flat};

    // The queue grows while it is walked, which would invalidate iterators. For "a/b", an "a" with
    // no "b" below it is passed over and the search goes on.
    for (size_t index = 0; index < queue.size(); ++index) {
        for (const Json& child : (*queue[index])["children"].Items()) {
            if (child["name"].AsText() == path.substr(0, slash)) {
                const Json* match =
                    slash == std::string_view::npos ? &child : FindNode(child, path.substr(slash + 1));
                if (match) {
                    return match;
                }
            }
            queue.push_back(&child);
        }
    }
    return nullptr;
}

} // namespace

bool IsComponentKey(std::string_view key) {
    // "Image" and "ui::image" are component keys, "image" is not.
    const bool capitalised = !key.empty() && key.front() >= 'A' && key.front() <= 'Z';
    return capitalised || key.find("::") != std::string_view::npos;
}

PrefabLibrary& PrefabLibrary::Current() {
    // Shipped files never change, so all games of a process share them, unless a game overrides some.
    static PrefabLibrary shipped;
    const bool overridden = resources::HasOverrides("prefabs") || resources::HasOverrides("styles") ||
                            resources::HasOverrides("scenes");
    return overridden ? PerGame<PrefabLibrary>() : shipped;
}

PrefabLibrary::Node PrefabLibrary::Prefab(std::string_view name) {
    if (const auto known = prefabs.find(name); known != prefabs.end()) {
        return known->second;
    }

    const std::string path = fmt::format("prefabs/{}", name);
    const Json& node = resources::LoadJson(path);
    if (node.IsNull()) {
        return nullptr;
    }

    // The cache entry is made only after flattening, so a prefab that contains itself comes back
    // here each round until the depth limit in Apply stops it.
    Json flat = Flatten(node, path);
    // Asks the file's own node, not the flat one: a name inherited from another prefab gives way
    // to the file name, so "ui/heart" is named "heart".
    if (!node.Find("name")) {
        flat.Set("name", path.substr(path.rfind('/') + 1));
    }
    return prefabs[std::string(name)] = std::make_shared<const Json>(std::move(flat));
}

PrefabLibrary::Node PrefabLibrary::Scene(std::string_view name) {
    if (const auto known = scenes.find(name); known != scenes.end()) {
        return known->second;
    }

    const std::string path = fmt::format("scenes/{}", name);
    const Json& nodes = resources::LoadJson(path);
    if (!nodes.IsList()) {
        if (!nodes.IsNull()) {
            LogError("{}: a scene is a list of nodes", path);
        }
        return nullptr;
    }

    Json::List flat;
    for (const Json& node : nodes.Items()) {
        flat.push_back(Flatten(node, path));
    }
    return scenes[std::string(name)] = std::make_shared<const Json>(std::move(flat));
}

Json PrefabLibrary::Flatten(const Json& node, std::string_view origin) {
    Json flat = Json::Map();
    Apply(flat, node, origin);
    return flat;
}

void PrefabLibrary::Apply(Json& flat, const Json& node, std::string_view origin) {
    // The depth counts the Apply calls in progress, nested children included. Returning before the
    // increment keeps the counter balanced; a return further down would have to decrement it.
    if (!node.IsMap() || depth > kMaxDepth) {
        LogError("{}: {}", origin,
                 node.IsMap() ? "a style or prefab contains itself" : "a node must be a map");
        return;
    }
    ++depth;

    if (const Json* name = node.Find("prefab")) {
        const Node prefab = Prefab(name->AsText());
        if (prefab) {
            // The prefab is flat already, so this copies its keys and children. If it is missing,
            // the rest of the node still applies.
            Apply(flat, *prefab, origin);
        }
    }

    const Json& style = node["style"];
    for (const Json& name : style.IsText() ? Json::List{style} : style.Items()) {
        ApplyStyle(flat, name.AsText(), origin);
    }

    for (const auto& [key, value] : node.Members()) {
        if (IsComponentKey(key)) {
            // Expanded before laying, because only a map merges with the fields already there; a
            // bare value would replace them all.
            LayKey(flat, key, WithoutShorthand(key, value));
        } else if (key != "prefab" && key != "style" && key != "children" && key != "set") {
            LayKey(flat, key, value);
        }
    }

    for (const Json& child : node["children"].Items()) {
        AppendChild(flat, Flatten(child, origin));
    }

    // Comes last, so that a path can also reach the children just added.
    for (const auto& [path, changes] : node["set"].Members()) {
        if (const Json* descendant = FindNode(flat, path)) {
            // The node found lies inside the map being built, hence the cast. The changes pass
            // through Apply in full and may bring styles, children or a "set" of their own.
            Apply(const_cast<Json&>(*descendant), changes, origin);
        } else {
            LogError("{}: {}: set: there is no node \"{}\"", origin, flat["name"].AsText(), path);
        }
    }
    --depth;
}

void PrefabLibrary::ApplyStyle(Json& flat, const std::string& name, std::string_view origin) {
    if (const Json* style = Styles().Find(name)) {
        Apply(flat, *style, origin);
    } else {
        LogError("{}: there is no style \"{}\"", origin, name);
    }
}

const Json& PrefabLibrary::Styles() {
    if (styles) {
        return *styles;
    }

    // Filled in before the loop, so that having no styles at all also counts as loaded.
    styles = Json::Map();
    for (const std::string& file : resources::List("styles")) {
        for (const auto& [name, style] : resources::LoadJson("styles/" + file).Members()) {
            if (styles->Find(name)) {
                LogError("styles/{}: the style \"{}\" exists twice", file, name);
            }
            // Of two styles with one name, the one listed later wins.
            styles->Set(name, style);
        }
    }
    return *styles;
}

} // namespace plum
