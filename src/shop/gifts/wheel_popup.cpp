#include "core/events.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/tables/prices.h"
#include "core/text/date_time.h"
#include "engine/base/random.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "engine/ui/button.h"
#include "shop/gifts/gift_rules.h"
#include "shop/gifts/gift_table.h"
#include "shop/rewards/reward_popup.h"
#include "shop/rewards/reward_view.h"
#include "shop/store/selling.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/countdown.h"

#include <cmath>

namespace plum {

namespace {

constexpr int kFullTurn = 360;
constexpr int kSectorDegrees = kFullTurn / GiftTable::kSectors;
constexpr int kTurns = 12;
constexpr float kSpinSeconds = 9;
constexpr float kLeadInSeconds = 0.2f;
constexpr float kDegreesToSnap = 0.5f;
constexpr Reward kTicket{RewardType::freeSpinTicket, 1};

/// Easing of the wheel, from time (0 to 1) to distance (0 to 1): a quick start and a long slowdown.
float SpinProgress(float time, float friction) {
    constexpr float kLeadIn = kLeadInSeconds / kSpinSeconds;
    if (time < kLeadIn) {
        return kLeadIn * std::pow(time / kLeadIn, friction);
    }
    return 1 - (1 - kLeadIn) * std::pow(1 - (time - kLeadIn) / (1 - kLeadIn), friction);
}

void StampSpinTime() {
    PlayerData::Current().lastSpinTime = DateTimeUtility::GetNow().ToString();
}

} // namespace

/// The lucky wheel. A spin costs a ticket. Its prize is paid in the same save, and shown when the wheel has
/// stopped: the reward screen then takes this popup's place. It raises `PreAnimateHideEvent`.
class PopupSpin : public StandardPopup {
public:
    bool CanClose() const override { return !prize && StandardPopup::CanClose(); }

    void Show() override {
        UpdateSpinAvailable();
        StandardPopup::Show();
    }

    void Close(bool forceDestroying) override {
        if (const std::optional<Reward> unseen = std::exchange(prize, std::nullopt)) {
            Invoke(CounterAction(*unseen));
        }
        Invoke(PreAnimateHideEvent);
        StandardPopup::Close(forceDestroying);
    }

    /// A late reward that was collected above it may have brought tickets.
    void Reactive() override { UpdateSpinAvailable(); }

private:
    void OnStart() override {
        gemCostText->SetNumber(Prices::Instance().gemPrices.spinGemCost);

        float clockwise = kSectorDegrees / 2.0f;
        for (const Reward& reward : GiftTable::Instance().wheel) {
            SceneObject* sector = Clone(sectorSample.Get());
            sector->rotation = -clockwise;
            sector->GetComponentInChildren<RewardView>()->Show(reward);
            clockwise += kSectorDegrees;
        }
    }

    /// Tickets that were just won are not counted before the wheel has stopped.
    int ShownTickets() const {
        const bool winsTickets = prize && prize->type == RewardType::freeSpinTicket;
        return PlayerData::Current().spinCount - (winsTickets ? prize->amount : 0);
    }

    void UpdateSpinAvailable() {
        const bool available = SpinUtility::Available() && ShownTickets() > 0;
        spinBtn->SetInteractable(available && !prize);
        spinBtn->Owner()->SetActive(available);
        cooldownPopup->Owner()->SetActive(!available);
        cooldownPopup->interactable = !prize;
        cooldownPopup->grey = prize.has_value();
        spinAdsButton->SetActive(SpinUtility::GetRemainingFreeSpinAdsDuration() <= 0);
        totalSpinTicket->SetNumber(ShownTickets());

        if (available) {
            countdown->Stop();
        } else {
            // `SpinUtility::Available` then grants the new day's ticket.
            countdown->Start(SecondsUntilLocalMidnight, [this] { UpdateSpinAvailable(); });
        }
    }

    void ButtonSpinGem() {
        if (!Trade({.price = Gems(Prices::Instance().gemPrices.spinGemCost), .goods = {kTicket}})) {
            OpenPopup(PopupType::PopupGemStore);
            return;
        }

        UpdateSpinAvailable();
    }

    void ButtonSpinAds() {
        const auto grant = [self = Ref(this)] {
            SpinUtility::StartFreeSpinAdsPause();
            Trade({.goods = {kTicket}});
            if (self) {
                self->UpdateSpinAvailable();
            }
        };
        OfferForAd({.placement = "more_spin", .grant = grant});
    }

    void StartSpin() {
        const int stop = RulesRandom().Range(0, kFullTurn);
        prize = GiftTable::Instance().wheel[stop / kSectorDegrees];

        const auto spendTicket = [] {
            int& tickets = PlayerData::Current().spinCount;
            tickets = std::max(tickets - 1, 0);
            StampSpinTime();
            GlobalEventObserver::InvokeSpinChangeEvent(1);
        };
        Trade({.goods = {*prize}, .grant = spendTicket});

        UpdateSpinAvailable();
        StartRoutine(Turn(static_cast<float>(stop)));
    }

    Routine Turn(float stop) {
        AudioManager::Play_SFX(AudioClipId::SpinEffect);
        const float start = std::fmod(spinCircle->rotation, kFullTurn);
        const float total = std::fmod(stop - start + kFullTurn, kFullTurn) + kTurns * kFullTurn;
        const double startTime = GameClock().Time();

        for (float turned = 0; prize && total - turned >= kDegreesToSnap;) {
            co_await NextFrame();
            const auto time = static_cast<float>((GameClock().Time() - startTime) / kSpinSeconds);
            turned = total * SpinProgress(std::min(time, 1.0f), _Friction);
            TurnTo(start + turned);
        }

        if (prize) {
            spinCircle->rotation = stop;
            ShowPrize();
        }
    }

    /// Each peg that passes flicks the pointer.
    void TurnTo(float degrees) {
        if (std::floor(degrees / kSectorDegrees) != std::floor(spinCircle->rotation / kSectorDegrees)) {
            KillTweens(pointer);
            TweenRotate(pointer, 0, 0.3f).From(-24).SetEase(Ease::OutBack);
        }
        spinCircle->rotation = degrees;
    }

    void ShowPrize() {
        const Reward won = *std::exchange(prize, std::nullopt);
        StampSpinTime();
        AudioManager::Instance().StopEffect();
        if (won.type == RewardType::CurrencyCoin || won.type == RewardType::CurrencyGem) {
            AudioManager::Play_SFX(AudioClipId::Purchased);
        }
        ShowRewards({won}, {.replacing = this, .counters = CounterUpdate::CountByAmount});
    }

    Ref<SceneObject> spinCircle;
    Ref<SceneObject> sectorSample;
    Ref<SceneObject> pointer;
    Ref<Label> totalSpinTicket;
    Ref<Button> spinBtn;
    /// Shown while no ticket is held.
    Ref<CanvasGroup> cooldownPopup;
    Ref<Countdown> countdown;
    Ref<SceneObject> spinAdsButton;
    Ref<Label> gemCostText;
    float _Friction = 3;

    FIELDS_EXTENDING(PopupSpin, StandardPopup, spinCircle, sectorSample, pointer, totalSpinTicket, spinBtn,
                     cooldownPopup, countdown, spinAdsButton, gemCostText, _Friction);
    HANDLERS_EXTENDING(StandardPopup, StartSpin, ButtonSpinGem, ButtonSpinAds);

    /// Set while the wheel turns, and paid already. All buttons are disabled during that time.
    std::optional<Reward> prize;
};

REGISTER_COMPONENT(PopupSpin);

} // namespace plum
