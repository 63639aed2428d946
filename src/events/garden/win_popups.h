#pragma once

#include "shop/rewards/reward_popup.h"

#include <string>
#include <vector>

namespace plum {

class PackUser;
struct User;

/// What each rank of the garden race wins.
struct GardenRacePrizes {
    static constexpr auto kResource = "data/events/garden_race";

    struct Prize {
        std::string textKey;
        Rewards rewards;

        FIELDS(Prize, textKey, rewards);
    };

    /// From the first rank down.
    std::vector<Prize> ranks;

    FIELDS(GardenRacePrizes, ranks);
};

/// A prize screen that pays what it shows.
class GardenWinPopup : public PopupReward {
protected:
    /// Credits the rewards and shows them. `endEvent` runs before the save, so the prize and the end of the
    /// event are saved together.
    void Award(const Rewards& rewards, const std::function<void()>& endEvent = {});

    Ref<Label> des;

    FIELDS_EXTENDING(GardenWinPopup, PopupReward, des);
};

/// Once it has faded in, it lists the winners of a won quest, pays the player's share and ends the quest.
class PopupGardenQuestWin : public GardenWinPopup {
public:
    void Show() override;

private:
    void InitWinner();

    Ref<PackUser> playerRow;
    Ref<PackUser> rowTemplate;

    FIELDS_EXTENDING(PopupGardenQuestWin, GardenWinPopup, playerRow, rowTemplate);
};

class PopupGardenRaceWin : public GardenWinPopup {
public:
    /// Pays the prize of that rank, if it has one.
    void InitInf(const User& user, int rank);

private:
    Ref<PackUser> winner;
    /// The medals, from the first rank down.
    std::vector<Ref<SceneObject>> ranks;

    FIELDS_EXTENDING(PopupGardenRaceWin, GardenWinPopup, winner, ranks);
};

} // namespace plum
