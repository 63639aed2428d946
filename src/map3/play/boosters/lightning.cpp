/*
 * Draws a jagged band between two scene objects and redraws it in each update. Follow reads the
 * end points, Flicker picks new offsets for the kinks, and DrawLine joins both into a mesh. When
 * an end is lost, Remove starts the fade, which destroys the object.
 */
#include "map3/play/boosters/lightning.h"

#include "engine/base/random.h"
#include "engine/effects/animator.h"
#include "engine/graphics/mesh_renderer.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/input/content_assistant.h"

namespace plum {

REGISTER_COMPONENT(Lightning);

namespace {

/// How far a kink may lie off the straight line, as a share of the line's length.
constexpr float kLightningKinkShare = 0.1f;

} // namespace

Lightning* Lightning::CreateLightning(SceneObject* start, SceneObject* end, int bend, Color color) {
    auto* lightning = ContentAssistant::GetItem<Lightning>("Lightning", BoardManager::Main()->slotGroup);
    if (lightning) {
        lightning->Owner()->position.z -= 1;
        lightning->start = start;
        lightning->end = end;
        lightning->bend = bend;
        lightning->color = color;
        // Reads the end points at once, so that Points has real places before the first update.
        // The result is null if no object could be had.
        lightning->Follow();
    }
    return lightning;
}

void Lightning::OnStart() {
    line = Owner()->GetComponent<MeshRenderer>();
    // Color and bend are read once here, so later changes to those fields have no effect.
    line->color = color;
    bendPoint.assign(bend, Vec2(0));
}

void Lightning::OnUpdate() {
    // During the fade the ends are no longer read, so the line stays where it was last seen, still
    // flickering.
    if (!isFading && !Follow()) {
        Remove();
    }
    // At a frequency of 20 the kinks jump after more than 0.05 s. The start value of lastTime lies
    // far enough back for the first update to flicker.
    if (GameClock().Time() > lastTime + 1 / frequency) {
        Flicker();
    }
    DrawLine();
}

bool Lightning::Follow() {
    if (!start || !start->IsActive() || !end || !end->IsActive()) {
        return false;
    }

    from = start->WorldPosition();
    to = end->WorldPosition();
    return true;
}

void Lightning::Flicker() {
    lastTime = GameClock().Time();
    // For ends 300 apart, each kink moves by up to 30 along either axis.
    const float reach = kLightningKinkShare * glm::distance(from, to);
    for (Vec2& offset : bendPoint) {
        offset.x = LooksRandom().Range(-reach, reach);
        offset.y = LooksRandom().Range(-reach, reach);
    }
}

std::vector<Vec2> Lightning::Points() const {
    std::vector<Vec2> points{from};
    for (size_t kink = 0; kink < bendPoint.size(); ++kink) {
        // Spreads the kinks evenly: two of them sit at 1/3 and 2/3 of the way, which makes four
        // points with the ends.
        const float share = static_cast<float>(kink + 1) / static_cast<float>(bendPoint.size() + 1);
        points.push_back(Lerp(from, to, share) + bendPoint[kink]);
    }
    points.push_back(to);
    return points;
}

void Lightning::DrawLine() {
    std::vector<Vec2> points = Points();
    for (Vec2& point : points) {
        point = Owner()->WorldToLocal(point);
    }
    line->Clear();
    line->AddBand(points, width, width);
}

void Lightning::Remove() {
    // OnUpdate and outside callers may both ask for removal, but just one fade may run.
    if (!isFading) {
        isFading = true;
        StartRoutine(FadeOut());
    }
}

Routine Lightning::FadeOut() {
    Animator* animator = Owner()->GetComponent<Animator>();
    // Awaited twice: first for the clip that is already playing, then for the fade itself.
    const Wait untilClipEnds = Until([animator] { return !animator->IsPlaying(); });

    co_await untilClipEnds;
    animator->Play("LightningFadeOut");
    co_await untilClipEnds;
    Owner()->Destroy();
}

} // namespace plum
