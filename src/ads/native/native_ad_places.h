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

    /// Puts up the placeholder and makes the place's manager.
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
