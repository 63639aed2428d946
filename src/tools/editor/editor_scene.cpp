#include "tools/editor/editor_scene.h"

#include "ads/advertisement_manager.h"
#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/audio.h"
#include "core/sound/sound_sfx.h"
#include "core/text/date_time.h"
#include "engine/base/lists.h"
#include "engine/graphics/label.h"
#include "engine/input/input.h"
#include "engine/scene/prefab.h"
#include "engine/scene/scenes.h"
#include "tools/editor/editor_cell.h"
#include "tools/editor/editor_status.h"
#include "tools/editor/palette.h"
#include "tools/editor/spawn_toggles.h"
#include "tools/editor/test_play.h"

namespace plum {

REGISTER_COMPONENT(EditorManager);

namespace {

bool IsControlHeld() {
    return GameInput().IsKeyHeld(Key::LeftControl);
}

} // namespace

EBoard* EditorManager::GetEBoard(int index) const {
    return HasIndex(m_ListEBoard, index) ? m_ListEBoard[index].Get() : nullptr;
}

// Opening and leaving

void EditorManager::OnCreate() {
    for (CompManager* button : Owner()->GetComponentsInChildren<CompManager>()) {
        paletteButtons.push_back(button);
    }
    spawnToggles->changed.Add(this, &EditorManager::ShowChange);

    // The way back from a test play goes past the scene loader.
    LoadSceneUtility::LoadSceneNew(GameScenes().ActiveName());
    AudioManager::Instance().StopMusic();

    // Not left to the start, since a click can come before it.
    m_Stage = EndTestPlay().value_or(m_Stage > 0 ? m_Stage : PlayerData::Current().match3Data.level);
    MakeCells();
    LoadStage();
}

/// A banner would cover the palette, and one shows itself whenever it has loaded.
void EditorManager::OnLateUpdate() {
    if (Ads().IsBannerAdShowing()) {
        Ads().HideBannerAd();
    }
}

void EditorManager::OnQuit() {
    draft->KeepUnsaved(CSD);
}

void EditorManager::OnDestroy() {
    CompManager::Destory_Comp();
}

void EditorManager::MakeCells() {
    for (int index = 0; index < kCellCount; ++index) {
        EBoard* cell = Instantiate<EBoard>(EBoard_Template, EditorField);
        cell->Init(this, index);
        cell->Owner()->SetLocalPosition({CellWidth * cell->X, -CellHight * cell->Y});
        m_ListEBoard.push_back(cell);
    }
}

void EditorManager::LoadStage() {
    draft.emplace(m_Stage, m_Set);
    CSD = draft->Open();
    painting.ReadCells();

    spawnToggles->Show(CSD);
    ShowCells();
    ShowStatus("");
}

// The three buttons

bool EditorManager::SaveStage() {
    const bool hasTypedChanges = draft->TakeTypedChanges(CSD);
    if (hasTypedChanges) {
        painting.ReadCells();
        ShowCells();
    }
    SettleGravity(CSD);
    spawnToggles->Show(CSD);

    if (!draft->Save(CSD)) {
        AudioManager::Play_SFX(AudioClipId::ClickFailed);
        ShowStatus("");
        return false;
    }

    status->ShowUnsaved(false);
    ShowStatus(fmt::format("Saved at {}{}.", DateTimeUtility::GetNow().ToString(),
                           hasTypedChanges ? ", with what was typed into the draft" : ""));
    return true;
}

void EditorManager::NewStage() {
    if (!draft->SaveAsNew(BlankStage())) {
        AudioManager::Play_SFX(AudioClipId::ClickFailed);
        ShowStatus("");
        return;
    }

    ShowStatus(
        "The draft is a blank stage now. Start the editor again to paint it, or Save to get this one back.");
    ShowChange();
}

void EditorManager::PlayGame() {
    // The level would cover the troubles before anybody has read them. The next press plays.
    if (SaveStage() && !status->HasTroubles()) {
        CompManager::Destory_Comp();
        BeginTestPlay(m_Stage);
    }
}

// The palette

Comp* EditorManager::SelectComp() const {
    return m_SelectComp;
}

void EditorManager::SetSelectComp(Comp* element) {
    m_SelectComp = element;
    for (EBoard* cell : m_ListEBoard) {
        cell->ShowArrows(element && element->m_CompType == CompType::Drop);
    }
    Describe(nullptr);
}

void EditorManager::Describe(const Comp* element) {
    const Comp* described = element ? element : m_SelectComp.Get();
    if (!described) {
        hintLine->SetText("");
        return;
    }

    const auto* button = described->Owner()->GetComponentInParent<CompManager>();
    hintLine->SetText(
        fmt::format("<color=yellow>{}</color>  {}", button->TitleOf(*described), button->Hint()));
}

void EditorManager::HideExtensions() {
    for (CompManager* button : paletteButtons) {
        button->HideExtension();
    }
}

// Painting

void EditorManager::BeginStroke(EBoard& cell, const PointerEvent& press) {
    HideExtensions();
    if (m_SelectComp && !CompManager::IsSecondClick(press)) {
        stroke = Stroke{press.button};
        ContinueStroke(cell);
    }
}

void EditorManager::ContinueStroke(EBoard& cell) {
    if (!stroke) {
        return;
    }

    if (stroke->button == PointerButton::Left) {
        m_SelectComp->Apply(painting, cell.INDEX);
        SoundSFX::PlayCap(SFXIndex::ClickBlock);
    } else {
        m_SelectComp->Remove(painting, cell.INDEX, IsControlHeld());
        SoundSFX::PlayCap(SFXIndex::BlockSwap);
    }

    if (!Contains(stroke->cells, cell.INDEX)) {
        stroke->cells.push_back(cell.INDEX);
    }
    cell.Bounce();
    ShowChange();
}

void EditorManager::EndStroke() {
    const std::optional<Stroke> ended = std::exchange(stroke, std::nullopt);
    if (ended && ended->button == PointerButton::Left) {
        m_SelectComp->FinishStroke(painting, ended->cells);
        ShowChange();
    }
}

void EditorManager::TurnWheel(EBoard& cell, int notches) {
    if (painting.TurnWheel(cell.INDEX, notches, IsControlHeld())) {
        SoundSFX::PlayCap(SFXIndex::ClickBlock);
        ShowChange();
    }
}

// The screen

void EditorManager::ShowCells() {
    for (EBoard* cell : m_ListEBoard) {
        cell->Show(painting.Cells()[cell->INDEX]);
    }
    TextInfo->SetText(FormatElementCounts(painting.Cells()));
}

void EditorManager::ShowChange() {
    ShowCells();

    // The checker compares the arrows with a setting that follows from them, and a save brings it up to date.
    Stage asSaved = CSD;
    SettleGravity(asSaved);
    status->ShowStage(m_Stage, asSaved);
    status->ShowUnsaved(true);
}

void EditorManager::ShowStatus(const std::string& news) {
    status->Show(m_Stage, CSD, *draft, news);
}

} // namespace plum
