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
    void Prepare(GameObject* parent);
    void Show(GameObject* parent, NativeAdUIType type, float delayTime);
    NativeAdManager* Find(const GameObject* parent) const;
    void HideAll();
    void DestroyAll();

private:
    struct Place {
        Ref<GameObject> parent;
        Ref<NativeAdManager> manager;
    };

    Routine ShowAfter(Ref<GameObject> parent, NativeAdUIType type, float delayTime);

    Ref<AdStartUp> startUp;
    std::vector<Place> places;
};

} // namespace plum
