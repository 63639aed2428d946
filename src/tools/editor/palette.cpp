#include "tools/editor/palette.h"

#include "core/sound/audio.h"
#include "engine/base/per_game.h"
#include "engine/graphics/canvas_group.h"
#include "engine/input/event_trigger.h"
#include "engine/scene/prefab.h"
#include "engine/time/clock.h"
#include "engine/ui/toggle.h"
#include "tools/editor/editor_scene.h"

namespace plum {

REGISTER_COMPONENT(CompManager);

namespace {

constexpr double kDoubleClickSeconds = 0.3;
constexpr float kDoubleClickPixels = 4;
constexpr float kExtensionOpenSeconds = 0.12f;

/// What all buttons of the palette share.
struct PaletteState {
    struct Click {
        PointerButton button = PointerButton::Left;
        Vec2 screen{0};
        double time = 0;
    };

    std::tuple<std::vector<Ref<ItemComp>>, std::vector<Ref<PanelComp>>, std::vector<Ref<DropComp>>,
               std::vector<Ref<EtcComp>>>
        lists;
    std::optional<Click> latestClick;
};

template <class Element>
std::vector<Ref<Element>>& PaletteListOf() {
    return std::get<std::vector<Ref<Element>>>(PerGame<PaletteState>().lists);
}

template <class Element, class Matches>
Element* FindInPalette(Matches matches) {
    for (Element* element : PaletteListOf<Element>()) {
        if (element && matches(*element)) {
            return element;
        }
    }
    return nullptr;
}

/// Notes a click in the palette, and says whether it is a single one.
bool CountPaletteClick(const PointerEvent& event) {
    const bool isSingle = !CompManager::IsSecondClick(event);
    PerGame<PaletteState>().latestClick = {event.button, event.screen, GameClock().RealTime()};
    return isSingle;
}

} // namespace

ItemComp* CompManager::GetItemComp(ItemType type, ColorType color) {
    return FindInPalette<ItemComp>(
        [=](const ItemComp& element) { return element.m_ItemType == type && element.m_ColorType == color; });
}

PanelComp* CompManager::GetPanelComp(PanelType type, int defence) {
    return FindInPalette<PanelComp>(
        [=](const PanelComp& element) { return element.m_PanelType == type && element.Defence == defence; });
}

DropComp* CompManager::GetDropComp(DROP_DIR direction) {
    return FindInPalette<DropComp>([=](const DropComp& element) { return element.m_DropDir == direction; });
}

EtcComp* CompManager::GetEtcComp(EtcType type) {
    return FindInPalette<EtcComp>([=](const EtcComp& element) { return element.m_EtcType == type; });
}

void CompManager::Destory_Comp() {
    PerGame<PaletteState>() = {};
}

bool CompManager::IsSecondClick(const PointerEvent& event) {
    const std::optional<PaletteState::Click>& first = PerGame<PaletteState>().latestClick;
    return first && first->button == event.button &&
           GameClock().RealTime() - first->time < kDoubleClickSeconds &&
           glm::distance(first->screen, event.screen) <= kDoubleClickPixels;
}

std::string CompManager::TitleOf(const Comp& element) const {
    const std::string& title = Owner()->name;
    return elements.size() > 1 ? fmt::format("{} ({})", title, element.VariantName()) : title;
}

void CompManager::HideExtension() {
    extension->SetActive(false);
}

void CompManager::OnCreate() {
    editor = Owner()->GetComponentInParent<EditorManager>();
    toggle = Owner()->GetComponent<Toggle>();
    SetTotalComp();
    SetExtension();

    variantsMark->SetActive(elements.size() > 1);
    SetShowComp(elements.at(0));
}

void CompManager::SetTotalComp() {
    for (const ItemType type : pieces) {
        for (const ColorType color : PaletteColorsOf(type)) {
            AddElement<ItemComp>(type, color);
        }
    }
    for (const PanelType type : tiles) {
        for (const int defence : PaletteDefencesOf(type)) {
            AddElement<PanelComp>(type, defence);
        }
    }
    for (const DROP_DIR direction : drops) {
        AddElement<DropComp>(direction);
    }
    for (const EtcType type : marks) {
        AddElement<EtcComp>(type);
    }
}

template <class Element, class... Values>
void CompManager::AddElement(Values... values) {
    SceneObject* slot = Clone(sample.Get(), extension);
    Element* element = slot->AddComponent<Element>(values...);
    element->Init();
    elements.push_back(element);
    PaletteListOf<Element>().push_back(element);

    auto* mouse = slot->GetComponent<EventTrigger>();
    mouse->entered.Add(this, [this, element](const PointerEvent&) { editor->Describe(element); });
    mouse->exited.Add(this, [this](const PointerEvent&) { editor->Describe(nullptr); });
    mouse->clicked.Add(this, [this, element](const PointerEvent& event) {
        if (CountPaletteClick(event)) {
            OnLeftSingleClick(element);
        }
    });
}

/// The variants stand on top of each other, with the first nearest to the button.
void CompManager::SetExtension() {
    const Vec2 slotSize = sample->size;
    extension->size = {slotSize.x, slotSize.y * static_cast<float>(elements.size())};
    for (size_t index = 0; index < elements.size(); ++index) {
        elements[index]->Owner()->SetLocalPosition({0, slotSize.y * static_cast<float>(index)});
    }
}

void CompManager::OnPointerClick(const PointerEvent& event) {
    if (!CountPaletteClick(event)) {
        return;
    }

    if (event.button == PointerButton::Left) {
        OnLeftSingleClick(shownElement);
    } else {
        OnRightSingleClick();
    }
}

void CompManager::OnPointerEnter(const PointerEvent&) {
    editor->Describe(shownElement);
}

void CompManager::OnPointerExit(const PointerEvent&) {
    editor->Describe(nullptr);
}

void CompManager::OnLeftSingleClick(Comp* element) {
    AudioManager::Play_SFX(AudioClipId::ButtonClick);
    SetShowComp(element);
}

void CompManager::OnRightSingleClick() {
    if (elements.size() < 2) {
        return;
    }

    const bool opens = !extension->IsActiveSelf();
    AudioManager::Play_SFX(AudioClipId::ButtonClick);
    editor->HideExtensions();
    if (opens) {
        extension->SetActive(true);
        TweenAlpha(extension->GetComponent<CanvasGroup>(), 1, kExtensionOpenSeconds).From(0.0f);
    }
}

void CompManager::SetShowComp(Comp* element) {
    shownElement = element;
    face->Show(element->Look());
    SetSelectComp(element);
}

void CompManager::SetSelectComp(Comp* element) {
    toggle->SetOn(true);
    editor->HideExtensions();
    editor->SetSelectComp(element);
}

} // namespace plum
