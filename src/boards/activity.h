#pragma once

#include <memory>
#include <utility>

namespace plum {

/// Counts as one running activity until it is released, overwritten or destroyed. Keep it in a local variable
/// of a routine, or in a member if the activity starts and ends in different calls. A stopped routine
/// releases its holds.
class [[nodiscard]] ActivityHold {
public:
    ActivityHold() = default;
    ActivityHold(ActivityHold&& other) noexcept = default;

    ActivityHold& operator=(ActivityHold&& other) noexcept {
        Release();
        count = std::move(other.count);
        return *this;
    }

    ~ActivityHold() { Release(); }

    bool IsHeld() const { return count != nullptr; }

    /// Releasing twice is harmless.
    void Release() {
        if (count) {
            --*count;
            count.reset();
        }
    }

private:
    friend class ActivityCounter;

    explicit ActivityHold(std::shared_ptr<int> counted) : count(std::move(counted)) { ++*count; }

    std::shared_ptr<int> count;
};

/// How many activities of one kind keep the board busy. It changes only through holds:
///
///     const ActivityHold busy = animations.Hold();
class ActivityCounter {
public:
    ActivityHold Hold() { return ActivityHold(count); }

    int Count() const { return *count; }

    bool IsIdle() const { return *count == 0; }

    /// Back to 0. Holds taken before no longer count, and may be released at any time.
    void Reset() { count = std::make_shared<int>(0); }

private:
    std::shared_ptr<int> count = std::make_shared<int>(0);
};

} // namespace plum
