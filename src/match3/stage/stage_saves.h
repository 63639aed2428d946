#pragma once

// What the level scene saves in the encrypted preferences, separately from the player's save file.

#include "engine/data/fields.h"

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace plum {

struct WorldData;

/// The statistics of one stage.
struct SSD {
    int BestScore = 0;
    int BestStartCnt = 0;
    /// Decides how much relief the stage gets.
    int FailCount = 0;
    int TotalPlayCnt = 0;
    int TotalClearCnt = 0;
    int TotalFailCnt = 0;

    /// Resets everything but the three totals.
    void Init() { BestScore = BestStartCnt = FailCount = 0; }

    FIELDS(SSD, BestScore, BestStartCnt, FailCount, TotalPlayCnt, TotalClearCnt, TotalFailCnt);
};

/// Stages above 10000 are mission stages, which have no statistics.
constexpr bool HasStatistics(int stage) {
    return stage <= 10000;
}

/// The level scene's copy of its saved values. Code that changes a value must also store its key.
struct GameData {
    static constexpr std::string_view sd_key = "SSD_";

    /// Empty statistics when none are stored.
    static SSD SSD_GetData(int stage);
    static std::optional<SSD> SSD_Load(int stage);
    static void SSD_Save(int stage, const SSD& record);

    // Each raises its counter, stores it and returns it.
    static int SSD_TotalPlayCnt_Plus(int stage);
    static int SSD_TotalClearCnt_Plus(int stage);
    static int SSD_TotalFailCnt_Plus(int stage);

    int GetBestStarCount(int stage);
    /// Never lowers it.
    void SetBestStarCount(int stage, int starCount);

    /// With a `world`, the best star counts come from the statistics of its stages instead of one stored
    /// text.
    void LoadData_PlayerPrefs(const WorldData* world = nullptr);
    /// This replaces the statistics of every stage that `BestStartData` covers.
    void SaveData_PlayerPrefs();

    std::map<int, int> BestStars;
    /// One digit for each stage, from stage 1 on.
    std::string BestStartData;
    /// The in-level boosters, indexed by `CashItem`: a copy of the counts in the player's record.
    std::vector<int> MyItemCnt;

    int MyGold = 0;
    int MyStar = 0;
    /// The chapter of the dormant world map, and the stage inside it.
    int CurrentPart = 0;
    int CurrentStage = 0;
    int NowMissionLevel = 0;
    int AdsFreeDisplayCnt = 0;
    int FreeRewardnowindex = 0;
    int RatePopupStage = 0;
    int AcvStageIndex = 0;
    int AcvStarIndex = 0;
    int AcvComboIndex = 0;
    int AcvScoreIndex = 0;
    int MyBestScore = 0;
    int Notification = 0;
    int HotTimeDay = 0;

    bool GamePlayFirst = false;
    bool LoginChk = false;
    bool AdsFreeChk = false;
    bool RateRecodeChk = false;
    bool sharechk = false;
    bool Bg_Snd = false;
    bool Effect_Snd = false;
    bool isUsedFacebookCoupon = false;

    // Stored under keys that count from 1: "Packageitem1buychk", "HotTimeHour1", "ItemTutorial1".
    std::array<bool, 8> Packageitembuychk{};
    std::array<bool, 3> HotTimeHour{};
    std::array<bool, 3> ItemTutorial{};
};

} // namespace plum
