#pragma once

#include "core/text/date_time.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>

namespace plum {

using TimePacket = std::array<uint8_t, 48>;

/// Asks a time server for the universal time. It blocks for up to three seconds.
std::optional<DateTime> GetNetworkTime(const std::string& server, const std::string& port = "123");
/// The time at which the server sent this reply.
DateTime TimeOfReply(const TimePacket& reply);

} // namespace plum
