#pragma once

#include "engine/graphics/clipping.h"
#include "engine/scene/binding.h"
#include "ui/popup/popup_type.h"

namespace plum {

/// Shows its object's descendants only outside its picture's shape.
class InvertMaskImage : public Mask {
public:
    InvertMaskImage() { inverted = true; }
};

/// Lets its object survive scene changes.
class PreventDestroyingOnLoad : public Component {
    void OnCreate() override { Owner()->KeepAcrossScenes(); }
};

// Markers that scenes may carry; they do nothing.

class FlexibleUIComponent : public Component {};

class Demo : public Component {};

class TestPopup : public Component {
    PopupType popupType = PopupType::None;

    FIELDS(TestPopup, popupType);
};

} // namespace plum
