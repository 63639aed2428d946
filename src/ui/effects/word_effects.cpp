/*
 * Animates letters that a LetterRow has already built, so the rows must be loaded before anything
 * here plays. The two text effects start their own tweens, and one of them records rest heights
 * first so that it can be replayed. The two controllers only work out timings and hand each letter
 * to the shared Arrive, which moves, grows and brightens it. Staggering comes from giving each
 * letter its own tween delay, not from a timer.
 */
#include "ui/effects/word_effects.h"

#include "engine/graphics/canvas_group.h"
#include "engine/input/input.h"
#include "ui/effects/letter_row.h"

namespace plum {

REGISTER_COMPONENT(TextEffectVictory);
REGISTER_COMPONENT(TextEffectLevelComplete);
REGISTER_COMPONENT(LevelCompleteEffectController);
REGISTER_COMPONENT(WellDoneEffectController);

namespace {

constexpr float kFanDegrees = 5;
constexpr float kSecondRowDelay = 0.2f;
constexpr float kPopSeconds = 0.45f;
constexpr float kFirstRowPop = 1.25f;
constexpr float kSecondRowPop = 1.35f;

CanvasGroup* FaceOf(const SceneObject* letter) {
    return letter->GetComponent<CanvasGroup>();
}

// The layer belongs to the letter and the order to each graphic below it, so all the graphics of
// the row end up with one order.
void PutOnLayer(const LetterRow* row, const std::string& layerName, int order) {
    for (SceneObject* letter : row->Letters()) {
        letter->ownLayer = LayerNamed(layerName);
        for (Graphic* graphic : letter->GetComponentsInChildren<Graphic>()) {
            graphic->order = order;
        }
    }
}

} // namespace

void TextEffectVictory::Play() {
    const auto& letters = characters->Letters();
    // Subtracting a float keeps an empty row from wrapping around the unsigned size. Four letters
    // give 1.5, and so angles of -7.5, -2.5, 2.5 and 7.5 degrees.
    const float middle = (letters.size() - 1.0f) / 2;

    for (size_t index = 0; index < letters.size(); ++index) {
        SceneObject* letter = letters[index];
        const float delay = animInterval * index;
        const Vec2 lift = Rotated({0, liftMagnitude}, kFanDegrees * (index - middle));

        KillTweens(letter);
        // The start scale applies at once, so a letter stays invisible while it waits for its
        // delay.
        TweenScale(letter, 1, scaleDuration).From(Vec2(0)).SetDelay(delay).SetEase(scaleUpCurve);
        TweenLocalMove(letter, Vec2(letter->position) + lift, liftDuration)
            .SetDelay(delay)
            .SetEase(liftCurve);
    }
}

void TextEffectVictory::SetSortingLayer(const std::string& layerName, int order) {
    PutOnLayer(characters, layerName, order);
}

// Must run while the letters are at rest. Animate moves them relative to these stored heights and
// not to their current ones, so a replay in mid-flight does not drift.
void TextEffectLevelComplete::Initialized() {
    const auto record = [](const LetterRow* letters) {
        Row row;
        for (SceneObject* letter : letters->Letters()) {
            row.push_back({letter->position.y, letter, FaceOf(letter)});
        }
        return row;
    };

    levelCharacterProps = record(levelCharacters);
    completeCharacterProps = record(completeCharacters);
    initialized = true;
}

void TextEffectLevelComplete::Play() {
    if (!initialized) {
        Initialized();
    }
    Animate(levelCharacterProps, 0, kFirstRowPop, true);
    Animate(completeCharacterProps, kSecondRowDelay, kSecondRowPop, false);
}

// Each letter goes through drop, pop and fade on one timeline that is shifted by its delay. With
// the default fields, the third letter of the second row starts at 0.2 + 2 * 0.05 = 0.3 seconds,
// pops from 1.3, and fades from 2.3 to 2.8.
void TextEffectLevelComplete::Animate(const Row& row, float delay, float popScale, bool liftsAway) const {
    for (const auto& [restY, letter, face] : row) {
        KillTweens(letter);
        // The alpha tweens run on the face and not on the letter, so they have to be stopped
        // separately.
        KillTweens(face);
        // Height and alpha are set now, not when the delay ends, so that waiting letters are
        // already raised and hidden.
        letter->position.y = restY + dropHeight;
        face->alpha = 0;

        TweenLocalMoveY(letter, restY, dropDuration).SetDelay(delay).SetEase(dropCurve);
        TweenAlpha(face, 1, dropDuration).SetDelay(delay);
        TweenScale(letter, popScale, kPopSeconds).SetDelay(delay + scaleDelay).SetEase(scaleUpCurve);
        // This is a second alpha tween on the same face. It must start after the fade-in has
        // ended, so liftDelay has to stay above dropDuration; the defaults are 2 and 0.5.
        TweenAlpha(face, 0, liftDuration).SetDelay(delay + liftDelay);
        if (liftsAway) {
            TweenLocalMoveY(letter, restY + dropHeight, liftDuration)
                .SetDelay(delay + liftDelay)
                .SetEase(liftCurve);
        }
        delay += interval;
    }
}

void TextEffectLevelComplete::SetSortingLayer(const std::string& layerName, int order) {
    PutOnLayer(levelCharacters, layerName, order);
    PutOnLayer(completeCharacters, layerName, order);
    for (const SceneObject* letter : completeCharacters->Letters()) {
        FaceOf(letter)->alpha = 0;
    }
}

void PreviewedWord::OnUpdate() {
    if (GameInput().WasKeyPressed(Key::Space)) {
        Play();
    }
}

// Takes the letter's world position at the time of the call as the place to arrive at, so it must
// be read before the letter is moved to its start. Brightening has its own delay and may lag
// behind the movement.
void PreviewedWord::Arrive(SceneObject* letter, const Arrival& arrival) const {
    constexpr float kGrowSeconds = 0.25f;
    constexpr float kBrightenSeconds = 0.8f;

    const Vec3 place = letter->WorldPosition();
    KillTweens(letter);
    letter->SetWorldPosition(place + Vec3(0, arrival.from, 0));

    TweenScale(letter, 1, kGrowSeconds).From(Vec2(0)).SetDelay(arrival.delay).SetEase(scaleUpCurve);
    TweenMoveY(letter, place.y, arrival.seconds).SetDelay(arrival.delay).SetEase(dropCurve);
    for (Graphic* graphic : letter->GetComponentsInChildren<Graphic>()) {
        TweenBrightness(graphic, 1, kBrightenSeconds)
            .From(0.0f)
            .SetDelay(arrival.brightenDelay)
            .SetEase(birghtCurve);
    }
}

void LevelCompleteEffectController::Play() {
    // The delay is a copy that grows by 0.075 for each letter. The second row starts at 0.3,
    // together with the fifth letter of the first row, since 4 * 0.075 = 0.3.
    const auto drop = [this](const LetterRow* row, float delay) {
        for (SceneObject* letter : row->Letters()) {
            Arrive(letter, {.from = 1.5f, .seconds = 0.65f, .delay = delay, .brightenDelay = delay});
            delay += 0.075f;
        }
    };

    drop(levelCharacters, 0);
    drop(completeCharacters, 0.3f);
}

void WellDoneEffectController::Play() {
    const auto& letters = characters->Letters();
    // Signed, because the distance from the middle below is negative for the left half.
    const int count = static_cast<int>(letters.size());

    for (int index = 0; index < count; ++index) {
        // Five letters give lags of 0.2, 0.1, 0, 0.1 and 0.2. An outermost one then starts 3.08
        // below its place, moves after 0.04 seconds and brightens after 0.16. The division drops
        // the remainder, so with four letters the third one leads.
        const float lag = 0.1f * std::abs(index - count / 2);
        Arrive(letters[index],
               {.from = -3 - 0.4f * lag, .seconds = 1, .delay = 0.2f * lag, .brightenDelay = 0.8f * lag});
    }
}

} // namespace plum
