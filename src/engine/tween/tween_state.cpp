#include "engine/tween/tween_state.h"

#include "engine/game.h"

#include <algorithm>

namespace plum {
namespace {

/// Durations are floats: 0.1f is slightly more than six frames, and must not take a seventh.
constexpr double kTimeTolerance = 1e-5;

void Run(const Tween::Callback& callback) {
    if (callback) {
        Guarded("tween callback", callback);
    }
}

void VisitWithParts(TweenState& tween, const std::function<void(TweenState&)>& visit) {
    visit(tween);
    for (size_t index = 0; index < tween.parts.size(); ++index) {
        VisitWithParts(*tween.parts[index].tween, visit);
    }
}

} // namespace

void TweenState::PlayTo(double time) {
    if (!IsActive() || time + kTimeTolerance < delay) {
        return;
    }
    if (!begun) {
        Begin();
    }

    const double played = std::max(time - delay, 0.0);
    const bool ends = loops != kForever && played + kTimeTolerance >= duration * loops;
    const int passNow = ends ? loops - 1 : duration > 0 ? static_cast<int>(played / duration) : 0;

    // A sequence plays each pass to its end, so that no callback in it is skipped.
    while (!parts.empty() && pass < passNow && !IsDropped()) {
        ShowPass(duration);
        ++pass;
        if (loopKind == Loop::Restart) {
            RewindParts(0);
        }
    }

    pass = passNow;
    ShowPass(ends ? duration : played - pass * duration);
    if (IsActive()) {
        Run(onUpdate);
    }
    if (ends && IsActive()) {
        finished = true;
        Run(onComplete);
    }
}

void TweenState::SettleDuration() {
    if (!std::exchange(speedBased, false)) {
        return;
    }

    const TweenValue4 start = read ? read() : from;
    const float way = wayLength ? wayLength() : glm::length(relative ? to : to - start);
    duration = duration > 0 ? way / duration : 0;
}

void TweenState::Kill() {
    killed = true;
    for (const Part& part : parts) {
        part.tween->Kill();
    }
}

void TweenState::Begin() {
    begun = true;
    SettleDuration();
    if (read) {
        from = read();
    }
    if (relative) {
        to += from;
    }

    std::ranges::stable_sort(parts, {}, &Part::time);
    Run(onStart);
}

void TweenState::ShowPass(double timeInPass) {
    if (IsDropped()) {
        return;
    }

    const double linear = duration > 0 ? timeInPass / duration : 1;
    const float progress = ease.Evaluate(static_cast<float>(RunsBackwards(pass) ? 1 - linear : linear));
    if (write) {
        write(progress == 1 ? to : Lerp(from, to, progress));
    } else if (RunsBackwards(pass)) {
        RewindParts(progress * duration);
    } else {
        for (size_t index = 0; index < parts.size() && !IsDropped(); ++index) {
            parts[index].tween->PlayTo(progress * duration - parts[index].time);
        }
    }
}

void TweenState::RewindTo(double time) {
    if (!begun || IsDropped() || time > Length() + kTimeTolerance) {
        return;
    }

    finished = false;
    const double played = std::clamp(time - delay, 0.0, Length() - delay);
    pass = duration > 0 ? std::min(static_cast<int>(played / duration), std::max(loops, 1) - 1) : 0;
    const double timeInPass = played - pass * duration;
    if (write) {
        ShowPass(timeInPass);
    } else {
        RewindParts(RunsBackwards(pass) ? duration - timeInPass : timeInPass);
    }
}

void TweenState::RewindParts(double time) {
    // Latest first, so that if several parts animate one value, the earliest writes last.
    for (auto part = parts.rbegin(); part != parts.rend(); ++part) {
        part->tween->RewindTo(time - part->time);
    }
}

TweenRunner& TweenRunner::Current() {
    return *Game::Current().tweens;
}

std::shared_ptr<TweenState> TweenRunner::Add(const Object* target, float seconds) {
    const auto tween = std::make_shared<TweenState>();
    tween->target = target;
    tween->duration = std::max(seconds, 0.0f);
    return tweens.emplace_back(tween);
}

void TweenRunner::Advance(const Clock& clock) {
    constexpr double kStep = 1.0 / kTicksPerSecond;
    for (size_t index = 0, count = tweens.size(); index < count; ++index) {
        TweenState& tween = *tweens[index];
        if (tween.isPart || tween.paused || std::ranges::any_of(tween.queuedBehind, &Tween::IsActive)) {
            continue;
        }

        tween.elapsed += kStep * clock.timeScale;
        try {
            tween.PlayTo(tween.elapsed);
        } catch (const std::exception& error) {
            LogException("tween", error);
            tween.Kill();
        }
    }

    // Destroying a callback's captures may start tweens, so ended tweens are freed after the list is updated.
    for (std::shared_ptr<TweenState>& tween : tweens) {
        if (tween->isPart || !tween->IsActive()) {
            ended.push_back(std::move(tween));
        }
    }
    if (!ended.empty()) {
        std::erase(tweens, nullptr);
        ended.clear();
    }
}

void TweenRunner::ForEach(const std::function<void(TweenState&)>& visit) const {
    for (size_t index = 0, count = tweens.size(); index < count; ++index) {
        if (!tweens[index]->isPart) {
            VisitWithParts(*tweens[index], visit);
        }
    }
}

void TweenRunner::Clear() {
    ended.swap(tweens);
    ended.clear();
}

} // namespace plum
