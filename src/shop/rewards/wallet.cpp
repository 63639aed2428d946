#include "core/records/player_data.h"
#include "ui/widgets/currency_bar.h"

namespace plum {

/// Fills the currency bar on the same object with the player's balances (prefab "shop/wallet"). For popups
/// that change a balance while the home screen's bar is hidden.
class Wallet : public Component {
    void OnShow() override {
        CurrencyUIView& bar = *Owner()->GetComponent<CurrencyUIView>();
        bar.UpdateCoin(PlayerData::Current().cointCount);
        bar.UpdateGem(PlayerData::Current().gemCount);
    }
};

REGISTER_COMPONENT(Wallet);

} // namespace plum
