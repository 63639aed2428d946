#include "engine/base/per_game.h"

#include "engine/base/type_name.h"

namespace plum {

GameStore::~GameStore() {
    Clear();
}

void* GameStore::Put(size_t slot, std::shared_ptr<void> object) {
    if (slot >= slots.size()) {
        slots.resize(slot + 1);
    }

    // A replaced object stays alive until the game ends, since callers may still refer to it.
    slots[slot] = object.get();
    owned.emplace_back(slot, std::move(object));
    return slots[slot];
}

void GameStore::Clear() {
    while (!owned.empty()) {
        const auto [slot, object] = std::move(owned.back());
        owned.pop_back();
        slots[slot] = nullptr;
    }
}

size_t GameStore::NewSlot() {
    static size_t count = 0;
    return count++;
}

void ThrowMissingService(const std::type_info& interface) {
    throw std::logic_error("nothing was provided for " + TypeName(interface));
}

} // namespace plum
