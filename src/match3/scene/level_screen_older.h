#pragma once

#include "core/tables/progression.h"
#include "match3/engine/root/game_manager.h"
#include "match3/scene/booster_stock.h"

#include <array>
#include <string>

namespace plum {

/// The base of `UI_ThreeMatch`: the buttons that the level screen had in the older shell.
///
/// The live scene must not bind them. They arm a touch that the head-up display, which has selected nothing,
/// would then answer.
class OlderLevelButtons : public UI_Base {
public:
    /// By the name of the pressed object.
    void ButtonClick(std::string name);
    void OnClickPause();
    void OnClickHarmer();
    void OnClickBomb();
    void OnClickThunder();
    void CashItemSelect(CashItem item);
    void CashItemUse(Board* cell);

    /// The developer's button: clears the board with two colour bombs.
    void setCheatClearClick();

    CashItem SelectCashItem = CashItem::None;
    Ref<SceneObject> SelectCashItemObject;
    std::array<int, kBoosterCount> CashUseCnt{};
    std::array<int, kBoosterCount> List_CashItemUnLock = Progression::Instance().boosters;

    HANDLERS(ButtonClick, OnClickPause, OnClickHarmer, OnClickBomb, OnClickThunder, setCheatClearClick);

private:
    virtual Routine UseBooster(Board* cell, CashItem item, Ref<Component> host) = 0;

    void ToggleBooster(CashItem item);
    void RaiseSelectedButton(bool raised);
    Routine C0_CashItemUse(Board* cell, CashItem item);
};

} // namespace plum
