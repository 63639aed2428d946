#include "engine/ui/tabs.h"

#include "engine/canvas_test.h"
#include "engine/graphics/image.h"

namespace plum {
namespace {

class NotingPage : public TabPage {
public:
    void OnInitialize() override { heard += Owner()->IsActive() ? "I" : "i"; }

    void OnSelected(int) override { heard += "+"; }

    void OnDeselected(int) override { heard += "-"; }

    std::string heard;
};

REGISTER_COMPONENT(NotingPage);

class TabsTest : public CanvasTest {
protected:
    /// Two tabs in a group of that type, which gets these further fields.
    template <class Group>
    Group* AddTabs(const std::string& type, const std::string& fields) {
        return Add<Group>(R"({")" + type + R"(": {)" + fields + R"(, "tabInfos": [
                {"tabButton": "A", "tabPage": "PageA"}, {"tabButton": "B", "tabPage": "PageB", "id": 7}]},
            "children": [
                {"name": "A", "size": 100, "Image": {}, "Button": {}, "TabButton": {"tabButton": "."}},
                {"name": "B", "at": [200, 0], "size": 100, "Image": {}, "Button": {},
                 "TabButton": {"tabButton": ".", "txtTitleActive": "Title"}, "children": [{"name": "Title"}]},
                {"name": "PageA", "NotingPage": {}},
                {"name": "PageB", "NotingPage": {}}]})");
    }

    static std::string Heard(const char* page) { return FindObject(page)->GetComponent<NotingPage>()->heard; }
};

TEST_F(TabsTest, APressShowsItsPageAndTintsItsButton) {
    TabGroup* group = AddTabs<TabGroup>("TabGroup", R"("selectColor": "#000000")");
    driver.Press("B");
    driver.Press("B");

    EXPECT_EQ(Heard("PageA"), "i+-");
    EXPECT_EQ(Heard("PageB"), "i+-+");
    EXPECT_FALSE(FindObject("PageA")->IsActive());
    EXPECT_EQ(FindObject("A")->GetComponent<Image>()->color, kWhite);
    EXPECT_EQ(FindObject("B")->GetComponent<Image>()->color, kBlack);

    group->ClearAll();
    Step();
    EXPECT_EQ(FindObject("PageB"), nullptr);
    EXPECT_EQ(group->currentTabIndex, 1);
}

TEST_F(TabsTest, OnlyTheFirstListenerIsToldOfChanges) {
    TabGroupSlide* group = AddTabs<TabGroupSlide>("TabGroupSlide", R"("autoInit": false)");
    std::vector<int> ids;
    group->Initialize([&](const TabInfoSlide& tab) { ids.push_back(tab.id); });
    group->Initialize([&](const TabInfoSlide&) { ids.push_back(-1); });
    EXPECT_FALSE(FindObject("Title")->IsActive());

    driver.Press("B");
    EXPECT_THAT(ids, testing::ElementsAre(0, 7));
    EXPECT_EQ(Heard("PageB"), "i+");
    EXPECT_TRUE(FindObject("Title")->IsActive());
}

} // namespace
} // namespace plum
