// The gallery's page of tweens: every ease as a chart, and one example of every kind.

#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/scene/binding.h"
#include "engine/scene/prefab.h"
#include "engine/tween/tween.h"

namespace plum {
namespace {

// Fills a page with cards: one for each value of Ease, with its curve drawn as a band, and one for
// each entry of kKinds. A chart's dot loops by itself in an endless sequence. The other cards are
// driven by Repeat, which clones the card's actor, hands the clone to the entry's function and
// destroys it after kSeconds plus kRestSeconds. The functions therefore need no cleaning up, but
// their tweens have to end within that time.
constexpr float kSeconds = 1.2f;
constexpr float kRestSeconds = 0.6f;

/// How far an actor travels, in canvas units.
constexpr float kReach = 54;

// The offset is in the actor's own units, while paths need world coordinates. Point includes the
// actor's position, so an offset of zero gives the place of the actor itself.
Vec3 Beside(const SceneObject* actor, Vec2 offset) {
    return Vec3(actor->LocalToWorld().Point(offset), 0);
}

// Unlike Beside, this converts a distance: Vector applies scale and rotation but not the actor's
// position, as a relative move needs.
Vec3 WorldOffset(const SceneObject* actor, Vec2 offset) {
    return Vec3(actor->LocalToWorld().Vector(offset), 0);
}

Image* PictureOf(const SceneObject* actor) {
    return actor->GetComponent<Image>();
}

void Move(SceneObject* actor) {
    TweenLocalMoveX(actor, kReach, kSeconds).From(-kReach);
}

void MoveAtASpeed(SceneObject* actor) {
    // With SetSpeedBased the third argument is a speed, not a time. The way from -54 to 54 is 108
    // units, so at 108 units a second it takes one second.
    TweenLocalMoveX(actor, kReach, 2 * kReach).From(-kReach).SetSpeedBased().SetEase(Ease::Linear);
}

void AddTwoMoves(SceneObject* actor) {
    TweenMoveBy(actor, WorldOffset(actor, {kReach, 0}), kSeconds).SetEase(Ease::Linear);
    // Both moves are relative, so they add up on one actor. This one takes 0.3 seconds a loop;
    // four yoyo loops make two rises and falls in 1.2 seconds, as long as the sideways move.
    TweenMoveBy(actor, WorldOffset(actor, {0, kReach / 3}), kSeconds / 4).SetLoops(4, Loop::Yoyo);
}

void FollowAPath(SceneObject* actor) {
    // The last point is the actor's own position, which closes the path.
    const std::vector points{Beside(actor, {kReach, kReach / 3}), Beside(actor, {0, -kReach / 4}),
                             Beside(actor, {-kReach, kReach / 3}), Beside(actor, {0, 0})};
    TweenPath(actor, points, kSeconds).SetEase(Ease::InOutSine);
}

void HopAlongACurve(SceneObject* actor) {
    // The curve's values scale a relative rise of 27 units: the first hop reaches 27 and the
    // second 0.4 * 27 = 10.8. The curve ends at 0, so the actor lands at the height where it
    // began.
    const Curve twoHops({{0, 0}, {0.3f, 1}, {0.6f, 0}, {0.8f, 0.4f}, {1, 0}});
    TweenLocalMoveY(actor, kReach / 2, kSeconds).SetRelative().SetEase(twoHops);
}

void PlayASequence(SceneObject* actor) {
    // Three parts of 0.4 seconds: move and turn together, rest, then move back. The callback comes
    // after the interval, so the actor turns grey just as it sets off again.
    Sequence(actor)
        .Append(TweenLocalMoveX(actor, kReach, kSeconds / 3))
        .Join(TweenRotate(actor, -90, kSeconds / 3))
        .AppendInterval(kSeconds / 3)
        .AppendCallback([actor] { PictureOf(actor)->grey = true; })
        .Append(TweenLocalMoveX(actor, -kReach, kSeconds / 3));
}

void Queue(SceneObject* actor) {
    // The tweens run one after the other, 0.6 seconds each, where two plain tweens would run at
    // once.
    TweenQueue queue;
    queue.Add(TweenLocalMoveX(actor, -kReach, kSeconds / 2));
    queue.Add(TweenScale(actor, 0.5f, kSeconds / 2));
}

void Count(SceneObject* actor) {
    Label* number = actor->GetComponentInChildren<Label>();
    TweenInt(number, 0, 100, kSeconds, [number](int value) { number->SetNumber(value); });
}

const std::pair<const char*, void (*)(SceneObject*)> kKinds[] = {
    {"move", Move},
    {"speed", MoveAtASpeed},
    {"additive", AddTwoMoves},
    {"path", FollowAPath},
    {"curve", HopAlongACurve},
    {"sequence", PlayASequence},
    {"queue", Queue},
    {"number", Count},
    {"scale", [](SceneObject* actor) { TweenScale(actor, 1, kSeconds).From(0.2f).SetEase(Ease::OutBack); }},
    {"size", [](SceneObject* actor) { TweenSize(actor, actor->size * Vec2(2, 0.6f), kSeconds); }},
    {"rotate", [](SceneObject* actor) { TweenRotate(actor, -360, kSeconds); }},
    {"punch", [](SceneObject* actor) { TweenPunchScale(actor, Vec2(0.4f), kSeconds); }},
    {"shake", [](SceneObject* actor) { TweenShake(actor, Vec2(kReach / 3), kSeconds); }},
    {"colour", [](SceneObject* actor) { TweenColor(PictureOf(actor), {1, 0.2f, 0.2f}, kSeconds); }},
    {"alpha", [](SceneObject* actor) { TweenAlpha(PictureOf(actor), 0, kSeconds); }},
    {"brightness", [](SceneObject* actor) { TweenBrightness(PictureOf(actor), 2, kSeconds); }},
    {"fill", [](SceneObject* actor) { TweenFill(PictureOf(actor), 1, kSeconds).From(0.0f); }},
    {"delay", [](SceneObject* actor) { TweenScale(actor, 0, kSeconds / 2).SetDelay(kSeconds / 2); }},
    {"restart", [](SceneObject* actor) { TweenScale(actor, 0.5f, kSeconds / 3).SetLoops(3); }},
    {"yoyo", [](SceneObject* actor) { TweenScale(actor, 0.5f, kSeconds / 4).SetLoops(4, Loop::Yoyo); }},
};

class TweenSamples : public Component {
    void OnCreate() override {
        // The eases come from the enum itself, so a new one gets its card without a change here.
        for (const Ease ease : EnumValues<Ease>()) {
            Chart(AddCard(easeCard, EnumName(ease)), ease);
        }
        for (const auto& [name, start] : kKinds) {
            StartRoutine(Repeat(AddCard(kindCard, name)->Find("Actor"), start));
        }
    }

