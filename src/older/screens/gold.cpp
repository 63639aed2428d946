#include "older/screens/gold.h"

#include "core/save/secure_prefs.h"
#include "match3/engine/root/game_manager.h"

namespace plum {

int OlderGold() {
    return GameManager::Instance()->m_GameData.MyGold;
}

void AddOlderGold(int amount) {
    int& gold = GameManager::Instance()->m_GameData.MyGold;
    gold += amount;
    SecurityPlayerPrefs::SetInt("MyGold", gold);
}

} // namespace plum
