/*
 * Connects scene data to behaviour: lists of actions run when a clip ends, when an object is shown
 * or when a video has earned its reward, and objects below the owner are switched by path.
 * Animator flags are not stored anywhere; a flag counts as set while the clip of that name is
 * playing.
 */
#include "older/shell/wiring.h"

#include "engine/effects/animator.h"
#include "older/motion/tweeners.h"
#include "shop/store/selling.h"

namespace plum {

REGISTER_COMPONENT(ClipEvents);
REGISTER_COMPONENT(ActionList);
REGISTER_COMPONENT(RewardedVideo);
REGISTER_COMPONENT(ObjectSwitches);

namespace {

// An action must not change the list that it runs from, as that could invalidate the loop. An
// exception from one action keeps the later ones from running.
void RunInOrder(const std::vector<Action>& actions) {
    for (const Action& action : actions) {
        action();
    }
}

} // namespace

void SetFlag(Animator* animator, std::string_view flag, bool on) {
    // Setting a flag twice does not restart its clip, and clearing one that is not set leaves
    // whatever else is playing alone.
    if (!animator || IsFlagSet(animator, flag) == on) {
        return;
    }

    if (on) {
        animator->Play(flag);
    } else if (!animator->Play("REST")) {
        // Reached only when "REST" could not be played.
        animator->Stop();
    }
}

bool IsFlagSet(const Animator* animator, std::string_view flag) {
    return animator && animator->IsPlaying(flag);
}

void ClipEvents::OnLoaded() {
    Ref(Owner()->GetComponent<Animator>())->finished.Add(this, [this](const std::string& clip) {
        if (const auto events = atEnd.find(clip); events != atEnd.end()) {
            RunInOrder(events->second);
        }
    });
}

void ActionList::RunActions() {
    RunInOrder(actions);
}

void ActionList::OnShow() {
    if (onShow) {
        RunActions();
    }
}

void RewardedVideo::WatchVideo() {
    // The grant holds its own copy of the actions and not `this`, so it does not depend on the
    // component still existing when the reward comes.
    OfferForAd({.placement = placement, .grant = [actions = rewarded] { RunInOrder(actions); }});
}

void ObjectSwitches::Show(std::string path) {
    Descendant(path)->SetActive(true);
}

void ObjectSwitches::Hide(std::string path) {
    Descendant(path)->SetActive(false);
}

void ObjectSwitches::Toggle(std::string path) {
    SceneObject* object = Descendant(path);
    object->SetActive(!object->IsActiveSelf());
}

void ObjectSwitches::PlayTweeners(std::string path) {
    for (Tweener* tweener : Descendant(path)->GetComponentsInChildren<Tweener>()) {
        tweener->Restart();
    }
}

Ref<SceneObject> ObjectSwitches::Descendant(const std::string& path) const {
    SceneObject* object = Owner()->Find(path);
    // A wrong path throws and names both the owner and the path, so the callers use the result
    // without a null check.
    if (!object) {
        throw std::invalid_argument(fmt::format("{} has no \"{}\"", Owner()->Path(), path));
    }
    return object;
}

} // namespace plum
