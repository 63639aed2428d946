/*
 * Keeps the button of a booster in step with the player's stock and carries a use from press to
 * booking. ForceStart finds the button's parts and has to run before the methods that touch them.
 * A subclass then checks with CheckEnableBooster, announces the use through UseBooster and ends it
 * with CompleteUseBooster or CancelBooster. The flag isPlayingBoosterItem on the game UI is raised
 * by UseBooster and lowered by either ending.
 */
#include "map3/play/boosters/booster.h"

#include "core/events.h"
#include "core/ledger.h"
#include "core/records/player_data.h"
#include "core/tables/booster_table.h"
#include "core/text/localization.h"
#include "engine/base/text.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "map3/play/effects/ui_manager.h"
#include "map3/play/goals/milk_road.h"
#include "map3/play/hud/booster_guide_view.h"
#include "map3/play/hud/booster_info_table.h"
#include "map3/play/hud/match3_game_ui.h"
#include "map3/play/loop/game_main.h"
#include "shop/shops/purchase_booster_popup.h"
#include "ui/popup/popup_system.h"
#include "ui/popup/popup_utility.h"

namespace plum {

namespace {

/// Of a booster's picture on its button.
constexpr float kBoosterPictureScale = 0.6f;

} // namespace

bool Booster::IsLevelReady() {
    // Every condition has to hold at once. The method is static, so it asks GameMain::Main() and
    // not the inherited game member.
    const GameMain& game = GameMain::Main();
    return game.isPlaying && game.CanIWait() && !game.isGameResult && game.currentTurn != VSTurn::CPU &&
           !game.Road().isConnectedCandlewyn;
}

void Booster::Caching() {
    button = Owner()->GetComponentInChildren<Button>();
    itemImage = Owner()->Find("Item")->GetComponent<Image>();
    buttonNumberObj = Owner()->Find("Button_number");
    textBoosterCount = buttonNumberObj->GetComponentInChildren<Label>();
    buttonBuy = Owner()->Find("Button_buy");
    cost = Owner()->Find("Cost");
    selectEffect = Owner()->Find("Eff_Item_use");
    lockCover = Owner()->Find("Lock");
}

// Caching comes first, because the lines below use what it finds. The guide has to be set by then,
// since it is used without a check. The cancel event calls the virtual CancelBooster, so a
// subclass's own version runs.
void Booster::ForceStart() {
    Caching();
    cost->SetActive(false);
    buttonBuy->SetActive(false);

    guideView->RegistBoosterButton(this);
    guideView->Owner()->SetActive(false);
    UIManager::Instance().eventCancelBooster.Add(this, [this] { CancelBooster(); });
}

void Booster::OnUpdate() {
    // A lesson that has armed the booster needs it to stay so.
    if (GameInput().WasKeyPressed(Key::Back) && !game->isTutorial) {
        CancelBooster();
    }
}

void Booster::SetBoosterType(BoosterType type) {
    boosterType = type;
    if (type == BoosterType::Hammer) {
        GlobalEvents().RegisterEvent(GlobalEventId::HammerChange, this,
                                     [this](const EventArg&) { UpdateTextBoosterCount(); });
    }
}

// An empty picture leaves the present one and its scale alone.
void Booster::SetImage(Sprite picture) {
    if (picture) {
        itemImage->sprite = picture;
        itemImage->SetNativeSize();
        itemImage->Owner()->SetScale(kBoosterPictureScale);
    }
}

// Needs the parts that Caching finds, so it belongs after ForceStart.
void Booster::SetLocked() {
    locked = true;
    button->Owner()->GetComponent<Image>()->grey = true;
    itemImage->grey = true;
    lockCover->SetActive(true);
    buttonBuy->SetActive(false);
    buttonNumberObj->SetActive(false);
    selectEffect->SetActive(false);
}

int Booster::Stock() const {
    return PlayerData::Current().match3Data.GetIngameBoosterCount(boosterType);
}

void Booster::UpdateTextBoosterCount() {
    // SetLocked has hidden the badge and the buy button, and going on would show one of them
    // again.
    if (locked) {
        return;
    }

    const int stock = Stock();
    buttonBuy->SetActive(stock <= 0);
    buttonNumberObj->SetActive(stock > 0);
    textBoosterCount->SetNumber(stock);
}

// The order decides what the player sees. A locked booster explains itself even while the board is
// busy, and a busy board keeps the purchase popup from opening. A lesson skips the check of the
// level, but neither the lock nor the stock.
bool Booster::CheckEnableBooster(bool isTutorial) {
    if (locked) {
        const int level = BoosterUtility::GetIngameUnlockLevel(boosterType);
        PopupUtility::OpenPopupLiteMessage(
            ReplaceAll(Localize("booster_lock"), "xxx", std::to_string(level)));
        return false;
    }
    if (!isTutorial && !IsLevelReady()) {
        return false;
    }
    if (Stock() <= 0) {
        OfferPurchase();
        return false;
    }
    return true;
}

void Booster::OfferPurchase() {
    const BoosterInfoTable::BoosterInfo* offer = BoosterInfoTable::Instance().Find(boosterType);
    if (!offer) {
        return;
    }

    auto* popup =
        PopupSystem::GetOpenBuilder().SetType(PopupType::PopupPurchaseBooster).Open<PopupPurchaseBooster>();
    if (popup) {
        popup->SetData(boosterType, Localize(offer->title), Localize(offer->guide), offer->gems,
                       offer->amount, itemImage->sprite);
        // The amount is copied into the callback, which runs after this method has returned and
        // its local offer is gone.
        popup->AcceptEvent = WhileAlive(this, [this, amount = offer->amount](PopupValue) {
            Match3GameUI::Instance()->ThrowPurchasedBoosterItemEffect(boosterType, amount);
        });
    }
}

void Booster::UseBooster(bool /*isTutorial*/) {
    guideView->textGuide->SetKey(textGuide);
    Match3GameUI::Instance()->isPlayingBoosterItem = true;
}

void Booster::ShowSelected(bool selected) {
    selectEffect->SetActive(selected);
    guideView->Owner()->SetActive(selected);
    if (selected) {
        guideView->TurnOnOnlyOneBoosterUI(uiIndex);
    }
}

// The stock is booked before the count is refreshed, so that the badge shows what is left.
// EventCounter comes last, when the flags and counts of this use are set.
void Booster::CompleteUseBooster() {
    game->IsGettingItem = true;
    game->IsUseBooster = true;
    // The player's record counts only these three.
    if (boosterType <= BoosterType::Lighting) {
        UseUpBooster(boosterType);
        ++game->UsedBoosterCount[static_cast<int>(boosterType)];
    }

    Match3GameUI::Instance()->isPlayingBoosterItem = false;
    UpdateTextBoosterCount();
    game->EventCounter();
}

// Takes nothing from the stock. The refresh goes through the game UI and not just this button.
void Booster::CancelBooster() {
    Match3GameUI& hud = *Match3GameUI::Instance();
    hud.isPlayingBoosterItem = false;
    hud.UpdateTextBoosterCount();
}

} // namespace plum
