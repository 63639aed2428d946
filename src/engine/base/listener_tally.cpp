#include "engine/base/listener_tally.h"

#include "engine/base/per_game.h"

namespace plum {

namespace {

/// Every listener holds a copy of the token, so the token may outlive the game.
struct Tally {
    std::shared_ptr<char> token = std::make_shared<char>();
};

} // namespace

std::shared_ptr<void> ListenerTally::Counted(std::shared_ptr<void> call) {
    if (!GameStore::Exists()) {
        return call;
    }

    const auto both = std::make_shared<std::pair<std::shared_ptr<void>, Tally>>(call, PerGame<Tally>());
    return {both, call.get()};
}

int ListenerTally::Count() {
    return static_cast<int>(PerGame<Tally>().token.use_count()) - 1;
}

} // namespace plum
