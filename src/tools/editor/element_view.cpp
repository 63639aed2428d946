#include "tools/editor/element_view.h"

#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "match3/pieces/catalogue.h"
#include "match3/stage/notation/vocabulary.h"
#include "match3/stage/tile_flags.h"

namespace plum {

REGISTER_COMPONENT(ElementView);

namespace {

/// For a random colour each kind shows another of the six, which helps to tell the palette's buttons apart.
ElementLook LookInColor(const PictureSet& pictures, ColorType color, int kindNumber) {
    const bool isRandom = color == ColorType::Rnd;
    const int index = isRandom ? kindNumber % MatchDefine::MaxColor : IndexOf(color);
    return {.sprite = pictures.Nearest(index), .isRandom = isRandom};
}

} // namespace

ElementLook LookOfPiece(ItemData piece) {
    const PieceKind* kind = FindPieceKind(piece.items);
    if (!kind) {
        return {};
    }

    // Most cells hold this piece, so it is only a small die that leaves the tiles under it in view.
    if (piece.items == ItemType::Normal && piece.colors == ColorType::Rnd) {
        return {Sprite("editor/random_piece")};
    }
    return HasColor(piece.items) ? LookInColor(kind->pictures, piece.colors, static_cast<int>(piece.items))
                                 : ElementLook{kind->pictures.At(0)};
}

ElementLook LookOfTile(const PanelData& tile) {
    const TileKind& kind = *FindTileKind(tile.paneltype);
    const TileNumber number = WordOf(tile.paneltype)->number;
    if (number == TileNumber::Color) {
        return LookInColor(kind.pictures, static_cast<ColorType>(tile.defence),
                           static_cast<int>(tile.paneltype));
    }

    // A wall's number only chooses its picture.
    const bool hasStrength = number == TileNumber::Strength && GetPanelInfo(kind.type)->PanelDestroy;
    return {.sprite = kind.pictures.Nearest(tile.defence - 1),
            .number = hasStrength ? std::optional(tile.defence) : std::nullopt};
}

ElementLook LookOfDrop(DROP_DIR direction) {
    switch (direction) {
    case DROP_DIR::U: return {Sprite("editor/drop_down")};
    case DROP_DIR::D: return {Sprite("editor/drop_up")};
    case DROP_DIR::L: return {Sprite("editor/drop_right")};
    case DROP_DIR::R: return {Sprite("editor/drop_left")};
    default: return {Sprite("editor/drop_last")};
    }
}

void ElementView::Show(const ElementLook& look) {
    Owner()->SetActive(static_cast<bool>(look.sprite));

    picture->SetSprite(look.sprite);
    picture->flipY = look.isFlipped;
    picture->grey = look.isRandom && greysRandom;
    picture->Owner()->rotation = look.rotation;
    die->SetActive(look.isRandom);

    number->Owner()->SetActive(look.number.has_value());
    if (look.number) {
        number->SetNumber(*look.number);
    }
}

} // namespace plum
