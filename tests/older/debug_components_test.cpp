#include "app/areas.h"
#include "engine/audio/audio_mixer.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "engine/ui/text_field.h"
#include "harness/whole_game_test.h"
#include "older/helpers/utils.h"
#include "services/local/local_services.h"

namespace plum {
namespace {

class DebugComponentsTest : public WholeGameTest {
protected:
    DebugComponentsTest() {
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

TEST_F(DebugComponentsTest, TheLevelFieldClicksOnlyForALevelThatExists) {
    Stage(R"({"name": "Field", "LevelInputField": ".", "TextField": {},
              "children": [{"name": "Load", "size": 100, "Button": {"onClick": "LoadLevel", "sound": ""}}]})");

    const std::pair<const char*, int> cases[] = {{"0", 0}, {"1", 1}, {"40", 1}, {"41", 0}, {"ten", 0}};
    for (const auto& [typed, clicks] : cases) {
        GameAudio().ForgetPlayed();
        FindObject("Field")->GetComponent<TextField>()->SetText(typed);
        driver.Tap("Load");
        EXPECT_EQ(GameAudio().TimesPlayed("ButtonClick"), clicks) << typed;
    }
}

TEST_F(DebugComponentsTest, TheObjectUnderThePointerIsNamedAndOverlapsAreDetected) {
    Stage(R"({"name": "Report", "Label": "", "DebugEventSystem": {}},
             {"name": "Wide", "size": 600, "TouchArea": {}}, {"name": "Small", "size": 100, "TouchArea": {}})");

    driver.Tap("Small");
    EXPECT_THAT(LabelOf("Report").Text(), testing::EndsWith("/Small"));
    EXPECT_TRUE(Utils::IsInterfaceHit({540, 960}));
    EXPECT_FALSE(Utils::IsInterfaceHit({740, 960})) << "one area alone does not count";
}

} // namespace
} // namespace plum
