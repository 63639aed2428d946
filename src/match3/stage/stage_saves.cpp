/*
 * Moves the level scene's values between `GameData` and the encrypted preferences. One list of
 * keys serves both directions, with a reader or a writer as its visitor, so both use the same
 * names. The statistics of a stage are kept outside that list, as one record under a key of its
 * own. Best star counts are also held in a map in memory, filled on demand or from a text of
 * digits. Load before saving, because a save writes whatever the members hold, initial zeros
 * included.
 */
#include "match3/stage/stage_saves.h"

#include "core/records/player_data.h"
#include "core/util/data_manager.h"
#include "engine/base/lists.h"
#include "match3/stage/stage_data.h"

#include <algorithm>

namespace plum {

namespace {

// The number of stages in each part, indexed by `CurrentPart`.
constexpr std::array kPartSizes{50, 50, 100, 100, 50, 50, 100};
constexpr std::string_view kRatePopupKey = "RatePopupStage";
constexpr int kFirstRatePopupStage = 24;

/// Calls `visit(key, value, default)` for every flat value but `RatePopupStage`.
template <class Visit>
void VisitValues(GameData& data, Visit visit) {
    // The keys are the stored format, odd spellings included: after a change the old value is no
    // longer found and the default is loaded. A default must have its member's type, since the
    // visitors choose between int and bool overloads.
    visit("MyGold", data.MyGold, 0);
    visit("MyStar", data.MyStar, 0);
    visit("CurrenPart", data.CurrentPart, 0);
    visit("CurrentStage", data.CurrentStage, 0);
    visit("nowmissionlevel", data.NowMissionLevel, 0);
    visit("GamePalyFirst", data.GamePlayFirst, true);
    visit("Login", data.LoginChk, false);
    visit("addfreechk", data.AdsFreeChk, false);
    visit("Addfreepopupcnt", data.AdsFreeDisplayCnt, 0);
    visit("FreeRewardnowindex", data.FreeRewardnowindex, 0);
    visit("raterecodechk", data.RateRecodeChk, false);
    visit("sharechk", data.sharechk, false);
    visit("AcvStageIndex", data.AcvStageIndex, 0);
    visit("AcvStarIndex", data.AcvStarIndex, 0);
    visit("AcvComboIndex", data.AcvComboIndex, 0);
    visit("AcvScoreIndex", data.AcvScoreIndex, 0);
    visit("GPGSmybestscore", data.MyBestScore, 0);
    visit("isBGM", data.Bg_Snd, true);
    visit("isEffect", data.Effect_Snd, true);
    visit("notification", data.Notification, 1);
    visit("HotTimeDay", data.HotTimeDay, 0);
    visit("isUsedFacebookCoupon", data.isUsedFacebookCoupon, false);

    const auto visitNumbered = [&visit](std::string_view before, auto& flags, std::string_view after) {
        for (size_t index = 0; index < flags.size(); ++index) {
            visit(fmt::format("{}{}{}", before, index + 1, after), flags[index], false);
        }
    };
    visitNumbered("Packageitem", data.Packageitembuychk, "buychk");
    visitNumbered("HotTimeHour", data.HotTimeHour, "");
    visitNumbered("ItemTutorial", data.ItemTutorial, "");
}

struct ReadValue {
    void operator()(std::string_view key, int& value, int fallback) const {
        value = SecurityPlayerPrefs::GetInt(key, fallback);
    }

    void operator()(std::string_view key, bool& value, bool fallback) const {
        value = SecurityPlayerPrefs::GetBool(key, fallback);
    }
};

struct WriteValue {
    void operator()(std::string_view key, int value, int) const { SecurityPlayerPrefs::SetInt(key, value); }

