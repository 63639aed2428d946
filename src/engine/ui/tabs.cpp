/*
 * Switches between pages, one per button. `SetUpTabs` hides and initialises the pages, connects
 * each button to `SelectTab` through the group's `SetUpButton`, and may select the first tab.
 * `SelectTab` closes the old page before it opens the new one and leaves the look of the buttons
 * to `ShowButton`. `TabGroup` tints an image, while `TabGroupSlide` swaps the looks of a
 * `TabButton` and informs a listener.
 */
#include "engine/ui/tabs.h"

#include "engine/base/lists.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/ui/button.h"

namespace plum {

REGISTER_COMPONENT(TabButton);
REGISTER_COMPONENT(TabGroup);
REGISTER_COMPONENT(TabGroupSlide);

void TabButton::OnInitialize() {
    ShowLook(false);
}

void TabButton::OnSelected() {
    ShowLook(true);
}

void TabButton::OnDeselected() {
    ShowLook(false);
}

void TabButton::SetIcon(Sprite sprite) {
    icon->sprite = sprite;
}

void TabButton::SetTitle(const std::string& title) {
    for (const SceneObject* holder : {txtTitleInactive.Get(), txtTitleActive.Get()}) {
        if (Label* label = holder ? holder->GetComponent<Label>() : nullptr) {
            label->SetText(title);
        }
    }
}

void TabButton::OnClick(std::function<void()> action) {
    tabButton->clicked.Add(this, std::move(action));
}

void TabButton::ShowLook(bool selected) {
    if (Image* image = tabButton->Owner()->GetComponent<Image>()) {
        image->sprite = selected ? imgButtonActive : imgButtonInactive;
    }
    if (txtTitleActive) {
        // Without `useTitle` both titles stay hidden.
        txtTitleActive->SetActive(useTitle && selected);
    }
    if (txtTitleInactive) {
        txtTitleInactive->SetActive(useTitle && !selected);
    }
}

template <class ButtonType>
void TabSet<ButtonType>::SelectTab(int index) {
    // `at` throws on a bad index before anything has changed. The tabs are copied, so they stay
    // valid if a page's callback adds tabs and the vector moves its elements.
    const Tab<ButtonType> next = tabInfos.at(index);

    if (HasIndex(tabInfos, currentTabIndex)) {
        const Tab<ButtonType> previous = tabInfos[currentTabIndex];
        // The old page is already inactive in `OnDeselected`, and the new one already active in
        // `OnSelected`.
        previous.tabPage->Owner()->SetActive(false);
        previous.tabPage->OnDeselected(previous.index);
        ShowButton(*previous.tabButton, false);
    }

    currentTabIndex = index;
    next.tabPage->Owner()->SetActive(true);
    next.tabPage->OnSelected(next.index);
    ShowButton(*next.tabButton, true);
}

template <class ButtonType>
void TabSet<ButtonType>::ClearAll() {
    for (const Tab<ButtonType>& tab : tabInfos) {
        tab.tabButton->Owner()->Destroy();
        tab.tabPage->Owner()->Destroy();
    }
    tabInfos.clear();
}

template <class ButtonType>
void TabSet<ButtonType>::SetUpTabs() {
    int position = 0;
    for (Tab<ButtonType>& tab : tabInfos) {
        tab.tabPage->Owner()->SetActive(false);
        tab.tabPage->OnInitialize();
        SetUpButton(tab, position++);
    }

    if (!tabInfos.empty() && currentTabIndex == -1) {
        SelectTab(0);
    }
}

// The template's bodies are in this source file, so both button types are instantiated here for
// the others to link with.
template class TabSet<Button>;
template class TabSet<TabButton>;

void TabGroup::SetUpButton(TabInfo& tab, int position) {
    // The pages of this group are told their place in the list, whatever index was set before.
    tab.index = position;
    tab.tabButton->clicked.Add(this, [this, position] { SelectTab(position); });
}

void TabGroup::ShowButton(Button& button, bool selected) {
    if (Image* image = button.Owner()->GetComponent<Image>()) {
        image->color = selected ? selectColor : kWhite;
    }
}

void TabGroupSlide::Initialize(Listener listener) {
    // The flag is set before `SetUpTabs`, whose `SelectTab(0)` comes back here through the
    // override. The listener is stored first too, so it hears of that first tab.
    if (!std::exchange(initialized, true)) {
        OnTabChange = std::move(listener);
        SetUpTabs();
    }
}

void TabGroupSlide::SelectTab(int index) {
    // Selecting tab 2 before the set-up, with none selected yet, opens tab 0 first and then tab 2.
    Initialize();
    TabSet::SelectTab(index);
    Invoke(OnTabChange, tabInfos[index]);
}

void TabGroupSlide::OnStart() {
    if (autoInit) {
        Initialize();
    }
}

void TabGroupSlide::SetUpButton(TabInfoSlide& tab, int position) {
    tab.tabButton->OnInitialize();
    // `OnClick` registers the action under the button, not under this group, hence the guard for
    // the captured `this`.
    tab.tabButton->OnClick(WhileAlive(this, [this, position] { SelectTab(position); }));
}

void TabGroupSlide::ShowButton(TabButton& button, bool selected) {
    if (selected) {
        button.OnSelected();
    } else {
        button.OnDeselected();
    }
}

} // namespace plum
