#pragma once

#include "engine/scene/binding.h"

namespace plum {

/// Asks the store for its review card and shows it. An error ends it, and `onFailed` hears which step it was.
Routine RunReviewFlow(std::function<void(const char* step)> onFailed = {});
/// An `onFailed` for callers that only want it in the log.
void LogReviewFailure(const char* step);

/// Lets a button start the review flow.
class IARManager : public Component {
public:
    void StartRequest();

private:
    HANDLERS(StartRequest);
};

} // namespace plum
