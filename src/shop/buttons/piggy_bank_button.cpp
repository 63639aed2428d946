#include "shop/buttons/piggy_bank_button.h"

#include "core/save/model.h"
#include "core/sound/audio.h"
#include "engine/graphics/label.h"
#include "shop/offers/piggy_bank.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/countdown.h"

namespace plum {

REGISTER_COMPONENT(PiggyBankButton);

void PiggyBankButton::OnCreate() {
    ProductDelivered().Add(this, [this](const std::string& productId) {
        if (PiggyBankUtility::LevelOfProduct(productId)) {
            UpdateState();
        }
    });
}

void PiggyBankButton::UpdateState() {
    PiggyBankUtility::Initialize();
    if (!PiggyBankUtility::Available()) {
        SetVisible(false);
        return;
    }

    const PiggyBankData& bank = PlayerData::Current().piggyBankData;
    const IntegerRange range = PiggyBankUtility::GetSmashRange(bank.level);
    valueText->SetText(fmt::format("{}/{}/{}-{}", bank.gemCount, range.min, range.max, bank.level));

    const bool full = PiggyBankUtility::CanSmash();
    fullButton->SetActive(full);
    normalButton->SetActive(!full);
    countdown->Owner()->SetActive(full);
    if (full) {
        countdown->Start(PiggyBankUtility::Get_RemainingTime_To_PeriodExpired, [this] { OnPeriodOver(); });
    } else {
        countdown->Stop();
    }
}

void PiggyBankButton::OnPeriodOver() {
    SetVisible(false);
    if (PlayerData::Current().piggyBankData.enterPeriod) {
        PiggyBankUtility::OnSmashMissed();
    }
}

void PiggyBankButton::SetVisible(bool visible) {
    Owner()->SetActive(visible);
}

void PiggyBankButton::ButtonPressed() {
    AudioManager::Play_SFX(AudioClipId::PopupOpen);
    OpenPopup(PopupType::PopupPiggyBank);
}

void PiggyBankButton::Stash() {
    const int level = PlayerData::Current().piggyBankData.level;
    PiggyBankUtility::OnStash(PiggyBankUtility::GetBonusRange(level).GetRandom());
    UpdateState();
}

void PiggyBankButton::Smash() {
    if (PiggyBankUtility::CanSmash()) {
        PiggyBankUtility::OnSmashSucessful();
        UpdateState();
    }
}

void PiggyBankButton::OnDestroy() {
    Model::Instance().WriteRecord();
}

} // namespace plum
