#include "decor/dialogue/dialogue_view.h"

#include "core/sound/audio.h"
#include "engine/base/event.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"

namespace plum {

REGISTER_COMPONENT(DialogueView);

namespace {

constexpr float kSlideSeconds = 0.5f;
constexpr float kFirstLineDelay = 0.75f;
constexpr float kLineDelay = 0.5f;
constexpr float kSpeakerSeconds = 0.25f;
constexpr float kTapPause = 0.2f;
/// Speaker and line move up only if that uncovers this fraction of an item. At the top the line would lie
/// across it, while at the bottom only the speaker stands in front of one side.
constexpr float kWorthMoving = 0.25f;

/// How much of a rectangle's height lies between two heights.
float ShareBetween(const Rect& rect, float low, float high) {
    return rect.IsEmpty()
               ? 0
               : std::max(0.0f, std::min(rect.max.y, high) - std::max(rect.min.y, low)) / rect.Size().y;
}

} // namespace

void DialogueView::OnLoaded() {
    topPanelSnapPos = UIEdgeSnapPosition(topPanel, 0, 1.2f);
    botPanelSnapPos = lowSnapPos = UIEdgeSnapPosition(botPanel, 0, -1.2f);
}

void DialogueView::AwaitFirstLine() {
    isOpen = false;
    for (SceneObject* bar : {topPanel.Get(), botPanel.Get()}) {
        KillTweens(bar);
        bar->SetActive(false);
    }
    Owner()->SetActive(true);
}

void DialogueView::KeepClearOf(const Rect& subject) {
    const Rect screen = Owner()->WorldRect();
    const float unit = Owner()->WorldScale().y;
    const float raisedY = Owner()->RectSize().y - raisedMargin - height;
    const auto hiddenAt = [&](float y) {
        return ShareBetween(subject, screen.min.y + y * unit, screen.min.y + (y + height) * unit);
    };

    botPanelSnapPos = lowSnapPos;
    if (hiddenAt(lowSnapPos.showPosition.y) - hiddenAt(raisedY) > kWorthMoving) {
        botPanelSnapPos.showPosition.y = raisedY;
        botPanelSnapPos.hidePosition.y = Owner()->RectSize().y;
    }
}

void DialogueView::ShowDialogue(const Dialogue& line, bool isFirstDialog) {
    if (isFirstDialog) {
        SlideIn();
    }

    const bool left = line.size == DialogueSide::Left;
    DialogueSpeaker& speaker = left ? leftCharacter : rightCharacter;
    speaker.portrait->sprite = speaker.faces[line.mood];
    SetCharacterActive(leftCharacter.root, left);
    SetCharacterActive(rightCharacter.root, !left);

    std::string content = line.GetContent();
    typing.Stop();
    isAppendingCharacter = false;
    continueMark->SetActive(false);
    dialogText->SetText(content.empty() ? "_" : std::move(content));
    dialogText->visibleCharacters = 0;
    typing = StartRoutine(Type(isFirstDialog ? kFirstLineDelay : kLineDelay));
}

void DialogueView::SlideIn() {
    topPanel->SetActive(true);
    botPanel->SetActive(true);
    topPanelSnapPos.SetPositionVisibility(false);
    botPanelSnapPos.SetPositionVisibility(false);
    topPanelSnapPos.Show(kSlideSeconds);
    botPanelSnapPos.Show(kSlideSeconds).OnComplete([this] { isOpen = true; });
}

void DialogueView::SetCharacterActive(SceneObject* character, bool active) {
    if (!active) {
        KillTweens(character);
        character->SetActive(false);
    } else if (!character->IsActiveSelf()) {
        TweenScale(character, 1, kSpeakerSeconds)
            .From(Vec2(0.925f, 0.875f))
            .SetDelay(kSpeakerSeconds)
            .SetEase(Ease::OutBack)
            .OnStart([character] { character->SetActive(true); });
    }
}

// The label lays out the whole line and then reveals it, so words do not jump and colour tags are never cut.
Routine DialogueView::Type(float delay) {
    co_await Seconds(delay);

    isAppendingCharacter = true;
    const int length = dialogText->CharacterCount();
    while (dialogText->visibleCharacters < length) {
        ++dialogText->visibleCharacters;
        co_await Seconds(characterInterval);
    }
    ShowWholeLine();
}

void DialogueView::ShowWholeLine() {
    typing.Stop();
    isAppendingCharacter = false;
    dialogText->visibleCharacters = -1;
    continueMark->SetActive(true);
}

void DialogueView::OnTap() {
    if (!isOpen || GameClock().Time() < nextTapTime) {
        return;
    }

    nextTapTime = GameClock().Time() + kTapPause;
    AudioManager::Play_SFX(AudioClipId::ButtonClick);
    if (isAppendingCharacter) {
        ShowWholeLine();
    } else {
        Invoke(OnDialogueCloseAction);
    }
}

void DialogueView::OnSkip() {
    Invoke(OnSkipAction);
}

void DialogueView::Finish() {
    isOpen = false;
    typing.Stop();
    dialogText->visibleCharacters = 0;
    continueMark->SetActive(false);
    SetCharacterActive(leftCharacter.root, false);
    SetCharacterActive(rightCharacter.root, false);

    topPanelSnapPos.Hide(kSlideSeconds);
    botPanelSnapPos.Hide(kSlideSeconds).OnComplete([this] { Owner()->SetActive(false); });
}

} // namespace plum
