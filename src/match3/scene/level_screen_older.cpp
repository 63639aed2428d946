#include "match3/scene/level_screen_older.h"

#include "engine/graphics/graphic.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/items/item.h"
#include "match3/pieces/tiles/panel_kinds.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

/// What is drawn with a higher order than this lies above the screen's cover.
constexpr int kCoverOrder = 1000;

bool BoardWaits() {
    return MatchManager::Instance()->m_StepType == StepType::Wait;
}

} // namespace

void OlderLevelButtons::ButtonClick(std::string name) {
    for (int slot = 0; slot < kBoosterCount; ++slot) {
        if (name == fmt::format("C_Item{}", slot + 1)) {
            SelectCashItemObject = Owner()->Find(name);
            ToggleBooster(static_cast<CashItem>(slot));
        }
    }

    if (name == "Pause") {
        OnClickPause();
    } else if (name == "Button_Start" && BoardWaits()) {
        MatchManager::Instance()->StartGame();
    } else if (name == "Button_End" && BoardWaits()) {
        MissionManager::Instance()->m_FailType = FailType::Limit_Move;
        MatchManager::Instance()->SetMatchState(MatchState::GameFail);
    }
}

void OlderLevelButtons::OnClickPause() {
    OpenPopup(PopupType::PopupPause);
}

void OlderLevelButtons::OnClickHarmer() {
    LogError("OnClickHarmer");
    LogError("{}", SelectCashItem == CashItem::Hammer ? "if" : "else");
    ToggleBooster(CashItem::Hammer);
}

void OlderLevelButtons::OnClickBomb() {
    ToggleBooster(CashItem::Bomb);
}

void OlderLevelButtons::OnClickThunder() {
    ToggleBooster(CashItem::Lightning);
}

void OlderLevelButtons::ToggleBooster(CashItem item) {
    CashItemSelect(item == SelectCashItem ? CashItem::None : item);
}

void OlderLevelButtons::CashItemSelect(CashItem item) {
    if (!BoardWaits() || item == SelectCashItem) {
        return;
    }

    MatchManager* match = MatchManager::Instance();
    if (item == CashItem::None) {
        SelectCashItem = item;
        match->SetTouchState(TouchState::Switching);
        RaiseSelectedButton(false);
        return;
    }
    if (IsBoardBooster(item) && BoostersInLevel(item) <= 0) {
        OpenBoosterShop(item);
        return;
    }

    SelectCashItem = item;
    if (IsBoardBooster(item) && match->m_StageIndex >= List_CashItemUnLock[SlotOf(item)]) {
        MarkBoosterTried(item);
        match->SetTouchState(TouchState::CashItemUse);
        RaiseSelectedButton(true);
    }
}

void OlderLevelButtons::RaiseSelectedButton(bool raised) {
    if (!SelectCashItemObject) {
        return;
    }
    for (Graphic* graphic : SelectCashItemObject->GetComponentsInChildren<Graphic>()) {
        if ((graphic->order > kCoverOrder) != raised) {
            graphic->order += raised ? kCoverOrder + 1 : -kCoverOrder - 1;
        }
    }
}

void OlderLevelButtons::CashItemUse(Board* cell) {
    if (CanStrike(SelectCashItem, cell)) {
        StartRoutine(C0_CashItemUse(cell, SelectCashItem));
        SpendBooster(SelectCashItem);
        CashItemSelect(CashItem::None);
    }
}

Routine OlderLevelButtons::C0_CashItemUse(Board* cell, CashItem item) {
    co_await UseBooster(cell, item, this);
    ++CashUseCnt[SlotOf(item)];
}

void OlderLevelButtons::setCheatClearClick() {
    const GameManager* root = GameManager::Instance();
    if (!root->isCheatModeOn || root->GetGameState() != GAMESTATE::ThreeMatch || !BoardWaits()) {
        return;
    }

    auto& rings = Board::Lists().m_ListRingPanel;
    while (!rings.empty()) {
        Panel* ring = rings.back();
        rings.pop_back();
        ring->m_Board->PanelDestroy(ring);
    }

    Cells plain;
    std::ranges::copy_if(MatchManager::Instance()->m_ListBoard, std::back_inserter(plain),
                         [](const Board* cell) { return cell->Holds(ItemType::Normal); });
    if (plain.size() >= 2) {
        AbilityManager::Instance()->Ability_RainbowRainbow({plain[0], plain[1]}, plain[0], {});
    }
}

} // namespace plum
