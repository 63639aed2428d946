/*
 * Keeps two lists of idle animations and plays one of them. The loop list is only looked up: an
 * AnimationObject whose kind is in it is not brought to a standstill when it starts. The goal list
 * is filled by RegistGoalAnimation and walked round and round by the routine that ProcessAnimation
 * starts. Each entry shares one AnimationProperty with the objects that it sets off; they draw
 * their turns from its counter, and the routine resets that counter once the entry's time is over.
 */
#include "map3/board/input/animation_controller.h"

#include "core/util/utils.h"
#include "engine/base/lists.h"
#include "map3/board/blocks/breakable_blocks.h"
#include "map3/board/blocks/crow.h"
#include "map3/board/blocks/waiting_blocks.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/input/idle_objects.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

// Length of a single run. Kinds without a length of their own get 0, so the queue would not wait
// for them.
float IdleRunSeconds(IdleAnimationType type) {
    using enum IdleAnimationType;
    switch (type) {
    case Crow: return 10.767f;
    case MagicalCrow: return 11.15f;
    case SmallCandy: return 5;
    case Rainbow: return 3;
    case CandlewynExit: return 2.483f;
    case RescueFriend:
    case GingermanUnderTile:
    case MIlk:
    case BoardLine: return 2;
    case ChocolateJail:
    case ColorHVBomb: return 1.5f;
    case PastryBag:
    case Chameleon:
    case SimpleBomb:
    case BringdownEntryExit:
    case RailPortal: return 1;
    default: return 0;
    }
}

struct GoalIdleAnimation {
    CollectBlockType goal;
    IdleAnimationType type;
    int runs;
};

constexpr GoalIdleAnimation kGoalIdleAnimations[] = {
    {CollectBlockType::RescueGingerMan, IdleAnimationType::GingermanUnderTile, 2},
    {CollectBlockType::Crow, IdleAnimationType::Crow, 1},
    {CollectBlockType::RescueFriend, IdleAnimationType::RescueFriend, 2},
    {CollectBlockType::ChocolateJail, IdleAnimationType::ChocolateJail, 2},
    {CollectBlockType::MagicalCrow, IdleAnimationType::MagicalCrow, 1},
};

// Inactive objects are dropped here, before PlayAnimation picks its sample, so they cannot take up
// one of the limited places.
template <class T>
std::vector<AnimationObject*> ActiveIdleObjects(const SceneObject& cells) {
    std::vector<AnimationObject*> objects;
    for (T* object : cells.GetComponentsInChildren<T>()) {
        if (object->Owner()->IsActive()) {
            objects.push_back(object);
        }
    }
    return objects;
}

std::vector<AnimationObject*> IdleObjectsOfKind(IdleAnimationType type, const SceneObject& cells) {
    switch (type) {
    case IdleAnimationType::Crow: return ActiveIdleObjects<Crow>(cells);
    case IdleAnimationType::MagicalCrow: return ActiveIdleObjects<MagicalCrow>(cells);
    case IdleAnimationType::ChocolateJail: return ActiveIdleObjects<ChocolateJail>(cells);
    case IdleAnimationType::RescueFriend: return ActiveIdleObjects<RescueFriend>(cells);
    case IdleAnimationType::GingermanUnderTile: return ActiveIdleObjects<AnimationGingermanUnderTile>(cells);
    // A Pause lands here too: it finds no objects, and so does nothing but let its time pass.
    default: return {};
    }
}

} // namespace

AnimationController::AnimationController() {
    using enum IdleAnimationType;
    // Registered in the constructor, so that the list is complete before the first object asks for
    // its kind in OnStart.
    for (const IdleAnimationType type :
         {ColorHVBomb, SimpleBomb, SmallCandy, Rainbow, Chameleon, BoardLine}) {
        RegistAnimation(type, QueueType::Loop, 1);
    }
}

void AnimationController::RegistAnimation(IdleAnimationType aniType, QueueType queueType, int count,
                                          float pauseTime, int numOfAniObj) {
    const bool isLoop = queueType == QueueType::Loop;
    const bool isPause = aniType == IdleAnimationType::Pause;
    // The time covers all runs of the entry: GingermanUnderTile with 2 runs of 2 seconds gives 4.
    // A Pause takes pauseTime instead, which the other kinds ignore.
    const AnimationProperty property{.isLoop = isLoop,
                                     .numOfAni = count,
                                     .numOfAniObj = numOfAniObj,
                                     .time = isPause ? pauseTime
                                                     : IdleRunSeconds(aniType) * static_cast<float>(count)};

    (isLoop ? animationQueueLoop : animationQueueGoal)
        .push_back({aniType, std::make_shared<AnimationProperty>(property)});
}

