#include "engine/base/per_game.h"
#include "engine/graphics/atlases.h"
#include "engine/scene/binding.h"

namespace plum {
namespace {

/// Names pictures that a scene may show grey. Their grey copies are made before the next frame, which for a
/// new scene is behind the loading screen. Any other grey copy is made during play, and stalls on the GPU.
class GreyPictures : public Component {
    void OnCreate() override { PerGame<Atlases>().PrepareGrey(sprites); }

    std::vector<Sprite> sprites;

    FIELDS(GreyPictures, sprites);
};

} // namespace

REGISTER_COMPONENT(GreyPictures);

} // namespace plum
