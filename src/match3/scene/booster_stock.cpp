#include "match3/scene/booster_stock.h"

#include "core/ledger.h"
#include "core/records/player_data.h"
#include "core/save/secure_prefs.h"
#include "match3/engine/cells/board.h"
#include "match3/engine/root/game_manager.h"
#include "match3/pieces/items/item.h"
#include "match3/scene/hud.h"
#include "match3/scene/text_tables.h"
#include "shop/shops/buy_item_popup.h"
#include "ui/popup/popup_system.h"

#include <algorithm>
#include <stdexcept>

namespace plum {

namespace {

/// The text number of the hammer's name. The names of bomb and lightning follow it.
constexpr int kFirstNameText = 48;
/// The type of the boosters' rows in the price table.
constexpr auto kBoosterPrice = "item";

GameData& Saved() {
    return GameManager::Instance()->m_GameData;
}

void ChangeWorkingCount(CashItem item, int change) {
    int& count = Saved().MyItemCnt.at(SlotOf(item));
    count += change;
    SecurityPlayerPrefs::SetInt(fmt::format("MyItem{}", SlotOf(item)), count);
}

} // namespace

int BoostersInLevel(CashItem item) {
    const std::vector<int>& counts = Saved().MyItemCnt;
    return SlotOf(item) < counts.size() ? counts[SlotOf(item)] : 0;
}

void SpendBooster(CashItem item) {
    ChangeWorkingCount(item, -1);
    UseUpBooster(static_cast<BoosterType>(item));
}

void MarkBoosterTried(CashItem item) {
    Saved().ItemTutorial.at(SlotOf(item)) = true;
    SecurityPlayerPrefs::SetBool(fmt::format("ItemTutorial{}", SlotOf(item) + 1), true);
}

bool CanStrike(CashItem item, const Board* cell) {
    if (item == CashItem::Lightning) {
        return cell->Piece() && cell->Piece()->m_Color != ColorType::None;
    }
    return IsBoardBooster(item);
}

void OpenBoosterShop(CashItem item) {
    if (auto* shop = dynamic_cast<PopupBuyItem*>(OpenPopup(PopupType::PopupBuyItem))) {
        shop->UpdateUsingItemKind(item);
    }
}

std::string LevelBoosterStock::NameOf(CashItem item) const {
    return TableDataManager::GetLocalizeText(kFirstNameText + static_cast<int>(item));
}

int LevelBoosterStock::GemPriceOf(CashItem item) const {
    TableDataManager& tables = TableDataManager::Instance();
    if (tables.m_buyprice.empty()) {
        tables.Load_BuyGold();
    }

    const auto isPrice = [item](const BuyPrice& row) {
        return row.type == kBoosterPrice && row.typeindex == static_cast<int>(item);
    };
    const auto price = std::ranges::find_if(tables.m_buyprice, isPrice);
    if (price == tables.m_buyprice.end()) {
        throw std::runtime_error(fmt::format("Table/8_buyprice has no price for {}", EnumName(item)));
    }
    return price->buyprice;
}

void LevelBoosterStock::AddToLevel(CashItem item, int count) {
    // Until the scene has made its working copy, only the count in the player's save is raised.
    UIGamePlay* hud = UIGamePlay::Instance();
    if (hud && IsBoardBooster(item) && !Saved().MyItemCnt.empty()) {
        ChangeWorkingCount(item, count);
        hud->CashItemUpdate(item);
    }
}

} // namespace plum
