#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"

#include <functional>
#include <string>
#include <vector>

namespace plum {

class Button;
class Image;

/// The content of one tab. It is inactive during `OnInitialize`, and whenever another tab is selected.
class TabPage : public Component {
public:
    virtual void OnInitialize() = 0;

    virtual void OnSelected(int /*tabIndex*/) {}

    virtual void OnDeselected(int /*tabIndex*/) {}

    virtual void OnItemSelected(int /*itemIndex*/) {}
};

/// A tab's button, with one picture and one title for each of its two looks.
class TabButton : public Component {
public:
    virtual void OnInitialize();
    virtual void OnSelected();
    virtual void OnDeselected();

    void SetIcon(Sprite sprite);
    void SetTitle(const std::string& title);
    void OnClick(std::function<void()> action);

private:
    void ShowLook(bool selected);

    Ref<Image> icon;
    Ref<Button> tabButton;
    Sprite imgButtonInactive;
    Sprite imgButtonActive;
    Ref<SceneObject> txtTitleInactive;
    Ref<SceneObject> txtTitleActive;
    bool useTitle = true;

    FIELDS(TabButton, icon, tabButton, imgButtonInactive, imgButtonActive, txtTitleInactive, txtTitleActive,
           useTitle);
};

/// A page and the button that shows it.
template <class ButtonType>
struct Tab {
    Ref<ButtonType> tabButton;
    Ref<TabPage> tabPage;
    int index = 0;
    int id = 0;

    FIELDS(Tab, tabButton, tabPage, index, id);
};

using TabInfo = Tab<Button>;
using TabInfoSlide = Tab<TabButton>;

/// Shows the page of one of its tabs at a time; the two groups below add the look of the buttons.
template <class ButtonType>
class TabSet : public Component {
public:
    /// Selecting the tab that is selected deselects it first.
    virtual void SelectTab(int index);

    void AddTab(Tab<ButtonType> tab) { tabInfos.push_back(std::move(tab)); }

    /// Destroys all buttons and pages. `currentTabIndex` stays.
    void ClearAll();

    std::vector<Tab<ButtonType>> tabInfos;
    /// -1 while none is selected.
    int currentTabIndex = -1;

protected:
    /// Hides and initialises the pages, listens to the buttons, and selects the first tab if none is.
    void SetUpTabs();

    virtual void SetUpButton(Tab<ButtonType>& tab, int position) = 0;
    virtual void ShowButton(ButtonType& button, bool selected) = 0;
};

/// Tabs with plain buttons, of which the selected one is tinted.
class TabGroup : public TabSet<Button> {
public:
    void Initialize() { SetUpTabs(); }

private:
    void OnCreate() override { Initialize(); }

    void SetUpButton(TabInfo& tab, int position) override;
    void ShowButton(Button& button, bool selected) override;

    Color selectColor = kWhite;

    FIELDS(TabGroup, tabInfos, selectColor, currentTabIndex);
};

/// Tabs with `TabButton`s. A listener is told of every change.
class TabGroupSlide : public TabSet<TabButton> {
public:
    using Listener = std::function<void(const TabInfoSlide&)>;

    /// Only the first call has an effect. With `autoInit`, `OnStart` calls it without a listener.
    void Initialize(Listener listener = {});
    void SelectTab(int index) override;

private:
    void OnStart() override;
    void SetUpButton(TabInfoSlide& tab, int position) override;
    void ShowButton(TabButton& button, bool selected) override;

    bool autoInit = true;

    FIELDS(TabGroupSlide, tabInfos, autoInit, currentTabIndex);

    Listener OnTabChange;
    bool initialized = false;
};

} // namespace plum
