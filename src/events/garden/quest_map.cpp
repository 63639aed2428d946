#include "events/garden/quest_map.h"

#include "ads/tracking/tracker.h"
#include "core/save/model.h"
#include "core/sound/audio.h"
#include "core/sound/sound_sfx.h"
#include "engine/base/random.h"
#include "engine/data/resources.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/canvas_group.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "events/garden/quest_rules.h"
#include "ui/widgets/avatars.h"
#include "ui/widgets/countdown.h"

#include <cmath>
#include <numbers>

namespace plum {

REGISTER_COMPONENT(PopupGardenQuestMap);

namespace {

using GardenQuestUtility::kLevelsToWin;

constexpr float kArrivalSeconds = 0.3f;
constexpr float kSecondsBeforeHop = 1.5f;
constexpr float kHopSeconds = 0.5f;
constexpr float kSecondsBetweenHops = 0.07f;
/// Seconds from the group's hop until the losing rivals fall, and until a losing player falls.
constexpr float kSecondsBeforeFall = 1;
constexpr float kSecondsBeforePlayerFalls = 1.5f;
constexpr float kSinkSeconds = 1;
constexpr float kCheerHalfSeconds = 0.3f;
constexpr float kCheerSeconds = 3.5f;

GardenQuestData& Data() {
    return PlayerData::Current().gardenQuestData;
}

int Wins() {
    return PlayerData::Current().questCount;
}

bool IsDecided() {
    return Data().isLoseQuest || Wins() >= kLevelsToWin;
}

Tween Jump(SceneObject* avatar, Vec2 target, float height) {
    const Vec2 start = avatar->position;
    const auto place = [=](float share) {
        const Vec2 lift(0, std::sin(share * std::numbers::pi_v<float>) * height);
        avatar->SetLocalPosition(glm::mix(start, target, share) + lift);
    };
    return TweenValue(avatar, 0, 1, kHopSeconds, place).SetEase(Ease::Linear);
}

} // namespace

void PopupGardenQuestMap::OnCreate() {
    playerAvatar->Init(PlayerAsContestant());
    players = {playerAvatar};

    // Contestants at the back are drawn first.
    for (int index = 1; index < Data().countPlayerReal; ++index) {
        PackUser* rival = Clone(rivalSample);
        rival->SetAvatar(index);
        rival->Owner()->SetSiblingIndex(0);
        players.emplace_back(rival);
    }
}

void PopupGardenQuestMap::Arrange() {
    if (Data().isStartedQuest) {
        GardenQuestUtility::SetTimeResetPack();
    }
    StartCountdown(GardenQuestUtility::GetRemainingTimeInSeconds);
    levelPass->SetText(fmt::format("{}/{}", Wins(), kLevelsToWin));
    ShowContestants(Wins() == 0 ? 0 : Data().countPlayerFake);

    const int marker = Data().questCanChange ? std::max(Wins() - 1, 0) : Wins();
    for (int index = 0; index < std::ssize(players); ++index) {
        SceneObject* avatar = players[index]->Owner();
        KillTweens(avatar);
        avatar->SetLocalPosition(PlaceOf(index, marker));
        avatar->SetScale(Wins() == 0 ? 0 : 1);
    }
}

Routine PopupGardenQuestMap::Play() {
    if (Wins() == 0) {
        Gather();
    } else if (Data().questCanChange) {
        co_await PlayChange();
    }

    if (Wins() > 0 && IsDecided()) {
        JumpUpAndDown();
        co_await RealSeconds(kCheerSeconds);
    } else if (!IsDecided()) {
        canClose = true;
        co_await Until([this] { return timeIsUp && Data().isStartedQuest; });
        canClose = false;
    }

    if (!Data().isLoseQuest && Wins() >= kLevelsToWin) {
        PassChallenge();
    } else {
        LoseChallenge();
    }
}

void PopupGardenQuestMap::Gather() {
    CountContestants(0, Data().countPlayerFake, 2);
    for (int index = 0; index < std::ssize(players); ++index) {
        TweenScale(players[index]->Owner(), 1, kArrivalSeconds)
            .SetEase(Ease::OutBack)
            .SetDelay(static_cast<float>(index) * kArrivalSeconds)
            .OnStart([] { SoundSFX::Play(SFXIndex::ClickBlock); });
    }
}

Routine PopupGardenQuestMap::PlayChange() {
    const int before = Data().countPlayerFake;
    GardenQuestUtility::SimulateField(Data(), Wins());
    CountContestants(before, Data().countPlayerFake, 1);
    co_await RealSeconds(kSecondsBeforeHop);

    if (Data().isLoseQuest) {
        HopTo(Wins());
        FallIn(playerAvatar, 0, kSecondsBeforePlayerFalls);
        co_await RealSeconds(kSecondsBeforePlayerFalls + kSinkSeconds);
        co_return;
    }

    const std::vector<Ref<PackUser>> losers = CreateUserLose(Wins() - 1);
    HopTo(Wins());
    for (int order = 0; order < std::ssize(losers); ++order) {
        FallIn(losers[order], order, kSecondsBeforeFall + static_cast<float>(order) * kSecondsBetweenHops);
    }

    co_await RealSeconds(kHopSeconds);
    canClose = !IsDecided() && !timeIsUp;
    co_await RealSeconds(kSecondsBeforeFall + kSinkSeconds - kHopSeconds);
    Data().questCanChange = false;
}

std::vector<Ref<PackUser>> PopupGardenQuestMap::CreateUserLose(int marker) {
    std::vector<Ref<PackUser>> losers;
    for (int count = LooksRandom().Range(2, 4); count > 0; --count) {
        PackUser* loser = Clone(rivalSample);
        loser->SetAvatar(LooksRandom().Range(1, static_cast<int>(players.size())));
        loser->Owner()->SetSiblingIndex(0);
        loser->Owner()->SetLocalPosition(PlaceOf(static_cast<int>(losers.size()) + 1, marker));
        losers.emplace_back(loser);
    }
    return losers;
}

void PopupGardenQuestMap::HopTo(int marker) {
    AudioManager::Play_SFX(AudioClipId::PanelIn);
    for (int index = Data().isLoseQuest ? 1 : 0; index < std::ssize(players); ++index) {
        SceneObject* avatar = players[index]->Owner();
        Jump(avatar, PlaceOf(index, marker), jumpHeight)
            .SetDelay(static_cast<float>(index) * kSecondsBetweenHops)
            .OnComplete([avatar] {
                SoundSFX::PlayCap(SFXIndex::BlockDrop);
                TweenPunchScale(avatar, {0.2f, -0.2f}, 0.3f, 2);
            });
    }
}

void PopupGardenQuestMap::FallIn(PackUser* avatar, int order, float delay) {
    SceneObject* object = avatar->Owner();
    const float side = order % 2 == 0 ? -1 : 1;
    const Vec2 water = openWater.at(Wins() - 1) + crowd.at(order) / 2.0f;

    TweenRotate(object, -40 * side, kHopSeconds).SetDelay(delay);
    Jump(object, water, jumpHeight).SetDelay(delay).OnComplete([this, object, water] {
        SoundSFX::PlayCap(SFXIndex::JellyMake);
        Clone(splashSample)->Owner()->SetLocalPosition(water);
        TweenScale(object, 0.5f, kSinkSeconds);
        TweenAlpha(object->AddComponent<CanvasGroup>(), 0, kSinkSeconds);
    });
}

void PopupGardenQuestMap::JumpUpAndDown() {
    if (!Data().isLoseQuest) {
        AudioManager::Play_SFX(AudioClipId::LevelPass);
        celebration->SetActive(true);
    }

    for (int index = Data().isLoseQuest ? 1 : 0; index < std::ssize(players); ++index) {
        TweenLocalMoveY(players[index]->Owner(), cheerHeight, kCheerHalfSeconds)
            .SetRelative()
            .SetDelay(static_cast<float>(index) * kSecondsBetweenHops)
            .SetLoops(kForever, Loop::Yoyo);
    }
}

void PopupGardenQuestMap::PassChallenge() {
    // The win popup pays the prize and ends the quest in one save.
    OpenEnding(PopupType::PopupGardenQuestWin);
    Tracker::LogEvent("garden_quest_win");
}

void PopupGardenQuestMap::LoseChallenge() {
    OpenEnding(PopupType::PopupLoseQuest, [] {
        GardenQuestUtility::ResetQuest();
        Model::Instance().WriteRecord();
    });
    Tracker::LogEvent("garden_quest_lose");
}

Vec2 PopupGardenQuestMap::PlaceOf(int index, int marker) const {
    return Vec2(postQuests.at(marker)->position) + crowd.at(index);
}

void PopupGardenQuestMap::CountContestants(int from, int to, float seconds) {
    KillTweens(playerPass);
    TweenInt(playerPass, from, to, seconds, [this](int count) { ShowContestants(count); });
}

void PopupGardenQuestMap::ShowContestants(int count) {
    playerPass->SetText(fmt::format("{}/{}", count, Asset<GardenQuestTable>().contestants));
}

} // namespace plum
