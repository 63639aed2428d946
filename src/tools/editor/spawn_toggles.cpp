#include "tools/editor/spawn_toggles.h"

#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "engine/ui/layout.h"
#include "engine/ui/toggle.h"

namespace plum {

REGISTER_COMPONENT(SpawnToggles);

void SpawnToggles::OnLoaded() {
    for (size_t kind = 0; kind < rows.size(); ++kind) {
        rows[kind].master = masters->Find(EnumName(static_cast<TOGGLE_TYPE>(kind)))->GetComponent<Toggle>();

        for (int line = 0; line < MatchDefine::MaxX; ++line) {
            Toggle* toggle = Clone(sample, groups[kind]);
            toggle->Owner()->name = std::to_string(line);
            toggle->changed.Add(this, [this, kind, line](bool on) {
                LineOf(kind)[line] = on;
                LineChanged();
            });
            rows[kind].toggles.push_back(toggle);
        }
    }
    ArrangeLayouts(Owner());
}

void SpawnToggles::Show(Stage& edited) {
    stage = &edited;
    ShowLines();
}

void SpawnToggles::clickAllCheckToggle(TOGGLE_TYPE type) {
    const auto kind = static_cast<size_t>(type);
    LineOf(kind).fill(rows.at(kind).master->IsOn());
    LineChanged();
}

void SpawnToggles::SwitchAxis() {
    ToggleOn = !ToggleOn;
    ShowLines();
}

SpawnLine& SpawnToggles::LineOf(size_t kind) const {
    const SpawnLinePair& lines = kSpawnLinePairs.at(kind);
    return stage->*(ToggleOn ? lines.byColumn : lines.byRow);
}

void SpawnToggles::ShowLines() {
    ToggleSwitchText->SetText(ToggleOn ? "X" : "Y");
    columnsNote->SetActive(ToggleOn);
    rowsNote->SetActive(!ToggleOn);

    for (size_t kind = 0; kind < rows.size(); ++kind) {
        const SpawnLine& line = LineOf(kind);
        rows[kind].master->SetOnQuietly(line == kEveryLine);
        for (size_t index = 0; index < line.size(); ++index) {
            rows[kind].toggles[index]->SetOnQuietly(line[index]);
        }
    }
}

void SpawnToggles::LineChanged() {
    ShowLines();
    changed.Raise();
}

} // namespace plum
