#include "boards/decoration.h"

#include "engine/base/per_game.h"
#include "engine/base/random.h"

namespace plum {

namespace {

struct Decoration {
    bool shown = true;
    Vec2 pieceShake{0};
};

} // namespace

bool ShowsDecoration() {
    return PerGame<Decoration>().shown;
}

void SetShowsDecoration(bool on) {
    PerGame<Decoration>().shown = on;
}

Vec2 PieceShake() {
    return PerGame<Decoration>().pieceShake;
}

void SetPieceShake(Vec2 offset) {
    PerGame<Decoration>().pieceShake = offset;
}

Vec2 RandomJolt(float least, float most) {
    const auto draw = [=] {
        return LooksRandom().Range(least, most) * (LooksRandom().Chance(0.5f) ? 1.0f : -1.0f);
    };
    return {draw(), draw()};
}

} // namespace plum
