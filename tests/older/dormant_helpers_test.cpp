// Helpers that no live scene uses.

#include "app/areas.h"
#include "core/tables/server_data_table.h"
#include "core/util/pool_manager.h"
#include "core/util/utils.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "engine/scene/prefab_pool.h"
#include "harness/whole_game_test.h"
#include "older/server/util.h"
#include "services/local/local_services.h"

namespace plum {
namespace {

using testing::ElementsAre;
using testing::Pair;

class DormantHelpersTest : public WholeGameTest {
protected:
    DormantHelpersTest() {
        ProvideLocalServices();
        ComposeCore();
    }

    /// Puts the nodes on a canvas.
    void Stage(const std::string& nodes) {
        InstantiateNode(Json::Parse(R"({"Camera": {}, "Canvas": {}, "children": [)" + nodes + "]}").value());
        Step();
    }

    static Label& LabelOf(std::string_view name) { return *FindObject(name)->GetComponent<Label>(); }
};

TEST_F(DormantHelpersTest, LocalizingTextShowsTheServersTextIfThereIsOne) {
    ServerDataTable::Instance().LoadLangTable({{"hello", "Hallo"}});
    Stage(R"({"name": "Known", "Label": "a", "LocalizingText": "hello"},
             {"name": "Unknown", "Label": "b", "LocalizingText": "bye"})");

    EXPECT_EQ(LabelOf("Known").Text(), "Hallo");
    EXPECT_EQ(LabelOf("Unknown").Text(), "b");
    EXPECT_FLOAT_EQ(LabelOf("Unknown").lineSpacing, 0.8f);
}

TEST_F(DormantHelpersTest, SystemVersionsAreComparedNumberByNumber) {
    ChangeServices(R"({"options": {"device": {"operatingSystem": "iOS 15.10"}}})");

    for (const char* older : {"9", "15", "15.2.7", "15.10.0"}) {
        EXPECT_TRUE(Utils::IsEqualOrHighlIOSVersion(older)) << older;
    }
    EXPECT_FALSE(Utils::IsEqualOrHighlIOSVersion("15.10.1"));
}

TEST_F(DormantHelpersTest, PoolsAreFoundByTheirNames) {
    Stage(R"({"name": "GameEffect", "PrefabPool": {}})");

    EXPECT_EQ(Ref(PoolManager::PoolGameEffect())->Owner(), FindObject("GameEffect"));
    EXPECT_FALSE(PoolManager::IsEnablePoolGameBlocks());
}

TEST_F(DormantHelpersTest, ServerHelpersBuildFormsNumbersGridsAndPaths) {
    EXPECT_THAT(Utils::JsonToWWWForm(R"({"a": 1, "b": null, "c": "x"})"),
                ElementsAre(Pair("a", "1"), Pair("c", "x")));
    EXPECT_THAT(Utils::JsonToWWWForm("{}"), ElementsAre(Pair("this post is null", "0")));
    EXPECT_EQ(Util::RandomRange(3, 4), 3);
    EXPECT_THAT(Util::ResizeArray<int>({{1, 2}, {3, 4}}, 1, 3), ElementsAre(ElementsAre(1, 2, 0)));

    const Util::PlatformPaths phone{Util::PlatformPaths::Platform::IPhone, "/box/Game.app/Data"};
    EXPECT_EQ(Util::GetFilePath(phone, "a.txt"), "/box/Documents/a.txt");
}

} // namespace
} // namespace plum
