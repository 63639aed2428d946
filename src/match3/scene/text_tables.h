#pragma once

#include "core/singleton.h"
#include "match3/scene/table_rows.h"

#include <vector>

namespace plum {

/// Reads the level scene's "|" tables, and looks texts up by number.
///
/// A load ends at the first empty line, or at the first faulty one, which is logged. Only the text table is
/// replaced by a second load; the others then hold their rows twice.
class TableDataManager : public pandrel::Singleton<TableDataManager> {
public:
    enum class Language {
        KO,
        EN,
        JA,
        ZH_TW,
        ZH_CN,
        DE,
        FR,
        RU,
        HI,
        PL,
        AR
    };

    /// Outlives the scene.
    static Language& CurrentLanguage();
    /// Selects and stores English, whatever the device's language.
    static void LocalTextSetting(std::string_view deviceLanguage);
    static void Load_LocalizingTable();
    /// Loads the table if nobody has. A number without a row is logged and gives "NULL Data".
    static std::string GetLocalizeText(int nIndex);

    void Load_GateWay();
    void Load_GoldBox();
    void Load_Shop();
    void Load_DailyReward();
    void Load_FoodTruck();
    void Load_MissionGold();
    void Load_BuyGold();
    void Load_Achivement();
    void Load_Cp();
    void Load_FreeCoinReward();
    void Load_PackageItem();
    void Load_FreeBoxReward();
    void Load_ADPresent();

    /// The row for a random number from 0 to `total_prob` - 1. A larger number is logged and gives null.
    const ADPresentData* GetADPresent(int prob_index) const;

    std::vector<GateWay> m_GateWay;
    std::vector<GoldBoxStage> m_GoldBoxStage;
    std::vector<DailyReward> m_DailyReward;
    std::vector<ShopList> m_ShopList;
    std::vector<FoodTruckinfo> m_Foodtruck;
    std::vector<MissionGold> m_missiongold;
    std::vector<BuyPrice> m_buyprice;
    std::vector<GPGSAchivement> m_achivement;
    std::vector<CpInfo> m_cp;
    std::vector<FreeReward> m_FreeRewardlist;
    std::vector<Packageitem> m_packageitem;
    std::vector<FreeBox> m_FreeBoxlist;
    std::vector<ADPresentData> m_ADPresents;
    int total_prob = 0;
};

} // namespace plum
