#pragma once

#include "core/build_settings.h"
#include "core/singleton.h"
#include "engine/base/event.h"

#include <optional>
#include <string>

namespace plum {

struct WebRequest {
    std::string url;
    std::string method;
    std::string contentType;
};

/// The client of a partner platform's REST service. It posts an enciphered JSON payload as a form, and hands
/// the deciphered answer to its listeners. It uses the `WebClient` that was provided, or else real HTTPS.
class ZolVeltoRest : public SceneSingleton<ZolVeltoRest> {
public:
    /// One that has to be made here survives scene changes.
    static ZolVeltoRest& Instance();

    WebRequest getRequest() const;
    /// Blocks until the answer has been handled. A failure is logged and raises no event.
    void post(int id, const std::string& funcName, const std::string& jsonStr);

    /// The number that was given to `post`, and the answer.
    Event<int, const std::string&> OnVeltoResponse;

    std::string url = BuildSettings::Instance().partnerUrl;
    std::string veltoKey = BuildSettings::Instance().veltoKey;
    std::string serviceName = "plumvista";
    int ivSize = 32;

    FIELDS(ZolVeltoRest, url, veltoKey, serviceName, ivSize);

private:
    void HttpsPost(int id, const std::string& funcName, const std::string& jsonStr);
};

} // namespace plum
