#pragma once

#include "engine/graphics/sprite.h"
#include "events/garden/map_popup.h"

#include <vector>

namespace plum {

class Image;
class Label;
class PackUser;

/// One racer's lane: a flower stalk on which the bee's height shows the rank.
class UIPackRace : public Component {
public:
    /// Hides the lane below its place, with the bee at the bottom of the stalk. Rank 0 means no rank yet.
    void Init(const User& user, int racerRank, Sprite flowerPicture);
    void PackMove(float delay, float seconds);
    /// Only a racer who has won the race reaches the flower.
    void SetPosBee(bool raceIsOver, float seconds);
    /// Shows the medal, if the rank has one.
    void SetRankFinished();

private:
    Ref<SceneObject> body;
    Ref<PackUser> racer;
    Ref<Image> flower;
    Ref<SceneObject> beeTransform;
    Ref<Label> levelPass;
    /// The medals, from the first rank down.
    std::vector<Ref<SceneObject>> rank;
    float slideDistance = 0;
    /// How far a bee climbs for each rank.
    float step = 0;

    FIELDS(UIPackRace, body, racer, flower, beeTransform, levelPass, rank, slideDistance, step);

    int shownRank = 0;
};

/// The garden race's map: five bees on five stalks. It ends the race when the player has finished or the time
/// is up.
class PopupGardenRaceMap : public GardenMapPopup {
private:
    void OnCreate() override;
    void Arrange() override;
    Routine Play() override;

    Routine PlayStandings();
    void EndRace(int rank);
    void WinRaceReward(int rank);
    void LoseRaceMessage();

    Ref<UIPackRace> playerPack;
    Ref<UIPackRace> packTemplate;
    /// One for each lane.
    std::vector<Sprite> flowers;
    Ref<Label> levelRace;
    Ref<Label> des;

    FIELDS_EXTENDING(PopupGardenRaceMap, GardenMapPopup, playerPack, packTemplate, flowers, levelRace, des);

    std::vector<Ref<UIPackRace>> listPack;
};

} // namespace plum
