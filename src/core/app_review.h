#pragma once

#include "engine/scene/binding.h"

namespace plum {

/// Asks the store for its review card and shows it. An error ends it without a word.
Routine RunReviewFlow();

/// Lets a button start the review flow.
class IARManager : public Component {
public:
    void StartRequest();

private:
    HANDLERS(StartRequest);
};

} // namespace plum
