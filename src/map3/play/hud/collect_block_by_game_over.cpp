/*
 * Fills in one goal's line: its picture, and then either a check mark or the counts.
 */
#include "map3/play/hud/collect_block_by_game_over.h"

#include "engine/graphics/image.h"
#include "engine/graphics/label.h"

#include <fmt/format.h>

namespace plum {

REGISTER_COMPONENT(CollectBlockByGameOver);

namespace {

constexpr float kMetGoalPictureScale = 1.3f;
constexpr float kMissedGoalPictureScale = 1.6f;

} // namespace

void CollectBlockByGameOver::SetData(CollectBlockType, int remainCount, int targetCount, Sprite sprite) {
    // UpdateTargetCount only turns the mark on, so one left by an earlier call is cleared here.
    if (ObjCheck) {
        ObjCheck->SetActive(false);
    }
    ImageTarget->sprite = sprite;
    ImageTarget->SetNativeSize();
    UpdateTargetCount(remainCount, targetCount);
}

void CollectBlockByGameOver::UpdateTargetCount(int remainCount, int targetCount) {
    if (!TextTargetCount) {
        return;
    }

    // Without a check mark object a goal can't be shown as met, so the counts stay visible even
    // for a target of 0.
    const bool isMet = targetCount <= 0 && ObjCheck;
    TextTargetCount->Owner()->SetActive(!isMet);
    ImageTarget->Owner()->SetScale(isMet ? kMetGoalPictureScale : kMissedGoalPictureScale);
    if (isMet) {
        ObjCheck->SetActive(true);
    } else {
        // Counts of 3 and 10 read "3 /10" with the 3 in red. A negative target is printed as 0.
        TextTargetCount->SetText(
            fmt::format("<color=#ff0000ff>{0} </color>/{1}", remainCount, std::max(targetCount, 0)));
    }
}

void CollectBlockByGameOver::SetDataForTreasure(int remainCount, int /*targetCount*/) {
    TextTreasureHeader->SetText(fmt::format("{0}  more", remainCount));
}

} // namespace plum
