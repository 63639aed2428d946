#include "older/shell/widgets.h"

#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "harness/level_scene_test.h"
#include "match3/engine/root/game_manager.h"
#include "match3/scene/goal_item.h"
#include "match3/scene/text_tables.h"

namespace plum {
namespace {

class OlderWidgetsTest : public LevelSceneTest {
protected:
    template <class T>
    static T* Build(std::string_view node) {
        return InstantiateNode(*Json::Parse(node))->GetComponentInChildren<T>();
    }
};

TEST_F(OlderWidgetsTest, AGoalItemIsDoneAtZeroUnlessItShowsAPercentage) {
    StartServices();
    auto* goal = Build<GoalItem>(R"({"style": "item", "children": [{"name": "Check"}],
        "GoalItem": {"m_Sprite": "Icon", "m_Label": "Amount", "m_Check": "Check"}})");
    goal->SetLabel(0, true);
    EXPECT_EQ(goal->m_Label->Text(), "0%");
    EXPECT_FALSE(goal->m_Check->IsActive());

    goal->SetInfo({MissionType::OrderN, MissionKind::Red, -2}, 0);
    EXPECT_TRUE(goal->m_Check->IsActive());
    EXPECT_EQ(goal->m_Sprite->color.r, 0.5f);
}

TEST_F(OlderWidgetsTest, TheLoadingScreenReadsItsTables) {
    auto* screen = Build<TableLoadManager>(R"({"Image": {}, "TableLoadManager": {"Progress_bar": "."}})");
    screen->Init();
    EXPECT_FLOAT_EQ(screen->Progress_bar->fill, 0.4f);
    EXPECT_FALSE(TableDataManager::Instance().m_Foodtruck.empty());
    EXPECT_EQ(Build<Label>(R"({"Label": {}, "TextLocalization": {"TextIndex": 301}})")->Text(), "Skip");
}

TEST_F(OlderWidgetsTest, AHiddenWidgetIsPutBack) {
    auto* widget = Build<WidgetTweenResetter>(R"({"at": [1, 2], "WidgetTweenResetter": {},
        "Animator": {"clips": {"go": {"tracks": [{"position": [[0, [5, 5]], [1, [9, 9]]]}]}}}})");
    widget->Play(true);
    StepSeconds(1.1f);
    EXPECT_EQ(widget->Owner()->position.x, 9);
    widget->Owner()->SetActive(false);
    EXPECT_EQ(widget->Owner()->position, Vec3(1, 2, 0));
}

TEST_F(OlderWidgetsTest, AnimatedPiecesOfTheOlderScreensEndByThemselves) {
    Start({});
    auto* box = Build<GoldBox>(R"({"children": [{"name": "Opened", "active": false},
        {"GoldBox": "Opened", "Animator": {"clips": {"BOX_OPEN": {"length": 1}}}}]})");
    auto* text =
        Build<Anim_Text>(R"({"Image": {}, "Anim_Text": {}, "Animator": {"clips": {"pop": {"length": 1}}}})");
    box->openAniSetting();
    text->SetSprite("ui/star");
    StepSeconds(0.9f);
    EXPECT_FALSE(GameManager::Instance()->m_isTouch);
    EXPECT_TRUE(text->Owner()->IsActive());

    StepSeconds(0.2f);
    EXPECT_TRUE(GameManager::Instance()->m_isTouch);
    EXPECT_TRUE(FindObject("Opened")->IsActive());
    EXPECT_FALSE(text->Owner()->IsActive());
}

TEST_F(OlderWidgetsTest, ABannerSlidesDownAndBack) {
    auto* banner = Build<Banner_Pop>(R"({"Banner_Pop": {}, "Animator": {"clips": {
        "TO_BOTTOM": {"tracks": [{"position": [[0, [0, 5]], [0.2, [0, 0]]]}]},
        "TO_TOP": {"tracks": [{"position": [[0, [0, 0]], [0.2, [0, 7]]]}]}}}})");
    banner->MoveToBottom();
    EXPECT_EQ(banner->Owner()->position.y, 5);
    banner->Popup_pop();
    StepSeconds(0.3f);
    EXPECT_EQ(banner->Owner()->position.y, 7);
}

} // namespace
} // namespace plum
