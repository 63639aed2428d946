#pragma once

#include "engine/scene/binding.h"

#include <functional>
#include <string>
#include <vector>

namespace plum {

struct CustomEventArg {
    bool arg_bool = false;
    int arg_int = 0;
    float arg_float = 0;
    std::string arg_string;

    FIELDS(CustomEventArg, arg_bool, arg_int, arg_float, arg_string);
};

/// One step of a sequence. In data, `Action` may be left out; with an `Argument` beside it, it names a
/// handler that takes a `CustomEventArg`:
///
///     {"StartDelay": 0.5, "Action": "Announce", "Argument": {"arg_int": 2}, "Duration": 1}
struct SequenceEvent {
    float StartDelay = 0;
    plum::Action Action;
    float Duration = 0;
};

template <>
struct Codec<SequenceEvent> {
    static void Read(SequenceEvent& value, const Json& json, ReadContext& context);
};

/// Calls handlers one after another, with waits before and after each.
class EnhancedAnimationSequences : public Component {
public:
    const std::string& SequenceKey() const { return m_SequenceKey; }

    Routine RunAnimation(std::function<void()> endCallback = {});
    /// The seconds that a run takes, worked out once.
    float GetAllDelay();

    std::vector<SequenceEvent> Animations;
    /// Setting it starts a run in the next update.
    bool run = false;

private:
    void OnUpdate() override;

    std::string m_SequenceKey;
    bool isPlayTimeInitialized = false;
    float PlayTime = 0;

    FIELDS(EnhancedAnimationSequences, Animations, m_SequenceKey, run);
};

/// Sets the flags of the animator on a button: it idles, shows itself, pops for attention, and is pressed.
class ButtonAniManager : public Component {
public:
    void Init();
    void SetPressAni();
    void SetPressAniEnd();
    void ButtonDisplayEnd();
    /// After one pop it only idles.
    void EndButtonPop();

    bool default_ani = false;
    bool button_diplay = false;
    bool button_pop = false;

    FIELDS(ButtonAniManager, default_ani, button_diplay, button_pop);
    HANDLERS(SetPressAni, SetPressAniEnd, ButtonDisplayEnd, EndButtonPop);

private:
    void OnShow() override { Init(); }

    void Set(std::string_view flag, bool on);
};

} // namespace plum