    static SceneObject* AddCard(const SceneObject* sample, const std::string& caption) {
        SceneObject* card = Clone(sample);
        card->name = caption;
        card->Find("Caption")->GetComponent<Label>()->SetText(caption);
        return card;
    }

    /// Draws the ease's curve, and lets a dot that is moved by it run along.
    static void Chart(const SceneObject* card, Ease ease) {
        // 60 steps give 61 points, both ends included. For a linear ease, step 30 lies in the
        // middle of the area. An ease that overshoots 1 draws above the area, as nothing is
        // clamped.
        constexpr int kSteps = 60;
        constexpr float kLineWidth = 5;
        SceneObject* chart = card->Find("Chart");
        const Rect area = chart->LocalRect();

        std::vector<Vec2> curve;
        for (int step = 0; step <= kSteps; ++step) {
            const float progress = static_cast<float>(step) / kSteps;
            curve.push_back(area.min + area.Size() * Vec2(progress, ApplyEase(ease, progress)));
        }
        chart->GetComponent<MeshRenderer>()->AddBand(curve, kLineWidth, area.Size().x);

        SceneObject* dot = chart->Find("Dot");
        // Time runs evenly along x and eased along y, over the same 1.2 seconds, so the dot stays
        // on the drawn curve. The interval inside the loop makes it rest before each new run.
        Sequence(dot)
            .Append(TweenLocalMoveX(dot, area.max.x, kSeconds).From(area.min.x).SetEase(Ease::Linear))
            .Join(TweenLocalMoveY(dot, area.max.y, kSeconds).From(area.min.y).SetEase(ease))
            .AppendInterval(kRestSeconds)
            .SetLoops(kForever);
    }

    // Works on clones and leaves the sample untouched, so each round begins from the same size,
    // colour and place whatever the last one did.
    Routine Repeat(Ref<SceneObject> sample, void (*start)(SceneObject*)) {
        // The path is in world coordinates, and the cards are only laid out at the end of the frame.
        co_await EndOfFrame();
        while (true) {
            const Ref<SceneObject> actor = Clone(sample);
            start(actor);
            co_await Seconds(kSeconds + kRestSeconds);
            actor->Destroy();
        }
    }

    Ref<SceneObject> easeCard;
    Ref<SceneObject> kindCard;

    FIELDS(TweenSamples, easeCard, kindCard);
};

} // namespace

REGISTER_COMPONENT(TweenSamples);

} // namespace plum
