#pragma once

#include "engine/scene/binding.h"

namespace plum {

/// Requests the store's review card and shows it. On an error, `onFailed` gets the failed step's name.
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
