#pragma once

#include "decor/room/design_controller.h"
#include "decor/room/design_item_view.h"
#include "harness/whole_game_test.h"
#include "tools/staging/staging.h"

#include <string>
#include <vector>

namespace plum {

/// Plays the home screen by taps.
class HomeTest : public WholeGameTest {
protected:
    static constexpr int kCoins = 20000;
    static constexpr int kGems = 100;

    /// A rich player on level 2, past the first visit, with the first `bought` items of a room.
    void StartHome(int roomId = 1, int bought = 0, const Prepare& prepare = {});

    /// Taps the item's icon and then the price panel.
    void Order(const std::string& id);
    /// Orders and pays, up to the open picker.
    void Pay(const std::string& id);
    /// Pays, applies the first look, and skips whatever is said.
    void Buy(const std::string& id);
    void WaitForWholeLine();
    void SkipDialogue();
    /// Opens the picker of a bought item, from the edit mode.
    void OpenPicker(const std::string& id);
    void ApplyLook(int number);

    static DesignItemView& Item(const std::string& id);
    static int CostOf(const std::string& id);
    static std::vector<std::string> Offers();
    /// The item as stored in the save file. The id is empty if it is not there.
    static UnlockedDesignItemData SavedItem(int roomId, const std::string& id);
};

} // namespace plum
