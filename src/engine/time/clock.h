#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace plum {

inline constexpr int kTicksPerSecond = 60;
inline constexpr float kTickSeconds = 1.0f / kTicksPerSecond;

/// Wall time counts steps of 100 ns since the start of year 1.
using WallTicks = int64_t;
inline constexpr WallTicks kWallTicksPerSecond = 10'000'000;

/// The game's four clocks: scaled time, real time, and the local and UTC wall clocks.
///
/// The first two count frames of 1/60 s, whatever the display does. The wall clocks follow the device, unless
/// they were given a start: then they too advance with the frames, which makes a run repeatable.
class Clock {
public:
    /// The number of the current frame.
    int64_t Frame() const { return frame; }

    /// Scaled seconds since the game began.
    double Time() const { return time; }

    double RealTime() const { return static_cast<double>(frame) / kTicksPerSecond; }

    /// Scaled seconds of one frame.
    float DeltaTime() const { return timeScale * kTickSeconds; }

    WallTicks UniversalNow() const;
    WallTicks LocalNow() const;

    /// Detaches the wall clocks from the device and sets the local one.
    void SetLocalNow(WallTicks local);
    /// Moves both wall clocks, forwards or back.
    void MoveWallClock(double seconds);
    /// Changes the time zone: UTC stays, local time jumps.
    void SetUtcOffset(int seconds);

    float timeScale = 1;

private:
    friend class Game;

    /// While the game is held only the wall clocks go on.
    void Advance(bool held);

    int64_t frame = 0;
    double time = 0;
    int64_t wallFrames = 0;
    std::optional<WallTicks> steppedStart;
    std::optional<int> utcOffset;
    WallTicks wallShift = 0;
};

/// The running game's clock.
Clock& GameClock();

/// Reads "2027-03-01T10:00:00".
std::optional<WallTicks> ParseWallTime(std::string_view text);

} // namespace plum
