#pragma once

#include "ui/popup/popup_base.h"

#include <span>
#include <vector>

namespace plum {

class Button;
class CollectBlockView;
class Label;
class MatchManager;
class MissionManager;

/// Offers more moves for gems, for an ad or with the rescue pack. The player can also give up.
///
/// `AcceptEvent` carries the granted moves. `DenyEvent` is raised when it closes without any.
class PopupGameOutOfMoves : public PopupBase {
public:
    void Show() override;
    void Close(bool forceDestroying) override;
    void Reactive() override;

    void ContinueWithGem();
    /// The cheaper offer, whose button is hidden.
    void ContinueWithGem_Replacement();
    void ContinueWithAds();
    void PurchaseProduct();
    /// Gives up.
    void Close_OutOfMove();

    /// Lays out one view for each goal of a map level that has a count left.
    void InitRemainingGoals(std::span<const int> counts);

private:
    void OnCreate() override;
    void OnStart() override;

    void ShowRescuePack();
    bool BuyMoves(int moves, int gems);
    void Continue(int moves);
    /// For a payment that may come after this offer has closed. The moves go to the offer that is open by
    /// then, even at the next try, or else to this level if it still runs.
    std::function<void()> PayingLate(int moves) const;

    Ref<Label> title;
    Ref<CollectBlockView> collectViewSample;
    Ref<Button> buttonContinueGemReplacement;
    Ref<Label> textPrice;
    Ref<Label> gemBalance;
    Ref<Label> fiveMovesPrice;
    Ref<Label> threeMovesPrice;
    /// In the order of the rescue pack's goods.
    std::vector<Ref<Label>> rescueAmounts;

    FIELDS_EXTENDING(PopupGameOutOfMoves, PopupBase, title, collectViewSample, buttonContinueGemReplacement,
                     textPrice, gemBalance, fiveMovesPrice, threeMovesPrice, rescueAmounts);
    HANDLERS_EXTENDING(PopupBase, ContinueWithGem, ContinueWithGem_Replacement, ContinueWithAds,
                       PurchaseProduct, Close_OutOfMove);

    /// Both are empty in a map level.
    Ref<MatchManager> match;
    Ref<MissionManager> mission;
    bool invokeDenyEvent = true;
    /// An offer was taken, or the level given up.
    bool decided = false;
};

} // namespace plum
