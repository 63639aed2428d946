#pragma once

#include "core/singleton.h"
#include "engine/input/pointer_handler.h"
#include "engine/scene/binding.h"
#include "tools/editor/painting.h"
#include "tools/editor/stage_draft.h"

namespace plum {

class Comp;
class CompManager;
class EBoard;
class EditorStatus;
class Label;
class SpawnToggles;

/// The level editor, at the root of the scene "EditorMode"; docs/levels.md says how it is used.
///
/// It opens one stage, lets the mouse paint it with the element that the palette has selected, and saves it
/// as a draft, which the game plays in place of the shipped file.
class EditorManager : public OptionalSingleton<EditorManager> {
public:
    /// Null outside 0 to 80.
    EBoard* GetEBoard(int index) const;

    /// The stage with all that has been painted.
    const Stage& Record() const { return CSD; }

    /// Says whether the draft was written. A stage with faults is saved too.
    bool SaveStage();
    /// Makes the draft a blank stage, and keeps the earlier one beside it. The stage on the screen stays
    /// open.
    void NewStage();
    /// Saves, and then plays the draft.
    void PlayGame();

    // For the palette

    Comp* SelectComp() const;
    void SetSelectComp(Comp* element);
    /// Explains this element in the hint line, or with null the selected one.
    void Describe(const Comp* element);
    void HideExtensions();

    // For the cells. A stroke lasts from a press on a cell to its release.

    void BeginStroke(EBoard& cell, const PointerEvent& press);
    void ContinueStroke(EBoard& cell);
    void EndStroke();
    void TurnWheel(EBoard& cell, int notches);

private:
    struct Stroke {
        PointerButton button = PointerButton::Left;
        /// In the order in which they were first painted.
        std::vector<int> cells;
    };

    void OnCreate() override;
    void OnLateUpdate() override;
    void OnQuit() override;
    void OnDestroy() override;

    void MakeCells();
    void LoadStage();
    void ShowCells();
    void ShowChange();
    void ShowStatus(const std::string& news);

    std::string EBoard_Template;
    Ref<SceneObject> EditorField;
    float CellWidth = 80;
    float CellHight = 80;
    Ref<Label> TextInfo;
    Ref<Label> hintLine;
    Ref<SpawnToggles> spawnToggles;
    Ref<EditorStatus> status;
    int m_Set = 0;
    /// 0 opens the player's level.
    int m_Stage = 0;

    FIELDS(EditorManager, EBoard_Template, EditorField, CellWidth, CellHight, TextInfo, hintLine,
           spawnToggles, status, m_Set, m_Stage);
    HANDLERS(SaveStage, NewStage, PlayGame);

    Stage CSD;
    Painting painting{CSD};
    std::optional<StageDraft> draft;
    std::vector<Ref<EBoard>> m_ListEBoard;
    std::vector<Ref<CompManager>> paletteButtons;
    Ref<Comp> m_SelectComp;
    std::optional<Stroke> stroke;
};

} // namespace plum
