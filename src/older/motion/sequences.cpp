/*
 * Plays lists of handler calls with timed waits, and drives the flags of a button's animator. A
 * step read from data has its argument folded into the text of the call before the action is
 * parsed. A run is a routine that walks the steps in order; the button instead derives its flags
 * from its own booleans each time it is shown.
 */
#include "older/motion/sequences.h"

#include "engine/effects/animator.h"
#include "match3/engine/root/game_manager.h"
#include "older/shell/wiring.h"

namespace plum {

REGISTER_COMPONENT(EnhancedAnimationSequences);
REGISTER_COMPONENT(ButtonAniManager);

void Codec<SequenceEvent>::Read(SequenceEvent& value, const Json& json, ReadContext& context) {
    std::string call;
    std::optional<CustomEventArg> argument;
    FieldList fields;
    fields("StartDelay, Action, Argument, Duration", value.StartDelay, call, argument, value.Duration);
    fields.Read(json, context);

    // Announce with an argument becomes Announce(...) with the argument's JSON between the
    // brackets. An argument without an action is dropped.
    if (argument && !call.empty()) {
        call += fmt::format("({})", ToJson(*argument).Dump());
    }
    Codec<Action>::Read(value.Action, call, context);
}

Routine EnhancedAnimationSequences::RunAnimation(std::function<void()> endCallback) {
    // The loop stays inside the list across its waits, so the list must not change until the run
    // ends.
    for (const SequenceEvent& event : Animations) {
        if (event.StartDelay > 0) {
            co_await Seconds(event.StartDelay);
        }
        event.Action();
        if (event.Duration > 0) {
            co_await Seconds(event.Duration);
        }
    }
    Invoke(endCallback);
}

float EnhancedAnimationSequences::GetAllDelay() {
    // The sum is kept from the first call on, so steps changed later do not count. A delay of 0.5
    // and a duration of 1 add 1.5.
    if (!std::exchange(isPlayTimeInitialized, true)) {
        for (const SequenceEvent& event : Animations) {
            PlayTime += event.StartDelay + event.Duration;
        }
    }
    return PlayTime;
}

void EnhancedAnimationSequences::OnUpdate() {
    if (std::exchange(run, false)) {
        StartRoutine(RunAnimation());
    }
}

void ButtonAniManager::Init() {
    SetPressAniEnd();
    if (default_ani) {
        Set("IDLE_ANI", true);
    }
    if (button_diplay) {
        Set("BUTTON_DISPLAY", true);
    }
    if (const GameManager* root = GameManager::Instance(); root && button_pop) {
        Set(root->m_specialPopchk ? "IDLE_ANI" : "BUTTON_POP", true);
    }
}

void ButtonAniManager::SetPressAni() {
    Set("BUTTON_PRESS", true);
}

void ButtonAniManager::SetPressAniEnd() {
    Set("BUTTON_PRESS", false);
}

void ButtonAniManager::ButtonDisplayEnd() {
    Set("BUTTON_DISPLAY", false);
}

void ButtonAniManager::EndButtonPop() {
    Set("BUTTON_POP", false);
    // Init reads both booleans, so they change first; otherwise it would set the pop flag again.
    button_pop = false;
    default_ani = true;
    Init();
}

void ButtonAniManager::Set(std::string_view flag, bool on) {
    SetFlag(Owner()->GetComponent<Animator>(), flag, on);
}

} // namespace plum