void AnimationController::RegistGoalAnimation(std::span<const CollectBlockType> goals) {
    constexpr int kMaxObjects = 5;
    constexpr float waitingNextAnimationTime = 3;

    // Entries are appended, so goals registered twice play twice a round unless the queue is
    // cleared in between.
    for (const CollectBlockType goal : goals) {
        if (const GoalIdleAnimation* idle = FindBy(kGoalIdleAnimations, goal, &GoalIdleAnimation::goal)) {
            RegistAnimation(idle->type, QueueType::Goal, idle->runs, 0, kMaxObjects);
        }
        // Two pauses of 3 seconds follow each goal, also one without an animation. A Crow goal
        // thus fills 10.767 + 6 = 16.767 seconds of a round.
        RegistAnimation(IdleAnimationType::Pause, QueueType::Goal, 1, waitingNextAnimationTime);
        RegistAnimation(IdleAnimationType::Pause, QueueType::Goal, 1, waitingNextAnimationTime);
    }
}

bool AnimationController::IsRegistedLoopAnimation(IdleAnimationType type) const {
    return Contains(animationQueueLoop, type, &Entry::type);
}

const std::vector<AnimationController::Entry>&
AnimationController::GetQueueByOrder(QueueType queueType) const {
    return queueType == QueueType::Loop ? animationQueueLoop : animationQueueGoal;
}

void AnimationController::ProcessAnimation() {
    // Ends a routine that is still running, or two of them would walk the same queue and share its
    // counters.
    StopAllRoutines();
    StartRoutine(PlayGoalQueue());
}

void AnimationController::ClearAnimationQueueGoalAndStopAllCoroutines() {
    StopAllRoutines();
    // The loop list stays as it is: the constructor fills it once, and this object lives on into
    // the next level.
    animationQueueGoal.clear();
}

Routine AnimationController::PlayGoalQueue() {
    constexpr float kRestSeconds = 1;
    constexpr float kSecondsBetweenRounds = 0.1f;

    // The routine ends with the level's scene, which this object outlives.
    const Ref<GameMain> game = GameMain::Instance();
    // A game that has gone counts as resting, so that the wait ends and the loop below can finish
    // the routine.
    const std::function<bool()> isResting = [&game] { return !game || game->CanIWait(); };
    co_await Utils::WaitFor(isResting, kRestSeconds);

    while (game) {
        // By index, because entries may be added meanwhile.
        for (size_t index = 0; game && index < animationQueueGoal.size(); ++index) {
            // A copy, because the queue may grow or be cleared during the wait; it also keeps the
            // property alive.
            const Entry entry = animationQueueGoal[index];
            PlayAnimation(entry);
            co_await Seconds(entry.property->time);
            // Without this the delays would grow from round to round: five objects with two runs
            // each use up turns 1 to 10, and the next round would begin at turn 11, after 1.1
            // seconds.
            entry.property->aniCount = 0;
        }
        // With an empty queue this is the only wait in the loop, and without it the routine would
        // never give the frame back.
        co_await Seconds(kSecondsBetweenRounds);
    }
}

void AnimationController::PlayAnimation(const Entry& entry) {
    const GameMain* game = GameMain::Instance();
    const BoardManager* board = BoardManager::Main();
    if (!game || game->isGameResult || !board || !board->slotGroup || !entry.property) {
        return;
    }

    std::vector<AnimationObject*> objects = IdleObjectsOfKind(entry.type, *board->slotGroup);
    // The negative kAllObjects skips the selection, and every object found plays.
    if (const int wanted = entry.property->numOfAniObj; wanted >= 0) {
        LooksRandom().Shuffle(objects);
        // Cutting after the shuffle leaves a random choice. The minimum keeps resize from adding
        // null pointers: 3 objects with 5 wanted stay 3.
        objects.resize(std::min<size_t>(objects.size(), wanted));
    }
    for (AnimationObject* object : objects) {
        object->PlayIdleAnimation(entry.type, entry.property);
    }
}

} // namespace plum
