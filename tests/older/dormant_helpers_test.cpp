// Helpers that no live scene uses.

#include "app/areas.h"
#include "core/tables/server_data_table.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "engine/scene/prefab_pool.h"
#include "harness/whole_game_test.h"
#include "older/helpers/convert_format.h"
#include "older/helpers/data_files.h"
#include "older/helpers/enum_utility.h"
#include "older/helpers/pool_manager.h"
#include "older/helpers/transform_extension.h"
#include "older/helpers/ui_utility.h"
#include "older/helpers/utils.h"
#include "older/server/util.h"
#include "services/local/local_services.h"

namespace plum {
namespace {

using testing::ElementsAre;
using testing::Pair;

// Declared out of order on purpose, so that stepping by declaration would give other results than
// stepping by value.
NAMED_ENUM(Unordered, Zero = 0, Ten = 10, Minus = -1, Five = 5);

// Runs the helpers on composed services but without starting a scene; a test that needs objects
// stages them itself.
class DormantHelpersTest : public WholeGameTest {
protected:
    DormantHelpersTest() {
        ProvideLocalServices();
        ComposeCore();
    }

    /// Puts the nodes on a canvas.
    void Stage(const std::string& nodes) {
        // The nodes are pasted between the brackets of a JSON list, so several must be separated
        // by commas. The step afterwards lets their components start before a test looks at them.
        InstantiateNode(Json::Parse(R"({"Camera": {}, "Canvas": {}, "children": [)" + nodes + "]}").value());
        Step();
    }

