#pragma once

#include "core/singleton.h"
#include "engine/scene/binding.h"
#include "engine/tween/tween.h"
#include "match3/engine/level_member.h"
#include "match3/engine/level_view.h"
#include "match3/scene/tutorial_pages.h"

namespace plum {

class HoleOverlay;
class Image;
class Label;

/// Teaches a level in pages. A page darkens everything but a few cells and widgets, shows a sentence, and
/// limits touches to certain cells. It ends when the player presses its button or does what it asks. The next
/// page follows when the board is at rest. A stage's pages are shown every time it is played.
class PageTutorialManager : public OptionalSingleton<PageTutorialManager>,
                            public LevelMember,
                            public LevelTutorial {
public:
    /// Forgets what an earlier attempt left behind.
    void Tutorial_Stage_Init();
    /// Starts the stage's pages in that range, replacing a running tutorial. False when there is no such
    /// page.
    bool Tutorial_Start(int stage, int startPage, int endPage);
    void StartStagePages(int stage) override;
    void StartJellyMonPage(Board* monsterCell) override;
    /// Does nothing while the page is ending already.
    void Tutorial_End() override;
    void OnClick_Skip();

    TutorialInfo* GetTutorialInfo(int stage, int page);

    /// The page that is being shown or is ending; null while no tutorial runs.
    const TutorialInfo* CurrentInfo() const { return currentInfo; }

    bool InTutorial() const override { return currentInfo != nullptr; }

    bool CanTouchingItem(const Board* cell) const override;
    bool CanSwitchingItem(const Board* first, const Board* second) const override;

private:
    void OnLoaded() override;
    void OnLateUpdate() override;

    void Tutorial_Set();
    Routine TutorialEndRoutine();
    void ClearPage();
    void EndTutorial();

    void ShowTalkBox(const TutorialInfo& page);
    void LightCells(const TutorialInfo& page);
    void LightTarget(const TutorialInfo& page, const TargetInfo& target);
    void ShowFinger();
    void ShowButtons();

    Ref<SceneObject> Root;
    Ref<HoleOverlay> sheet;
    Ref<SceneObject> TalkBox;
    Ref<Label> talkText;
    Ref<Image> Finger;
    Ref<SceneObject> Arrow;
    Ref<SceneObject> Btn_Next;
    Ref<SceneObject> Btn_Skip;
    // In design pixels.
    float talkBoxFrom = -1050;
    Vec2 leftButtonAt{0};
    Vec2 rightButtonAt{0};

    FIELDS(PageTutorialManager, Root, sheet, TalkBox, talkText, Finger, Arrow, Btn_Next, Btn_Skip,
           talkBoxFrom, leftButtonAt, rightButtonAt);
    HANDLERS(Tutorial_End, OnClick_Skip);

    std::vector<TutorialInfo> List_TutoInfo;
    std::vector<const TutorialInfo*> listCurrentInfo;
    const TutorialInfo* currentInfo = nullptr;
    /// The index of the next page to show.
    size_t currentInfoIndex = 0;
    std::vector<const Board*> litCells;
    std::vector<const Board*> touchableBoard;
    std::vector<Ref<SceneObject>> shownTargets;
    Ref<SceneObject> arrowTarget;
    RoutineHandle ending;
};

} // namespace plum
