#pragma once

#include "services/web_client.h"

#include <chrono>

namespace plum {

/// Real HTTPS. It checks the server's chain of trust and host name before it sends anything, and follows no
/// redirect.
class HttpsClient : public WebClient {
public:
    static constexpr std::chrono::seconds kPatience{10};

    /// `trustedCertificates` names a PEM file to trust in place of the system's certificates. A server that
    /// is silent for longer than `patience` is given up.
    explicit HttpsClient(std::string trustedCertificates = "",
                         std::chrono::milliseconds patience = kPatience);

    std::optional<std::string> Post(const std::string& url, const std::string& contentType,
                                    const std::string& body) override;

private:
    std::string certificateFile;
    std::chrono::milliseconds timeout;
};

} // namespace plum
