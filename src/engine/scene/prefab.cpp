/*
 * Turns a prefab, a node from code or the data behind a sample into live objects, each time
 * through a builder of its own that adds one tree and finishes it before the root is returned.
 */
#include "engine/scene/prefab.h"

#include "engine/base/log.h"
#include "engine/scene/prefab_builder.h"

namespace plum {
namespace {

SceneObject* BuildTree(const PrefabLibrary::Node& node, SceneObject* parent, std::string origin) {
    if (!node) {
        return nullptr;
    }

    PrefabBuilder builder(std::move(origin));
    SceneObject* root = builder.Add(node, parent);
    builder.Finish();
    return root;
}

} // namespace

SceneObject* Instantiate(std::string_view name, SceneObject* parent) {
    return BuildTree(PrefabLibrary::Current().Prefab(name), parent, fmt::format("prefabs/{}", name));
}

SceneObject* InstantiateNode(const Json& node, SceneObject* parent, std::string_view origin) {
    // Each object built from the node keeps a share in it, so the flat copy has to outlive this
    // call.
    const auto flat = std::make_shared<const Json>(PrefabLibrary::Current().Flatten(node, origin));
    return BuildTree(flat, parent, std::string(origin));
}

SceneObject* Clone(const SceneObject* sample, SceneObject* parent) {
    if (!sample || !PrefabBuilder::SourceOf(*sample)) {
        LogError("Only an object built from data can be cloned, and {} is none",
                 sample ? sample->Path() : "null");
        return nullptr;
    }

    PrefabBuilder builder("a clone");
    SceneObject* copy = builder.Add(PrefabBuilder::SourceOf(*sample), parent ? parent : sample->Parent());
    // Has to come before Finish, which awakens the tree with the flag as it stands then.
    PrefabBuilder::MarkActive(*copy);
    builder.Finish();
    return copy;
}

} // namespace plum
