#pragma once

#include "core/collect_block_type.h"
#include "engine/scene/binding.h"

#include <span>
#include <vector>

namespace plum {

class BonusScaleAnimation;
class CollectBlockPlayView;
class Label;
struct MapDataCollectBlock;

/// The goal panel of a map level: its number, the moves left, an icon for each goal, and the counter of bonus
/// coins that takes the icons' place after a win.
class GameProgressInfoView : public Component {
public:
    /// Makes the icons. Those of an earlier call stay.
    void Reset(std::span<const MapDataCollectBlock> collectBlocks, int gid);
    void ShowMoves(int moves);
    /// Does nothing for a kind without an icon.
    void UpdateCollect(CollectBlockType kind, int count);
    void UpdateBonusCoin(int count, bool playBonusEffect);
    void OnFestivalStart();

    /// The kinds that have an icon, in the panel's order.
    std::vector<CollectBlockType> GoalKinds() const;
    /// Null for a kind without an icon.
    CollectBlockPlayView* GetCollectObject(CollectBlockType kind) const;
    /// In the display's world. For a kind without an icon, the middle of the row of icons.
    Vec3 GetCollectObjectPosition(CollectBlockType kind) const;
    Vec3 GetBonusCoinPosition() const;

    Ref<SceneObject> GoalGroupTransform;
    /// The first goal uses it, and the others get copies.
    Ref<CollectBlockPlayView> GoalSample;
    /// The scale of the row for one, two, three and four goals.
    std::vector<float> goalRowScales;
    Ref<Label> TextLevel;
    Ref<Label> TextMoveCount;
    /// Where bought moves fly to.
    Ref<SceneObject> throwingTarget;
    Ref<BonusScaleAnimation> bonusCoin;
    Ref<SceneObject> bonusCoinImage;
    Ref<Label> bonusCoinText;

    FIELDS(GameProgressInfoView, GoalGroupTransform, GoalSample, goalRowScales, TextLevel, TextMoveCount,
           throwingTarget, bonusCoin, bonusCoinImage, bonusCoinText);

private:
    struct GoalIcon {
        CollectBlockType kind = CollectBlockType::Null;
        Ref<CollectBlockPlayView> view;
    };

    void AddGoal(const MapDataCollectBlock& goal, CollectBlockPlayView& view);
    void ShowHit(const CollectBlockPlayView& view);

    /// One for each kind: a second goal of a kind takes the first one's entry.
    std::vector<GoalIcon> goalIcons;
    bool enableCreateCollectEffect = true;
};

/// The point of the effect camera's world that covers a point of the display's world.
Vec3 ToEffectCamera(Vec3 displayPoint);

} // namespace plum
