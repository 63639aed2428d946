#pragma once

// What only dormant code would call of `DataManager` and its neighbours in core/util/data_manager.h.

#include "core/util/data_manager.h"
#include "engine/base/files.h"

namespace plum {

namespace DataManager {

template <class T>
T LoadFromFile(const std::string& path) {
    return Deserialize<T>(files::Read(path).value_or(""));
}

template <class T>
bool SaveToFile(const std::string& path, const T& record) {
    return files::Replace(path, Serialize(record));
}

/// Empty if the resource is missing or empty; throws if it is not a valid `T`.
template <class T>
std::optional<T> LoadFromResource(std::string_view path) {
    const std::string text = resources::Text(path);
    return text.empty() ? std::nullopt : std::optional(Deserialize<T>(text));
}

} // namespace DataManager

namespace Data {

/// Loads the table `folder`/`T::kTypeName` from the resources.
template <class T>
std::optional<T> LoadScriptableObject(std::string_view folder) {
    const std::string path = fmt::format("{}/{}", folder, T::kTypeName);
    return resources::Exists(path) ? std::optional(resources::Load<T>(path)) : std::nullopt;
}

} // namespace Data

namespace ResourceHelper {

template <class T>
std::vector<T> LoadFile(const std::string& path) {
    return ReadList<T>(files::Read(path).value_or(""), path);
}

} // namespace ResourceHelper

} // namespace plum
