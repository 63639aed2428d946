#pragma once

#include "engine/scene/binding.h"

#include <functional>

namespace plum {

class DirectUIView;
class EditRoomUIView;
class RoomScrollPageView;
class SelectedItemInfoUIView;
class VariantSelectingUIView;
enum class UITransitionEventId;

/// The home screen's panels never open or close each other. Each raises a `UITransitionEventId`, and this
/// class handles it.
class GameUITransitionDirector : public Component {
public:
    /// Closes the price panel, and shows or hides the whole HUD.
    void ForceCloseAllView(bool showHome);

    /// Fades the room's offer icons in or out.
    std::function<void(bool)> SetActiveIconsVisible;

private:
    void OnCreate() override;
    void Answer(UITransitionEventId event);
    void ShowHome();
    void HideHome(bool withCurrencyPanel);

    Ref<VariantSelectingUIView> variantSelectView;
    Ref<SelectedItemInfoUIView> selectedItemInfoView;
    Ref<EditRoomUIView> editRoomView;
    Ref<DirectUIView> directView;
    Ref<RoomScrollPageView> roomPageView;

    FIELDS(GameUITransitionDirector, variantSelectView, selectedItemInfoView, editRoomView, directView,
           roomPageView);
};

} // namespace plum
