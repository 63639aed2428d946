#include "tools/editor/editor_status.h"

#include "engine/base/text.h"
#include "engine/graphics/label.h"
#include "engine/ui/scroll_view.h"
#include "match3/stage/notation/level_text.h"
#include "match3/stage/stage_checker.h"
#include "match3/stage/stage_data.h"
#include "tools/editor/stage_draft.h"

namespace plum {

REGISTER_COMPONENT(EditorStatus);

namespace {

std::string Tinted(std::string_view text, Color color) {
    return fmt::format("<color={}>{}</color>", color.ToHex(), text);
}

/// Moves and goals as the player will see them.
std::string FormatStageRules(int stageNumber, Stage stage) {
    DataManager::CompleteGoals(stage);
    const int moves = std::max(stage.limit_Move - MoveReductionOf(stageNumber), 0);
    return fmt::format("{} moves (limit_Move {}), {} colours. Goals: {}", moves, stage.limit_Move,
                       stage.ColorsInPlay().size(),
                       stage.missionInfo.empty() ? "none" : FormatGoals(stage.missionInfo));
}

template <class Kind>
std::string FormatKindCounts(const std::map<Kind, int>& counts) {
    std::string text;
    for (const auto& [kind, count] : counts) {
        // With spaces, a long name can take two lines of the narrow column.
        text += fmt::format("{}\n<color=yellow>{}</color>\n", ReplaceAll(EnumName(kind), "_", " "), count);
    }
    return text;
}

} // namespace

void EditorStatus::Show(int stageNumber, const Stage& stage, StageDraft& draft, const std::string& news) {
    title->SetText(fmt::format("Stage {}", stageNumber));
    draftMark->SetActive(draft.Exists());

    draftNews = news.empty() ? "" : Tinted(news, goodColor) + "\n";
    const std::vector<std::string> troubles = draft.TakeTroubles();
    hasTroubles = !troubles.empty();
    for (const std::string& trouble : troubles) {
        draftNews += Tinted(trouble, badColor) + "\n";
    }
    draftPlace = fmt::format(
        "{} {}", draft.Exists() ? "A draft stands in for the shipped file:" : "No draft yet. Save writes",
        draft.Path());

    ShowStage(stageNumber, stage);
    reportView->SetVerticalPosition(1);
}

void EditorStatus::ShowStage(int stageNumber, const Stage& stage) {
    rules->SetText(FormatStageRules(stageNumber, stage));

    const std::vector<std::string> faults = CheckStage(stage, stageNumber);
    std::string findings = faults.empty() ? "The checker finds no fault.\n" : "";
    for (const std::string& fault : faults) {
        findings += Tinted("Fault: " + fault, badColor) + "\n";
    }

    SceneObject* text = report->Owner();
    report->SetText(draftNews + findings + draftPlace);
    text->size.y = report->PreferredSize(text->RectSize().x).y;
    moreMark->SetActive(text->size.y > reportView->Owner()->RectSize().y);
}

void EditorStatus::ShowUnsaved(bool isUnsaved) {
    unsavedMark->SetActive(isUnsaved);
}

std::string FormatElementCounts(const CellRecords& cells) {
    std::map<ItemType, int> Dic_TextInfo_Item;
    std::map<PanelType, int> Dic_TextInfo_Panel;
    for (const CellRecord& cell : cells) {
        ++Dic_TextInfo_Item[cell.piece.items];
        for (const PanelData& tile : cell.Tiles()) {
            ++Dic_TextInfo_Panel[tile.paneltype];
        }
    }

    Dic_TextInfo_Item.erase(ItemType::None);
    Dic_TextInfo_Item.erase(ItemType::Normal);
    Dic_TextInfo_Panel.erase(PanelType::Default_Full);
    return FormatKindCounts(Dic_TextInfo_Item) + FormatKindCounts(Dic_TextInfo_Panel);
}

} // namespace plum