    void operator()(std::string_view key, bool value, bool) const {
        SecurityPlayerPrefs::SetBool(key, value);
    }
};

void WarnOfMissionStage(int stage, std::string_view operation) {
    // This only logs. The caller still goes on to read or write the record.
    if (!HasStatistics(stage)) {
        // In English: "Do not access saved data for a mission level!"
        LogError("{} : 미션스테이지는 세이브데이타에 접근하지 않도록 해주세요!", operation);
    }
}

std::string KeyOf(int stage) {
    return fmt::format("{}{}", GameData::sd_key, stage);
}

int Raise(int stage, int SSD::* counter) {
    // The whole record is loaded and stored again, so that its other fields survive the update.
    SSD record = GameData::SSD_GetData(stage);
    ++(record.*counter);
    GameData::SSD_Save(stage, record);
    return record.*counter;
}

} // namespace

SSD GameData::SSD_GetData(int stage) {
    WarnOfMissionStage(stage, "GetData");
    return SSD_Load(stage).value_or(SSD());
}

std::optional<SSD> GameData::SSD_Load(int stage) {
    WarnOfMissionStage(stage, "Load");
    return DataManager::LoadFromPlayerPrefs<SSD>(KeyOf(stage));
}

void GameData::SSD_Save(int stage, const SSD& record) {
    WarnOfMissionStage(stage, "Save");
    DataManager::SaveToPlayerPrefs(KeyOf(stage), record);
}

int GameData::SSD_TotalPlayCnt_Plus(int stage) {
    return Raise(stage, &SSD::TotalPlayCnt);
}

int GameData::SSD_TotalClearCnt_Plus(int stage) {
    return Raise(stage, &SSD::TotalClearCnt);
}

int GameData::SSD_TotalFailCnt_Plus(int stage) {
    return Raise(stage, &SSD::TotalFailCnt);
}

int GameData::GetBestStarCount(int stage) {
    // The statistics are read once for each stage, so a later `SSD_Save` alone does not change the
    // count returned here.
    if (!BestStars.contains(stage)) {
        BestStars[stage] = SSD_GetData(stage).BestStartCnt;
    }
    return BestStars[stage];
}

void GameData::SetBestStarCount(int stage, int starCount) {
    // An unknown stage starts with the given count, without a look at its stored statistics. With
    // 2 known, a 1 leaves 2 and a 3 raises it to 3. Only the map changes.
    int& best = BestStars.try_emplace(stage, starCount).first->second;
    best = std::max(best, starCount);
}

void GameData::LoadData_PlayerPrefs(const WorldData* world) {
    if (world) {
        BestStartData.clear();
        for (int stage = 1; stage <= std::ssize(world->m_DicMissionType); ++stage) {
            // Each count must be a single digit, or the digits of all later stages would shift.
            BestStartData += std::to_string(SSD_GetData(stage).BestStartCnt);
        }
    } else {
        BestStartData = SecurityPlayerPrefs::GetString("BestStartData", "");
        for (int stage = 1; stage <= std::ssize(BestStartData); ++stage) {
            // Position 0 belongs to stage 1, and subtracting '0' turns the character '3' into the
            // count 3.
            SetBestStarCount(stage, BestStartData[stage - 1] - '0');
        }
    }

    MyItemCnt.clear();
    for (const BoosterType booster : EnumValues<BoosterType>()) {
        MyItemCnt.push_back(PlayerData::Current().match3Data.GetIngameBoosterCount(booster));
    }

    VisitValues(*this, ReadValue());
    // `RateRecodeChk` must already have been read by `VisitValues`. When it is set,
    // `RatePopupStage` keeps its value in memory.
    if (!RateRecodeChk) {
        RatePopupStage = SecurityPlayerPrefs::GetInt(kRatePopupKey, kFirstRatePopupStage);
    }

    // Carries a stage number that exceeds its part into the next parts. Part 0 with stage 120
    // becomes part 1 with 70, then part 2 with 20, which fits into 100. The index check ends the
    // loop after the last part.
    while (HasIndex(kPartSizes, CurrentPart) && CurrentStage > kPartSizes[CurrentPart]) {
        CurrentStage -= kPartSizes[CurrentPart++];
    }
}

void GameData::SaveData_PlayerPrefs() {
    for (int stage = 1; stage <= std::ssize(BestStartData); ++stage) {
        const int stars = BestStartData[stage - 1] - '0';
        SetBestStarCount(stage, stars);
        SSD_Save(stage, {.BestStartCnt = stars});
    }

    VisitValues(*this, WriteValue());
    SecurityPlayerPrefs::SetInt(kRatePopupKey, RatePopupStage);
    // One save after the last key covers the statistics and the flat values together.
    SecurityPlayerPrefs::Save();
}

} // namespace plum
