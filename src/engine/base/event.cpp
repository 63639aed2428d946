#include "engine/base/event.h"

#include "engine/base/listener_tally.h"

#include <algorithm>

namespace plum {

void ListenerList::Remove(Id id) {
    RemoveIf([id](const Listener& listener) { return listener.id == id; });
}

void ListenerList::RemoveAllOf(const Object* owner) {
    RemoveIf([owner](const Listener& listener) { return listener.owner == owner; });
}

void ListenerList::Clear() {
    listeners.reset();
}

bool ListenerList::IsEmpty() const {
    const auto isGone = [](const Listener& listener) { return listener.owner.Expired(); };
    return !listeners || std::ranges::all_of(*listeners, isGone);
}

ListenerList::Id ListenerList::Append(const Object* owner, MethodKey method, std::shared_ptr<void> call) {
    std::vector<Listener> next = listeners ? *listeners : std::vector<Listener>();
    std::erase_if(next, [](const Listener& listener) { return listener.owner.Expired(); });
    next.push_back({++lastId, owner, method, ListenerTally::Counted(std::move(call))});
    listeners = std::make_shared<const std::vector<Listener>>(std::move(next));
    return lastId;
}

void ListenerList::RemoveLast(const Object* owner, MethodKey method) {
    if (!listeners) {
        return;
    }

    const auto match = std::find_if(listeners->rbegin(), listeners->rend(), [&](const Listener& listener) {
        return listener.owner == owner && listener.method == method;
    });
    if (match != listeners->rend()) {
        Remove(match->id);
    }
}

void ListenerList::RemoveIf(const std::function<bool(const Listener&)>& matches) {
    if (!listeners) {
        return;
    }

    std::vector<Listener> next = *listeners;
    std::erase_if(next,
                  [&](const Listener& listener) { return listener.owner.Expired() || matches(listener); });
    listeners = std::make_shared<const std::vector<Listener>>(std::move(next));
}

} // namespace plum
