#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "shop/shops/bundle_pack.h"
#include "shop/store/selling.h"
#include "ui/effects/collect_particles.h"
#include "ui/popup/popup_base.h"

namespace plum {

namespace {

constexpr float kSecondsBetweenClinks = 0.15f;

} // namespace

/// The map engine's small gem shop. It stays open after a purchase, and counts its own counter up.
class PopupGetMoreGems : public StandardPopup {
public:
    void Show() override {
        gemCountText->SetNumber(PlayerData::Current().gemCount);
        StandardPopup::Show();
    }

private:
    void OnStart() override {
        for (BundlePack* pack : Owner()->GetComponentsInChildren<BundlePack>()) {
            pack->Fill();
            pack->BuyEvent = [this](BundlePack& pressed) { PurchaseProduct(pressed); };
        }
    }

    void PurchaseProduct(BundlePack& pack) {
        const auto announce = [] {
            AudioManager::Play_SFX(AudioClipId::DailyBonus);
            TellCounter(RewardType::CurrencyGem);
        };
        Sell({.productId = pack.productId,
              .position = "popup_get_more_gems",
              .goods = pack.contents,
              .grant = announce,
              .celebrate = WhileAlive(this, [this, &pack] { StreamGemsFrom(pack); }),
              .playsSound = false});
    }

    void StreamGemsFrom(const BundlePack& pack) {
        collectParticles->Owner()->SetWorldPosition(pack.Picture().Owner()->WorldPosition());
        collectParticles->targetTransform = gemImage;
        collectParticles->FaceTarget();
        collectParticles->Play();

        const int total = PlayerData::Current().gemCount;
        TweenInt(gemCountText, total - pack.contents.at(0).amount, total, collectParticles->GetDuration(),
                 [this](int shown) { gemCountText->SetNumber(shown); })
            .SetDelay(collectParticles->GetParticleMoveDuration())
            .OnStart([this] { StartRoutine(PlayAddGemSFXCoroutine()); });
    }

    Routine PlayAddGemSFXCoroutine() {
        while (IsTweening(gemCountText)) {
            AudioManager::Play_SFX(AudioClipId::AddCoin);
            co_await Seconds(kSecondsBetweenClinks);
        }
    }

    Ref<Label> gemCountText;
    Ref<SceneObject> gemImage;
    Ref<CollectParticles> collectParticles;

    FIELDS_EXTENDING(PopupGetMoreGems, StandardPopup, gemCountText, gemImage, collectParticles);
};

REGISTER_COMPONENT(PopupGetMoreGems);

} // namespace plum