    // The name must belong to an existing object that has a label itself, because neither lookup
    // is checked.
    static Label& LabelOf(std::string_view name) { return *FindObject(name)->GetComponent<Label>(); }
};

TEST_F(DormantHelpersTest, LocalizingTextShowsTheServersTextIfThereIsOne) {
    // Loaded before the labels are staged, so the text is there when they start. The key "bye" is
    // left out, so its label has to keep its own "b", yet its line spacing is still set to 0.8.
    ServerDataTable::Instance().LoadLangTable({{"hello", "Hallo"}});
    Stage(R"({"name": "Known", "Label": "a", "LocalizingText": "hello"},
             {"name": "Unknown", "Label": "b", "LocalizingText": "bye"})");

    EXPECT_EQ(LabelOf("Known").Text(), "Hallo");
    EXPECT_EQ(LabelOf("Unknown").Text(), "b");
    EXPECT_FLOAT_EQ(LabelOf("Unknown").lineSpacing, 0.8f);
}

TEST_F(DormantHelpersTest, SystemVersionsAreComparedNumberByNumber) {
    // The device reports a name in front of its version, so the helper has to find the numbers
    // behind "iOS".
    ChangeServices(R"({"options": {"device": {"operatingSystem": "iOS 15.10"}}})");

    // As text, "15.10" would sort before "15.2.7"; as numbers, 10 beats 2. Parts that are absent
    // count as zero, which makes 15.10 equal to 15.10.0 but lower than 15.10.1.
    for (const char* older : {"9", "15", "15.2.7", "15.10.0"}) {
        EXPECT_TRUE(Utils::IsEqualOrHighlIOSVersion(older)) << older;
    }
    EXPECT_FALSE(Utils::IsEqualOrHighlIOSVersion("15.10.1"));
}

TEST_F(DormantHelpersTest, PoolsAreFoundByTheirNames) {
    Stage(R"({"name": "GameEffect", "PrefabPool": {}})");

    // The pool is found through the name of the object that carries it. No object is staged for
    // the game blocks, so that pool has to report itself as not enabled.
    EXPECT_EQ(Ref(PoolManager::PoolGameEffect())->Owner(), FindObject("GameEffect"));
    EXPECT_FALSE(PoolManager::IsEnablePoolGameBlocks());
}

TEST_F(DormantHelpersTest, ServerHelpersBuildFormsNumbersGridsAndPaths) {
    // A null field is dropped from the form instead of being sent as empty text. An object without
    // fields still yields one placeholder pair, so the form is not empty.
    EXPECT_THAT(Utils::JsonToWWWForm(R"({"a": 1, "b": null, "c": "x"})"),
                ElementsAre(Pair("a", "1"), Pair("c", "x")));
    EXPECT_THAT(Utils::JsonToWWWForm("{}"), ElementsAre(Pair("this post is null", "0")));
    // The upper bound is excluded, so 3 is the only number that can come out.
    EXPECT_EQ(Util::RandomRange(3, 4), 3);
    // The new size is one row of three: the second row is cut off, and the missing third column is
    // filled with 0.
    EXPECT_THAT(Util::ResizeArray<int>({{1, 2}, {3, 4}}, 1, 3), ElementsAre(ElementsAre(1, 2, 0)));

    const Util::PlatformPaths phone{Util::PlatformPaths::Platform::IPhone, "/box/Game.app/Data"};
    // The last two parts of the data path, Game.app and Data, give way to Documents beside the
    // app.
    EXPECT_EQ(Util::GetFilePath(phone, "a.txt"), "/box/Documents/a.txt");
}

TEST_F(DormantHelpersTest, NumbersAndTimesAreFormattedAndConverted) {
    // 3661 is 3600 + 60 + 1. Adding a day of 86400 gives 90061, and only then does the day appear
    // in front.
    EXPECT_EQ(Utils::GetTimeFormat(3661), "01:01:01");
    EXPECT_EQ(Utils::GetTimeFormat(90061), "1d:01:01:01");
    // Rounds to the nearest whole number before grouping, so .6 moves the amount away from zero.
    EXPECT_EQ(Utils::GetCurrencyNumberString(-1234567.6), "-1,234,568");
    EXPECT_EQ(ConvertFormat::ConvertTimToMS(125), "02:05");
    EXPECT_EQ(Utils::ConvertToTimestamp(DateTime::Of(1970, 1, 2)), 86400);
}

TEST_F(DormantHelpersTest, TransformsChangeAlongOneAxisAndLookAtTargetFacesTheMotion) {
    Component* host = SceneObject::Create("Host")->AddComponent<Component>();
    host->Owner()->position = {10, 20, 0};
    SceneObject* flyer = SceneObject::Create("Flyer", host->Owner());
    // Sets the position in the world: the parent stands at x 10, so reaching 3 takes a local -7.
    // The scale in the next line is local and added to, 1 + 1 = 2.
    TransformExtension::SetPositionX(flyer, 3);
    TransformExtension::AddLocalScaleY(flyer, 1);
    EXPECT_EQ(flyer->position, Vec3(-7, 0, 0));
    EXPECT_EQ(flyer->scale, Vec2(1, 2));

    // Started before the flyer moves, so the routine is there to notice the motion. A move to the
    // right turns it by -90, which lets its upper side lead.
    host->StartRoutine(Utils::LookAtTarget(flyer, 1));
    TransformExtension::AddPosition(flyer, 1, 0, 0);
    Step();
    EXPECT_NEAR(flyer->rotation, -90, 0.01f);

    // Both sides are two thirds of the reference size, so the scale is 2/3 whatever the weight
    // between width and height, and 1280 / (2/3) gives 1920.
    game->SetScreenSize({720, 1280});
    EXPECT_NEAR(UIUtility::GetCanvasSize({1080, 1920}, 0.5f).y, 1920, 0.1f);
}

TEST_F(DormantHelpersTest, EnumerationsStepByRisingValueWithNegativesLast) {
    // The order is 0, 5, 10, -1 and it wraps round at both ends. A value that isn't listed, such
    // as 3, doesn't get its neighbours: Next gives the first entry and Before the last.
    EXPECT_EQ(Extensions::Next(Unordered::Zero), Unordered::Five);
    EXPECT_EQ(Extensions::Next(Unordered::Ten), Unordered::Minus);
    EXPECT_EQ(Extensions::Next(Unordered::Minus), Unordered::Zero);
    EXPECT_EQ(Extensions::Before(Unordered::Zero), Unordered::Minus);
    EXPECT_EQ(Extensions::Next(static_cast<Unordered>(3)), Unordered::Zero);
    EXPECT_EQ(Extensions::Before(static_cast<Unordered>(3)), Unordered::Minus);
}

TEST_F(DormantHelpersTest, RecordsAreReadFromResources) {
    // A record that exists but can't be parsed throws, while one that doesn't exist gives an empty
    // result. Callers have to handle the two differently.
    resources::Override("broken", "{");
    EXPECT_THROW(DataManager::LoadFromResource<User>("broken"), std::runtime_error);
    EXPECT_FALSE(DataManager::LoadFromResource<User>("missing"));
}

} // namespace
} // namespace plum
