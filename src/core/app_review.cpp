#include "core/app_review.h"

#include "engine/base/per_game.h"
#include "services/app_review.h"

namespace plum {

Routine RunReviewFlow() {
    const Answer<bool> request;
    Service<AppReview>().RequestReviewFlow(request);
    const bool ready = co_await request;
    if (!ready) {
        co_return;
    }

    const Answer<bool> flow;
    Service<AppReview>().LaunchReviewFlow(flow);
    co_await flow;
}

void IARManager::StartRequest() {
    StartRoutine(RunReviewFlow());
}

REGISTER_COMPONENT(IARManager);

} // namespace plum
