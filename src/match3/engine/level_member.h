#pragma once

namespace plum {

class AbilityManager;
class EffectManager;
class GameManager;
class ItemManager;
class MatchManager;
class MissionManager;
class ObjectPool;
class PanelManager;

/// The managers that run a level. They come and go together, with the prefab `match3/board`.
struct LevelManagers {
    GameManager* root = nullptr;
    MatchManager* match = nullptr;
    MissionManager* missions = nullptr;
    ItemManager* items = nullptr;
    PanelManager* panels = nullptr;
    AbilityManager* abilities = nullptr;
    EffectManager* effects = nullptr;
    ObjectPool* pool = nullptr;
};

/// A base for everything that lives in a level scene and works with its managers: cells, pieces, tiles, and
/// the managers themselves. It looks them up once: `Level().effects->BombEffect(...)`.
///
/// Code that may run without a level, or while the level is being destroyed, asks `Instance()` instead.
class LevelMember {
public:
    const LevelManagers& Level() const {
        if (!managers.match) {
            managers = FindManagers();
        }
        return managers;
    }

private:
    static LevelManagers FindManagers();

    mutable LevelManagers managers;
};

} // namespace plum
