/*
 * Runs a toast that hides itself and a tutorial card that is filled by index. The toast keeps its
 * two fades as separate tweens, so a new text can restart the waiting time without disturbing a
 * fade-in that is still running.
 */
#include "ui/popup/lite_popups.h"

#include "engine/graphics/canvas_group.h"
#include "engine/graphics/label.h"
#include "engine/scene/scenes.h"
#include "ui/popup/popup_animation.h"

namespace plum {

REGISTER_COMPONENT(PopupLiteMessage);
REGISTER_COMPONENT(PopupLiteTutorial);

namespace {

constexpr float kFadeInSeconds = 0.35f;
constexpr float kStaySeconds = 2;
constexpr float kFadeOutSeconds = 0.5f;
constexpr float kArrivalScale = 0.85f;

} // namespace

void PopupLiteMessage::SetText(std::string text) {
    SceneObject* holder = Owner()->Parent();
    messageText->SetText(std::move(text));
    holder->SetActive(true);

    // A text that arrives during the fade-in lets it go on, so the panel does not jump back to its
    // small start scale.
    if (!fadeInTween.IsActive()) {
        fadeInTween = TweenAlpha(canvasGroup, 1, kFadeInSeconds);
        PopupAnimationUtility::AnimateScale(panel, Ease::OutBack, kArrivalScale, 1, kFadeInSeconds);
    }

    fadeOutTween.Kill();
    // The countdown starts again with each text: the holder is hidden 2.5 seconds after the latest
    // one.
    fadeOutTween = TweenAlpha(canvasGroup, 0, kFadeOutSeconds).SetDelay(kStaySeconds);
    fadeOutTween.OnComplete([holder] { holder->SetActive(false); });
}

void PopupLiteMessage::ForceClose() {
    Owner()->Parent()->SetActive(false);
    // Stops the fade-out too; its completion would otherwise hide a message shown in the meantime.
    KillTweens(canvasGroup);
}

void PopupLiteMessage::OnCreate() {
    // A scene change kills the fade that would have hidden it.
    GameScenes().leaving.Add(this, &PopupLiteMessage::ForceClose);
}

void PopupLiteTutorial::SetData(int tutorialIndex) {
    // The index counts from zero and must be valid in both lists, because at throws otherwise.
    ObjTutorailGroups.at(tutorialIndex)->SetActive(true);
    TextTutorialDesc->SetText(tutorialDesc.at(tutorialIndex));
}

void PopupLiteTutorial::Close(bool forceDestroying) {
    Accept();
    TerminateInternal(forceDestroying);
}

} // namespace plum
