#include "core/platform/app_review.h"

#include "core/hooks.h"
#include "engine/base/event.h"
#include "engine/base/log.h"
#include "engine/base/per_game.h"
#include "services/app_review.h"

namespace plum {

Routine RunReviewFlow(std::function<void(const char* step)> onFailed) {
    const Answer<bool> request;
    Service<AppReview>().RequestReviewFlow(request);
    const bool ready = co_await request;
    if (!ready) {
        Invoke(onFailed, "request");
        co_return;
    }

    Hooks().storeCardComing.Raise();
    const Answer<bool> flow;
    Service<AppReview>().LaunchReviewFlow(flow);
    const bool shown = co_await flow;
    if (!shown) {
        Invoke(onFailed, "launch");
    }
}

void LogReviewFailure(const char* step) {
    LogWarning("In-app review: the {} failed", step);
}

void IARManager::StartRequest() {
    StartRoutine(RunReviewFlow());
}

REGISTER_COMPONENT(IARManager);

} // namespace plum
