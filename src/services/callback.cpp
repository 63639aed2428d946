#include "services/callback.h"

#include "engine/game.h"

#include <atomic>
#include <mutex>

namespace plum {

namespace {

struct Queue {
    std::mutex mutex;
    std::vector<std::function<void()>> tasks;
};

/// Never destroyed: a kit's thread may still run while the program ends.
Queue& TheQueue() {
    static Queue& queue = *new Queue;
    return queue;
}

std::vector<std::function<void()>> TakeAll() {
    const std::scoped_lock lock(TheQueue().mutex);
    return std::exchange(TheQueue().tasks, {});
}

} // namespace

ServiceInbox::ServiceInbox() {
    Game::Current().frameBegan.Add(this, &ServiceInbox::Deliver);
}

ServiceInbox::~ServiceInbox() {
    TakeAll();
}

void ServiceInbox::Post(std::function<void()> task) {
    const std::scoped_lock lock(TheQueue().mutex);
    TheQueue().tasks.push_back(std::move(task));
}

std::shared_ptr<const ServiceInbox::Number> ServiceInbox::NewNumber() {
    static std::atomic<Number> last = 0;

    const auto forget = [](const Number* number) {
        Post([id = *number] { PerGame<ServiceInbox>().Forget(id); });
        delete number;
    };
    return {new Number(++last), forget};
}

std::shared_ptr<void> ServiceInbox::Find(Number number) const {
    const auto entry = kept.find(number);
    return entry == kept.end() ? nullptr : entry->second;
}

void ServiceInbox::Deliver() {
    // What is posted meanwhile waits for the next frame, so a kit that answers at once cannot keep this
    // going.
    for (const std::function<void()>& task : TakeAll()) {
        Guarded("service answer", task);
    }
}

} // namespace plum
