#pragma once

#include "engine/scene/binding.h"
#include "tools/editor/cell_record.h"

namespace plum {

class Label;
class ScrollView;
class StageDraft;

/// The top of the editor's screen: which stage is open, its moves and goals, where its file is, and what the
/// latest loading or saving has brought.
class EditorStatus : public Component {
public:
    /// `news` is the good news, if any. Under it stand the draft's troubles and what the checker finds.
    void Show(int stageNumber, const Stage& stage, StageDraft& draft, const std::string& news);
    /// What follows from the stage alone: its moves, its goals and what the checker finds.
    void ShowStage(int stageNumber, const Stage& stage);
    void ShowUnsaved(bool isUnsaved);

    /// The latest loading or saving brought something that the designer must read.
    bool HasTroubles() const { return hasTroubles; }

private:
    Ref<Label> title;
    /// Shown while a draft exists, and while the screen differs from it.
    Ref<SceneObject> draftMark;
    Ref<SceneObject> unsavedMark;
    Ref<Label> rules;
    Ref<Label> report;
    Ref<ScrollView> reportView;
    /// Shown when the report is longer than its view.
    Ref<SceneObject> moreMark;
    Color goodColor;
    Color badColor;

    FIELDS(EditorStatus, title, draftMark, unsavedMark, rules, report, reportView, moreMark, goodColor,
           badColor);

    bool hasTroubles = false;
    /// The report's lines above and below what the checker finds.
    std::string draftNews;
    std::string draftPlace;
};

/// Each kind of piece and then each kind of tile on the board, with its count on the line below. Plain pieces
/// and plain floor are left out.
std::string FormatElementCounts(const CellRecords& cells);

} // namespace plum
