#pragma once

// What only dormant code would call of the namespace `Utils`. The rest is in core/util/utils.h.

#include "engine/data/json.h"
#include "engine/scene/scene_object.h"

#include <string>
#include <vector>

namespace plum::Utils {

/// Keeps the top of a flying object pointed where it is going.
Routine LookAtTarget(Ref<SceneObject> object, float flyingTime);
Vec3 Bezier(float t, Vec3 start, Vec3 point, Vec3 end);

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

} // namespace plum::Utils
