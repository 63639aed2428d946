#include "screens/level/out_of_moves_popup.h"

#include "ads/advertisement_manager.h"
#include "core/records/app_temp_data.h"
#include "core/records/player_data.h"
#include "core/tables/prices.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "engine/ui/button.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "screens/level/level_flow.h"
#include "screens/level/level_passage.h"
#include "shop/offers/offer_products.h"
#include "shop/rewards/reward_popup.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/goal_views.h"

namespace plum {

REGISTER_COMPONENT(PopupGameOutOfMoves);

namespace {

/// The product id is misspelled in the store.
constexpr auto kRescuePack = "rescure_pack";

constexpr int kManyMoves = 5;
constexpr int kFewMoves = 3;

Rewards RescueGoods() {
    return GoodsOfProduct(kRescuePack).value_or(Rewards());
}

} // namespace

void PopupGameOutOfMoves::OnCreate() {
    match = MatchManager::Instance();
    mission = MissionManager::Instance();
}

void PopupGameOutOfMoves::Show() {
    // The finger that made the last move may still be tapping.
    canvasGroup->interactable = false;
    PlayStandardOpening([this] { canvasGroup->interactable = true; });
    Ads().HideBannerAd(Owner());
    gemBalance->SetNumber(PlayerData::Current().gemCount);

    // A tap outside must give up, or the board would stay without moves. The map engine uses `DenyEvent`
    // instead.
    if (type == PopupType::PopupOutofMoves) {
        PopupSystem::Instance().SetBackBlockerPressedEventOfCurrentPopup(WhileAlive(this, [this] {
            if (CanClose()) {
                Close_OutOfMove();
            }
        }));
    }
}

// A late reward that was collected above it may have brought gems.
void PopupGameOutOfMoves::Reactive() {
    gemBalance->SetNumber(PlayerData::Current().gemCount);
}

void PopupGameOutOfMoves::OnStart() {
    fiveMovesPrice->SetNumber(Prices::Instance().gemPrices.fiveMoves);
    threeMovesPrice->SetNumber(Prices::Instance().gemPrices.threeMoves);
    ShowRescuePack();
    buttonContinueGemReplacement->Owner()->SetActive(false);

    if (mission && mission->IsTimeBombOver) {
        title->SetKey("flow_bomb_went_off");
    }
}

void PopupGameOutOfMoves::ShowRescuePack() {
    ShowPrice(kRescuePack, textPrice);

    const Rewards goods = RescueGoods();
    for (size_t index = 0; index < std::min(goods.size(), rescueAmounts.size()); ++index) {
        const Reward reward = goods[index];
        rescueAmounts[index]->SetText(IsCurrencyReward(reward.type) ? std::to_string(reward.amount)
                                                                    : RewardAmountText(reward));
    }
}

void PopupGameOutOfMoves::Close(bool forceDestroying) {
    PlayStandardClosing(forceDestroying, [this, forceDestroying] {
        if (invokeDenyEvent && forceDestroying) {
            Deny();
        }
    });
}

void PopupGameOutOfMoves::ContinueWithGem() {
    BuyMoves(kManyMoves, Prices::Instance().gemPrices.fiveMoves);
}

void PopupGameOutOfMoves::ContinueWithGem_Replacement() {
    if (BuyMoves(kFewMoves, Prices::Instance().gemPrices.threeMoves)) {
        Ads().ShowBannerAd("PopupGameOutOfMoves");
    }
}

bool PopupGameOutOfMoves::BuyMoves(int moves, int gems) {
    if (!Trade({.price = Gems(gems)})) {
        OpenPopup(PopupType::PopupCoinStore, CurrentPopupBehaviour::HideTemporary);
        return false;
    }

    Continue(moves);
    return true;
}

void PopupGameOutOfMoves::ContinueWithAds() {
    // The reward may be reported late, when a rescue pack has closed this offer or the next ad is awaited.
    const auto grant = [pay = PayingLate(kFewMoves)] {
        CountThreeMovesAd();
        ++AppTempData::Current().watch_ads_reward_3moves_count;
        pay();
    };
    WatchAd(this, {.placement = "outofmove_+3", .grant = grant});
}

void PopupGameOutOfMoves::PurchaseProduct() {
    // The store may answer late. The player always gets the goods.
    const auto resume = PayingLate(kManyMoves);
    const auto celebrate = [resume] {
        if (PopupReward* screen = ShowRewards(RescueGoods())) {
            screen->playCollectAnimation = false;
            screen->PostAnimateHideEvent = resume;
        } else {
            resume();
        }
    };

    Sell({.productId = kRescuePack,
          .position = "out_of_move_rescure_pack",
          .goods = RescueGoods(),
          .celebrate = celebrate});
}

std::function<void()> PopupGameOutOfMoves::PayingLate(int moves) const {
    return [moves, type = type, match = match, mission = mission, accept = AcceptEvent] {
        auto* offer = dynamic_cast<PopupGameOutOfMoves*>(PopupSystem::Instance().FindPopup(type));
        if (offer && !offer->decided) {
            offer->Continue(moves);
        } else if (match && !match->HasEnded() && !FindComponent<PopupLevelFlow>()->IsAbandoned()) {
            // Even if it is lost: the next offer has yet to open, or the player is asked about giving up.
            mission->AD_MoveAddCnt(moves);
        } else if (!match) {
            // A map level takes its moves from the event, and knows whether it still runs.
            Invoke(accept, moves);
        }
    };
}

void PopupGameOutOfMoves::Continue(int moves) {
    if (std::exchange(decided, true)) {
        return;
    }

    invokeDenyEvent = false;
    Accept(moves);
    if (mission) {
        mission->AD_MoveAddCnt(moves);
    }
    Dismiss();
}

void PopupGameOutOfMoves::Close_OutOfMove() {
    decided = true;
    PlayerData::Current().gardenQuestData.ApplyLoseQuest();

    // The map engine takes the life itself, on `DenyEvent`.
    if (type == PopupType::PopupGameLose) {
        Dismiss();
        return;
    }
    PopupSystem::GetOpenBuilder().SetType(PopupType::PopupGiveup).SetBackBlockerEvent(nullptr).Open();
}

void PopupGameOutOfMoves::InitRemainingGoals(std::span<const int> counts) {
    for (size_t index = 0; index < counts.size(); ++index) {
        if (counts[index] > 0) {
            CollectBlockView* view = index == 0 ? collectViewSample.Get() : Clone(collectViewSample);
            view->Owner()->SetActive(true);
            view->UpdateSize();
        }
    }
}

} // namespace plum
