/*
 * Loads the points of each score type into an array, and shows won scores as numbers that rise.
 * The static entry takes a number from the effect pool, places it and books its return, then lets
 * the component on the copy set text and colours and start the rise.
 */
#include "map3/play/effects/score.h"

#include "boards/decoration.h"
#include "engine/base/lists.h"
#include "engine/data/resources.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab_pool.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/effects/spawn_tables.h"
#include "map3/play/loop/game_main.h"

namespace plum {

namespace {

constexpr float kScoreSeconds = 1.2f;
constexpr size_t kScoreDigits = 6;
constexpr int kLargeScore = 2000;
constexpr float kLargeScoreScale = 1.4f;

} // namespace

REGISTER_COMPONENT(ScoreEffect);

ScoreManager::ScoreManager() {
    for (const auto& [type, unit] : resources::Load<std::map<ScoreType, int>>("data/map3/score_units")) {
        // Skips keys outside the array, such as `None` at -1. Types that the data leaves out keep
        // 0.
        if (HasIndex(scoreArray, static_cast<int>(type))) {
            scoreArray[static_cast<int>(type)] = unit;
        }
    }
}

int ScoreManager::GetScoreUnit(ScoreType scoreType) const {
    const int index = static_cast<int>(scoreType);
    return HasIndex(scoreArray, index) ? scoreArray[index] : 0;
}

void ScoreEffect::SetScoreEffect(int score, Vec3 position, int colorId) {
    if (!ShowsDecoration()) {
        return;
    }

    const Camera* camera = GameMain::Main().GameEffectCamera;
    SceneObject* number = SpawnStringEffect::GetSpawnEffectObject(SpawnStringEffectType::ScoreEffect,
                                                                  camera ? camera->Owner() : nullptr);
    if (!number) {
        return;
    }

    number->SetWorldPosition(position);
    number->SetScale(score >= kLargeScore ? kLargeScoreScale : 1);
    MapPools::GameEffect().RestoreAfter(number, kScoreSeconds);
    number->GetComponent<ScoreEffect>()->StartScoreEffect(score, colorId);
}

void ScoreEffect::StartScoreEffect(int score, int colorId) {
    const std::string text = std::to_string(score);
    // Keeps the last six digits, so 1234567 shows 234567. The `min` stops the start from wrapping
    // below zero for shorter numbers.
    digits->SetText(text.substr(text.size() - std::min(text.size(), kScoreDigits)));

    const Ink& ink = inks[HasIndex(inks, colorId) ? colorId : 0];
    digits->color = ink.fill;
    digits->outline = ink.outline;

    // A reused copy must not be moved by two tweens at once.
    KillTweens(Owner());
    TweenLocalMoveY(Owner(), Owner()->position.y + TweenPosYValue, kScoreSeconds).SetEase(Ease::OutBack);
}

} // namespace plum
