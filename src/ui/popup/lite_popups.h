#pragma once

#include "engine/tween/tween.h"
#include "ui/popup/popup_base.h"

#include <string>
#include <vector>

namespace plum {

class Label;

/// The toast: one line that fades in over everything, stays a while and fades out. It is never on the stack,
/// and shows and hides its parent. Reach it through `PopupUtility`.
class PopupLiteMessage : public PopupBase {
public:
    /// If it is already showing, the text is replaced and the time restarts.
    void SetText(std::string text);
    void ForceClose();

private:
    void OnCreate() override;

    Ref<Label> messageText;

    FIELDS_EXTENDING(PopupLiteMessage, PopupBase, messageText);

    Tween fadeInTween;
    Tween fadeOutTween;
};

/// A card that explains one rule of the board with a picture and a line.
class PopupLiteTutorial : public PopupBase {
public:
    void SetData(int tutorialIndex);
    void Close(bool forceDestroying) override;

private:
    void OnCreate() override { canClose = true; }

    std::vector<std::string> tutorialDesc;
    std::vector<std::string> tutorialTitle;
    std::vector<Ref<SceneObject>> ObjTutorailGroups;
    Ref<Label> TextTutorialDesc;

    FIELDS_EXTENDING(PopupLiteTutorial, PopupBase, tutorialDesc, tutorialTitle, ObjTutorailGroups,
                     TextTutorialDesc);
};

} // namespace plum
