/*
 * Posts an enciphered form to the partner's service and raises the deciphered answer as an event.
 * `post` is the outer guard: it runs `HttpsPost` and logs what that throws. Since the event is
 * raised inside that call, an exception that escapes from it is logged as a failed request too.
 */
#include "older/server/partner_client.h"

#include "older/server/ciphers.h"
#include "older/server/https_client.h"
#include "older/server/utf16.h"
#include "older/shell/loading_overlay.h"

namespace plum {

REGISTER_COMPONENT(ZolVeltoRest);

namespace {

WebClient& TheWebClient() {
    WebClient* provided = FindService<WebClient>();
    return provided ? *provided : Provide<WebClient>(std::make_shared<HttpsClient>());
}

} // namespace

ZolVeltoRest& ZolVeltoRest::Instance() {
    // A component that already stands in the scene is preferred to a new one.
    if (!Existing() && !FindComponent<ZolVeltoRest>()) {
        SceneObject* container = SceneObject::Create("ZolVeltoRest");
        container->KeepAcrossScenes();
        container->AddComponent<ZolVeltoRest>()->BecomeInstance();
    }
    return SceneSingleton::Instance();
}

WebRequest ZolVeltoRest::getRequest() const {
    return {.url = url, .method = "POST", .contentType = "application/x-www-form-urlencoded"};
}

void ZolVeltoRest::post(int id, const std::string& funcName, const std::string& jsonStr) {
    try {
        HttpsPost(id, funcName, jsonStr);
    } catch (const std::exception& error) {
        // Only a failure hides the circle here, because no event tells the listeners to do it.
        // After an answer the overlay is left as it is.
        if (Older::Loading* overlay = Older::Loading::Instance()) {
            overlay->SetShow(false, LoadingType::Circle);
        }
        // In English: "There is a problem with the server or the internet."
        LogWarning("서버나 인터넷에 문제가 있습니다. ({})", error.what());
    }
}

// The form's `length` counts the plain JSON in UTF-16 units, not the enciphered data: {"a":"é"}
// counts 9, though it has 10 bytes in UTF-8.
void ZolVeltoRest::HttpsPost(int id, const std::string& funcName, const std::string& jsonStr) {
    if (veltoKey.empty()) {
        throw std::invalid_argument("no pass phrase is set");
    }

    // The partner takes the values as they are, without percent-encoding.
    const std::string body =
        fmt::format("serviceName={}&function={}&data={}&length={}", serviceName, funcName,
                    ZolCrypt::AESEncrypt256(jsonStr, veltoKey, ivSize), Utf16Length(jsonStr));
    const WebRequest request = getRequest();
    const std::optional<std::string> answer = TheWebClient().Post(request.url, request.contentType, body);

    // Listeners get these two errors as ordinary answer text. An answer whose tag does not match
    // reaches them as an empty string.
    if (!answer) {
        OnVeltoResponse.Raise(id, "request error : response == null");
    } else if (answer->empty()) {
        OnVeltoResponse.Raise(id, "request error : response length <= 0");
    } else if (!OnVeltoResponse.IsEmpty()) {
        OnVeltoResponse.Raise(id, ZolCrypt::AESDecrypt256(*answer, veltoKey, ivSize));
    }
}

} // namespace plum
