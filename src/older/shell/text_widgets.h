#pragma once

// The older shell's widgets that are mostly text.

#include "engine/scene/binding.h"

#include <string>
#include <vector>

namespace plum {

class Image;
class Label;
class ScrollView;

/// Paragraphs in one label, which is the content of a scroll view.
class UITextList : public Component {
public:
    void Add(const std::string& paragraph);

    Ref<Label> textLabel;
    Ref<ScrollView> scrollView;

    FIELDS(UITextList, textLabel, scrollView);

private:
    std::vector<std::string> paragraphs;
};

/// Takes the text of the list beside it, and adds it to that list when it is created and whenever it is
/// shown.
class AddUITextList : public Component {
    void OnCreate() override;
    void OnShow() override;

    Ref<UITextList> m_UITextList;
    std::string m_Text;
};

/// Gives the label beside it the font for the language of the older text table.
class FontManager : public Component {
public:
    void FontSetting();

    HANDLERS(FontSetting);
};

/// One row of the list of free rewards.
class FreeRewarditem : public Component {
public:
    /// The row of the reward that is next is marked.
    void Init(int index);
    void rewardSetting(int index);

    Ref<Label> listindex;
    Ref<Image> rewarditem;
    Ref<Label> rewarditemcount;
    Ref<Label> cooltimelabel;
    int itemindex = 0;
    Ref<SceneObject> nowreward;

    FIELDS(FreeRewarditem, listindex, rewarditem, rewarditemcount, cooltimelabel, nowreward);
};

class AdsHightController : public Component {
public:
    void ResetPosition() {}
};

/// The parts of a native ad.
class NativeAdWindow : public Component {
public:
    void CleanUP();
    /// Also fits the label's `TouchArea` to the printed text.
    static void SetTextToLabelWithCollider(Label* label, std::string text);

    static void LOG(std::string_view /*format*/, const auto&... /*arguments*/) {}

    Ref<AdsHightController> controller;
    Ref<SceneObject> Board;
    Ref<Label> Header;
    Ref<Image> Icon;
    Ref<Label> CallToAction;
    Ref<Label> Body;
    Ref<Image> AdChoice;
    Ref<Label> Advertiser;
    RoutineHandle CheckADRoutine;

    FIELDS(NativeAdWindow, controller, Board, Header, Icon, CallToAction, Body, AdChoice, Advertiser);
    HANDLERS(CleanUP);
};

} // namespace plum
