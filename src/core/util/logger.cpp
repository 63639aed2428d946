#include "core/util/logger.h"

#include "engine/base/per_game.h"

namespace plum::Logger {

bool& EnableLog() {
    struct Switch {
        bool on = true;
    };

    return PerGame<Switch>().on;
}

void Error(std::string_view message) {
    Info(message);
}

void Warning(std::string_view message) {
    if (EnableLog()) {
        LogWarning("{}", message);
    }
}

void Info(std::string_view message) {
    if (EnableLog()) {
        LogInfo("{}", message);
    }
}

} // namespace plum::Logger
