#pragma once

#include "core/util/utils.h"

#include <string>
#include <string_view>
#include <vector>

namespace plum {

/// Helpers of the dormant server code: random numbers, grids and file paths.
namespace Util {

using Utils::Shuffle;

/// From `min` to `max` - 2, both included.
int RandomRange(int min, int max);
float RandomRange(float min, float max);

/// Keeps the elements that fit into the new size.
template <class T>
std::vector<std::vector<T>> ResizeArray(std::vector<std::vector<T>> grid, size_t rows, size_t columns) {
    grid.resize(rows);
    for (std::vector<T>& row : grid) {
        row.resize(columns);
    }
    return grid;
}

/// Where a build for some platform finds its files.
struct PlatformPaths {
    enum class Platform {
        IPhone,
        Android,
        Other
    };

    Platform platform = Platform::Other;
    std::string dataPath;
    std::string persistentDataPath;
    std::string streamingAssetsPath;
};

/// On platforms other than phones, both return only the folder, without the file name.
std::string GetFilePath(const PlatformPaths& paths, std::string_view fileName);
std::string GetFileStreamingAssetsPath(const PlatformPaths& paths, std::string_view fileName);

} // namespace Util

} // namespace plum
