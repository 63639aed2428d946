#pragma once

#include "engine/data/fields.h"
#include "engine/scene/scene_object.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

/// An object pool of prefab copies. A copy is free while its own active flag is off, so deactivating it
/// returns it to the pool, and returning it twice is harmless. Its tweens keep running.
class PrefabPool : public Component {
public:
    /// A free copy, or a new one, activated under `parent` (or the pool), where the caller places it. It has
    /// the scale and rotation of the prefab again. A missing prefab is logged and returns null.
    SceneObject* Take(std::string_view prefab, SceneObject* parent = nullptr);
    /// Makes free copies in advance, so that none is built in the middle of play.
    void Prepare(std::string_view prefab, int count);

    /// Deactivates the copy and moves it back under the pool.
    void Restore(SceneObject* copy);
    /// Restores the copy after scaled seconds, even if it is hidden meanwhile. A second call replaces the
    /// first, and taking the copy again cancels the timer.
    void RestoreAfter(SceneObject* copy, float seconds);

    /// Restores every copy that is in use, but for those that `isSpared` names.
    void RestoreAll(const std::function<bool(const SceneObject&)>& isSpared = nullptr);

    /// The pool that made this object; null when none did.
    static PrefabPool* HomeOf(const SceneObject* object);

    /// All copies made of a prefab, free or not.
    const std::vector<Ref<SceneObject>>& CopiesOf(std::string_view prefab) { return StockOf(prefab).copies; }

    /// Restoring a copy also restores its descendants that came from any pool.
    bool restoresAttached = false;
    /// If set, it builds the copies in place of `Instantiate`: for names that are not prefab files.
    std::function<SceneObject*(std::string_view name, SceneObject* parent)> maker;

    FIELDS(PrefabPool, restoresAttached);

private:
    struct Stock {
        std::vector<Ref<SceneObject>> copies;
        /// Where the next search starts, so that the copy that has been free longest tends to be next.
        size_t cursor = 0;
        Vec2 scale{1};
        float rotation = 0;
    };

    struct Timer {
        Ref<SceneObject> copy;
        double due = 0;
    };

    void OnLateUpdate() override;

    Stock& StockOf(std::string_view prefab);
    static SceneObject* FindFree(Stock& stock);
    SceneObject* AddCopy(std::string_view prefab, Stock& stock);
    void CancelTimer(const SceneObject* copy);

    std::map<std::string, Stock, std::less<>> stocks;
    std::vector<Timer> timers;
    Ref<SceneObject> workshop;
};

} // namespace plum
