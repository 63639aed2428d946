#include "events/daily_quests_test.h"

#include "core/events.h"
#include "core/save/model.h"
#include "core/text/localization.h"
#include "events/quests/quest_description.h"

#include <set>

namespace plum {

using namespace testing;
using Events = GlobalEventObserver;

namespace {

QuestConfig Config(std::string_view members) {
    return ParseRecord<QuestConfig>(fmt::format(R"({{"targetCount": 100, {}}})", members)).value();
}

void DoALittleOfEverything() {
    for (const int change : {7, -20, 0}) {
        Events::InvokeChangeCoinEvent(change);
        Events::InvokeChangeGemEvent(change * 2);
    }
    Events::InvokeDecorUnlockEvent();
    Events::InvokeSpinChangeEvent(3);
    for (const ItemType piece : {ItemType::Butterfly, ItemType::Line_X, ItemType::Line_X, ItemType::Line_Y}) {
        Events::InvokeTriggerSpecialAbilityEvent(piece);
    }
    for (const int chip : {4, 6}) {
        Events::InvokeTriggerSpecialBombEvent(static_cast<ChipType>(chip));
    }
    Events::InvokeUseHeadStartBoosterEvent(HeadStartBoosterType::Rocket);
    Events::InvokeUseHeadStartBoosterEvent(HeadStartBoosterType::Bomb);
    Events::InvokeUseIngameBoosterEvent(CashItem::Hammer);
    Events::InvokeUseIngameBoosterEvent(CashItem::Lightning);

    Events::InvokeFinishLevelEvent(true, 5);
    Events::InvokeFinishLevelEvent(false, 0);
    Events::InvokeFinishLevelEvent(true, 4);
    Events::InvokeFinishLevelEvent(true, 0);
}

} // namespace

TEST_F(DailyQuestsTest, EachKindCountsOnlyItsOwnEventsAndOnlyWhileOpen) {
    const std::pair<const char*, int> cases[] = {
        {R"("kind": "CoinChange", "actionType": "Earn")", 7},
        {R"("kind": "CoinChange", "actionType": "Spend")", 20},
        {R"("kind": "GemChange", "actionType": "Earn")", 14},
        {R"("kind": "GemChange", "actionType": "Spend")", 40},
        {R"("kind": "Decor")", 1},
        {R"("kind": "UseSpin")", 3},
        {R"("kind": "TriggerSpecialAbility", "abilityType": ["Buterfly"])", 1},
        {R"("kind": "TriggerSpecialAbility", "abilityType": ["Hbomb", "Hbomb"])", 2},
        {R"("kind": "TriggerSpecialBomb", "bombTypes": ["Rainbow", "VBomb"])", 1},
        {R"("kind": "UseHeadStartBooster", "headStartTypes": ["Rocket"])", 1},
        {R"("kind": "UseInGameBooster", "boosterTypes": ["Bomb", "Lightning"])", 1},
        {R"("kind": "LevelFinish")", 3},
        {R"("kind": "LevelFinish", "targetRemainingMove": 5)", 1},
        {R"("kind": "LevelFinish", "withStreak": true)", 2},
        {R"("kind": "LevelFinish", "finishState": "Lose")", 1},
        {R"("kind": "LevelFinish", "finishState": "Lose", "withStreak": true)", 0}};
    for (const auto& [members, count] : cases) {
        Quest quest(Config(members));
        quest.Open();
        quest.Open();
        DoALittleOfEverything();
        quest.Close();
        DoALittleOfEverything();
        EXPECT_EQ(quest.currentCount, count) << members;
    }
}

TEST_F(DailyQuestsTest, ACompletedQuestKeepsItsCount) {
    StartServices();
    Deal({{"win_streak_2", 1}, {"earn_coins_500", 450}});
    for (const bool won : {true, false, true}) {
        Events::InvokeFinishLevelEvent(won, 0);
        Player().AddCoin(100);
    }
    EXPECT_EQ(Row(0).currentCount, 2);
    EXPECT_EQ(Row(1).currentCount, 550);
    EXPECT_EQ(Row(1).Progress(), 1);
}

TEST_F(DailyQuestsTest, ADayDrawsThreeFixedGroupsThenTwoOfFourThenFiveOfSeven) {
    StartServices();
    std::set<std::string> seen;
    for (int day = 0; day < 200; ++day) {
        QuestUtility::BuildQuestList();
        const auto second = AllOf(Ge(3), Le(6));
        const auto third = AllOf(Ge(7), Le(13));
        ASSERT_THAT(Today().poolIndices,
                    ElementsAre(0, 1, 2, second, second, third, third, third, third, third));
        ASSERT_THAT(std::set(Today().poolIndices.begin(), Today().poolIndices.end()), SizeIs(10));
        for (const std::string& name : List()) {
            seen.insert(name);
        }
    }

    size_t definitions = 0;
    for (const QuestPool::QuestGroup& group : QuestPool::Instance().questGroups) {
        definitions += group.data.size();
    }
    EXPECT_EQ(seen.size(), definitions) << "every name is unique, and is drawn";
}

TEST_F(DailyQuestsTest, EveryQuestOfThePoolNamesItsTargetAndASwapLeadsAwayFromABooster) {
    StartServices();
    const QuestPool& pool = QuestPool::Instance();
    for (const QuestPool::QuestGroup& group : pool.questGroups) {
        for (const QuestConfig& config : group.data) {
            SCOPED_TRACE(config.name);
            EXPECT_GT(config.targetCount, 0);
            EXPECT_GT(config.rewardGemCount, 0);
            if (config.kind == QuestKind::UseInGameBooster) {
                EXPECT_NE(pool.At(pool.After(pool.Find(config.name).value())).kind, config.kind);
            }
            for (const LanguageType language : CustomLocalization::Languages()) {
                CustomLocalization::SetLanguage(language);
                EXPECT_THAT(GetQuestDescription(Quest(config)).text,
                            HasSubstr(std::to_string(config.targetCount)));
            }
        }
    }
}

TEST_F(DailyQuestsTest, EveryGroupHasAnotherQuestToSwapToAndOneThatPlayingLevelsCompletes) {
    const auto needsOnlyLevels = [](const QuestConfig& config) {
        return config.kind == QuestKind::LevelFinish || config.kind == QuestKind::TriggerSpecialAbility ||
               config.actionType == QuestActionType::Earn;
    };
    for (const QuestPool::QuestGroup& group : QuestPool::Instance().questGroups) {
        EXPECT_GE(group.data.size(), 2u) << group.data.at(0).name;
        EXPECT_TRUE(std::ranges::any_of(group.data, needsOnlyLevels)) << group.data.at(0).name;
    }
}

TEST_F(DailyQuestsTest, AQuestsTextDependsOnItsKindAndFirstListEntry) {
    StartServices();
    ExpectError("QuestUseHeadStartBooster has no description");
    const std::pair<const char*, const char*> cases[] = {
        {R"("kind": "CoinChange", "actionType": "Spend")", "Spend 100 coins"},
        {R"("kind": "GemChange", "actionType": "Earn")", "Earn 100 gems"},
        {R"("kind": "LevelFinish", "finishState": "Lose", "withStreak": true)", "Lose a level ×100"},
        {R"("kind": "LevelFinish", "withStreak": true)", "Win 100 levels in a row"},
        {R"("kind": "LevelFinish", "targetRemainingMove": 4)", ""},
        {R"("kind": "UseInGameBooster", "boosterTypes": ["Lightning", "Bomb"])", "Use lightning ×100"},
        {R"("kind": "UseInGameBooster", "boosterTypes": [0, 1, 2, 3, 3])", "Use 100 In game Booster"},
        {R"("kind": "UseInGameBooster")", "Quest Error"},
        {R"("kind": "TriggerSpecialAbility", "abilityType": ["Buterfly"])", "Set 100 butterflies free"},
        {R"("kind": "UseHeadStartBooster")", "error"}};
    for (const auto& [members, text] : cases) {
        EXPECT_EQ(GetQuestDescription(Quest(Config(members))).text, text);
    }
}

TEST_F(DailyQuestsTest, TheListLastsUntilTheFirstStartOnANewUniversalDate) {
    StartServices();
    ASSERT_THAT(List(), SizeIs(10));
    Deal({{"win_levels_3", 3}, {"spend_coins_500", 120}});
    Row(0).claimed = true;
    Today().unboxProgress2 = true;
    Model::Instance().WriteRecord();
    EXPECT_EQ(SavedPlayer().questData.data[0], R"({"claimed":true,"currentCount":3})");

    const DateTime now = DateTimeUtility::GetUtcNow();
    NewGame(Ending::Kill, (now.Date().AddDays(1) - now).TotalSeconds() - 60);
    StartServices();
    Player().AddCoin(-30);
    driver.MoveClock(120);
    EXPECT_EQ(List(), (Names{"win_levels_3", "spend_coins_500"}));
    EXPECT_TRUE(Row(0).claimed);
    EXPECT_EQ(Row(1).currentCount, 150);

    NewGame(Ending::Kill);
    StartServices();
    EXPECT_THAT(List(), SizeIs(10));
    EXPECT_EQ(QuestUtility::ClaimedCount(Player().questData), 0);
    EXPECT_FALSE(Today().unboxProgress2);
}

TEST_F(DailyQuestsTest, ADamagedSaveFileLosesOnlyTheUnreadableQuests) {
    StartServices();
    Today().types = {"retired", "decorate_3", "spin_1", "rockets_10"};
    Today().data = {"{}", R"({"currentCount":2})", "{broken", R"({"currentCount":-4})", "{}"};
    Today().poolIndices = {99, -1};
    Today().groupIndices = {7};
    QuestUtility::RestoreQuests(Today());

    EXPECT_EQ(List(), (Names{"decorate_3", "rockets_10"}));
    EXPECT_EQ(Row(0).currentCount, 2);
    EXPECT_EQ(Row(1).currentCount, 0);

    Today().currentDateTime = "yesterday";
    EXPECT_TRUE(QuestUtility::NeedToResetCurrentDate());
}

} // namespace plum
