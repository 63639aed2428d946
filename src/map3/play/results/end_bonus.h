#pragma once

#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "engine/time/routine.h"

#include <vector>

namespace plum {

class GameMain;
class Slot;
class ThrownBonusCoin;
enum class Powerup;

/// The end bonus after a win: each move that is left becomes a special chip, which goes off and earns coins.
class EndBonus {
public:
    static constexpr int kBaseCoins = 300;
    static constexpr int kCoinsPerMove = 10;

    explicit EndBonus(GameMain& owner);
    ~EndBonus();

    /// Makes the coin flights in advance, so that none is built in the middle of the end bonus.
    void PrepareCoins();
    void DoStartSweetFestival();
    /// Pays for all the moves that were left, and goes on to the win popups.
    void SkipFestival();
    /// A coin has landed.
    void AddBonusCoin(int add);

    int currentBonusCoin = 0;
    /// The moves that were left when the end bonus began.
    int remainMoveCount = 0;
    bool isFestivalPlaying = false;

private:
    Routine ProcessSweetFestival();
    Routine SetOffEverything();
    void ChargeCell(const Slot& cell, Powerup powerup);
    void MakeCoins(size_t total);
    void ThrowCoin(Vec3 from);
    void Finish();

    GameMain& game;
    /// The part of the bonus that was saved with the win.
    int enteredCoins = 0;
    RoutineHandle festival;
    std::vector<Ref<ThrownBonusCoin>> thrownBonusCoinPool;
    size_t spawnCount = 0;
    /// After a skip no coin flies any more.
    bool poolDisabled = false;
};

} // namespace plum
