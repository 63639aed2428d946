#include "match3/engine/root/network_time.h"

#include "engine/base/log.h"

#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

namespace plum {

namespace {

/// No leap warning, version 3, from a client.
constexpr uint8_t kRequestHeader = 27;
constexpr size_t kSecondsOffset = 40;
constexpr size_t kFractionOffset = 44;
constexpr timeval kTimeout{.tv_sec = 3, .tv_usec = 0};

uint64_t BigEndianWord(const TimePacket& packet, size_t offset) {
    uint64_t word = 0;
    for (size_t index = offset; index < offset + 4; ++index) {
        word = word << 8 | packet[index];
    }
    return word;
}

/// Sends the packet and puts the reply in its place.
bool Exchange(const addrinfo& server, TimePacket& packet) {
    const int connection = socket(server.ai_family, server.ai_socktype, server.ai_protocol);
    if (connection < 0) {
        return false;
    }

    const bool answered = connect(connection, server.ai_addr, server.ai_addrlen) == 0 &&
                          setsockopt(connection, SOL_SOCKET, SO_RCVTIMEO, &kTimeout, sizeof(kTimeout)) == 0 &&
                          send(connection, packet.data(), packet.size(), 0) == std::ssize(packet) &&
                          recv(connection, packet.data(), packet.size(), 0) == std::ssize(packet);
    close(connection);
    return answered;
}

} // namespace

std::optional<DateTime> GetNetworkTime(const std::string& server, const std::string& port) {
    addrinfo wanted{};
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_DGRAM;

    TimePacket packet{kRequestHeader};
    bool answered = false;
    if (addrinfo* found = nullptr; getaddrinfo(server.c_str(), port.c_str(), &wanted, &found) == 0) {
        answered = Exchange(*found, packet);
        freeaddrinfo(found);
    }

    if (!answered) {
        LogWarning("The time server {} did not answer", server);
        return std::nullopt;
    }
    return TimeOfReply(packet);
}

DateTime TimeOfReply(const TimePacket& reply) {
    const uint64_t milliseconds =
        BigEndianWord(reply, kSecondsOffset) * 1000 + (BigEndianWord(reply, kFractionOffset) * 1000 >> 32);
    return {DateTime::Of(1900, 1, 1).ticks +
            static_cast<int64_t>(milliseconds) * (kWallTicksPerSecond / 1000)};
}

} // namespace plum
