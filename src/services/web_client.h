#pragma once

#include <optional>
#include <string>

namespace plum {

/// Sends web requests. Unlike all other services, it blocks its caller until each is answered. Only the
/// dormant partner client uses one; the player's program has none.
class WebClient {
public:
    virtual ~WebClient() = default;

    /// Returns the body of the answer, or nothing when the exchange has ended without an answer. Throws on an
    /// address that is not https, a certificate that cannot be trusted, an error status and a broken or
    /// silent connection.
    virtual std::optional<std::string> Post(const std::string& url, const std::string& contentType,
                                            const std::string& body) = 0;
};

} // namespace plum
