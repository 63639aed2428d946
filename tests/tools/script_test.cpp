#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/canvas_test.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "tools/driver/script.h"

namespace plum {
namespace {

using testing::HasSubstr;

std::string Play(std::string_view script) {
    std::string answers;
    for (const std::string_view line : Split(script, '\n')) {
        answers += RunScriptLine(line);
    }
    return answers;
}

template <class T>
T* Widget(std::string_view name) {
    return FindObject(name)->GetComponent<T>();
}

using Script = CanvasTest;

TEST_F(Script, TreeListsWhatIsVisibleAndWhatCanBePressed) {
    Add(R"({"name": "Go", "at": [0, 500], "size": [200, 100], "Button": {},
        "children": [{"name": "Caption", "size": [100, 50], "Label": "Level\n<color=red>12</color>"}]})");
    Add(R"({"name": "Covered", "size": 100, "Button": {}})");
    Add(R"({"name": "Cover", "size": 200, "TouchArea": {}})");
    Add(R"({"name": "Away", "at": [900, 0], "size": 100, "Button": {}})");

    EXPECT_EQ(Play("tree"), "Go\tLevel 12\t440 410 200 100\tpress\n"
                            "Caption\tLevel 12\t490 435 100 50\tpress\n"
                            "Covered\t\t490 910 100 100\t-\n"
                            "Cover\t\t440 860 200 200\tpress\n");

    int clicks = 0;
    Widget<Button>("Go")->clicked.Add(nullptr, [&] { ++clicks; });
    Widget<Button>("Covered")->clicked.Add(nullptr, [&] { clicks += 100; });
    Play("until Level 12\nuntil Level 12 3\ntap Level 12\ntap Canvas/Go\ntap 540 460\ntap Covered");
    EXPECT_EQ(clicks, 3);
}

TEST_F(Script, UntilWaitsAlsoForATextThatEndsInANumber) {
    SceneObject* button = Add(R"({"active": false, "size": 100, "Button": {}, "Label": "Level 1"})");
    DelayedCall(button, 3, [button] { button->SetActive(true); });

    Play("until Level 1");
    EXPECT_NEAR(GameClock().Time(), 3, 0.05);
}

TEST_F(Script, ARunAnswersEachCommandAndEndsAtTheFirstThatFails) {
    const std::pair<std::string, std::string> cases[] = {
        {"tap Nobody", "nothing visible is called or shows \"Nobody\""},
        {"until Nobody 0.1", "\"Nobody\" is not visible"},
        {"wait long", "must be a number"},
        {"drag 1 2 3", "must be a number"},
        {"dance", "there is no command"},
    };
    const std::string file = options.dataFolder + "/script.txt";

    for (const auto& [line, reason] : cases) {
        files::Replace(file, "# a note\nwait 0.1\n" + line + "\nquit\n");
        testing::internal::CaptureStdout();
        EXPECT_EQ(RunScript(file), 1);
        EXPECT_THAT(testing::internal::GetCapturedStdout(),
                    AllOf(testing::StartsWith("ok\nerror: "), HasSubstr(reason)));
    }
    EXPECT_FALSE(game->IsQuitRequested());
}

} // namespace
} // namespace plum
