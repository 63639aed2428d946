#include "engine/scene/prefab.h"

#include "engine/base/log.h"
#include "engine/data/resources.h"
#include "engine/scene/prefab_builder.h"

namespace plum {
namespace {

GameObject* BuildTree(const PrefabLibrary::Node& node, GameObject* parent, std::string origin) {
    if (!node) {
        return nullptr;
    }

    PrefabBuilder builder(std::move(origin));
    GameObject* root = builder.Add(node, parent);
    builder.Finish();
    return root;
}

} // namespace

GameObject* Instantiate(std::string_view name, GameObject* parent) {
    return BuildTree(PrefabLibrary::Current().Prefab(name), parent, fmt::format("prefabs/{}", name));
}

GameObject* InstantiateNode(const Json& node, GameObject* parent, std::string_view origin) {
    const auto flat = std::make_shared<const Json>(PrefabLibrary::Current().Flatten(node, origin));
    return BuildTree(flat, parent, std::string(origin));
}

GameObject* Clone(const GameObject* sample, GameObject* parent) {
    if (!sample || !PrefabBuilder::SourceOf(*sample)) {
        LogError("Only an object built from data can be cloned, and {} is none",
                 sample ? sample->Path() : "null");
        return nullptr;
    }

    PrefabBuilder builder("a clone");
    GameObject* copy = builder.Add(PrefabBuilder::SourceOf(*sample), parent ? parent : sample->Parent());
    PrefabBuilder::MarkActive(*copy);
    builder.Finish();
    return copy;
}

bool PrefabExists(std::string_view name) {
    return resources::Exists(fmt::format("prefabs/{}", name));
}

} // namespace plum
