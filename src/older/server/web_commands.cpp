/*
 * Builds the commands of the older server's functions. Each request function fills a packet and
 * passes it, with a fixed sub-address, to one of two helpers: one for the game server, one for the
 * map tool. The helper makes a form command, which takes its address and packet key from the
 * network manager and its number from a shared counter. The manager is then told of the command,
 * and the caller gets it back.
 */
#include "older/server/web_commands.h"

#include "older/server/utf16.h"

#include <mutex>

namespace plum {

REGISTER_COMPONENT(NetworkManager);

namespace {

// The counter behind the command numbers, held once per game. GenKey may be touched only under
// GenKeyLock.
struct CommandKeys {
    std::mutex GenKeyLock;
    int GenKey = 0;
};

enum class Retry {
    No,
    Yes
};

// Takes any kind of command by value and returns it with its full type, though StartNetwork sees
// only the base.
template <class Command>
Command Started(Command command) {
    NetworkManager::Instance().StartNetwork(command);
    return command;
}

// Response is deduced from the callback, so the callback's type decides what kind of command comes
// back. The packet moves into shared ownership and is never null, which MakeForm relies on when it
// reads the zip field.
template <class Response, class Request>
WebCommand<Response> AskGameServer(const char* subUrl, Request request, WebCallback<Response> callback) {
    return Started(WebCommand<Response>::MakeForm(subUrl, std::make_shared<Request>(std::move(request)),
                                                  std::move(callback), /*testMapTool=*/false,
                                                  /*tryRetry=*/false, /*ignoreNetworkOrder=*/false));
}

template <class Response, class Request>
WebCommand<Response> AskMapTool(const char* subUrl, Request request, WebCallback<Response> callback,
                                Retry retry = Retry::No) {
    return Started(WebCommand<Response>::MakeFormForMapTool(
        subUrl, std::make_shared<Request>(std::move(request)), std::move(callback), retry == Retry::Yes));
}

ReqPacketReloadGameData ReloadRequest(int gid) {
    ReqPacketReloadGameData request;
    request.gid = gid;
    return request;
}

} // namespace

std::string WebCommandBase::GetBytes(std::string_view text) {
    return ToUtf16Bytes(text);
}

void WebCommandBase::MakeParam(std::string address) {
    URL = std::move(address);
    TimeOut = DefaultTimeout;
    MakeKey();
}

// The number is raised before it is taken, so the first command gets 1 and -1 still means that no
// key was taken. Copies of a command keep its number.
void WebCommandBase::MakeKey() {
    CommandKeys& keys = PerGame<CommandKeys>();
    const std::scoped_lock lock(keys.GenKeyLock);
    CommandKey = ++keys.GenKey;
}

void WebCommandBase::SetResponseStringData(std::string text) {
    // The text is stored before UnPack runs, so that an override finds it in place. IsRetComressed
    // has to be set by then.
    ResponseStringData = std::move(text);
    UnPack(IsRetComressed);
}

void WebCommandBase::SetResponseByteData(std::string bytes) {
    ResponseByteData = std::move(bytes);
    UnPack(IsRetComressed);
}

void NetworkManager::OnCreate() {
    ComponentSingleton::OnCreate();
    // ConnectURL must be 0 or 1; at() throws for anything else. Commands for the game server read
    // URL, so they have to be built after this.
    URL = strURLLists.at(ConnectURL);
    // Made here, on the main thread, since commands may be built on others.
    PerGame<CommandKeys>();
}

auto NetRequestLanguage::Request(std::string langCode, Command::Callback callback) -> Command {
    ReqPacketLanguage request;
    request.lang = std::move(langCode);
    return AskGameServer("m_json_lang.php", request, callback);
}

// Loading everything is marked for retry, while the overload for a single gid is not.
auto NetRequestLoadGameData::Request(Command::Callback callback) -> Command {
    return AskMapTool("load_game", ReqPacketLoadGameData(), callback, Retry::Yes);
}

auto NetRequestLoadGameData::Request(int reloadGid, Command::Callback callback) -> Command {
    return AskMapTool("load_game", ReloadRequest(reloadGid), callback);
}

auto NetRequestLoadGameTable::RequestCheckTableVersion(VersionCommand::Callback callback) -> VersionCommand {
    // Both requests to "game_data" use one packet type: this one passes 1 and an empty list, the
    // other 0 and the caller's list.
    return AskGameServer("game_data", ReqPacketLoadGameTable(1, ""), callback);
}

auto NetRequestLoadGameTable::Request(Command::Callback callback, std::string tableInfoListValue) -> Command {
    return AskGameServer("game_data", ReqPacketLoadGameTable(0, std::move(tableInfoListValue)), callback);
}

auto NetRequestLoadMapData::Request(Command::Callback callback) -> Command {
    return AskMapTool("load_map", ReqPacketLoadMapData(), callback, Retry::Yes);
}

auto NetRequestLoadMapData::Request(int reloadGid, Command::Callback callback) -> Command {
    return AskMapTool("load_map", ReloadRequest(reloadGid), callback);
}

WebCommand<ResPacketBase> NetRequestResume::Request() {
    // With an empty callback, Complete returns at once. Its type must still be spelled out, as
    // Response is deduced from it.
    return AskGameServer("resume", ReqPacketBase(), WebCallback<ResPacketBase>());
}

auto NetRequestSaveGameData::Request(ReqPacketSaveGameData req, Command::Callback callback) -> Command {
    return AskMapTool("save_game", std::move(req), callback);
}

auto NetRequestSaveMapData::Request(ReqPacketSaveMapData req, Command::Callback callback) -> Command {
    return AskMapTool("save_map", std::move(req), callback);
}

// Shares its sub-address with saving a map; only the packet differs.
auto NetRequestSaveMapData::RequestClearAllMap(ReqPacketClearAllMapData req, Command::Callback callback)
    -> Command {
    return AskMapTool("save_map", std::move(req), callback);
}

} // namespace plum
