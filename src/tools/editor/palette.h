#pragma once

#include "engine/input/pointer_handler.h"
#include "tools/editor/palette_elements.h"

namespace plum {

class EditorManager;
class Toggle;

/// One button of the palette. Its data names kinds of pieces, tiles or marks, and it offers every variant of
/// them: one on the button, and all in an extension that a right click opens. Its object's name is its title.
class CompManager : public Component, public PointerHandler {
public:
    // The first element of the palette with exactly these values, or null.

    static ItemComp* GetItemComp(ItemType type, ColorType color);
    static PanelComp* GetPanelComp(PanelType type, int defence);
    static DropComp* GetDropComp(DROP_DIR direction);
    static EtcComp* GetEtcComp(EtcType type);
    /// Empties the lists that these search.
    static void Destory_Comp();

    /// Whether this press is the second of a double click that began in the palette. It is to do nothing,
    /// also where it lands on the board because the first click has closed an extension.
    static bool IsSecondClick(const PointerEvent& event);

    /// What the hint line says of one of its elements: "Bread (3)", and how to use it.
    std::string TitleOf(const Comp& element) const;

    const std::string& Hint() const { return hint; }

    void HideExtension();

private:
    void OnCreate() override;

    bool HearsRightButton() const override { return true; }

    void OnPointerClick(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;

    void SetTotalComp();
    template <class Element, class... Values>
    void AddElement(Values... values);
    void SetExtension();
    void OnLeftSingleClick(Comp* element);
    void OnRightSingleClick();
    /// Puts the element on the button, and selects it.
    void SetShowComp(Comp* element);
    void SetSelectComp(Comp* element);

    std::vector<ItemType> pieces;
    std::vector<PanelType> tiles;
    std::vector<DROP_DIR> drops;
    std::vector<EtcType> marks;
    std::string hint;
    Ref<ElementView> face;
    Ref<SceneObject> extension;
    /// The template of one element of the extension.
    Ref<SceneObject> sample;
    /// Shown on a button that has variants.
    Ref<SceneObject> variantsMark;

    FIELDS(CompManager, pieces, tiles, drops, marks, hint, face, extension, sample, variantsMark);

    Ref<EditorManager> editor;
    Ref<Toggle> toggle;
    std::vector<Ref<Comp>> elements;
    Ref<Comp> shownElement;
};

} // namespace plum
