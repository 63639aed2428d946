// The head-up display's boosters: a press selects one, and the next touch on the board uses it.

#include "core/analytics/analytics.h"
#include "core/records/player_data.h"
#include "core/text/localization.h"
#include "engine/base/lists.h"
#include "engine/effects/animator.h"
#include "engine/graphics/sprite_renderer.h"
#include "match3/engine/match_manager.h"
#include "match3/scene/booster_button.h"
#include "match3/scene/hud.h"
#include "match3/scene/level_screen.h"
#include "match3/scene/page_tutorial.h"
#include "ui/popup/popup_utility.h"

namespace plum {

namespace {

constexpr float kDimSeconds = 0.35f;

/// Null while no tutorial runs.
const TutorialInfo* RunningPage() {
    const PageTutorialManager* tutorial = PageTutorialManager::Instance();
    return tutorial ? tutorial->CurrentInfo() : nullptr;
}

void LogBoosterChoice(CashItem item) {
    const PlayerMatch3Data& player = PlayerData::Current().match3Data;
    AppEventTracker::LogEventLevelStatus(
        player.level, Analytics::LevelType::_action, Analytics::LevelStatus::NONE,
        Analytics::LevelButton::_use_booster, static_cast<int>(item), player.turnPlay,
        MatchManager::Instance()->m_CSD->LimitMove(), GameManager::Instance()->startTime);
}

} // namespace

void UIGamePlay::InitBoosters() {
    const int stage = Level().match->m_StageIndex;
    for (int slot = 0; slot < kBoosterCount; ++slot) {
        const bool tried = Level().root->m_GameData.ItemTutorial[slot];
        boosterButtons[slot]->SetLocked(stage < List_CashItemUnLock[slot]);
        boosterButtons[slot]->ShowUnlockEffect(stage == List_CashItemUnLock[slot] && !tried);
        CashItemUpdate(static_cast<CashItem>(slot));
    }
    freeHammer->SetActive(!boosterButtons[SlotOf(CashItem::Hammer)]->IsLocked());
    CashUseCnt.fill(0);
}

void UIGamePlay::PutBoostersAway() {
    // One booster can win the level while the next is being aimed.
    if (onBoosterUsed) {
        OnBoosterDeselected();
    }
    boosterBar->Play("out");
}

void UIGamePlay::CashItemUpdate(CashItem item) {
    const int owned = PlayerData::Current().match3Data.GetIngameBoosterCount(static_cast<BoosterType>(item));
    boosterButtons.at(SlotOf(item))->ShowCount(owned, BoostersInLevel(item) > 0);
}

void UIGamePlay::OnClickBooster(CashItem item) {
    if (!IsPlaying()) {
        return;
    }
    if (const TutorialInfo* page = RunningPage()) {
        if (page->m_Stage != List_CashItemUnLock.at(SlotOf(item)) || page->m_Page != 1) {
            return;
        }
        TheTutorial().Tutorial_End();
    }
    CashItemSelect(item == SelectCashItem ? CashItem::None : item);
}

void UIGamePlay::OnClickLockedBooster(int index) {
    if (IsPlaying()) {
        PopupUtility::OpenPopupLiteMessage(Localize("hud_booster_locked", List_CashItemUnLock.at(index)));
    }
}

void UIGamePlay::CashItemSelect(CashItem item) {
    if (Level().match->m_StepType != StepType::Wait || item == SelectCashItem) {
        return;
    }

    if (item == CashItem::None) {
        OnBoosterDeselected();
    } else if (!IsBoardBooster(item) || boosterButtons[SlotOf(item)]->IsLocked()) {
        return;
    } else if (BoostersInLevel(item) <= 0) {
        OpenBoosterShop(item);
    } else {
        OnBoosterSelected(item);
    }
}

void UIGamePlay::OnBoosterSelected(CashItem item) {
    SelectCashItem = item;
    Level().root->useItem = static_cast<int>(item);
    Dim(true);
    LogBoosterChoice(item);
    MarkBoosterTried(item);
    boosterButtons[SlotOf(item)]->ShowUnlockEffect(false);
    Level().match->SetTouchState(TouchState::CashItemUse);
}

void UIGamePlay::OnBoosterDeselected() {
    SelectCashItem = CashItem::None;
    Dim(false);
    Level().match->SetTouchState(TouchState::Switching);
}

void UIGamePlay::Dim(bool aiming) {
    onBoosterUsed = aiming;
    KillTweens(blackMask);
    TweenColor(blackMask, aiming ? kBlack : kClear, kDimSeconds);
    for (size_t slot = 0; slot < boosterButtons.size(); ++slot) {
        boosterButtons[slot]->ShowSelected(slot == SlotOf(SelectCashItem));
    }
}

void UIGamePlay::CashItemUse(Board* cell) {
    const CashItem item = SelectCashItem;
    if (!CanStrike(item, cell)) {
        return;
    }

    const TutorialInfo* page = RunningPage();
    if (page && Contains(List_CashItemUnLock, page->m_Stage)) {
        TheTutorial().Tutorial_End();
    }

    StartRoutine(C0_CashItemUse(cell, item));
    SpendBooster(item);
    CashItemUpdate(item);
    OnBoosterDeselected();
}

Routine UIGamePlay::C0_CashItemUse(Board* cell, CashItem item) {
    co_await UI_ThreeMatch::Instance()->UseBooster(cell, item, this);
    ++CashUseCnt[SlotOf(item)];
}

} // namespace plum
