#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <typeinfo>
#include <vector>

namespace plum {

/// Holds one object of each type for the running game, and destroys them in reverse order of creation.
class GameStore {
public:
    ~GameStore();

    /// The store of the running game.
    static GameStore& Current() { return *current; }

    /// Whether a game is running.
    static bool Exists() { return current != nullptr; }

    template <class T>
    static size_t SlotOf() {
        static const size_t slot = NewSlot();
        return slot;
    }

    void* Find(size_t slot) const { return slot < slots.size() ? slots[slot] : nullptr; }

    void* Put(size_t slot, std::shared_ptr<void> object);
    void Clear();

private:
    friend class Game;

    static size_t NewSlot();

    static inline GameStore* current = nullptr;

    std::vector<void*> slots;
    std::vector<std::pair<size_t, std::shared_ptr<void>>> owned;
};

/// The running game's one `T`, made on first use. This is where "static" state lives, so that a second game
/// in the same process starts clean. It outlives all scene objects.
template <class T>
T& PerGame() {
    GameStore& store = GameStore::Current();
    const size_t slot = GameStore::SlotOf<T>();
    void* object = store.Find(slot);
    return *static_cast<T*>(object ? object : store.Put(slot, std::make_shared<T>()));
}

/// Sets the running game's implementation of an interface, replacing any earlier one.
template <class Interface>
Interface& Provide(std::shared_ptr<Interface> implementation) {
    void* object = GameStore::Current().Put(GameStore::SlotOf<Interface>(), std::move(implementation));
    return *static_cast<Interface*>(object);
}

/// What was provided for an interface, or null.
template <class Interface>
Interface* FindService() {
    return static_cast<Interface*>(GameStore::Current().Find(GameStore::SlotOf<Interface>()));
}

[[noreturn]] void ThrowMissingService(const std::type_info& interface);

/// What was provided for an interface; throws when nothing was.
template <class Interface>
Interface& Service() {
    Interface* service = FindService<Interface>();
    if (!service) {
        ThrowMissingService(typeid(Interface));
    }
    return *service;
}

} // namespace plum
