#include "match3/scene/page_tutorial.h"

#include "ads/advertisement_manager.h"
#include "core/save/secure_prefs.h"
#include "core/scenes/scene_loader.h"
#include "engine/base/lists.h"
#include "engine/data/resources.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/hole_overlay.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/input/touch_area.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/piece_state.h"
#include "match3/scene/level_camera.h"
#include "match3/scene/level_screen.h"
#include "ui/popup/popup_system.h"

#include <algorithm>

namespace plum {

namespace {

constexpr int kLastOpeningPage = 10;
constexpr int kJellyMonPage = 11;

constexpr auto kNextText = "tutorial_next";
constexpr auto kSkipText = "tutorial_skip";
constexpr auto kFinishText = "tutorial_finish";

/// Neighbouring holes overlap, so that no dark seam shows between them.
constexpr float kCellHoleSize = kCellSize * 1.1f;
/// In design pixels.
constexpr float kCellHoleRadius = 16;
constexpr float kTargetHoleRadius = 48;

/// Blocks all touches, except those on the holes of the overlay on the same object.
class HoleBlocker : public TouchArea {
    bool Contains(Vec2 local) const override {
        return !Owner()->GetComponent<HoleOverlay>()->IsOpenAt(Owner()->LocalToWorld().Point(local));
    }
};

Vec3 UiPlaceOf(const Board* cell) {
    return {BoardToUi(Vec2(cell->Owner()->WorldPosition())), 0};
}

/// An entry without a stage serves every page.
SceneObject* FindTarget(const TutorialInfo& page, const TargetInfo& target) {
    if (target.type != TargetInfo::kOnLevelScreen && target.type != TargetInfo::kOnPopupSystem) {
        return nullptr;
    }

    const auto& entries = target.type == TargetInfo::kOnLevelScreen
                              ? UI_ThreeMatch::Instance()->List_Tutorial_Target
                              : PopupSystem::Instance().List_Tutorial_Target;
    for (const TutorialTarget& entry : entries) {
        const bool servesPage =
            entry.Stage == 0 || (entry.Stage == page.m_Stage && entry.Page == page.m_Page);
        if (servesPage && entry.Index == target.index) {
            return entry.Obj;
        }
    }
    return nullptr;
}

void ShowButton(SceneObject* button, const std::string& textKey, Vec2 place) {
    button->SetActive(true);
    button->SetLocalPosition(place);
    button->GetComponentInChildren<Label>()->SetKey(textKey);
}

void ShowBanner() {
    Ads().ShowBannerAd(LoadSceneUtility::CurrentSceneName());
}

} // namespace

REGISTER_COMPONENT(PageTutorialManager);
REGISTER_COMPONENT(HoleBlocker);

void PageTutorialManager::OnLoaded() {
    OptionalSingleton::OnLoaded();
    ConnectView<LevelTutorial>(this);
    List_TutoInfo = Asset<TutorialPages>().pages;
}

void PageTutorialManager::Tutorial_Stage_Init() {
    Pieces().firstFullJellyMon = true;
    Board::Lists().isTutorialSeed = false;
    Board::Lists().List_Seed.clear();
    if (InTutorial()) {
        EndTutorial();
    }
}

TutorialInfo* PageTutorialManager::GetTutorialInfo(int stage, int page) {
    const auto info = std::ranges::find_if(List_TutoInfo, [=](const TutorialInfo& each) {
        return each.m_Stage == stage && each.m_Page == page;
    });
    return info == List_TutoInfo.end() ? nullptr : &*info;
}

void PageTutorialManager::StartStagePages(int stage) {
    Tutorial_Start(stage, 0, kLastOpeningPage);
}

void PageTutorialManager::StartJellyMonPage(Board* monsterCell) {
    TutorialInfo* page = GetTutorialInfo(kJellyMonStage, kJellyMonPage);
    if (page && !page->List_MaskBoard.empty()) {
        page->List_MaskBoard.front().coordinate = Vec2(monsterCell->X, monsterCell->Y);
        Tutorial_Start(kJellyMonStage, kJellyMonPage, kJellyMonPage);
    }
}

bool PageTutorialManager::Tutorial_Start(int stage, int startPage, int endPage) {
    std::vector<const TutorialInfo*> pages;
    for (const TutorialInfo& page : List_TutoInfo) {
        if (page.m_Stage == stage && page.m_Page >= startPage && page.m_Page <= endPage) {
            pages.push_back(&page);
        }
    }
    if (pages.empty()) {
        return false;
    }

    ending.Stop();
    ClearPage();
    listCurrentInfo = std::move(pages);
    currentInfoIndex = 0;
    SecurityPlayerPrefs::SetBool(fmt::format("tutorial_{}", stage), true);
    Tutorial_Set();
    return true;
}

void PageTutorialManager::Tutorial_Set() {
    if (currentInfoIndex >= listCurrentInfo.size()) {
        EndTutorial();
        return;
    }

    currentInfo = listCurrentInfo[currentInfoIndex++];
    const TutorialInfo& page = *currentInfo;
    Root->SetActive(true);
    PlayLevelSound(LevelClip::Popup);
    Ads().HideBannerAd(Root);

    ShowTalkBox(page);
    LightCells(page);
    for (const TargetInfo& target : page.List_MaskTarget) {
        LightTarget(page, target);
    }
    ShowFinger();
    ShowButtons();

    if (touchableBoard.size() >= 2) {
        Level().match->SwitchingApply.Add(this, &PageTutorialManager::Tutorial_End);
    }
    if (!page.List_Seed.empty()) {
        Board::Lists().isTutorialSeed = true;
        Board::Lists().List_Seed = page.List_Seed;
    }
}

void PageTutorialManager::ShowTalkBox(const TutorialInfo& page) {
    talkText->SetText(TutorialText(page.m_TextTableIndex));
    KillTweens(TalkBox);
    TalkBox->SetLocalPosition({talkBoxFrom, page.m_TalkBox_Hight});
    TweenLocalMoveX(TalkBox, 0, 0.15f).SetEase(Ease::OutSine);
}

void PageTutorialManager::LightCells(const TutorialInfo& page) {
    for (const BoardInfo& info : page.List_MaskBoard) {
        const Board* cell = Level().match->GetBoard(info.coordinate.x, info.coordinate.y);
        if (!cell) {
            LogError("Page {} of stage {} lights a cell outside the board", page.m_Page, page.m_Stage);
            continue;
        }

        litCells.push_back(cell);
        if (info.touch) {
            touchableBoard.push_back(cell);
        }
    }
}

void PageTutorialManager::LightTarget(const TutorialInfo& page, const TargetInfo& target) {
    SceneObject* object = FindTarget(page, target);
    if (!object) {
        LogError("Target not found");
        return;
    }

    object->SetActive(true);
    shownTargets.emplace_back(object);
    if (target.arrow) {
        arrowTarget = object;
        Arrow->SetActive(true);
        Arrow->rotation = page.m_ArrowBottom ? 0 : 180;
    }
}

/// The highlighted objects may still be moving, and the screen may change its shape.
void PageTutorialManager::OnLateUpdate() {
    sheet->holes.clear();
    for (const Board* cell : litCells) {
        const Rect area = Rect::Around(Vec2(cell->Owner()->WorldPosition()), Vec2(kCellHoleSize));
        sheet->AddHole(HoleShape::Rectangle, Level().root->MatchCamera, area).radius = kCellHoleRadius;
    }
    for (const SceneObject* target : shownTargets) {
        if (target) {
            sheet->AddHole(HoleShape::Rectangle, target).radius = kTargetHoleRadius;
        }
    }
    if (arrowTarget) {
        Arrow->SetWorldPosition(Vec2(PositionSeenFrom(Arrow, arrowTarget)));
    }
}

void PageTutorialManager::ShowFinger() {
    if (touchableBoard.empty()) {
        return;
    }

    SceneObject* finger = Finger->Owner();
    const Vec3 from = UiPlaceOf(touchableBoard[0]);
    const auto putDown = [this, finger, from] {
        finger->SetWorldPosition(from);
        Finger->color = kWhite;
    };
    finger->SetActive(true);
    putDown();
    if (touchableBoard.size() >= 2) {
        Sequence(finger)
            .AppendCallback(putDown)
            .Append(TweenMove(finger, UiPlaceOf(touchableBoard[1]), 1).SetEase(Ease::Linear))
            .Append(TweenAlpha(Finger, 0, 0.2f))
            .SetLoops(kForever);
    }
}

void PageTutorialManager::ShowButtons() {
    const bool endsByButton = touchableBoard.empty();
    if (endsByButton) {
        ShowButton(Btn_Next, currentInfoIndex == listCurrentInfo.size() ? kFinishText : kNextText,
                   rightButtonAt);
    }
    ShowButton(Btn_Skip, kSkipText, endsByButton ? leftButtonAt : rightButtonAt);
}

void PageTutorialManager::Tutorial_End() {
    if (InTutorial() && !ending.IsRunning()) {
        ending = StartRoutine(TutorialEndRoutine());
        ShowBanner();
    }
}

Routine PageTutorialManager::TutorialEndRoutine() {
    ClearPage();
    co_await Seconds(0.2f);

    const MatchManager* match = Level().match;
    const auto isWon = [match] {
        return match->m_StepType == StepType::Clear || match->m_MatchState == MatchState::BonusTime;
    };
    while (match->m_StepType != StepType::Wait && !isWon()) {
        co_await NextFrame();
    }

    if (isWon()) {
        currentInfoIndex = listCurrentInfo.size();
    }
    Tutorial_Set();
}

void PageTutorialManager::OnClick_Skip() {
    EndTutorial();
}

void PageTutorialManager::EndTutorial() {
    ending.Stop();
    ClearPage();
    listCurrentInfo.clear();
    currentInfo = nullptr;
    currentInfoIndex = 0;
    ShowBanner();
}

void PageTutorialManager::ClearPage() {
    Level().match->SwitchingApply.RemoveAllOf(this);
    for (SceneObject* part : {&*Root, &*Btn_Skip, &*Btn_Next, &*Arrow, Finger->Owner()}) {
        KillTweens(part);
        part->SetActive(false);
    }
    for (SceneObject* target : std::exchange(shownTargets, {})) {
        if (target) {
            target->SetActive(false);
        }
    }
    arrowTarget = nullptr;
    litCells.clear();
    touchableBoard.clear();
}

bool PageTutorialManager::CanTouchingItem(const Board* cell) const {
    return !InTutorial() || Contains(touchableBoard, cell);
}

bool PageTutorialManager::CanSwitchingItem(const Board* first, const Board* second) const {
    return CanTouchingItem(first) && CanTouchingItem(second);
}

} // namespace plum
