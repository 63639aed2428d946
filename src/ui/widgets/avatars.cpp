#include "ui/widgets/avatars.h"

#include "core/records/user.h"
#include "engine/base/log.h"
#include "engine/data/resources.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"

namespace plum {

REGISTER_COMPONENT(PackUser);

InforUserTable::InforUserTable() : elements(resources::Load<std::vector<Element>>("data/avatars")) {
    BuildDictionary();
}

const InforUserTable& InforUserTable::Instance() {
    return PerGame<InforUserTable>();
}

Sprite InforUserTable::GetSprite(int id) const {
    auto entry = dictionary.find(fmt::format("avt_{}", id));
    if (entry == dictionary.end()) {
        entry = dictionary.find("avt");
    }
    return entry == dictionary.end() ? Sprite() : entry->second;
}

void InforUserTable::BuildDictionary() {
    for (const Element& element : elements) {
        if (!dictionary.emplace(element.id, element.sprite).second) {
            LogError("Duplicate collect icon ID: {}", element.id);
        }
    }
}

void PackUser::Init(const User& user, bool isTop1) {
    SetAvatar(user.avId);
    if (name) {
        name->SetText(user.name);
    }
    if (crown) {
        crown->SetActive(isTop1);
    }
}

void PackUser::SetAvatar(int id) {
    avt->sprite = InforUserTable::Instance().GetSprite(id);
}

} // namespace plum
