/*
 * Keeps two counters for each kind of goal, one for reserved pieces and one for counted pieces,
 * and runs the flights between the two steps. Load() sets both to the same numbers,
 * PrevThrowCollectItem() lowers the first and DecreaseCollect() the second. The throwing methods
 * start Flight() on the game, which waits out the flying time, gives the object back and counts
 * the piece. It goes by time and not by the object's movement, so goals advance even when no
 * object is shown. Reset() must come before Load(), which leaves the counters of unlisted kinds as
 * they are.
 */
#include "map3/play/goals/map_goals.h"

#include "ads/tracking/play_counters.h"
#include "boards/decoration.h"
#include "core/sound/sound_sfx.h"
#include "engine/base/log.h"
#include "engine/scene/prefab_pool.h"
#include "engine/tween/tween.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/level/map_data.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/effects/score.h"
#include "map3/play/effects/spawn_tables.h"
#include "map3/play/flights/throw_collect_item.h"
#include "map3/play/hud/match3_game_ui.h"
#include "map3/play/loop/game_main.h"

#include <cmath>

namespace plum {

namespace {

/// For red to blue. Purple flies by distance, like every other piece.
constexpr float kColorFlightSeconds = 0.7f;
/// Where pieces fly on a board without the display.
constexpr Vec3 kGoalAboveBoard{0, 400, 0};

size_t CounterIndex(CollectBlockType kind) {
    return static_cast<size_t>(kind);
}

Vec3 GoalIconPosition(CollectBlockType kind) {
    const Match3GameUI* display = Match3GameUI::Instance();
    return display ? display->GetCollectObjectGameCameraPosition(kind) : kGoalAboveBoard;
}

void StartGoalFlight(SceneObject* item, Vec3 target, float seconds, float startDelay) {
    if (auto* flight = item->GetComponent<ThrowCollectItem>()) {
        flight->SetupAnimation(item->WorldPosition(), target, seconds, startDelay);
        return;
    }

    // The plain tween takes the same time and delay, so the piece still arrives when Flight()
    // stops waiting for it.
    LogWarning("Missing throw script {}", item->name);
    TweenMove(item, target, seconds).SetEase(Ease::InOutCubic).SetDelay(startDelay);
}

} // namespace

// The counters

void MapGoals::Reset() {
    isCollectMode = false;
    countOfEachTargetCount = countOfEachTargetCountPreValue = {};
    targetBringDownCount = targetBringDownRemainCount = createdBringDownCount = 0;
    curOreoMilkHeight = -1;
    targetOreoMilkHeight = 0;
    canMakeOreoCracker = canMakeChocolateJail = false;
}

void MapGoals::Load(const MapData& level) {
    for (const MapDataCollectBlock& goal : level.collectBlocks) {
        const CollectBlockType kind = goal.GetCollectBlockType();
        // A skipped entry does not turn on collect mode, so a level with nothing but such entries
        // has no goals.
        if (kind == CollectBlockType::Null || goal.count < 1) {
            continue;
        }

        isCollectMode = true;
        countOfEachTargetCount.at(CounterIndex(kind)) = goal.count;
        if (kind == CollectBlockType::BringDown || kind == CollectBlockType::OreoCracker) {
            // Both kinds share these numbers, so the last such goal in the record sets them.
            targetBringDownCount = targetBringDownRemainCount = goal.count;
        }
    }

    countOfEachTargetCountPreValue = countOfEachTargetCount;
    AppEventManager::m_TempBox().SetTotalCollectCount(countOfEachTargetCount);
}

// A goal with two pieces in the air and none left to reserve passes with `isPreValueCheck` and
// fails without it. Kinds that are no goal stand at 0 and pass either way.
bool MapGoals::IsGameSuccess(bool isPreValueCheck) const {
    for (size_t kind = 0; kind < countOfEachTargetCount.size(); ++kind) {
        // Jelly and road connectors are counted without ever being reserved, so a counted goal is met anyway.
        const bool isCounted = countOfEachTargetCount[kind] == 0;
        const bool isReserved = countOfEachTargetCountPreValue[kind] == 0;
        if (!isCounted && !(isPreValueCheck && isReserved)) {
            return false;
        }
    }
    // In a level without goals all counters are 0 as well, so only this flag tells it from a
    // finished one.
    return isCollectMode;
}

int MapGoals::Remaining(CollectBlockType kind) const {
    return countOfEachTargetCount.at(CounterIndex(kind));
}

int MapGoals::Unreserved(CollectBlockType kind) const {
    return countOfEachTargetCountPreValue.at(CounterIndex(kind));
}

bool MapGoals::IdNeedCollected(int id) const {
    // The colour id is used directly as an index into the counters. The range is tested first, so
    // an id outside it, such as -1, gives false and reads nothing.
    return id >= 0 && id < std::ssize(countOfEachTargetCountPreValue) &&
           countOfEachTargetCountPreValue[id] > 0;
}

void MapGoals::PrevThrowCollectItem(CollectBlockType kind) {
    int& unreserved = countOfEachTargetCountPreValue.at(CounterIndex(kind));
    // Must not fall below 0: IsGameSuccess() looks for exactly 0, so a counter at -1 would never
    // pass as reserved.
    unreserved = std::max(unreserved - 1, 0);

    if (kind == CollectBlockType::ChocolateJail) {
        canMakeChocolateJail = false;
    }
}

void MapGoals::DecreaseCollect(CollectBlockType kind, bool countPrevValue) {
    if (countPrevValue) {
        PrevThrowCollectItem(kind);
    }

    int& remaining = countOfEachTargetCount.at(CounterIndex(kind));
    // Two pieces can set off while just one is still to be counted. The later one ends here and
    // changes neither the score nor the display.
    if (remaining == 0) {
        return;
    }

    --remaining;
    game.AddScore(ScoreManager::Instance().GetScoreUnit(ScoreType::CollectItem));
    if (Match3GameUI* display = Match3GameUI::Instance()) {
        display->UpdateCollect(kind, remaining);
    }
}

// The flights

void MapGoals::DecreaseCollectCandy(Vec3 startPos, int id, float delayTime) {
    if (IdNeedCollected(id)) {
        const auto kind = static_cast<CollectBlockType>(id);
        PrevThrowCollectItem(kind);
        // The piece was reserved above and not on arrival, so further chips crushed during the
        // flight see the lower number and are not thrown in excess.
        ThrowEffect(NthOf(SpawnStringEffectType::CandyCollectTailBlockRed, id), startPos, kind, delayTime);
    }
}

void MapGoals::DecreaseCollectMakeSpecialBlock(CollectBlockType kind, Vec3 startPos, int id) {
    if (Unreserved(kind) == 0) {
        return;
    }

    PrevThrowCollectItem(kind);
    // Pass only the kinds handled here. Another kind would already be reserved, with no flight to
    // count it.
    switch (kind) {
    case CollectBlockType::MakeSimpleBomb:
    case CollectBlockType::MakeHBomb:
    case CollectBlockType::MakeVBomb:
        ThrowEffect(NthOf(SpawnStringEffectType::CandyCollectTailRed, id), startPos, kind, 0);
        break;
    case CollectBlockType::MakeCandyChip:
        ThrowEffect(SpawnStringEffectType::CollectMakeCandyBlock, startPos, kind, 0);
        break;
    case CollectBlockType::MakeRainbowChip:
        ThrowEffect(SpawnStringEffectType::CollectMakeRainbowBlock, startPos, kind, 0);
        break;
    default: break;
    }
}

void MapGoals::ThrowEffect(SpawnStringEffectType effect, Vec3 start, CollectBlockType kind,
                           float startDelay) {
    // Without decoration there is no object, but the flight is still started, because it is what
    // counts the piece.
    SceneObject* item =
        ShowsDecoration() ? SpawnStringEffect::GetSpawnEffectObject(effect, game.flights) : nullptr;
    if (item) {
        item->SetWorldPosition(start);
    }
    game.StartRoutine(Flight(item, start, kind, startDelay, &MapPools::GameEffect()));
}

// Does not reserve the piece. A caller that needs it reserved calls PrevThrowCollectItem() first,
// as the trapped figures do.
void MapGoals::ThrowCollectItem(SceneObject* item, CollectBlockType kind, float startDelay,
                                PrefabPool* pool) {
    if (item) {
        item->SetParent(game.flights);
    }
    game.StartRoutine(Flight(item, item ? item->WorldPosition() : Vec3(0), kind, startDelay, pool));
}

Routine MapGoals::Flight(Ref<SceneObject> item, Vec3 start, CollectBlockType kind, float startDelay,
                         Ref<PrefabPool> pool) {
    ActivityHold inTheAir = game.throwingCollectItemCount.Hold();
    const Vec3 target = GoalIconPosition(kind);
    const float seconds =
        kind < CollectBlockType::NormalPurple ? kColorFlightSeconds : CalculateThrowingTime(start, target);

    // A piece that no goal needs stays where it is, until it would have arrived.
    const bool isWanted = kind == CollectBlockType::CandlewynConnect || Remaining(kind) != 0;
    // A CandlewynConnect piece flies even when nothing remains of its goal; DecreaseCollect() then
    // returns early.
    if (isWanted && kind != CollectBlockType::PocketCandy) {
        SoundSFX::PlayCapDelay(&game, seconds, SFXIndex::CollectGet);
    }
    if (isWanted && item) {
        StartGoalFlight(item, target, seconds, startDelay);
    }
    co_await Seconds(isWanted ? seconds + startDelay : seconds);

    // No wait follows, so releasing the hold, removing the object and counting the piece happen in
    // one step for other routines.
    inTheAir.Release();
    RemoveThrowCollectItem(item, pool);
    // Decided at the start of the flight and not tested again. The piece is only counted here,
    // since reserving it was up to whoever threw it.
    if (isWanted) {
        DecreaseCollect(kind, false);
    }
}

float MapGoals::CalculateThrowingTime(Vec3 start, Vec3 target) {
    // The time grows with the cube root of the distance in cells: 1 cell takes `throwFlyingTime`,
    // 8 cells take twice that and 27 cells three times, so far pieces fly faster.
    const float cells = glm::distance(Vec2(start), Vec2(target)) / BoardManager::slotoffset;
    return std::cbrt(cells) * GameMain::throwFlyingTime;
}

void MapGoals::RemoveThrowCollectItem(SceneObject* item, PrefabPool* pool) {
    if (item && pool) {
        // The fallback in StartGoalFlight() moves the object by a tween. One left running would go
        // on moving it after the pool has handed it out again.
        KillTweens(item);
        pool->Restore(item);
    } else if (item) {
        item->Destroy();
    }
}

} // namespace plum
