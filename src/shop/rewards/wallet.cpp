#include "core/records/player_data.h"
#include "ui/widgets/currency_bar.h"

namespace plum {

/// Starts the currency bar beside it at the player's balances (prefab "shop/wallet"). It is for popups that
/// take or give currency while the home screen's own bar is out of sight.
class Wallet : public Component {
    void OnShow() override {
        CurrencyUIView& bar = *Owner()->GetComponent<CurrencyUIView>();
        bar.UpdateCoin(PlayerData::Current().cointCount);
        bar.UpdateGem(PlayerData::Current().gemCount);
    }
};

REGISTER_COMPONENT(Wallet);

} // namespace plum
