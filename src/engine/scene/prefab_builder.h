#pragma once

#include "engine/scene/binding.h"
#include "engine/scene/prefab_library.h"

#include <string>
#include <vector>

namespace plum {

/// Builds objects from flattened nodes. All objects exist before any field is read, so a reference may name
/// an object that comes later in the file.
class PrefabBuilder {
public:
    /// `origin` names the file in messages.
    explicit PrefabBuilder(std::string origin) : origin(std::move(origin)) {}

    static const PrefabLibrary::Node& SourceOf(const SceneObject& object) { return object.source; }

    /// Overrules `"active": false` in a tree that has been added but not finished.
    static void MarkActive(SceneObject& object) { object.activeSelf = true; }

    /// Creates one tree. It stays inactive, with unread fields, until `Finish`.
    SceneObject* Add(const PrefabLibrary::Node& node, SceneObject* parent);
    /// Reads the fields of all trees, reports their faults, and runs their creation hooks.
    void Finish();

private:
    struct UnreadComponent {
        Component* component = nullptr;
        const ComponentType* type = nullptr;
        const Json* fields = nullptr;
    };

    SceneObject* Build(const PrefabLibrary::Node& node, SceneObject* parent);
    void AddComponent(SceneObject& object, std::string_view typeName, const Json& fields,
                      ReadContext& context);
    static void ReadProperty(SceneObject& object, std::string_view key, const Json& value,
                             ReadContext& context);
    void ReadFields(const UnreadComponent& unread) const;
    void Report(const SceneObject& object, const ReadContext& context) const;

    std::string origin;
    std::vector<SceneObject*> trees;
    std::vector<UnreadComponent> components;
};

} // namespace plum
