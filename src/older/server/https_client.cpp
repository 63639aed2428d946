/*
 * Sends one blocking POST through a client made for that call, so no connection is reused. The
 * address is split into origin and path, then trust and time limits are set before anything is
 * sent. Only a 2xx answer returns its body; the other outcomes throw, so this implementation never
 * returns an empty optional.
 */
#include "older/server/https_client.h"

#include "older/server/httplib_setup.h"

#include <fmt/format.h>

#include <csignal>
#include <stdexcept>

namespace plum {

HttpsClient::HttpsClient(std::string trustedCertificates, std::chrono::milliseconds patience)
    : certificateFile(std::move(trustedCertificates)), timeout(patience) {
    // Without this, writing to a connection that the server has closed would end the process.
    std::signal(SIGPIPE, SIG_IGN);
}

std::optional<std::string> HttpsClient::Post(const std::string& url, const std::string& contentType,
                                             const std::string& body) {
    constexpr std::string_view kScheme = "https://";

    // The search starts behind the scheme's own slashes. Without a path or query it finds nothing,
    // and the size of the address stands in.
    const size_t pathStart = std::min(url.find_first_of("/?", kScheme.size()), url.size());
    if (!url.starts_with(kScheme) || pathStart == kScheme.size()) {
        throw std::invalid_argument("the address is not an https address");
    }
    const std::string rest = url.substr(pathStart);
    const std::string path = rest.starts_with('/') ? rest : "/" + rest;

    httplib::Client client(url.substr(0, pathStart));
    if (!client.is_valid()) {
        throw std::runtime_error("no secure connection can be set up");
    }
    if (!certificateFile.empty()) {
        client.set_ca_cert_path(certificateFile);
    }
    client.enable_server_certificate_verification(true);
    client.set_follow_location(false);
    client.set_url_encode(false);
    client.set_connection_timeout(timeout);
    client.set_read_timeout(timeout);
    client.set_write_timeout(timeout);

    const httplib::Result answer = client.Post(path, body, contentType);
    if (!answer) {
        throw std::runtime_error(httplib::to_string(answer.error()));
    }
    // Redirects are not followed, so a 302 ends here as an error too.
    if (answer->status / 100 != 2) {
        throw std::runtime_error(fmt::format("status {}", answer->status));
    }
    return answer->body;
}

} // namespace plum
