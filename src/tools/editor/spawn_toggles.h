#pragma once

#include "engine/base/event.h"
#include "engine/scene/binding.h"
#include "tools/editor/spawn_lines.h"

namespace plum {

class Label;
class Toggle;

/// The toggles above the board: a row of nine for each kind of piece, which say where that kind may enter.
/// They show either the columns or the rows, and write each change into the stage at once.
class SpawnToggles : public Component {
public:
    /// Shows the lines of this stage, and changes them from now on.
    void Show(Stage& edited);

    Event<> changed;

private:
    void OnLoaded() override;

    /// Sets all toggles of a kind to the state of its master toggle.
    void clickAllCheckToggle(TOGGLE_TYPE type);
    void SwitchAxis();

    SpawnLine& LineOf(size_t kind) const;
    void ShowLines();
    void LineChanged();

    struct ToggleRow {
        Ref<Toggle> master;
        std::vector<Ref<Toggle>> toggles;
    };

    /// The parents of the toggles, in the order of `TOGGLE_TYPE`.
    std::array<Ref<SceneObject>, kSpawnLinePairs.size()> groups;
    Ref<SceneObject> masters;
    Ref<Toggle> sample;
    Ref<Label> ToggleSwitchText;
    /// Shown while the toggles stand for columns, and for rows.
    Ref<SceneObject> columnsNote;
    Ref<SceneObject> rowsNote;

    FIELDS(SpawnToggles, groups, masters, sample, ToggleSwitchText, columnsNote, rowsNote);
    HANDLERS(clickAllCheckToggle, SwitchAxis);

    std::array<ToggleRow, kSpawnLinePairs.size()> rows;
    Stage* stage = nullptr;
    /// True for the X lines, false for the Y lines.
    bool ToggleOn = true;
};

} // namespace plum
