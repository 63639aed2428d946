/*
 * Takes a tile from the pool by its kind, after checking that both the catalogue row and the flags
 * exist, since `Panel::Init` dereferences both.
 */
#include "match3/pieces/tiles/panel_manager.h"

#include "engine/scene/binding.h"
#include "match3/pieces/catalogue.h"
#include "match3/pieces/object_pool.h"
#include "match3/pieces/tiles/panel.h"

namespace plum {

REGISTER_COMPONENT(PanelManager);

Panel* PanelManager::CreatePanel(PanelType type, SceneObject* parent) {
    const TileKind* kind = FindTileKind(type);
    return kind && GetPanelInfo(type) ? Level().pool->GetObject<Panel>(kind->prefab, parent) : nullptr;
}

} // namespace plum
