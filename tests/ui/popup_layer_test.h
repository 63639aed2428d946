#pragma once

#include "engine/data/resources.h"
#include "harness/whole_game_test.h"
#include "ui/popup/popup_system.h"

namespace plum {

/// A new player and the popup system, over an empty scene.
class PopupLayerTest : public WholeGameTest {
protected:
    PopupLayerTest() { StartServices(); }

    static PopupSystem& Popups() { return PopupSystem::Instance(); }

    /// Gives a type a plain panel with this class on it, in place of its real look.
    static void UsePlainPrefab(PopupType type, std::string_view component = "StandardPopup") {
        resources::Override("prefabs/popups/" + EnumName(type),
                            fmt::format(R"({{"style": "popup", "{}": {{}}}})", component));
    }

    void TapOutside() { driver.Tap(Vec2(20, 1900)); }

    /// Long enough for any standard opening or closing.
    void Settle() { StepSeconds(0.4f); }
};

} // namespace plum
