#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "engine/base/event.h"
#include "engine/base/random.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "shop/offers/piggy_bank.h"
#include "ui/effects/collect_flight.h"
#include "ui/popup/popup_animation.h"
#include "ui/popup/popup_base.h"

#include <cmath>

namespace plum {

namespace {

constexpr int kGems = 5;
constexpr float kFadeSeconds = 0.5f;
constexpr float kFlightSeconds = 0.5f;
constexpr float kSecondsBetweenGems = 0.2f;
constexpr float kSecondsOfAllGaps = kSecondsBetweenGems * (kGems - 1);
constexpr float kSecondsToAdmire = 1;

/// Throws a gem that did not fit upwards, and lets it tumble off the screen. Lengths are canvas pixels.
void BounceOff(SceneObject* gem) {
    constexpr float kSeconds = 2;
    constexpr float kGravity = 3200;

    const float angle = LooksRandom().Range(0.0f, kPi);
    const Vec2 velocity = Vec2(std::cos(angle), std::sin(angle)) * LooksRandom().Range(600.0f, 1050.0f);
    const float spin = LooksRandom().Range(400.0f, 1000.0f);

    TweenValue(gem, 0, kSeconds, kSeconds, [=, start = Vec2(gem->position)](float time) {
        gem->SetLocalPosition(start + velocity * time - Vec2(0, kGravity * time * time / 2));
        gem->rotation = spin * time;
    }).SetEase(Ease::Linear);
}

} // namespace

/// After a won level: puts its gems into the bank and shows them flying in. It closes by itself, and then
/// raises `PostAnimateHideEvent`.
class PopupPiggyBankCollect : public PopupBase {
public:
    void Show() override {
        canClose = false;
        PopupAnimationUtility::AnimateAlpha(contentGroup, Ease::InOutQuad, 0, 1, kFadeSeconds);
        StartRoutine(Collect());
    }

    void Close(bool forceDestroying) override {
        PopupAnimationUtility::AnimateAlpha(contentGroup, Ease::InOutQuad, 1, 0, kFadeSeconds)
            .OnComplete([this, forceDestroying] {
                TerminateInternal(forceDestroying);
                if (forceDestroying) {
                    Invoke(PostAnimateHideEvent);
                }
            });
    }

private:
    void OnStart() override {
        const PiggyBankData& bank = PlayerData::Current().piggyBankData;
        beforeStashGemCount = bank.gemCount;
        bonusCount = PiggyBankUtility::StashWonGems();
        afterStashGemCount = bank.gemCount;

        bonusText->SetNumber(bonusCount);
        gemText->SetNumber(beforeStashGemCount);
    }

    Routine Collect() {
        co_await Seconds(kFadeSeconds);

        StartCounters();
        for (int gem = 0; gem < kGems; ++gem) {
            ThrowGem();
            bonusText->Owner()->Parent()->SetActive(gem < kGems - 1);
            co_await Seconds(kSecondsBetweenGems);
        }

        co_await Seconds(kFlightSeconds + kSecondsOfAllGaps + kSecondsToAdmire);
        canClose = true;
        Dismiss();
    }

    void StartCounters() {
        overflowing = beforeStashGemCount == afterStashGemCount;

        const auto showStash = [this](int count) {
            overflowing |= count > afterStashGemCount;
            gemText->SetNumber(std::min(count, afterStashGemCount));
        };
        TweenInt(this, beforeStashGemCount, beforeStashGemCount + bonusCount, kFlightSeconds, showStash)
            .SetEase(Ease::Linear)
            .SetDelay(kFlightSeconds);

        const auto showBonus = [this](int left) { bonusText->SetNumber(left); };
        TweenInt(this, bonusCount, 0, kSecondsOfAllGaps, showBonus).SetEase(Ease::Linear);
    }

    void ThrowGem() {
        SceneObject* gem = Clone(collectGemTemplate.Get());
        gem->SetWorldPosition(sourceTransform->WorldPosition());
        TweenArc(gem, controlTransform->WorldPosition(), targetTransform->WorldPosition(), kFlightSeconds)
            .OnComplete([this, gem] { OnGemArrived(gem); });
    }

    void OnGemArrived(SceneObject* gem) {
        AudioManager::Play_SFX(AudioClipId::AddCoin);
        CompleteTweens(pigImage);
        TweenPunchScale(pigImage, Vec2(0.07f, -0.07f), kSecondsBetweenGems, 1);

        if (overflowing) {
            BounceOff(gem);
        } else {
            gem->SetActive(false);
            PlayParticles(targetTransform);
        }
    }

    /// All but the night behind it.
    Ref<CanvasGroup> contentGroup;
    Ref<Label> gemText;
    /// Its parent is the badge.
    Ref<Label> bonusText;
    Ref<SceneObject> pigImage;
    Ref<SceneObject> collectGemTemplate;
    Ref<SceneObject> sourceTransform;
    Ref<SceneObject> controlTransform;
    Ref<SceneObject> targetTransform;

    FIELDS_EXTENDING(PopupPiggyBankCollect, PopupBase, contentGroup, gemText, bonusText, pigImage,
                     collectGemTemplate, sourceTransform, controlTransform, targetTransform);

    int bonusCount = 0;
    int beforeStashGemCount = 0;
    int afterStashGemCount = 0;
    bool overflowing = false;
};

REGISTER_COMPONENT(PopupPiggyBankCollect);

} // namespace plum
