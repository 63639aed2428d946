#pragma once

#include "engine/data/json.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace plum {

/// Reads prefabs, scenes and styles, and flattens them: in a flat node no `style`, `prefab`, `set` or
/// shorthand is left. Each file is flattened once.
class PrefabLibrary {
public:
    using Node = std::shared_ptr<const Json>;

    static PrefabLibrary& Current();

    /// Null when the file is missing or broken.
    Node Prefab(std::string_view name);
    /// A list of flat nodes; null when the file is missing or broken.
    Node Scene(std::string_view name);
    Json Flatten(const Json& node, std::string_view origin);

private:
    /// Merges a node, as written in a file, into a flat one.
    void Apply(Json& flat, const Json& node, std::string_view origin);
    void ApplyStyle(Json& flat, const std::string& name, std::string_view origin);
    const Json& Styles();

    std::map<std::string, Node, std::less<>> prefabs;
    std::map<std::string, Node, std::less<>> scenes;
    std::optional<Json> styles;
    int depth = 0;
};

/// Whether a node's key names a component rather than a property of the object.
bool IsComponentKey(std::string_view key);

} // namespace plum
