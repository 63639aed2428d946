#pragma once

#include "engine/base/log.h"
#include "engine/base/ref.h"

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

namespace plum {

/// The half of `Event` that does not depend on its arguments.
class ListenerList {
public:
    using Id = int;

    void Remove(Id id);
    void RemoveAllOf(const Object* owner);
    void Clear();
    bool IsEmpty() const;

protected:
    /// The bytes of a member function pointer, used to tell the listeners of one owner apart.
    using MethodKey = std::array<char, 2 * sizeof(void*)>;

    struct Listener {
        Id id = 0;
        Ref<const Object> owner;
        MethodKey method{};
        std::shared_ptr<void> call;
    };

    template <class Method>
    static MethodKey KeyOf(Method method) {
        static_assert(sizeof(Method) <= sizeof(MethodKey));
        MethodKey key{};
        std::memcpy(key.data(), &method, sizeof(Method));
        return key;
    }

    Id Append(const Object* owner, MethodKey method, std::shared_ptr<void> call);
    void RemoveLast(const Object* owner, MethodKey method);

    /// Replaced by a new list on every change, so that `Raise` can keep a snapshot without copying.
    std::shared_ptr<const std::vector<Listener>> listeners;

private:
    void RemoveIf(const std::function<bool(const Listener&)>& matches);

    Id lastId = 0;
};

/// A list of listeners, called in the order they were added.
///
/// `Raise` works on a snapshot: adding or removing a listener during it takes effect next time. A listener
/// whose owner has been destroyed is never called. An exception in one listener does not stop the others.
template <class... Args>
class Event : public ListenerList {
public:
    using Call = std::function<void(Args...)>;

    /// Listens for as long as `owner` lives; with a null owner, until it is removed.
    Id Add(const Object* owner, Call call) {
        return Append(owner, {}, std::make_shared<Call>(std::move(call)));
    }

    template <class Owner, class Method>
        requires std::is_member_function_pointer_v<Method>
    Id Add(Owner* owner, Method method) {
        const Call call = [owner, method](Args... args) { (owner->*method)(args...); };
        return Append(owner, KeyOf(method), std::make_shared<Call>(call));
    }

    using ListenerList::Remove;

    /// Removes the latest entry of this method of this owner.
    template <class Method>
    void Remove(const Object* owner, Method method) {
        RemoveLast(owner, KeyOf(method));
    }

    void Raise(Args... args) const {
        const auto snapshot = listeners;
        if (!snapshot) {
            return;
        }

        for (const Listener& listener : *snapshot) {
            if (!listener.owner.Expired()) {
                Guarded("listener", [&] { (*static_cast<Call*>(listener.call.get()))(args...); });
            }
        }
    }
};

/// Calls a copy of `callback`, if there is one: the call may replace or destroy the original.
template <class... Parameters, class... Args>
void Invoke(std::function<void(Parameters...)> callback, Args&&... args) {
    if (callback) {
        callback(std::forward<Args>(args)...);
    }
}

} // namespace plum
