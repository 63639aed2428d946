#pragma once

// The interfaces through which the rules talk to everything around the board. Their defaults do nothing and
// answer at once, so a board can be played without a screen. The level scene overrides them.

#include "boards/level_flow.h"
#include "engine/base/math.h"
#include "engine/time/routine.h"
#include "match3/engine/level_clips.h"
#include "match3/stage/stage_enums.h"

#include <functional>
#include <string_view>
#include <vector>

namespace plum {

class Board;
struct MissionInfo;

/// A cleared piece or tile on its way to the goal it counts for.
struct GoalFlight {
    /// A position in the board's world space.
    Vec3 from{0};
    /// The goal's place in the list given to `MissionInit`.
    int goalIndex = 0;
    MissionKind kind = MissionKind::None;
    /// 0 to 5. Flights that start together get different speeds from this number.
    int sequence = 0;
    /// The icon grows before it flies.
    bool pop = false;
    /// For a stele its `SteleType`, otherwise 0.
    int steleType = 0;
};

/// The level screen: goals, moves and captions. The routines are run by the board's managers.
class LevelDisplay {
public:
    /// With so many moves left, or fewer, the display warns the player.
    static constexpr int kFewMoves = 5;

    virtual ~LevelDisplay() = default;

    /// A level is being set up.
    virtual void UI_Init() {}

    virtual void MissionInit(const std::vector<MissionInfo>& /*goals*/, bool /*isScoreLevel*/) {}

    virtual Sprite GoalIcon(MissionKind /*kind*/) const { return {}; }

    virtual void MissionUpdate(int /*index*/, const MissionInfo& /*goal*/) {}

    /// Ends when the icon has reached its goal.
    virtual Routine GetMissionItemAnim(GoalFlight flight);
    virtual Routine GetMissionItemAnim_Stele(GoalFlight flight);

    virtual void MoveLimitSetting(int /*moves*/) {}

    /// Animates the counter up from `previous`. The moves are added when the routine ends.
    virtual Routine CO_ADMoveLimitSetting(int previous, int added);

    /// `kFewMoves` are left.
    virtual void MoveWarning() {}

    virtual void ComboText(int /*count*/) {}

    virtual void ShufflingText() {}

    /// Shows a spare move flying from the counter to the cell, and ends when it arrives.
    virtual Routine Co_BonusTimeEffect(Board* cell, bool truckBonus);

    /// Shows or hides the hint that tells the player to choose a target for the jelly monster.
    virtual void JellyMon_Select(bool /*show*/) {}
};

/// The head-up display: boosters, the thunder gauge and the skip button.
class LevelHud {
public:
    static constexpr int kArrowCount = 5;

    virtual ~LevelHud() = default;

    /// The scene has switched to another screen.
    virtual void Init() {}

    /// A level is being set up.
    virtual void UI_Init() {}

    /// Shows or hides one of the five arrows that point at boosters and offers when few moves are left.
    virtual void ShowArrow(int /*index*/, bool /*on*/) {}

    /// The player, aiming a booster, has touched this cell.
    virtual void CashItemUse(Board* /*cell*/) {}

    /// A single line, cross, bomb or butterfly has fired in this cell.
    virtual void ThunderEnergyCharge(Board* /*cell*/) {}

    virtual float CurrentEnergy() const { return 0; }

    virtual void ThunderEnergyReset() {}

    /// Bonus time begins. The button calls `BonusRound::StopBonusTime`.
    virtual void ShowSkipBonusTimeButton() {}
};

/// The page tutorial, which may limit the player's touches to a few cells.
class LevelTutorial {
public:
    /// The stage whose tutorial explains the full jelly monster.
    static constexpr int kJellyMonStage = 323;

    virtual ~LevelTutorial() = default;

    /// A page is being shown.
    virtual bool InTutorial() const { return false; }

    /// Play begins: shows the stage's opening pages, if it has any.
    virtual void StartStagePages(int /*stage*/) {}

    /// A jelly monster is full for the first time on the stage that explains it.
    virtual void StartJellyMonPage(Board* /*monsterCell*/) {}

    /// Ends the page that is being shown.
    virtual void Tutorial_End() {}

    virtual bool CanTouchingItem(const Board* /*cell*/) const { return true; }

    virtual bool CanSwitchingItem(const Board* /*first*/, const Board* /*second*/) const { return true; }
};

/// Plays the level's effects and music by their file names. Callers use `PlayLevelSound` and its neighbours
/// below.
class LevelSound {
public:
    virtual ~LevelSound() = default;

    virtual void PlayEffect(std::string_view /*name*/, float /*volume*/) {}

    /// The track loops and fades in.
    virtual void PlayBGM(std::string_view /*name*/) {}

    /// Stops without a fade.
    virtual void StopBGM() {}
};

/// The live events, which count the pieces that a level clears.
class PieceCollector {
public:
    virtual ~PieceCollector() = default;

    /// The cell is being hit: the collector track may count its piece.
    virtual void CollectItem(const Board& /*cell*/) {}
};

inline LevelDisplay& TheDisplay() {
    return CurrentView<LevelDisplay>();
}

inline LevelHud& TheHud() {
    return CurrentView<LevelHud>();
}

inline LevelTutorial& TheTutorial() {
    return CurrentView<LevelTutorial>();
}

/// `None` plays nothing.
void PlayLevelSound(LevelClip clip, float volume = 1);
void PlayLevelMusic(LevelClip track);
/// One of the two tracks that accompany play.
void PlayRandomLevelMusic();
void StopLevelMusic();

} // namespace plum
