#pragma once

#include "engine/scene/binding.h"

#include <functional>
#include <set>

namespace plum {

class DirectUIView;
class EditRoomUIView;
class RoomScrollPageView;
class SelectedItemInfoUIView;
class VariantSelectingUIView;
enum class UITransitionEventId;

/// What can cover the home screen, in order of how much of it goes away.
enum class HomeCover {
    // The offer icons and the currency bar stay.
    PricePanel,
    Payment,
    // The currency bar stays.
    Picker,
    // Nothing stays.
    EditMode,
    RoomPages,
    Dialogue,
    RoomCompleteShow,
    Popup
};

/// The home screen's panels never open or close each other. Each raises a `UITransitionEventId`, and this
/// class handles it. The home buttons are away while anything covers the home screen, and return when the
/// last cover goes.
class GameUITransitionDirector : public Component {
public:
    void Cover(HomeCover cover);
    void Uncover(HomeCover cover);

    /// Fades the room's offer icons in or out.
    std::function<void(bool)> SetActiveIconsVisible;

private:
    void OnCreate() override;
    void Answer(UITransitionEventId event);
    void ArrangeHome();

    Ref<VariantSelectingUIView> variantSelectView;
    Ref<SelectedItemInfoUIView> selectedItemInfoView;
    Ref<EditRoomUIView> editRoomView;
    Ref<DirectUIView> directView;
    Ref<RoomScrollPageView> roomPageView;

    FIELDS(GameUITransitionDirector, variantSelectView, selectedItemInfoView, editRoomView, directView,
           roomPageView);

    std::set<HomeCover> covers;
    bool showsIcons = true;
};

} // namespace plum
