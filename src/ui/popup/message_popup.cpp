/*
 * Shows a message that stays locked for a reading time. Show fills in the texts for the popup's
 * type, hides the buttons and starts a timer, which finally unlocks closing and brings in the
 * buttons. Both buttons close through the popup system, which calls back into Close. The event for
 * continuing is emptied whenever it is taken, so these paths cannot raise it twice.
 */
#include "ui/popup/message_popup.h"

#include "core/records/player_data.h"
#include "engine/base/event.h"
#include "engine/graphics/label.h"
#include "ui/popup/popup_animation.h"

namespace plum {

REGISTER_COMPONENT(UIPopupMessage);

namespace {

constexpr float kReadingSeconds = 4;
constexpr float kButtonArrivalSeconds = 0.25f;

struct MessageTexts {
    PopupType type;
    const char* titleKey;
    const char* contentKey;
};

// A type that is missing here keeps the texts its labels already have. A new introduction must
// also be added to IsIntroduction, or closing it by other means would not raise its event.
constexpr MessageTexts kTexts[] = {
    {PopupType::PopupIntroduceCollector, "collector", "des_introduce_collector"},
    {PopupType::PopupIntroduceSeasonPass, "season_pass", "des_introduce_season_pass"},
    {PopupType::PopupLoseRaceMassage, "garden_race", "garden_race_lose"},
    {PopupType::PopupLoseQuest, "garden_quest", "garden_quest_lose"},
};

bool IsIntroduction(PopupType type) {
    return type == PopupType::PopupIntroduceCollector || type == PopupType::PopupIntroduceSeasonPass;
}

} // namespace

void UIPopupMessage::Show() {
    // The standard opening allows closing just before it calls this, so it is forbidden again
    // here. The opening takes 0.25 seconds and therefore ends well before the timer that unlocks
    // the popup.
    PlayStandardOpening([this] { canClose = false; });
    FillTexts();
    ToggleActive(false);
    After(kReadingSeconds, [this] { CanClosePopup(); });
}

void UIPopupMessage::Close(bool forceDestroying) {
    TerminateInternal(forceDestroying);

    // The screen below cannot be closed until this event has run, so a tap outside must not skip it.
    if (forceDestroying && IsIntroduction(type)) {
        Invoke(std::exchange(PostAnimateHideEvent, nullptr));
    }
}

void UIPopupMessage::ButtonContinue() {
    // Taken before closing, so that Close finds it empty and does not raise it as well. The local
    // copy also outlives the popup, which may be destroyed by the time it runs.
    const auto goOn = std::exchange(PostAnimateHideEvent, nullptr);
    CloseInternal();
    Invoke(goOn);
}

void UIPopupMessage::ClosePopup() {
    if (type == PopupType::PopupGiveup) {
        PostAnimateHideEvent = nullptr;
        // The opener hears of the confirmation before the quest is marked as lost, so it still
        // sees the state from before.
        Invoke(PostAnimateShowEvent);
        PlayerData::Current().gardenQuestData.ApplyLoseQuest();
    }
    CloseInternal();
}

void UIPopupMessage::CanClosePopup() {
    canClose = true;
    ToggleActive(true);
}

// Entries in the list may be null, and so may the waiting object, which is visible exactly when
// the buttons are not.
void UIPopupMessage::ToggleActive(bool on) {
    for (SceneObject* object : objects) {
        if (object) {
            object->SetActive(on);
        }
        if (object && on) {
            PopupAnimationUtility::AnimateScale(object, Ease::OutBack, 0.5f, 1, kButtonArrivalSeconds);
        }
    }
    if (waiting) {
        waiting->SetActive(!on);
    }
}

// Reads the type, so that must be set before Show. When giving up without an open garden quest,
// only the title changes.
void UIPopupMessage::FillTexts() {
    if (type == PopupType::PopupGiveup) {
        title->SetKey("quit_game");
        if (PlayerData::Current().IsGardenQuestOpen()) {
            content->SetKey("garden_quest_quit_warning");
        }
    }

    for (const MessageTexts& texts : kTexts) {
        if (texts.type == type) {
            title->SetKey(texts.titleKey);
            content->SetKey(texts.contentKey);
        }
    }
}

} // namespace plum
