#include "core/records/player_data.h"
#include "core/tables/booster_table.h"
#include "decor/tutorial/tutorial_controller.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/image.h"
#include "engine/ui/button.h"
#include "ui/popup/popup_base.h"
#include "ui/tutorial/tutorial_overlay.h"
#include "ui/tutorial/tutorial_queue.h"

#include <algorithm>

namespace plum::Decor {

namespace {

/// Given on the level that unlocks the booster.
struct Lesson {
    HeadStartBoosterType booster = HeadStartBoosterType::Move;
    const char* texts = "";

    int Level() const { return BoosterUtility::GetHeadStartUnlockLevel(static_cast<int>(booster)); }
};

constexpr Lesson kLessons[] = {{HeadStartBoosterType::Rocket, "headstart_rocket_"},
                               {HeadStartBoosterType::Bomb, "headstart_bomb_"}};
constexpr float kLessonDelay = 1;
constexpr float kBoosterHoleSize = 0.2777778f;
constexpr Vec2 kCharacterPosition{-150, 117};

Match3::TutorialView& Overlay() {
    return Match3::TutorialView::Instance();
}

/// Shows the overlay with its hand on a button, and returns the button's screen position.
Vec2 PointAt(const Button& button, const std::string& text) {
    const Vec2 place = Camera::For(button.Owner())->WorldToScreen(button.Owner()->WorldRect().Center());
    Overlay().Show();
    Overlay().SetHand(place, "TutorialHandTouch");
    Overlay().SetText(text);
    Overlay().SetCharacterPosition(kCharacterPosition);
    Overlay().ClearMasks();
    return place;
}

/// Both steps wait for a press on the overlay's trigger, and then click their own button.
PressButtonTask& QueueStep() {
    auto& task = TutorialManager::Queue<PressButtonTask>();
    task.triggerButton = Overlay().triggerButton;
    task.startTime = kLessonDelay;
    return task;
}

void EndStep(bool keepBlocking) {
    Overlay().Hide(keepBlocking);
    Overlay().ClearMasks();
}

// Another popup that opens can close the one under the overlay. The overlay must then close too, or it blocks
// the screen forever.
Routine EndLessonWith(Ref<PopupBase> popup) {
    while (popup) {
        co_await NextFrame();
    }
    if (TutorialManager::Instance().CurrentTask()) {
        TutorialManager::Instance().ClearTask();
        EndStep(false);
    }
}

} // namespace

bool TutorialController::ScheduleHeadStartBooster(PopupBase* popup) {
    PlayerMatch3Data& player = PlayerData::Current().match3Data;
    const Lesson* lesson = std::ranges::find(kLessons, player.level, &Lesson::Level);
    if (popup->type != PopupType::PopupGameStart || lesson == std::end(kLessons)) {
        return false;
    }

    const auto index = static_cast<size_t>(lesson->booster);
    if (player.GetHeadStartBoosterCount(lesson->booster) <= 0 || player.showTutorialStartBooster.at(index)) {
        return false;
    }

    const auto buttonNamed = [root = Ref(popup->Owner())](const std::string& name) {
        return Ref(root->Find(name)->GetComponentInChildren<Button>());
    };
    const Ref<Button> booster = buttonNamed(fmt::format("Booster{}", index));
    const Ref<Button> play =
        buttonNamed(popup->Owner()->Find("ButtonNext")->IsActive() ? "ButtonNext" : "ButtonPlay");
    const std::string texts = lesson->texts;

    Overlay().SetInvisibleActive();
    Overlay().showSkipButton = false;

    PressButtonTask& choose = QueueStep();
    choose.OnStart = [booster, texts] {
        const Vec2 place = PointAt(*booster, texts + "1");
        Overlay().SetTriggerInvisible(Overlay().PlaceCircleMask(place, kBoosterHoleSize));
    };
    choose.OnTrigger = [booster] {
        booster->Click();
        EndStep(true);
    };

    PressButtonTask& start = QueueStep();
    start.OnStart = [play, texts] {
        const Vec2 place = PointAt(*play, texts + "2");
        Overlay().SetTriggerInvisible(Overlay().PlaceImageMask(place, play->Owner()->GetComponent<Image>()));
    };
    start.OnTrigger = [&player, play, index] {
        player.showTutorialStartBooster[index] = true;
        play->Click();
        EndStep(false);
    };

    TutorialManager::Instance().StartRoutine(EndLessonWith(popup));
    return true;
}

} // namespace plum::Decor
