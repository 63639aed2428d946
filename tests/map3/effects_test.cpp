#include "engine/audio/audio_source.h"
#include "engine/data/preferences.h"
#include "engine/effects/animator.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "engine/scene/prefab_pool.h"
#include "map3/board/chips/chip_animation_event.h"
#include "map3/map_test.h"
#include "map3/play/effects/audio_assistant.h"
#include "map3/play/effects/bonus_scale_animation.h"
#include "map3/play/effects/map_pools.h"
#include "map3/play/effects/score.h"
#include "map3/play/effects/spawn_tables.h"
#include "map3/play/effects/templates.h"

namespace plum {

namespace {

using MapEffectsTest = MapTest;

template <class Kind>
void ListKindsWithoutTemplate(const std::string& (*nameOf)(Kind), std::vector<std::string>& missing) {
    for (const Kind kind : EnumValues<Kind>()) {
        if (!TemplateExists(nameOf(kind).empty() ? EnumName(kind) : nameOf(kind))) {
            missing.push_back(EnumName(kind));
        }
    }
}

TEST_F(MapEffectsTest, EveryTemplateBuildsWithoutAnError) {
    SceneObject* shelf = SceneObject::Create("Shelf");
    shelf->SetActive(false);

    ASSERT_GT(AllTemplates().size(), 300u);
    for (const TemplateInfo& info : AllTemplates()) {
        EXPECT_NE(BuildTemplate(info.name, shelf), nullptr) << info.name;
    }
}

TEST_F(MapEffectsTest, EverySpawnKindThatARuleUsesHasATemplate) {
    std::vector<std::string> missing;
    ListKindsWithoutTemplate(SpawnStringBlock::Get, missing);
    ListKindsWithoutTemplate(SpawnStringEffect::Get, missing);
    ListKindsWithoutTemplate(SpawnStringGamePlaying::Get, missing);

    const auto unused =
        testing::MatchesRegex("CandyBomb.*|Boss.*|TextEffectItemShuffle.?|SuccessBuy(CandyCrane|Life)|"
                              "BringDownEffectTrail|CollectBonusReward|DecreaseOneLife|GetOCCToken");
    EXPECT_THAT(missing, testing::Each(unused));
}

TEST_F(MapEffectsTest, AnUnknownTemplateIsLoggedAndGivesNothing) {
    Start({.rows = "N1"});
    ExpectError("There is no template \"GetOCCToken\"");

    EXPECT_EQ(SpawnStringEffect::Get(SpawnStringEffectType::GetOCCToken), "");
    EXPECT_EQ(SpawnStringEffect::GetSpawnEffectObject(SpawnStringEffectType::GetOCCToken), nullptr);
}

TEST_F(MapEffectsTest, AScoreShowsItsLastSixDigitsLargeFrom2000OnAndIsGoneAfterItsRise) {
    struct Case {
        int score;
        const char* text;
        float scale;
    };

    Start({.rows = "N1"});
    for (const Case& shown :
         {Case{1999, "1999", 1}, Case{2000, "2000", 1.4f}, Case{1234567, "234567", 1.4f}}) {
        ScoreEffect::SetScoreEffect(shown.score, Vec3(10, 20, 0), 6);
        const auto& copies = MapPools::GameEffect().CopiesOf("ScoreEffect");
        const auto active = std::ranges::find_if(copies, [](SceneObject* copy) { return copy->IsActive(); });
        ASSERT_NE(active, copies.end());
        const SceneObject* number = *active;
        EXPECT_EQ(number->GetComponentInChildren<Label>()->Text(), shown.text);
        EXPECT_EQ(number->scale.x, shown.scale);

        StepSeconds(1.15f);
        EXPECT_NEAR(number->WorldPosition().y, 80, 1);
        StepSeconds(0.1f);
        EXPECT_FALSE(number->IsActive());
    }
}

TEST_F(MapEffectsTest, EveryScoreTypeExceptNoneGivesPoints) {
    for (const ScoreType type : EnumValues<ScoreType>()) {
        const bool counts = type != ScoreType::None && type != ScoreType::Max;
        EXPECT_EQ(ScoreManager::Instance().GetScoreUnit(type) > 0, counts) << EnumName(type);
    }
}

TEST_F(MapEffectsTest, APulseThatIsTriggeredOnItsWayDownSwellsAgainWithoutAJump) {
    SceneObject* counter = SceneObject::Create("Counter");
    auto* pulse = counter->AddComponent<BonusScaleAnimation>();
    pulse->Trigger();
    Step(7);
    const float shrinking = counter->scale.x;

    pulse->Trigger();
    Step();
    EXPECT_GT(counter->scale.x, shrinking);
    Step(2);
    EXPECT_NEAR(counter->scale.x, 1.25f, 0.01f);
    Step(6);
    EXPECT_EQ(counter->scale.x, 1);
}

TEST_F(MapEffectsTest, AParticleEffectEndsItsObjectWhenItsParticlesAreGone) {
    const Ref<SceneObject> effect = InstantiateNode(
        *Json::Parse(R"({"ParticleSystem": {"duration": 0.5, "lifetime": 1}, "ParticleEffect": {}})"));
    StepSeconds(1.4f);
    EXPECT_TRUE(effect);
    StepSeconds(0.2f);
    EXPECT_FALSE(effect);
}

TEST_F(MapEffectsTest, AChipAnimationEventStartsTheClipItIsGiven) {
    const SceneObject* chip = InstantiateNode(
        *Json::Parse(R"({"ChipAnimationEvent": {}, "Animator": {"clips": {"Idle": {"length": 1}}}})"));
    chip->GetComponent<ChipAnimationEvent>()->PlayAnimation("Idle");

    EXPECT_TRUE(chip->GetComponent<Animator>()->IsPlaying("Idle"));
}

class AudioAssistantTest : public GameTest {
protected:
    AudioAssistant& Make() {
        SceneObject* object = SceneObject::Create("Audio");
        music = object->AddComponent<AudioSource>();
        music->loop = true;
        effects = object->AddComponent<AudioSource>();
        return *object->AddComponent<AudioAssistant>();
    }

