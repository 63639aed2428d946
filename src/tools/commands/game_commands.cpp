// The script commands that are specific to this game. They are listed in docs/scripts.md.

#include "core/hooks.h"
#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "core/text/localization.h"
#include "engine/data/resources.h"
#include "engine/time/clock.h"
#include "services/local/stand_in.h"
#include "tools/driver/script.h"
#include "tools/staging/record_paths.h"
#include "tools/staging/staging.h"

namespace plum {

namespace {

/// The first word, and all that follows it.
std::pair<std::string, std::string> NameAndValue(const ScriptCall& call) {
    if (call.words.size() < 2) {
        throw DriverError("a name and a value are needed");
    }
    return {std::string(call.words[0]),
            std::string(call.rest.substr(call.words[1].data() - call.rest.data()))};
}

void ChangeRecord(std::string_view path, std::string_view value) {
    PlayerData& player = PlayerData::Current();
    const int roomBefore = player.homeDesignData.currentRoomId;
    const int levelBefore = player.match3Data.level;
    SetRecordValue(player, path, value);

    if (player.match3Data.level != levelBefore) {
        Hooks().levelRecordWanted.Raise(player.match3Data.level);
    }

    // Otherwise the next save would make the room on the screen the current one again.
    if (player.homeDesignData.currentRoomId != roomBefore) {
        Model::Instance().playRoomData.id = player.homeDesignData.currentRoomId;
    }
}

void SetInRecord(ScriptCall& call) {
    const auto [path, value] = NameAndValue(call);
    ChangeRecord(path, value);
}

void GetFromRecord(ScriptCall& call) {
    call.Print(GetRecordValue(PlayerData::Current(), call.rest).Dump());
}

/// `furnish ROOM ITEMS [LOOK...]` makes ROOM the current room, with its first ITEMS items bought. The items
/// take the given looks in turn.
void FurnishRoom(ScriptCall& call) {
    const int roomId = static_cast<int>(call.Number(0));
    if (!resources::Exists(fmt::format("data/rooms/room_{}", roomId))) {
        throw DriverError(fmt::format("there is no room {}", roomId));
    }

    PlayerData& player = PlayerData::Current();
    Furnish(player, roomId, static_cast<int>(call.Number(1)));
    // The furniture on the screen belongs to no room from now on, or the next save would write it over this.
    PlayRoomData onScreen;
    onScreen.UpdateData(Model::Instance().playRoomData.GetDictionary());
    onScreen.id = roomId;
    Model::Instance().playRoomData = onScreen;

    const size_t lookCount = call.words.size() - 2;
    auto& bought = player.homeDesignData.GetCurrentUnlockedRoomData()->boughtItemData;
    for (size_t index = 0; index < bought.size(); ++index) {
        const int look = lookCount > 0 ? std::clamp<int>(call.Number(2 + index % lookCount), 1, 3) - 1 : 0;
        bought[index].variantIndex = look;
        bought[index].variantUnlockedBits = 1 | 1 << look;
    }
}

/// `veteran LEVEL`: a player at that level who has seen the introductions of all events and boosters.
void MakeVeteran(ScriptCall& call) {
    ChangeRecord("level", fmt::to_string(static_cast<int>(call.Number(0))));

    PlayerData& player = PlayerData::Current();
    std::vector<bool>& lessonsSeen = player.match3Data.showTutorialStartBooster;
    lessonsSeen.assign(lessonsSeen.size(), true);
    IntroduceAllEvents(player);
}

void ChangeScene(ScriptCall& call) {
    if (!resources::Exists(fmt::format("scenes/{}", call.rest))) {
        throw DriverError(fmt::format("there is no scene \"{}\"", call.rest));
    }

    LoadSceneUtility::LoadScene(std::string(call.rest));
    for (int frame = 0; frame < 5 * kTicksPerSecond && LoadSceneUtility::IsChanging(); ++frame) {
        call.driver.Step();
    }
}

void ChooseLanguage(ScriptCall& call) {
    const std::optional<LanguageType> language = ParseEnum<LanguageType>(call.rest);
    if (!language) {
        throw DriverError(fmt::format("\"{}\" is no language; try GERMAN", call.rest));
    }
    CustomLocalization::SetLanguage(*language);
}

void SwitchService(ScriptCall& call) {
    const auto [service, modeName] = NameAndValue(call);
    const std::optional<ServiceMode> mode = ParseEnum<ServiceMode>(modeName);
    if (!mode) {
        throw DriverError("a service works, fails, or is slow, offline or silent");
    }
    StandInSettings::Instance().modes[service] = *mode;
}

void PrintJournal(ScriptCall& call) {
    for (const Journal::Entry& entry : Journal::Instance().Entries()) {
        if (call.rest.empty() || call.rest == entry.service) {
            call.Print(fmt::format("{}\t{}\t{}", entry.service, entry.name, entry.details.Dump()));
        }
    }
}

} // namespace

REGISTER_SCRIPT_COMMAND("set", SetInRecord);
REGISTER_SCRIPT_COMMAND("get", GetFromRecord);
REGISTER_SCRIPT_COMMAND("furnish", FurnishRoom);
REGISTER_SCRIPT_COMMAND("veteran", MakeVeteran);
REGISTER_SCRIPT_COMMAND("scene", ChangeScene);
REGISTER_SCRIPT_COMMAND("language", ChooseLanguage);
REGISTER_SCRIPT_COMMAND("service", SwitchService);
REGISTER_SCRIPT_COMMAND("journal", PrintJournal);

} // namespace plum
