/*
 * Looks up pictures and fonts by their older names in one table asset, which holds a map for each
 * kind.
 */
#include "older/shell/pictures.h"

#include "engine/base/log.h"
#include "engine/data/resources.h"

namespace plum {

namespace {

struct OlderPictureTable {
    static constexpr auto kResource = "data/older/pictures";

    std::map<std::string, Sprite> pictures;
    std::map<std::string, std::string> fonts;

    FIELDS(OlderPictureTable, pictures, fonts);
};

} // namespace

Sprite OlderPicture(const std::string& name) {
    const auto& pictures = Asset<OlderPictureTable>().pictures;
    // Searching with find leaves the shared table unchanged, whereas the map's own brackets would
    // need to add missing names.
    if (const auto entry = pictures.find(name); entry != pictures.end()) {
        return entry->second;
    }

    if (!name.empty()) {
        LogError("{} has no picture \"{}\"", OlderPictureTable::kResource, name);
    }
    return {};
}

// Unlike a missing picture, a missing font is not logged.
std::string OlderFont(const std::string& resource) {
    const auto& fonts = Asset<OlderPictureTable>().fonts;
    const auto entry = fonts.find(resource);
    return entry == fonts.end() ? "" : entry->second;
}

} // namespace plum
