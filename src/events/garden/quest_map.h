#pragma once

#include "events/garden/map_popup.h"

#include <vector>

namespace plum {

class Label;
class PackUser;
class ParticleSystem;

/// The garden quest's map, a pond. With each won level the contestants hop one lily pad towards the treasure,
/// and a few fall in. Every won or lost quest ends here, even if its last hop was never shown.
class PopupGardenQuestMap : public GardenMapPopup {
private:
    void OnCreate() override;
    void Arrange() override;
    Routine Play() override;

    /// For a new quest: the contestants appear one by one.
    void Gather();
    Routine PlayChange();
    /// Copies of two or three contestants, who stay behind on that marker.
    std::vector<Ref<PackUser>> CreateUserLose(int marker);
    void HopTo(int marker);
    void FallIn(PackUser* avatar, int order, float delay);
    void JumpUpAndDown();
    void PassChallenge();
    void LoseChallenge();

    /// Where that contestant stands on that marker.
    Vec2 PlaceOf(int index, int marker) const;
    void CountContestants(int from, int to, float seconds);
    void ShowContestants(int count);

    /// The start, and the marker reached after each won level.
    std::vector<Ref<SceneObject>> postQuests;
    /// For each marker, the place where the losers fall into the water.
    std::vector<Vec2> openWater;
    /// Where the contestants stand on a marker; the player's place comes first.
    std::vector<Vec2> crowd;
    Ref<PackUser> playerAvatar;
    Ref<PackUser> rivalSample;
    Ref<ParticleSystem> splashSample;
    Ref<Label> levelPass;
    Ref<Label> playerPass;
    Ref<SceneObject> celebration;
    float jumpHeight = 0;
    float cheerHeight = 0;

    FIELDS_EXTENDING(PopupGardenQuestMap, GardenMapPopup, postQuests, crowd, playerAvatar, rivalSample,
                     splashSample, levelPass, playerPass, celebration, jumpHeight, cheerHeight, openWater);

    /// The visible contestants, the player first.
    std::vector<Ref<PackUser>> players;
};

} // namespace plum
