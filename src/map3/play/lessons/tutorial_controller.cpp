#include "map3/play/lessons/tutorial_controller.h"

#include "ads/advertisement_manager.h"
#include "core/records/player_data.h"
#include "core/scenes/scene_loader.h"
#include "core/util/execute_utility.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/data/resources.h"
#include "engine/game.h"
#include "engine/graphics/camera.h"
#include "engine/input/event_trigger.h"
#include "engine/ui/button.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/input/animation_assistant.h"
#include "map3/board/input/control_assistant.h"
#include "map3/play/boosters/aimed_booster.h"
#include "map3/play/hud/booster_panel_view.h"
#include "map3/play/hud/game_progress_info_view.h"
#include "map3/play/hud/match3_game_ui.h"
#include "map3/play/lessons/lesson_table.h"
#include "map3/play/loop/game_main.h"
#include "ui/tutorial/tutorial_overlay.h"
#include "ui/tutorial/tutorial_queue.h"

namespace plum::Match3 {

using Match3TutorialController = TutorialController;
REGISTER_COMPONENT(Match3TutorialController);

namespace {

/// How far from the shown chip a drag may begin, in pixels of a screen that is 1080 wide.
constexpr float kLessonDragReach = 40;
constexpr float kGoalHoleSize = 0.5625f;
constexpr float kHammerHoleSize = 0.62f;

bool IsDrag(const LessonStep& step) {
    return step.action == LessonAction::DragDown || step.action == LessonAction::DragLeft;
}

AimedBooster& HammerOfHud() {
    return dynamic_cast<AimedBooster&>(
        *Match3GameUI::Instance()->boosterPanelView->GetBooster(BoosterType::Hammer));
}

/// The hammer is taught once, and only to a player who has one. Every other lesson is always due.
bool IsDue(const Lesson& lesson) {
    if (!FindBy(lesson.steps, LessonAction::PressHammer, &LessonStep::action)) {
        return true;
    }

    const PlayerMatch3Data& player = PlayerData::Current().match3Data;
    return player.GetIngameBoosterCount(BoosterType::Hammer) > 0 && !player.showTutorialIngameBooster.at(0) &&
           !HammerOfHud().IsLocked();
}

bool IsBoardReadyFor(const LessonStep& step) {
    if (IsDrag(step)) {
        const GameMain& game = GameMain::Main();
        return game.canSwap && game.isPlaying && game.CanIAnimate();
    }
    return step.action == LessonAction::Tap || Booster::IsLevelReady();
}

/// Swaps the chips that are in the step's cells now.
void SwapAsTaught(const LessonStep& step) {
    const Side side = step.action == LessonAction::DragDown ? Side::Bottom : Side::Left;
    const BoardPosition from(step.cell[0], step.cell[1]);
    const BoardPosition to = from.Step(side);
    const BoardManager& board = *BoardManager::Main();
    AnimationAssistant::Main()->SwapTwoItem(board.GetChip(from.x, from.y), board.GetChip(to.x, to.y), side);
}

void ArmHammer() {
    if (!HammerOfHud().IsArmed()) {
        HammerOfHud().button->Click();
    }
}

} // namespace

void TutorialController::StartWithGID(int gid) {
    GameMain::Main().isTutorial = true;

    const Lesson* lesson = FindBy(Asset<LessonTable>().lessons, gid, &Lesson::level);
    if (lesson) {
        LogWarning("Tut{}{}", gid == 1 ? "" : " ", gid);
    }
    if (!lesson || lesson->steps.empty() || !IsDue(*lesson)) {
        OnComplete();
        return;
    }

    view = &TutorialView::Instance();
    view->skipButton->clicked.Clear();
    view->skipButton->clicked.Add(this, &TutorialController::SkipTutorial);
    view->showSkipButton = true;
    view->SetInvisibleActive();

    for (int index = 0; index < std::ssize(lesson->steps); ++index) {
        QueueStep(*lesson, index);
    }
}

void TutorialController::QueueStep(const Lesson& lesson, int index) {
    // The table lasts as long as the game, so the tasks may refer to its steps.
    const LessonStep& step = lesson.steps[index];
    const std::string textKey = fmt::format("match3_tut_{}_{}", lesson.level, index + 1);
    const bool isLast = index + 1 == std::ssize(lesson.steps);

    TutorialTask& task = QueueTaskFor(step);
    task.Predicate = [this] { return !carryingOut.IsRunning(); };
    task.startTime = step.delay;
    task.OnTrigger = [this, &step, isLast] { EndStep(step, isLast); };
    task.OnStart = [this, &task, &step, textKey] {
        if (auto* drag = dynamic_cast<MoveTask*>(&task)) {
            drag->startLocation = GetSlotScreenPosition(step.cell[0], step.cell[1]);
        }
        ShowStep(step, textKey);
    };
}

TutorialTask& TutorialController::QueueTaskFor(const LessonStep& step) {
    if (IsDrag(step)) {
        auto& task = TutorialManager::Queue<MoveTask>();
        task.touchedPanel = view->blockingPanel;
        task.side = step.action == LessonAction::DragDown ? MoveTask::Side::Bottom : MoveTask::Side::Left;
        task.maxBeginTouchDistance = kLessonDragReach * Game::Current().ScreenSize().x / 1080;
        task.mininumDragMagnitude = ControlAssistant::swapMinimumMagnitude;
        return task;
    }
    if (step.action == LessonAction::Tap) {
        auto& task = TutorialManager::Queue<TouchTask>();
        task.touchedPanel = view->blockingPanel;
        return task;
    }

    auto& task = TutorialManager::Queue<PressButtonTask>();
    task.triggerButton = view->triggerButton;
    return task;
}

void TutorialController::ShowStep(const LessonStep& step, const std::string& textKey) {
    view->EnterBoardMode(GetSlotScreenPosition(1, 0).x - GetSlotScreenPosition(0, 0).x);
    view->Show();
    view->SetText(textKey);
    view->SetCharacterPosition({0, step.speakerHeight});
    CutHoles(step);

    const Vec2 cell = GetSlotScreenPosition(step.cell[0], step.cell[1]);
    switch (step.action) {
    case LessonAction::Tap: break;
    case LessonAction::DragDown: view->SetHand(cell, "TutorialHandMoveBottom"); break;
    case LessonAction::DragLeft: view->SetHand(cell, "TutorialHandMoveLeft"); break;
    case LessonAction::PressHammer: {
        const Vec2 button = ScreenPositionOf(HammerOfHud().Owner());
        view->SetHand(button, "TutorialHandTouch");
        view->SetTriggerInvisible(view->PlaceCircleMask(button, kHammerHoleSize));
        break;
    }
    case LessonAction::HammerCell:
        view->SetHand(cell, "TutorialHandTouch");
        view->SetTriggerInvisible(view->PlaceSlotMask(cell));
        break;
    }
}

void TutorialController::CutHoles(const LessonStep& step) {
    view->ClearMasks();

    for (const auto& [x, y] : step.cells) {
        view->PlaceSlotMask(GetSlotScreenPosition(x, y));
    }

    for (const LessonStep::Run& run : step.runs) {
        const glm::ivec2 from(run.from[0], run.from[1]);
        const glm::ivec2 way = glm::ivec2(run.to[0], run.to[1]) - from;
        const glm::ivec2 direction = glm::sign(way);
        const int last = std::max(std::abs(way.x), std::abs(way.y));
        for (int index = 0; index <= last; ++index) {
            const glm::ivec2 cell = from + direction * index;
            const int inwards = (index == 0) - (index == last);
            view->PlaceSlotCombinedMask(GetSlotScreenPosition(cell.x, cell.y), direction * inwards,
                                        way.x == 0 ? 90 : 0);
        }
    }

    if (step.showsFirstGoal) {
        const SceneObject* goal = Match3GameUI::Instance()->progressInfoView->GoalGroupTransform->Child(0);
        view->PlaceCircleMask(ScreenPositionOf(goal), kGoalHoleSize);
    }
}

void TutorialController::EndStep(const LessonStep& step, bool isLast) {
    if (isLast) {
        CloseOverlay();
    } else {
        view->Hide(true);
        view->ClearMasks();
    }
    carryingOut = StartRoutine(CarryOut(&step, isLast));
}

Routine TutorialController::CarryOut(const LessonStep* step, bool isLast) {
    co_await Until([step] { return IsBoardReadyFor(*step); });

    switch (step->action) {
    case LessonAction::Tap: break;
    case LessonAction::DragDown:
    case LessonAction::DragLeft: SwapAsTaught(*step); break;
    case LessonAction::PressHammer: ArmHammer(); break;
    case LessonAction::HammerCell:
        // A board that was busy since the last step has disarmed it.
        ArmHammer();
        HammerOfHud().SetForceTarget(step->cell[0], step->cell[1]);
        PlayerData::Current().match3Data.showTutorialIngameBooster.at(0) = true;
        break;
    }

    if (isLast) {
        OnComplete();
    }
}

void TutorialController::SkipTutorial() {
    if (view) {
        TutorialManager::Instance().ClearTask();
        carryingOut.Stop();
        CloseOverlay();
        // A step hides the banner, and shows it again only when it is finished.
        Ads().ShowBannerAd(LoadSceneUtility::CurrentSceneName());
    }
    OnComplete();
}

// The overlay and the queue outlive the scene.
void TutorialController::OnDestroy() {
    if (view && TutorialManager::Existing()) {
        TutorialManager::Instance().ClearTask();
        CloseOverlay();
    }
}

void TutorialController::CloseOverlay() {
    view->Hide(false);
    view->ClearMasks();
    view->LeaveBoardMode();
    view->showSkipButton = false;
    view = nullptr;
}

// A frame later, so that the touch that ended the lesson does not reach the board as a move.
void TutorialController::OnComplete() {
    ExecuteUtility::ExecuteNextFrame(this, [] { GameMain::Main().isTutorial = false; });
}

Vec2 TutorialController::GetSlotScreenPosition(int x, int y) const {
    return gameCamera->WorldToScreen(BoardManager::Main()->GetSlotPosition(x, y));
}

Vec2 TutorialController::ScreenPositionOf(const SceneObject* widget) const {
    return uiCamera->WorldToScreen(widget->WorldPosition());
}

} // namespace plum::Match3
