#pragma once

// The client of the older game server. It builds commands and stops there: nothing is ever sent, and no
// answer arrives.

#include "core/build_settings.h"
#include "core/singleton.h"
#include "engine/base/event.h"
#include "older/server/packets.h"

#include <array>
#include <functional>
#include <map>
#include <memory>

namespace plum {

/// One request on its way to a server, with room for the answer.
class WebCommandBase {
public:
    static constexpr float DefaultTimeout = 10;

    virtual ~WebCommandBase() = default;

    /// Two bytes for each UTF-16 code unit, the low byte first.
    static std::string GetBytes(std::string_view text);

    virtual void Pack() {}

    virtual void UnPack(bool /*compressed*/) {}

    virtual void Complete() {}

    /// Sets the address and the standard timeout, and takes a key.
    void MakeParam(std::string address);
    /// Takes the next command number.
    void MakeKey();
    void SetResponseStringData(std::string text);
    void SetResponseByteData(std::string bytes);

    std::string AES128Key;
    int CommandKey = -1;
    std::map<std::string, std::string> dicFormTable;
    bool IgnoreNetworkOfflineCheck = false;
    bool IgnoreNetworkOrder = false;
    bool IsGameEndPacket = false;
    bool IsGameStartPacket = false;
    bool IsGameUseItemPacket = false;
    bool IsRetComressed = false;
    bool IsRetry = false;
    std::shared_ptr<const ReqPacketBase> reqBase;
    bool requestBodyJson = false;
    std::string RequestString;
    std::string ResponseByteData;
    std::string ResponseStringData;
    /// In seconds.
    float TimeOut = 0;
    std::string URL;
};

/// Knows the servers' addresses. It has no queue and no connection.
class NetworkManager : public ComponentSingleton<NetworkManager> {
public:
    void StartNetwork(const WebCommandBase& /*command*/) { IsConnecting = true; }

    void PushWebCommand(const WebCommandBase& /*command*/) {}

    std::string GetPacketKey() const { return EncryptOn ? packetKey : ""; }

    std::array<std::string, 2> strURLLists = BuildSettings::Instance().gameServerUrls;
    /// The entry of `strURLLists` that is used.
    int ConnectURL = 0;
    std::string URL;
    std::string MapToolURL = BuildSettings::Instance().mapToolUrl;
    std::string packetKey;
    bool IsCustomizeTimeOut = false;
    int CustomizeTimeOut = 30;
    std::shared_ptr<WebCommandBase> lastCmd;
    bool EncryptOn = false;
    /// Set by every request, and never cleared.
    bool IsConnecting = false;

    FIELDS(NetworkManager, ConnectURL, packetKey, IsCustomizeTimeOut, CustomizeTimeOut);

private:
    void OnCreate() override;
};

/// Who hears of an answer. `call` gets null when there is none, and is not called once `target` is destroyed.
template <class Response>
struct WebCallback {
    std::function<void(const Response*)> call;
    Ref<const Object> target;
};

/// A command whose answer is a `Response`.
template <class Response>
class WebCommand : public WebCommandBase {
public:
    using Callback = WebCallback<Response>;
    using Request = std::shared_ptr<const ReqPacketBase>;

    /// For the game server, as a JSON body.
    static WebCommand MakeCommand(const std::string& subUrl, Request req, Callback callback, bool tryRetry) {
        WebCommand command(subUrl, std::move(req), std::move(callback), tryRetry);
        command.requestBodyJson = true;
        command.AddressTo(NetworkManager::Instance().URL + subUrl);
        return command;
    }

    /// As a form, for the game server or with `testMapTool` for the map tool.
    static WebCommand MakeForm(const std::string& subUrl, Request req, Callback callback, bool testMapTool,
                               bool tryRetry, bool ignoreNetworkOrder) {
        const NetworkManager& network = NetworkManager::Instance();
        WebCommand command(subUrl, std::move(req), std::move(callback), tryRetry);
        command.IgnoreNetworkOrder = ignoreNetworkOrder;
        command.IsRetComressed = command.req->zip == 1;
        command.AddressTo((testMapTool ? network.MapToolURL : network.URL) + subUrl);
        return command;
    }

    static WebCommand MakeFormForMapTool(const std::string& subUrl, Request req, Callback callback,
                                         bool tryRetry) {
        WebCommand command(subUrl, std::move(req), std::move(callback), tryRetry);
        command.AddressTo(NetworkManager::Instance().MapToolURL + subUrl + "?is_mobile=m");
        return command;
    }

    WebCommand& AES128(std::string key) {
        AES128Key = std::move(key);
        return *this;
    }

    void Pack() override {
        reqBase = req;
        if (req) {
            Guarded("Pack", [this] { RequestString = req->JsonText(); });
        }
    }

    /// Calls back, unless the answer is an error. One that could not be deciphered is handed on all the same.
    void Complete() override {
        if (!OnComplete.call || OnComplete.target.Expired()) {
            return;
        }

        const auto* checked = dynamic_cast<const IPacketBaseError*>(res.get());
        if (checked && checked->IsError() && res->crypt_fail <= 0) {
            return;
        }
        Invoke(OnComplete.call, res.get());
    }

    Callback OnComplete;
    Request req;
    std::shared_ptr<Response> res;
    std::string SubUrl;

private:
    WebCommand(std::string subUrl, Request request, Callback callback, bool tryRetry)
        : OnComplete(std::move(callback)), req(std::move(request)), SubUrl(std::move(subUrl)) {
        IsRetry = tryRetry;
    }

    void AddressTo(std::string address) {
        MakeParam(std::move(address));
        AES128(NetworkManager::Instance().GetPacketKey());
    }
};

// The server's functions. Each builds its command and marks the manager as connecting. The command is
// returned, and queued nowhere.

struct NetRequestBase {};

struct NetRequestLanguage : NetRequestBase {
    using Command = WebCommand<ResPacketLanguage>;

    static Command Request(std::string langCode, Command::Callback callback);
};

struct NetRequestLoadGameData : NetRequestBase {
    using Command = WebCommand<ResPacketLoadGameData>;

    static Command Request(Command::Callback callback);
    static Command Request(int reloadGid, Command::Callback callback);
};

struct NetRequestLoadGameTable : NetRequestBase {
    using Command = WebCommand<ResPacketLoadGameTable>;
    using VersionCommand = WebCommand<ResPacketCheckTableVersion>;

    static VersionCommand RequestCheckTableVersion(VersionCommand::Callback callback);
    static Command Request(Command::Callback callback, std::string tableInfoListValue);
};

struct NetRequestLoadMapData : NetRequestBase {
    using Command = WebCommand<ResPacketLoadMapData>;

    static Command Request(Command::Callback callback);
    static Command Request(int reloadGid, Command::Callback callback);
};

struct NetRequestResume : NetRequestBase {
    static WebCommand<ResPacketBase> Request();
};

struct NetRequestSaveGameData : NetRequestBase {
    using Command = WebCommand<ResPacketSaveGameData>;

    static Command Request(ReqPacketSaveGameData req, Command::Callback callback);
};

struct NetRequestSaveMapData : NetRequestBase {
    using Command = WebCommand<ResPacketSaveMapData>;

    static Command Request(ReqPacketSaveMapData req, Command::Callback callback);
    static Command RequestClearAllMap(ReqPacketClearAllMapData req, Command::Callback callback);
};

struct NativeReviewRequest {
    static void RequestReview() {}
};

} // namespace plum
