#pragma once

// How outside services reach the game. Their SDKs ("kits") often have threads of their own, and the game has
// only one. So every service holds to this:
//
// - The game calls it on the game's thread, and does not wait: a call must return at once.
// - It may answer a `Callback` and raise a `ServiceEvent` on any thread, even inside the call.
// - The game hears of it on its own thread, when a later frame begins, even while an ad holds the game.

#include "engine/base/event.h"
#include "engine/base/per_game.h"

#include <map>
#include <tuple>

namespace plum {

/// The queue behind `Callback` and `ServiceEvent`.
///
/// What the game hands over stays in here, and the kits hold only its number: another thread must not even
/// drop a callback, because a `Ref` in it is counted without a lock.
class ServiceInbox : public Object {
public:
    using Number = int64_t;

    ServiceInbox();
    ~ServiceInbox() override;

    /// For any thread: runs the task on the game's thread when the next frame begins. Tasks keep their order.
    /// Those that still wait when the game ends are dropped.
    static void Post(std::function<void()> task);

    /// For any thread. A number is never used twice.
    static std::shared_ptr<const Number> NewNumber();

    std::shared_ptr<void>& operator[](Number number) { return kept[number]; }

    /// What is kept under that number, or null.
    std::shared_ptr<void> Find(Number number) const;

    void Forget(Number number) { kept.erase(number); }

private:
    void Deliver();

    std::map<Number, std::shared_ptr<void>> kept;
};

/// A callback that the game gives to a service. Any thread may call, copy and drop it. Only the first call
/// counts.
template <class... Args>
class Callback {
public:
    using Function = std::function<void(Args...)>;

    Callback() = default;

    template <class Call>
        requires(!std::same_as<Call, Callback> && std::constructible_from<Function, Call>)
    Callback(Call call) : number(ServiceInbox::NewNumber()) {
        PerGame<ServiceInbox>()[*number] = std::make_shared<Function>(std::move(call));
    }

    void operator()(Args... args) const {
        if (!number) {
            return;
        }

        ServiceInbox::Post([id = *number, answer = std::tuple<Args...>(std::move(args)...)] {
            ServiceInbox& inbox = PerGame<ServiceInbox>();
            if (const std::shared_ptr<void> function = inbox.Find(id)) {
                inbox.Forget(id);
                std::apply(*static_cast<Function*>(function.get()), answer);
            }
        });
    }

private:
    std::shared_ptr<const ServiceInbox::Number> number;
};

/// Something that a service reports unasked. Any thread may raise and destroy it; only the game's thread may
/// add listeners.
template <class... Args>
class ServiceEvent {
public:
    void Raise(Args... args) const {
        ServiceInbox::Post([id = *number, news = std::tuple<Args...>(std::move(args)...)] {
            if (const std::shared_ptr<void> event = PerGame<ServiceInbox>().Find(id)) {
                std::apply(
                    [&](const Args&... each) { static_cast<Event<Args...>*>(event.get())->Raise(each...); },
                    news);
            }
        });
    }

    /// Takes the same arguments as `Event::Add`.
    template <class Owner, class Listener>
    void Add(Owner* owner, Listener listener) {
        std::shared_ptr<void>& event = PerGame<ServiceInbox>()[*number];
        if (!event) {
            event = std::make_shared<Event<Args...>>();
        }
        static_cast<Event<Args...>*>(event.get())->Add(owner, std::move(listener));
    }

    void Clear() { PerGame<ServiceInbox>().Forget(*number); }

private:
    std::shared_ptr<const ServiceInbox::Number> number = ServiceInbox::NewNumber();
};

} // namespace plum