    AudioSource* music = nullptr;
    AudioSource* effects = nullptr;
};

TEST_F(AudioAssistantTest, TheSameSoundPlaysAtMostOnceIn50Milliseconds) {
    AudioAssistant& audio = Make();
    audio.data["ChipCrush"] = {AudioClip("Tamo_ingame_sfx_block_clear")};
    const auto sounds = [&](const std::string& name) {
        effects->Stop();
        audio.Shot(name);
        return effects->IsPlaying();
    };

    EXPECT_TRUE(sounds("ChipCrush"));
    EXPECT_FALSE(sounds("ChipCrush"));
    EXPECT_FALSE(sounds("Buy"));
    Step(4);
    EXPECT_TRUE(sounds("ChipCrush"));
}

TEST_F(AudioAssistantTest, MutingFadesTheMusicOutIsStoredAndUnmutingBringsTheTrackBack) {
    AudioAssistant& audio = Make();
    audio.fieldMusic = AudioClip("play_bgm1");
    audio.PlayMusic("Field");
    StepSeconds(1.1f);

    audio.MuteButton();
    StepSeconds(0.5f);
    EXPECT_NEAR(music->volume, 0.5f, 0.05f);
    StepSeconds(0.6f);
    EXPECT_FALSE(music->IsPlaying());
    EXPECT_EQ(PlayerPreferences().GetInt("Mute"), 1);

    audio.MuteButton();
    StepSeconds(1.1f);
    EXPECT_TRUE(music->IsPlaying());
    EXPECT_EQ(music->volume, 1);
}

} // namespace

} // namespace plum
