#pragma once

#include "engine/scene/binding.h"

#include <vector>

namespace plum {

class MeshRenderer;
class ScrollView;
class StageItem;

/// Fills the world map, whose own classes expect a designer to have placed everything: it lays the road and
/// the buttons along the paths, adds gates and boxes from their tables, and keeps marker and countdowns
/// current.
class SampleMap : public Component {
public:
    /// Once, after `StageItemManager::Init`.
    void Fill();

private:
    /// One coat of the road's paint.
    struct RoadLayer {
        Ref<MeshRenderer> mesh;
        float width = 0;

        FIELDS(RoadLayer, mesh, width);
    };

    void OnShow() override;

    void LayRoad();
    void AddButtons();
    void AddGatesAndBoxes();
    void ShowProgress();
    Routine RunCountdowns();

    Ref<ScrollView> view;
    std::vector<RoadLayer> road;

    FIELDS(SampleMap, view, road);
};

} // namespace plum
