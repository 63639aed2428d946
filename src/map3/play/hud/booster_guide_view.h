#pragma once

#include "core/enums.h"
#include "engine/scene/binding.h"

#include <vector>

namespace plum {

class Booster;
class Image;
class Label;

/// Says what the armed booster does. While it is shown the background is dark, the buttons show no counts,
/// and only the armed booster's button can be pressed.
class BoosterGuideView : public Component {
public:
    void RegistBoosterButton(Booster* booster);
    /// Shows the booster's picture and name.
    void SetIconImage(BoosterType type);
    /// Off leaves only the guide text.
    void SetVisualize(bool visible);
    /// `uiIndex` counts the buttons in the order they registered.
    void TurnOnOnlyOneBoosterUI(int uiIndex);

    Ref<Label> title;
    Ref<SceneObject> bg;
    Ref<Image> boosterIcon;
    Ref<Label> textGuide;

    FIELDS(BoosterGuideView, title, bg, boosterIcon, textGuide);

private:
    void OnShow() override;
    void OnHide() override;

    std::vector<Ref<Booster>> boosters;
};

} // namespace plum
