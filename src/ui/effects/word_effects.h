#pragma once

// Animated words for wins and other celebrations. Each moves the letters of one or two `LetterRow`s.

#include "engine/scene/binding.h"
#include "engine/tween/ease.h"

#include <string>
#include <vector>

namespace plum {

class CanvasGroup;
class LetterRow;

/// The letters grow from nothing and rise on a fan, five degrees apart.
class TextEffectVictory : public Component {
public:
    /// On a second call the letters rise further, from their current position.
    void Play();
    void SetSortingLayer(const std::string& layerName, int order);

private:
    Ref<LetterRow> characters;
    float animInterval = 0.05f;
    float liftDuration = 0.5f;
    float liftMagnitude = 1;
    Curve liftCurve;
    float scaleDuration = 0.5f;
    Curve scaleUpCurve;

    FIELDS(TextEffectVictory, characters, animInterval, liftDuration, liftMagnitude, liftCurve, scaleDuration,
           scaleUpCurve);
};

/// Two rows whose letters drop in, pop and fade; the first row also lifts away.
class TextEffectLevelComplete : public Component {
public:
    void Play();
    /// Stores the letters' rest positions. The first `Play` calls it.
    void Initialized();
    /// Also makes the second row transparent.
    void SetSortingLayer(const std::string& layerName, int order);

private:
    struct CharacterProperty {
        float restY = 0;
        Ref<SceneObject> transform;
        Ref<CanvasGroup> face;
    };

    using Row = std::vector<CharacterProperty>;

    void Animate(const Row& row, float delay, float popScale, bool liftsAway) const;

    Ref<LetterRow> levelCharacters;
    Ref<LetterRow> completeCharacters;
    float interval = 0.05f;
    float dropHeight = 2;
    float dropDuration = 0.5f;
    Curve dropCurve;
    float liftDelay = 2;
    float liftDuration = 0.5f;
    Curve liftCurve;
    float scaleDelay = 1;
    Curve scaleUpCurve;

    FIELDS(TextEffectLevelComplete, levelCharacters, completeCharacters, interval, dropHeight, dropDuration,
           dropCurve, liftDelay, liftDuration, liftCurve, scaleDelay, scaleUpCurve);

    bool initialized = false;
    Row levelCharacterProps;
    Row completeCharacterProps;
};

/// A word that a designer tries out with the space key; its letters grow, travel and brighten.
class PreviewedWord : public Component {
public:
    virtual void Play() = 0;

protected:
    struct Arrival {
        /// The starting height above the letter's rest position, in world units.
        float from = 0;
        float seconds = 0;
        float delay = 0;
        float brightenDelay = 0;
    };

    void Arrive(SceneObject* letter, const Arrival& arrival) const;

    Curve scaleUpCurve;
    Curve birghtCurve;
    Curve dropCurve;

    FIELDS(PreviewedWord, scaleUpCurve, birghtCurve, dropCurve);

private:
    void OnUpdate() override;
};

/// Two rows that drop, one after the other.
class LevelCompleteEffectController : public PreviewedWord {
public:
    void Play() override;

private:
    Ref<LetterRow> levelCharacters;
    Ref<LetterRow> completeCharacters;

    FIELDS_EXTENDING(LevelCompleteEffectController, PreviewedWord, levelCharacters, completeCharacters);
};

/// One row that rises from below, from its middle outwards.
class WellDoneEffectController : public PreviewedWord {
public:
    void Play() override;

private:
    Ref<LetterRow> characters;

    FIELDS_EXTENDING(WellDoneEffectController, PreviewedWord, characters);
};

} // namespace plum
