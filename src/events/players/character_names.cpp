#include "events/players/character_names.h"

#include "core/util/data_manager.h"
#include "engine/base/per_game.h"
#include "engine/base/random.h"

namespace plum {

namespace {

/// Used when the list of names is missing.
constexpr auto kPlainName = "Gardener";

struct Names {
    std::vector<CharacterNameJson> all =
        ResourceHelper::Load<CharacterNameJson>(CharacterNameJson::PATH_RANDOM_NAME);
};

} // namespace

std::string CharacterNameJson::GetRandomName() {
    const auto& names = PerGame<Names>().all;
    return names.empty() ? kPlainName : RulesRandom().Pick(names).randomName;
}

int CharacterNameJson::GetRandomAvt() {
    return RulesRandom().Range(1, kAvatarCount + 1);
}

} // namespace plum
