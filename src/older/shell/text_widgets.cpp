/*
 * Fills the older shell's labels and pictures from stored paragraphs, the current language and the
 * reward table, and fits sizes to the text that results. The scrolling list keeps its own
 * paragraphs, and a helper on the same object feeds it the text that its label started with.
 * Lookups that find nothing leave the widget as it was.
 */
#include "older/shell/text_widgets.h"

#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/graphics/text/text_layout.h"
#include "engine/ui/scroll_view.h"
#include "match3/engine/root/game_manager.h"
#include "match3/scene/text_tables.h"
#include "older/shell/pictures.h"

namespace plum {

REGISTER_COMPONENT(UITextList);
REGISTER_COMPONENT(AddUITextList);
REGISTER_COMPONENT(FontManager);
REGISTER_COMPONENT(FreeRewarditem);
REGISTER_COMPONENT(AdsHightController);
REGISTER_COMPONENT(NativeAdWindow);

namespace {

/// Empty for a language that has no font of its own.
std::string FontResourceOf(TableDataManager::Language language) {
    using enum TableDataManager::Language;

    switch (language) {
    case KO:
    case EN: return "Font/BMDOHYEON_ttf";
    case JA:
    case ZH_TW:
    case ZH_CN: return "Font/JandaManateeSolid";
    default: return "";
    }
}

/// -1 for a text at the left edge, 1 at the right, and 0 in the middle.
float SideOf(TextAlign align) {
    using enum TextAlign;

    if (align == Left || align == TopLeft || align == BottomLeft) {
        return -1;
    }
    return align == Right || align == TopRight || align == BottomRight ? 1 : 0;
}

} // namespace

void UITextList::Add(const std::string& paragraph) {
    paragraphs.push_back(paragraph);
    // The label is rewritten from the whole list, so text that was on it but never added is lost.
    textLabel->SetText(fmt::to_string(fmt::join(paragraphs, "\n")));

    SceneObject* page = textLabel->Owner();
    // The height is worked out from the present width, since the width decides where lines wrap.
    // The page has to grow with its text for the scroll view to cover all of it.
    page->size.y = textLabel->PreferredSize(page->RectSize().x).y;
}

void AddUITextList::OnCreate() {
    m_UITextList = Owner()->GetComponent<UITextList>();
    // The text must be read before `OnShow` runs, because adding a paragraph overwrites the label.
    // Each later run of `OnShow` adds the same text once more.
    m_Text = m_UITextList->textLabel->Text();
    OnShow();
}

void AddUITextList::OnShow() {
    constexpr float kTop = 1;

    m_UITextList->scrollView->SetVerticalPosition(kTop);
    m_UITextList->Add(m_Text);
}

void FontManager::FontSetting() {
    Label* label = Owner()->GetComponent<Label>();
    const TableDataManager::Language language = TableDataManager::CurrentLanguage();
    const std::string resource = FontResourceOf(language);
    // A language without a font keeps the one that the label already has.
    if (!label || resource.empty()) {
        return;
    }

    label->font = OlderFont(resource);
    LogInfo("Language {} has the font {}", static_cast<int>(language), label->font);
}

void FreeRewarditem::Init(int index) {
    constexpr float kMarkedNumberSize = 30;

    const GameManager* root = GameManager::Instance();
    const bool isNext = root && index == root->m_GameData.FreeRewardnowindex;

    itemindex = index;
    // Players see numbers from 1, so index 0 is shown as 1.
    listindex->SetNumber(index + 1);
    nowreward->SetActive(isNext);
    if (isNext) {
        listindex->size = kMarkedNumberSize;
    }
    rewardSetting(index);
}

void FreeRewarditem::rewardSetting(int index) {
    const std::vector<FreeReward>& rows = TableDataManager::Instance().m_FreeRewardlist;
    if (!HasIndex(rows, index)) {
        return;
    }

    const FreeReward& row = rows[index];
    // The kind follows a fixed zero, so kind 3 of gold asks for "gold_03". A row of another type
    // keeps its present picture, but its count is still written.
    if (row.type == FreeReward::kGold) {
        rewarditem->sprite = OlderPicture(fmt::format("gold_0{}", row.kind));
    } else if (row.type == FreeReward::kBooster) {
        rewarditem->sprite = OlderPicture(fmt::format("item_0{}", row.kind));
    }
    rewarditemcount->SetNumber(row.reward);
}

// The header and the body are only blanked, while the icon, the call to action and the board are
// hidden as objects.
void NativeAdWindow::CleanUP() {
    Icon->Owner()->SetActive(false);
    for (Label* label : {Header, CallToAction, Body}) {
        label->SetText("");
    }
    CallToAction->Owner()->SetActive(false);
    Board->SetActive(false);
}

void NativeAdWindow::SetTextToLabelWithCollider(Label* label, std::string text) {
    label->SetText(std::move(text));

    const Ref<TouchArea> area = label->Owner()->GetComponent<TouchArea>();
    // Measured after the text is set, so that the extent belongs to the new text. The label's
    // object must have a `TouchArea`.
    const Vec2 printed = label->Layout().extent;
    area->shape = TouchShape::Box;
    area->size = printed;
    // Moves the box to the side where the text is printed, by half of the free width. With a label
    // 200 wide and text 80 wide, the centre goes to -60 for left, 60 for right and 0 for the
    // middle.
    area->center.x = SideOf(label->align) * (label->Owner()->RectSize().x - printed.x) / 2;
}

} // namespace plum
