#include "engine/data/resources.h"
#include "engine/scene/binding.h"
#include "engine/scene/prefab.h"
#include "support/game_test.h"

namespace plum {
namespace {

class Gadget : public Component {
public:
    std::string caption;
    int weight = 1;
    Ref<Gadget> partner;
    Action action;
    std::string heard;

private:
    void Hear(const std::string& word) { heard += word; }

    FIELDS(Gadget, caption, weight, partner, action);
    HANDLERS(Hear);
};

REGISTER_COMPONENT(Gadget);

class Prefabs : public GameTest {
protected:
    static SceneObject* Build(std::string text) {
        resources::Override("prefabs/sample", std::move(text));
        return Instantiate("sample");
    }

    static Gadget& GadgetAt(std::string_view path) { return *FindObject(path)->GetComponent<Gadget>(); }
};

TEST_F(Prefabs, StylesNestedPrefabsAndOverridesAreAppliedInOrder) {
    resources::Override("styles/sample",
                        R"({"heavy": {"size": 40, "Gadget": {"weight": 9, "caption": "style"}}})");
    resources::Override("prefabs/inner",
                        R"({"Gadget": {"weight": 2}, "children": [{"name": "Knob", "Gadget": "knob"}]})");
    const SceneObject* root = Build(R"({"size": [200, 100], "children": [
        {"prefab": "inner", "style": "heavy", "anchor": "fill-top", "pivot": "top", "Gadget": "own",
         "children": [{"name": "Extra"}], "set": {"Knob": {"Gadget": {"weight": 5}}}}]})");

    EXPECT_EQ(GadgetAt("inner").caption, "own");
    EXPECT_EQ(GadgetAt("inner").weight, 9);
    EXPECT_EQ(GadgetAt("Knob").caption, "knob");
    EXPECT_EQ(GadgetAt("Knob").weight, 5);
    EXPECT_EQ(root->Find("inner")->Child(1)->name, "Extra");
    EXPECT_EQ(root->Find("inner")->WorldRect(), (Rect{{-120, 10}, {120, 50}}));
}

TEST_F(Prefabs, ACloneBindsToItsOwnChildrenAndToHandlersAbove) {
    SceneObject* root =
        Build(R"json({"Gadget": {}, "children": [{"name": "Row", "active": false, "children": [
        {"name": "Left", "Gadget": {"partner": "Right"}}, {"name": "Right", "Gadget": {}},
        {"name": "Bell", "children": [{"name": "Cord", "Gadget": {"action": "Hear(ring)"}}]}]}]})json");
    const SceneObject* copy = Clone(root->Find("Row"));

    EXPECT_TRUE(copy->IsActive());
    EXPECT_EQ(copy->Find("Left")->GetComponent<Gadget>()->partner->Owner(), copy->Find("Right"));

    Gadget* cord = copy->Find("Cord")->GetComponent<Gadget>();
    cord->action();
    EXPECT_EQ(cord->heard, "ring") << "the nearest component with that handler is its own";
}

TEST_F(Prefabs, FaultsNameFileAndPathAndTheRestIsBuilt) {
    const std::pair<const char*, const char*> cases[] = {
        {R"("Gadgit": {})", "prefabs/sample: sample/a: Gadgit: there is no such component"},
        {R"("Gadget": {"wieght": 1})", "sample/b: Gadget.wieght: there is no such field"},
        {R"("Gadget": {"partner": "Nobody"})", "sample/c: Gadget.partner: there is no object \"Nobody\""},
        {R"("Gadget": {"partner": "a"})", "sample/a has no"},
        {R"("Gadget": {"action": "Sing"})", "has a handler Sing"},
        {R"("anchor": "middle")", "sample/f: anchor: there is no anchor"},
        {R"("style": "unheard_of")", "prefabs/sample: there is no style \"unheard_of\""},
        {R"("style": "endless")", "contains itself"},
        {R"("prefab": "absent")", "prefabs/absent: there is no such resource"},
    };
    resources::Override("styles/sample", R"({"endless": {"style": "endless"}})");

    std::string children;
    char name = 'a';
    for (const auto& [keys, fault] : cases) {
        children += fmt::format(R"({{"name": "{}", {}}},)", name++, keys);
        ExpectError(fault);
    }
    Build(fmt::format(R"({{"children": [{} {{"name": "Last", "Gadget": "fine"}}]}})", children));
    EXPECT_EQ(GadgetAt("Last").caption, "fine");
}

} // namespace
} // namespace plum
