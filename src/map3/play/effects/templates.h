#pragma once

// The named templates of the map board: every chip, block, fixture and effect that a rule asks for.
//
// They are the rows of the files in `assets/data/map3/templates`. A row is a prefab node with a few more
// keys:
//
//   "each"      makes several templates from one row. It is a list of maps, or the name of such a list in
//               `data/map3/template_lists.json`. Each map's values replace the "{names}" in the row and in
//               its styles.
//   "with"      more such values, as in {"picture": "board/bomb_{color}"}
//   "art"       a node, or a style's name, that becomes the child "Art". That child is scaled so that the
//               pictures and effects of the live board, whose cells are 0.72 wide, fit a cell of 68.
//   "pool"      with "prepared": the pool that makes that many copies before play begins

#include <string>
#include <string_view>
#include <vector>

namespace plum {

class SceneObject;

/// From the units of the live board to those of the map board.
inline constexpr double kMapArtScale = 68 / 0.72;

/// A new, unpooled copy, named like the template. An unknown name is logged and returns null.
SceneObject* BuildTemplate(std::string_view name, SceneObject* parent = nullptr);
bool TemplateExists(std::string_view name);

struct TemplateInfo {
    std::string name;
    std::string pool;
    int prepared = 0;
};

std::vector<TemplateInfo> AllTemplates();

} // namespace plum
