#pragma once

// Small helpers for scenes and lists. For particles see `PlayParticles` and `RestartParticles` of the engine.

#include "engine/base/random.h"
#include "engine/data/json.h"
#include "engine/scene/scene_object.h"

#include <functional>
#include <string>
#include <vector>

namespace plum {

class PrefabPool;

namespace Utils {

/// Ends once the condition has held, without a break, for longer than `delay` seconds of real time.
Routine WaitFor(std::function<bool()> condition, float delay);
/// Keeps the top of a flying object pointed where it is going.
Routine LookAtTarget(Ref<SceneObject> object, float flyingTime);
Vec3 Bezier(float t, Vec3 start, Vec3 point, Vec3 end);

template <class List>
void Shuffle(List& list) {
    RulesRandom().Shuffle(list);
}

/// Inactive children too.
void EnableAllSpriteRenderer(const SceneObject* object);
/// Only those of active children.
void DisableAllSpriteRenderer(const SceneObject* object);
void SetLayers(SceneObject* object, LayerId layer);
/// Whether more than one touch area is under this pixel.
bool IsInterfaceHit(Vec2 screenPosition);

std::string GetResourcesStringFile(std::string_view name);
/// Unchanged when the text is too short.
std::string StringReplaceAt(std::string text, size_t index, char character);
Json::Map JsonToDict(std::string_view json);
/// Turns a JSON object into the fields of a web form. The result is never empty.
std::vector<std::pair<std::string, std::string>> JsonToWWWForm(std::string_view json);

void StartVibrate();
/// Compares up to three numbers, as in "15.2.1", with the version of the system.
bool IsEqualOrHighlIOSVersion(std::string_view version);

} // namespace Utils

/// The map engine's three pools, which are objects of its scene; null in any other scene.
namespace PoolManager {

PrefabPool* PoolGameBlocks();
PrefabPool* PoolGameEffect();
PrefabPool* PoolGamePlaying();
bool IsEnablePoolGameBlocks();
bool IsEnablePoolGameEffect();

} // namespace PoolManager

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
