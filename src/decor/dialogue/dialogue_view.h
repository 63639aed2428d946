#pragma once

#include "decor/dialogue/dialogue.h"
#include "engine/graphics/sprite.h"
#include "ui/widgets/edge_snap.h"

#include <functional>
#include <map>

namespace plum {

class Image;
class Label;

/// One of the two characters, with a face for each mood.
struct DialogueSpeaker {
    /// The portrait and the name plate.
    Ref<SceneObject> root;
    Ref<Image> portrait;
    std::map<DialogueMood, Sprite> faces;

    FIELDS(DialogueSpeaker, root, portrait, faces);
};

/// The two bars of a dialogue, with the speaker and the line that is being typed. A tap anywhere completes
/// the line, and the next one asks for the line that follows.
class DialogueView : public Component {
public:
    /// Covers the screen, and ignores taps until the first line shows.
    void AwaitFirstLine();
    /// Chooses the place of speaker and line: at the bottom, unless `subject`, a rectangle of the room, is
    /// much better in view with both at the top.
    void KeepClearOf(const Rect& subject);
    void ShowDialogue(const Dialogue& line, bool isFirstDialog);
    void Finish();

    std::function<void()> OnDialogueCloseAction;
    std::function<void()> OnSkipAction;

private:
    void OnLoaded() override;
    void OnTap();
    void OnSkip();

    void SlideIn();
    void SetCharacterActive(SceneObject* character, bool active);
    Routine Type(float delay);
    void ShowWholeLine();

    Ref<SceneObject> topPanel;
    Ref<SceneObject> botPanel;
    DialogueSpeaker leftCharacter;
    DialogueSpeaker rightCharacter;
    Ref<Label> dialogText;
    /// Shown while a finished line waits for a tap.
    Ref<SceneObject> continueMark;
    float characterInterval = 0.1f;
    /// How far the speaker's head is above the lower edge of the line's bar, and below the top of the screen
    /// when both have moved up.
    float height = 0;
    float raisedMargin = 0;

    FIELDS(DialogueView, topPanel, botPanel, leftCharacter, rightCharacter, dialogText, continueMark,
           characterInterval, height, raisedMargin);
    HANDLERS(OnTap, OnSkip);

    UIEdgeSnapPosition topPanelSnapPos;
    UIEdgeSnapPosition botPanelSnapPos;
    /// The usual place of the line's bar.
    UIEdgeSnapPosition lowSnapPos;
    RoutineHandle typing;
    /// True while the bars are in place and show a line.
    bool isOpen = false;
    bool isAppendingCharacter = false;
    double nextTapTime = 0;
};

} // namespace plum
