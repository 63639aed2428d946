#pragma once

#include "core/enums.h"
#include "engine/scene/binding.h"

#include <string>
#include <vector>

namespace plum {

class Booster;
class BoosterGuideView;

/// The booster buttons of a map level. It makes them when it starts.
class BoosterPanelView : public Component {
public:
    /// Null for a booster that the panel does not have.
    Booster* GetBooster(BoosterType type) const;
    SceneObject* GetBoosterButtonWithType(BoosterType type) const;
    void UpdateTextBoosterCount();

    /// The prefab of one button.
    std::string boosterButtonTemplate;
    Ref<SceneObject> boosterGroupTransform;
    Ref<BoosterGuideView> guideView;
    std::vector<BoosterType> boosterTypes{BoosterType::Hammer, BoosterType::Bomb, BoosterType::Lighting};

    FIELDS(BoosterPanelView, boosterButtonTemplate, boosterGroupTransform, guideView, boosterTypes);

private:
    void OnStart() override;

    void AddButton(BoosterType type);
    void FitToScreen();

    std::vector<Ref<Booster>> boosterUI;
};

} // namespace plum
