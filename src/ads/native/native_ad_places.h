#pragma once

#include "engine/scene/component.h"

#include <vector>

namespace plum {

class AdStartUp;
class NativeAdManager;
enum class NativeAdUIType;

/// Keeps one `NativeAdManager` for each place on a screen that holds a native ad.
class NativeAdPlaces : public Component {
public:
    explicit NativeAdPlaces(AdStartUp* adStartUp);

    /// Shows the placeholder under `parent` and creates a manager for it.
    void Prepare(SceneObject* parent);
    void Show(SceneObject* parent, NativeAdUIType type, float delayTime);
    NativeAdManager* Find(const SceneObject* parent) const;
    void HideAll();
    void DestroyAll();

private:
    struct Place {
        Ref<SceneObject> parent;
        Ref<NativeAdManager> manager;
    };

    Routine ShowAfter(Ref<SceneObject> parent, NativeAdUIType type, float delayTime);

    Ref<AdStartUp> startUp;
    std::vector<Place> places;
};

} // namespace plum
