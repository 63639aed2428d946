#include "map3/play/flights/thrown_bonus_coin.h"

#include "core/sound/audio.h"
#include "map3/play/flights/throw_collect_item.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/results/end_bonus.h"

namespace plum {

REGISTER_COMPONENT(ThrownBonusCoin);

namespace {

constexpr float kBonusCoinSeconds = 1;
/// The curve bends towards a point this far along the way, and this high above the higher end.
constexpr float kBonusCoinBendShare = 0.75f;
constexpr float kBonusCoinBendHeight = 150;
constexpr float kBonusCoinEndScale = 0.6f;
constexpr float kBonusCoinMiddleScale = 1.25f;

} // namespace

void ThrownBonusCoin::Play(Vec3 startPos, Vec3 endPos) {
    StartRoutine(Fly(startPos, endPos));
}

Routine ThrownBonusCoin::Fly(Vec3 startPos, Vec3 endPos) {
    const Vec3 control(Lerp(startPos.x, endPos.x, kBonusCoinBendShare),
                       std::max(startPos.y, endPos.y) + kBonusCoinBendHeight, startPos.z);

    // Starting one frame early makes the first frame show the coin at its start.
    for (float elapsed = -GameClock().DeltaTime(); elapsed < kBonusCoinSeconds;) {
        elapsed += GameClock().DeltaTime();
        const float progress = std::min(elapsed / kBonusCoinSeconds, 1.0f);
        Owner()->position = QuadraticBezier(startPos, control, endPos, progress);
        Owner()->SetScale(Lerp(kBonusCoinEndScale, kBonusCoinMiddleScale, FlightArc(progress)));
        co_await NextFrame();
    }

    GameMain::Main().Bonus().AddBonusCoin(EndBonus::kCoinsPerMove);
    AudioManager::Play_SFX(AudioClipId::AddCoin);
    Owner()->SetActive(false);
}

} // namespace plum
