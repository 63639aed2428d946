#pragma once

// Small components of the older shell. No live scene holds one.

#include "core/singleton.h"
#include "match3/pieces/effects/scene_props.h"

namespace plum {

class Image;
class Label;
class Animator;

/// A loading screen that reads some of the tables behind a progress bar.
class TableLoadManager : public SceneSingleton<TableLoadManager> {
public:
    void Init();
    void TableLoadPlus();

    void CheckState() { isStateEnd = true; }

    Ref<Image> Progress_bar;
    int m_MaxProcess = 10;
    int m_Process = 0;
    bool isStateEnd = false;

    FIELDS(TableLoadManager, Progress_bar, m_MaxProcess);

private:
    void OnCreate() override;
};

/// Writes a text of the number table whenever it is shown.
class TextLocalization : public Component {
    void OnShow() override;

    Ref<Label> Text;
    int TextIndex = 0;

    FIELDS(TextLocalization, Text, TextIndex);
};

/// The gold box of the world map. Its clip "BOX_OPEN" ends in `ChangeGoldBox`; touches are blocked meanwhile.
class GoldBox : public Component {
public:
    void openAniSetting();
    void ChangeGoldBox();

    /// What takes its place.
    Ref<SceneObject> OpenGoldBox;

    FIELDS(GoldBox, OpenGoldBox);
    HANDLERS(ChangeGoldBox);

private:
    void OnCreate() override;
    void OnHide() override;
};

/// An opened box that shows for a second, during which touches are blocked.
class OpenGoldBox : public Component {
    void OnStart() override;
    void OnHide() override;

    bool holdsTouches = false;
};

/// Fits the canvas beside it to the screen's width, or to its height on a screen of exactly one of these
/// shapes.
class FitController : public Component {
    void OnCreate() override;

    /// Each a width and a height.
    std::vector<Vec2> m_ListPPI_Ratio;

    FIELDS(FitController, m_ListPPI_Ratio);
};

/// A pooled picture that plays the animator's first clip, and then returns to the pool.
class Anim_Text : public BaseRestore {
public:
    void SetSprite(std::string_view spritename);
};

/// A banner that slides down with the clip "TO_BOTTOM" and back with "TO_TOP".
class Banner_Pop : public Component {
public:
    void MoveToBottom();
    void Popup_pop();
};

/// Replays the animators on its object, and puts the object back as it was whenever it is hidden.
class WidgetTweenResetter : public Component {
public:
    /// Without a reset, a clip that is under way goes on.
    void Play(bool withReset);

private:
    void OnCreate() override;
    void OnHide() override;

    bool usingDefault = true;
    Vec3 defaultPosition{0};
    Vec2 defaultScale{1};
    float defaultRotation = 0;
    std::vector<Ref<Animator>> Tweeners;

    FIELDS(WidgetTweenResetter, usingDefault, defaultPosition, defaultScale, defaultRotation);
};

/// Only holds the objects of a tutorial.
class TutorialManagerMatch3 : public SceneSingleton<TutorialManagerMatch3> {
public:
    Ref<SceneObject> Root;
    Ref<SceneObject> Finger;
    Ref<SceneObject> Arrow;

    FIELDS(TutorialManagerMatch3, Root, Finger, Arrow);

private:
    void OnCreate() override { BecomeInstance(); }
};

} // namespace plum
