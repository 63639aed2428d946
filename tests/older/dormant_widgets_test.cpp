/*
 * Exercises widgets that are built from small JSON nodes, mostly on the popup canvas, and checks
 * the state they reach after a frame or a few seconds. The pool and the aligner are used directly
 * as plain objects, while the other widgets work as components.
 */
#include "core/text/localization.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "older/rooms/item_authoring.h"
#include "older/widgets/localization_text.h"
#include "older/widgets/reward_item_aligner.h"
#include "older/widgets/template_pool.h"
#include "older/widgets/text_grid_animation.h"
#include "ui/popup_layer_test.h"

namespace plum {

namespace {

class DormantWidgets : public PopupLayerTest {
protected:
    /// On the popup canvas.
    static SceneObject* Add(const std::string& node) {
        // The new node hangs below the popups' root, so widgets that look for a canvas above them
        // find one.
        return InstantiateNode(Json::Parse(node).value(), Popups().rootTransform);
    }
};

TEST_F(DormantWidgets, ABackgroundGrowsUntilItCoversTheCanvas) {
    const SceneObject* background = Add(R"({"size": [1000, 500], "BackgroundFitCamera": {}})");
    Step();
    // Both sides have grown by 3.86, from 1000 to 3860 and from 500 to 1930, so the picture keeps
    // its shape of two to one.
    EXPECT_LT(glm::distance(background->size, Vec2(3860, 1930)), 0.1f);
}

TEST_F(DormantWidgets, ATextGridUnfoldsFromItsRightHalf) {
    auto* grid = Add(R"({"TextGridAnimationController": {}})")->GetComponent<TextGridAnimationController>();
    Step();
    // The counts fit 30 by 10 cells: 31 * 11 corners make 341, and 300 cells of two triangles take
    // 1800 indices. A wrong count ends the test before the first vertex is read.
    ASSERT_EQ(grid->vertices.size(), 341u);
    EXPECT_EQ(grid->triangles.size(), 1800u);
    EXPECT_EQ(grid->vertices[0].position, Vec2(15, -2.5f));

    // At 1 the grid is fully unfolded and the first vertex has reached its place at the origin;
    // before that it waited at x 15.
    grid->t = 1;
    Step();
    EXPECT_EQ(grid->vertices[0].position, Vec2(0, 0));
}

TEST_F(DormantWidgets, ATemplatePoolHandsOutPreparedCopiesAndThenNewOnes) {
    // The sample is inactive, and the pool is expected to switch a copy on only when handing it
    // out.
    SceneObject* shelf = Add(R"({"children": [{"name": "Sample", "active": false}]})");
    TemplatePool pool;
    pool.sample = shelf->Child(0);
    pool.prepoolCount = 1;
    // Adds the one prepared copy behind the sample, which makes it child 1 of the shelf.
    pool.PreCache(shelf);

    EXPECT_FALSE(shelf->Child(1)->IsActive());
    EXPECT_EQ(pool.Get(), shelf->Child(1));
    EXPECT_TRUE(shelf->Child(1)->IsActive());
    // The prepared copy is used up by now, so this one is made on demand and has no parent; the
    // caller has to place it.
    EXPECT_FALSE(pool.Get()->Parent());
}

TEST_F(DormantWidgets, TheAlignerPlacesAnItemOfEveryKindCurrenciesFirst) {
    RewardItemAligner aligner;
    // Adds the kinds from the highest value down to 0, so the order of adding can't pass for the
    // sorted order that Align has to produce.
    for (int kind = static_cast<int>(RewardType::collectorItem); kind >= 0; --kind) {
        aligner.Add(static_cast<RewardType>(kind), 65);
    }
    aligner.Align(1, 2);

    EXPECT_EQ(Vec2(aligner.GetList().front()->WorldPosition()), Vec2(-1.5f, 1));
    EXPECT_EQ(Vec2(aligner.GetList().back()->WorldPosition()), Vec2(6, -1));
    // The amount of 65 reads as one minute and five seconds only on a kind that is measured in
    // time, and exactly one kind is.
    const auto isTime = [](const SceneObject* item) {
        return item->GetComponentInChildren<Label>()->Text() == "00:01:05";
    };
    EXPECT_EQ(std::ranges::count_if(aligner.GetList(), isTime), 1);
}

TEST_F(DormantWidgets, AnItemInTheAuthoringToolIsNamedAfterItsPicturesAndShowsOneLook) {
    SceneObject* root = InstantiateNode(*Json::Parse(R"({
        "DecompressedDesignItem": {"sprites": ["room_1/sofa_1", "room_1/sofa_2"], "primaryData": {"variantIndex": 7}},
        "children": [{"name": "icon"}, {"name": "sub0", "children": [
            {"name": "default", "SpriteRenderer": {}},
            {"name": "a", "SpriteRenderer": {}},
            {"name": "b", "SpriteRenderer": {}}]}]})"));
    Step();

    auto* item = root->GetComponent<DecompressedDesignItem>();
    // The name is the picture's without its folder and number: room_1/sofa_1 becomes sofa.
    EXPECT_EQ(root->name, "sofa");
    EXPECT_EQ(item->GetVariantCount(), 2);
    EXPECT_EQ(item->primaryData.variantIndex, 1);
    EXPECT_TRUE(root->Find("b")->IsActive());
    EXPECT_FALSE(root->Find("default")->IsActive());

    // A variant of -1 means the default look, and choosing it hides the look shown before.
    item->SetVariant(-1);
    EXPECT_FALSE(root->Find("b")->IsActive());
    EXPECT_TRUE(root->Find("default")->IsActive());
}

TEST_F(DormantWidgets, ARotatingObjectTurnsSteadily) {
    const SceneObject* wheel = Add(R"({"Garden::Rotate": 30})");
    StepSeconds(2);
    // 30 degrees a second for two seconds make 60, with a degree of tolerance for the length of
    // the frames.
    EXPECT_NEAR(wheel->rotation, 60, 1);
}

TEST_F(DormantWidgets, ALocalizedTextFollowsTheLanguageIfTheTableHasIt) {
    // The first row names the language of each column. The row "goal" has an English text only,
    // and no row has a Spanish one.
    ASSERT_TRUE(CustomLocalization::LoadXML(R"(<?xml version="1.0"?><table>
        <row key="KEY"> <t>English</t> <t>German</t> </row>
        <row key="two"><t>two</t><t>zwei</t></row>
        <row key="goal"><t>Win ({0}) <b>levels</b></t></row></table>)"));
    auto* text = Add(R"({"Label": {}, "LocalizationText": "two"})")->GetComponent<LocalizationText>();
    EXPECT_EQ(text->GetText(), "two");

    text->ApplyTextColorWithKey("goal", "ff0000");
    // A key that isn't in the table leaves the text alone, so the result of the line before must
    // still stand.
    text->ApplyTextColorWithKey("missing", "ff0000");
    // The round brackets mark the part to colour and are replaced by the colour tag. The
    // placeholder and the bold tags survive.
    EXPECT_EQ(text->GetText(), "Win <color=#ff0000>{0}</color> <b>levels</b>");

    // Goes back to a key with a German text, since the widget follows a change of language by the
    // key it was last given.
    text->ApplyTextWithKey("two");
    CustomLocalization::SetLanguage(LanguageType::GERMAN);
    EXPECT_EQ(text->GetText(), "zwei");
    CustomLocalization::SetLanguage(LanguageType::SPANISH);
    // Without a Spanish text the label keeps its last one and doesn't fall back to English.
    EXPECT_EQ(text->GetText(), "zwei");
}

} // namespace

} // namespace plum
