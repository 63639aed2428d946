/*
 * Picks the booster component for a type and hands button presses to it. ForceStart has to come
 * before the first press, because UseBoosterInterface uses the booster unchecked.
 */
#include "map3/play/boosters/button_booster.h"

#include "map3/play/boosters/candy_pack.h"
#include "map3/play/boosters/line_rocket.h"
#include "map3/play/boosters/magic_hammer.h"

namespace plum {

REGISTER_COMPONENT(ButtonBooster);

Booster* ButtonBooster::ForceStart(BoosterType type) {
    if (type == BoosterType::Lighting) {
        booster = Owner()->AddComponent<BoosterHBomb>();
    } else if (type == BoosterType::Bomb) {
        booster = Owner()->AddComponent<BoosterCandyPack>();
    } else {
        booster = Owner()->AddComponent<BoosterMagicHammer>();
    }
    // An unknown type keeps its own value here, although it acts as a hammer.
    booster->SetBoosterType(type);
    return booster;
}

void ButtonBooster::UseBoosterInterface() {
    booster->UseBooster(false);
}

} // namespace plum
