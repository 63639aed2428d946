#include "screens/settings/support_mail.h"

#include "core/build_settings.h"
#include "core/records/player_data.h"
#include "engine/base/per_game.h"
#include "services/device.h"

namespace plum {

namespace {

constexpr auto kSubject = "Question on this Awesome Game Quillmere";
constexpr auto kBody =
    "[WISTMOOR]: Please capture your screenshot about bugs to help game fix bug faster!\r\n"
    "I have a question on this awesome game:\r\n"
    "Package: {}\r\n"
    "Version: {}\r\n"
    "Level: {}\r\n"
    "Room: {}\r\n"
    "DeviceModel: {}\r\n"
    "DeviceName: {}\r\n"
    "My question is:\r\n";

bool IsUnreserved(char letter) {
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
           (letter >= '0' && letter <= '9') || letter == '-' || letter == '_' || letter == '.' ||
           letter == '~';
}

} // namespace

std::string MyEscapeURL(std::string_view text) {
    std::string escaped;
    for (const char letter : text) {
        if (IsUnreserved(letter)) {
            escaped += letter;
        } else {
            escaped += fmt::format("%{:02X}", static_cast<unsigned char>(letter));
        }
    }
    return escaped;
}

std::string SupportMailLink() {
    const BuildSettings& build = BuildSettings::Instance();
    const PlayerData& player = PlayerData::Current();
    const DeviceService& device = Service<DeviceService>();

    const std::string body =
        fmt::format(kBody, build.applicationId, build.version, player.match3Data.level,
                    player.homeDesignData.currentRoomId, device.ModelName(), device.DeviceName());
    return fmt::format("mailto:{}?subject={}&body={}", build.supportAddress, MyEscapeURL(kSubject),
                       MyEscapeURL(body));
}

} // namespace plum
