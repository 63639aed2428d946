/*
 * Derives a canvas's scale and size from the current screen.
 */
#include "older/helpers/ui_utility.h"

#include "engine/game.h"

#include <cmath>

namespace plum::UIUtility {

float GetCanvasScale(Vec2 referenceSize, float match) {
    const Vec2 ratio = Game::Current().ScreenSize() / referenceSize;
    // Width ratio 2 and height ratio 0.5 with match 0.5 give 1.
    return std::pow(ratio.x, 1 - match) * std::pow(ratio.y, match);
}

Vec2 GetCanvasSize(Vec2 referenceSize, float match) {
    return Game::Current().ScreenSize() / GetCanvasScale(referenceSize, match);
}

} // namespace plum::UIUtility
