#pragma once

#include "engine/scene/binding.h"

namespace plum {

class TargetImage;

/// Starts the player's level in the scene `MapLevel`. It stands last in the scene, so that the skin, the
/// pools and the display have started before it. From then on the popups lead to map levels.
class GameScene : public Component {
public:
    static constexpr auto kName = "MapLevel";

private:
    void OnStart() override;

    void ShowBackground();

    /// The blurred room stands behind the board after a start from the home screen, otherwise the backdrop.
    Ref<TargetImage> blurredRoom;
    Ref<SceneObject> backdrop;

    FIELDS(GameScene, blurredRoom, backdrop);
};

} // namespace plum
