#pragma once

#include "engine/scene/binding.h"

namespace plum {

class Camera;
class TutorialTask;
struct Lesson;
struct LessonStep;

namespace Match3 {

class TutorialView;

/// Teaches the first map levels. It plays the steps of a level's lesson (`data/map3/lessons`) as tasks of the
/// `TutorialManager`, on the shared overlay. While a lesson runs the player cannot swap: a drag that follows
/// the hand makes the lesson do the swap. In scenes its name is `Match3TutorialController`.
class TutorialController : public Component {
public:
    /// Runs the lesson of a level; without one it completes at once.
    void StartWithGID(int gid);
    void SkipTutorial();

    Vec2 GetSlotScreenPosition(int x, int y) const;

    /// The cameras of the board and of the head-up display.
    Ref<Camera> gameCamera;
    Ref<Camera> uiCamera;

    FIELDS(TutorialController, gameCamera, uiCamera);

private:
    void OnDestroy() override;

    void QueueStep(const Lesson& lesson, int index);
    TutorialTask& QueueTaskFor(const LessonStep& step);
    void ShowStep(const LessonStep& step, const std::string& textKey);
    void CutHoles(const LessonStep& step);
    void EndStep(const LessonStep& step, bool isLast);
    Routine CarryOut(const LessonStep* step, bool isLast);
    /// Hides the overlay and lets the player's touches through again.
    void CloseOverlay();
    void OnComplete();

    Vec2 ScreenPositionOf(const SceneObject* widget) const;

    /// Set while a lesson has the overlay.
    Ref<TutorialView> view;
    /// Does the swap or the hammer hit that the last step taught, as soon as the board lets it.
    RoutineHandle carryingOut;
};

} // namespace Match3

} // namespace plum
