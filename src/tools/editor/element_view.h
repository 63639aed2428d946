#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"
#include "tools/editor/cell_record.h"

namespace plum {

class Image;
class Label;

/// How the editor shows a piece, a tile or a mark, on the board and in the palette.
struct ElementLook {
    /// None for nothing to show.
    Sprite sprite;
    /// Degrees, counter-clockwise.
    float rotation = 0;
    /// Upside down, before it is turned.
    bool isFlipped = false;
    /// The game picks its colour. It is drawn with a die.
    bool isRandom = false;
    /// A strength, or the number of a warp or a stele.
    std::optional<int> number;
};

ElementLook LookOfPiece(ItemData piece);
/// With its strength, if it has one.
ElementLook LookOfTile(const PanelData& tile);
/// The arrow points where the pieces go.
ElementLook LookOfDrop(DROP_DIR direction);

/// Shows one `ElementLook`.
class ElementView : public Component {
public:
    void Show(const ElementLook& look);

    Image& Picture() const { return *picture; }

private:
    Ref<Image> picture;
    Ref<SceneObject> die;
    Ref<Label> number;
    /// Beside fixed colours, a random one must not look like one of them.
    bool greysRandom = true;

    FIELDS(ElementView, picture, die, number, greysRandom);
};

} // namespace plum
