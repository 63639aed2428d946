// The components and helpers that no scene of the game uses.

#include "core/core_test.h"
#include "core/tables/server_data_table.h"
#include "core/util/utils.h"
#include "engine/audio/audio_mixer.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "engine/scene/prefab_pool.h"
#include "engine/ui/text_field.h"

namespace plum {
namespace {

class DeveloperPartsTest : public CoreTest {
protected:
    /// Puts the nodes on a canvas.
    void Stage(const std::string& nodes) {
        // The nodes are pasted into a JSON array, so several must be separated by commas.
        // Malformed text throws at value(). The step that follows lets the new components start
        // before a test uses them.
        InstantiateNode(Json::Parse(R"({"Camera": {}, "Canvas": {}, "children": [)" + nodes + "]}").value());
        Step();
    }

    // Needs an existing node with a Label, since neither lookup is checked.
    static Label& LabelOf(std::string_view name) { return *FindObject(name)->GetComponent<Label>(); }
};

// The button's own sound is empty, so a ButtonClick can only come from the field accepting the
// level. The cases 1 and 40 are the two ends of the accepted range; 0, 41 and text that is no
// number stay silent.
TEST_F(DeveloperPartsTest, TheLevelFieldClicksOnlyForALevelThatExists) {
    Stage(R"({"name": "Field", "LevelInputField": ".", "TextField": {},
              "children": [{"name": "Load", "size": 100, "Button": {"onClick": "LoadLevel", "sound": ""}}]})");

    const std::pair<const char*, int> cases[] = {{"0", 0}, {"1", 1}, {"40", 1}, {"41", 0}, {"ten", 0}};
    for (const auto& [typed, clicks] : cases) {
        // Clears the count of the previous case, so that each expectation stands for one tap.
        GameAudio().ForgetPlayed();
        FindObject("Field")->GetComponent<TextField>()->SetText(typed);
        driver.Tap("Load");
        EXPECT_EQ(GameAudio().TimesPlayed("ButtonClick"), clicks) << typed;
    }
}

TEST_F(DeveloperPartsTest, TheObjectUnderThePointerIsNamedAndOverlapsAreDetected) {
    Stage(R"({"name": "Report", "Label": "", "DebugEventSystem": {}},
             {"name": "Wide", "size": 600, "TouchArea": {}}, {"name": "Small", "size": 100, "TouchArea": {}})");

    driver.Tap("Small");
    EXPECT_THAT(LabelOf("Report").Text(), testing::EndsWith("/Small"));
    // The centre lies in both areas. A point 200 to the right is within Wide, which reaches 300
    // from its centre, but outside Small, which reaches 50, and a hit takes at least two areas.
    EXPECT_TRUE(Utils::IsInterfaceHit({540, 960}));
    EXPECT_FALSE(Utils::IsInterfaceHit({740, 960})) << "one area alone does not count";
}

TEST_F(DeveloperPartsTest, LocalizingTextShowsTheServersTextIfThereIsOne) {
    // The table is filled before the labels exist, because they take their text from it when they
    // start. A label whose key is missing keeps its own text but still gets the line spacing of
    // 0.8.
    ServerDataTable::Instance().LoadLangTable({{"hello", "Hallo"}});
    Stage(R"({"name": "Known", "Label": "a", "LocalizingText": "hello"},
             {"name": "Unknown", "Label": "b", "LocalizingText": "bye"})");

    EXPECT_EQ(LabelOf("Known").Text(), "Hallo");
    EXPECT_EQ(LabelOf("Unknown").Text(), "b");
    EXPECT_FLOAT_EQ(LabelOf("Unknown").lineSpacing, 0.8f);
}

TEST_F(DeveloperPartsTest, SystemVersionsAreComparedNumberByNumber) {
    ChangeServices(R"({"options": {"device": {"operatingSystem": "iOS 15.10"}}})");

    // Compared as text, 15.2.7 would rank above 15.10; compared by number, 10 beats 2. Missing
    // parts count as zero, so 15.10.0 equals 15.10 and 15.10.1 is newer.
    for (const char* older : {"9", "15", "15.2.7", "15.10.0"}) {
        EXPECT_TRUE(Utils::IsEqualOrHighlIOSVersion(older)) << older;
    }
    EXPECT_FALSE(Utils::IsEqualOrHighlIOSVersion("15.10.1"));
}

TEST_F(DeveloperPartsTest, PoolsAreFoundByTheirNames) {
    Stage(R"({"name": "GameEffect", "PrefabPool": {}})");

    // The pool is found through the name of its node. No node was staged for the game blocks, so
    // that pool reports itself as not enabled.
    EXPECT_EQ(Ref(PoolManager::PoolGameEffect())->Owner(), FindObject("GameEffect"));
    EXPECT_FALSE(PoolManager::IsEnablePoolGameBlocks());
}

TEST_F(DeveloperPartsTest, ABoardsTwoKindsOfDropAreJoinedByAComma) {
    // FromBoard accepts any type with these methods, so this small struct can replace a real
    // board. Apart from the two drop texts they return nothing, which leaves the drop as the one
    // thing under test.
    struct Board {
        std::string GetGeneratorDropJsonFormat() const { return drop; }

        std::string GetGeneratorSpecialDropJsonFormat() const { return "special"; }

        std::string GetBoardJsonFormat(int) const { return ""; }

        std::string GetDropBlockProbJsonFormat() const { return ""; }

        std::string GetMapParamJsonFormat() const { return ""; }

        std::string GetMovingJsonFormat() const { return ""; }

        std::string GetRoadJsonFormat() const { return ""; }

        std::string GetRotaitonJsonFormat() const { return ""; }

        std::string drop;
    };

    EXPECT_EQ(PacketGameMapData::FromBoard(1, 1, 0, Board{"plain"}).drop, "plain,special");
    // With no ordinary drops the comma must go as well, or the joined text would begin with an
    // empty entry.
    EXPECT_EQ(PacketGameMapData::FromBoard(1, 1, 0, Board{""}).drop, "special");
}

} // namespace
} // namespace plum
