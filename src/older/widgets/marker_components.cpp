#include "older/widgets/marker_components.h"

namespace plum {

REGISTER_COMPONENT(InvertMaskImage);
REGISTER_COMPONENT(PreventDestroyingOnLoad);
REGISTER_COMPONENT(FlexibleUIComponent);
REGISTER_COMPONENT(Demo);
REGISTER_COMPONENT(TestPopup);

} // namespace plum
