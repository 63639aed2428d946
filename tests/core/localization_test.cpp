/*
 * Loads translation tables and checks the lookups built on them. The XML table's first row assigns
 * a language to each column, and later rows supply texts by key. Loading prepares the texts for
 * the player's saved language, which plain lookups and labels then use. An older pipe-separated
 * table has its own loader and its own rule for faults.
 */
#include "core/text/localization.h"

#include "core/records/player_data.h"
#include "core/tables/localizing_table.h"
#include "engine/data/resources.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "support/game_test.h"

namespace plum {
namespace {

using namespace CustomLocalization;

// This must be the first row: the order of its cells decides which language a later cell belongs
// to.
constexpr auto kHeader = R"(<row key="KEY"> <t>English</t> <t>German</t> </row>)";

class LocalizationTest : public GameTest {
protected:
    static bool LoadRows(const std::string& rows) {
        return LoadXML(R"(<?xml version="1.0"?><table>)" + rows + "</table>");
    }

    // In a raw string \n stays a backslash and a letter, as in a table file. ASSERT_TRUE needs a
    // function that returns void, and its failure leaves only this helper, not the calling test.
    static void LoadSample() {
        ASSERT_TRUE(LoadRows(std::string(kHeader) + R"(
            <!-- between rows -->
            <row key="two"><t>one\ntwo</t><t>eins\nzwei</t></row>
            <row key="goal"><t>Win ({0}) <b>levels</b></t><!-- not translated --></row>)"));
    }
};

TEST_F(LocalizationTest, TextsUseThePlayersSavedLanguage) {
    EXPECT_EQ(Localize("two"), "two");
    LoadSample();
    EXPECT_EQ(PlayerData::Current().languageType, LanguageType::ENGLISH);
    EXPECT_EQ(Get("two"), "one\ntwo");
    // Asking for a language by name gives the cell as written, while the saved language's text has
    // real line breaks. GetKey likewise expects the written form.
    EXPECT_EQ(Get("two", LanguageType::GERMAN), "eins\\nzwei");
    EXPECT_EQ(Localize("goal", 3), "Win (3) <b>levels</b>");

    LanguageType found = LanguageType::UNKNOWN;
    EXPECT_EQ(GetKey("eins\\nzwei", found), "two");
    EXPECT_EQ(found, LanguageType::GERMAN);

    PlayerData::Current().languageType = LanguageType::GERMAN;
    // Setting the field alone does not switch the texts, so the table is loaded again. The row
    // "goal" has no German cell, hence the fallback.
    LoadSample();
    EXPECT_EQ(Get("two"), "eins\nzwei");
    EXPECT_EQ(Get("goal", "fallback"), "fallback");
}

TEST_F(LocalizationTest, LabelsFollowTheLanguageIfTheTableHasIt) {
    LoadSample();
    const Label* plain = InstantiateNode(*Json::Parse(R"({"Label": {"key": "two"}})"))->GetComponent<Label>();
    EXPECT_EQ(plain->Text(), "one\ntwo");

    SetLanguage(LanguageType::GERMAN);
    EXPECT_EQ(plain->Text(), "eins\nzwei");

    // The table has no Spanish column. The choice is saved all the same, but labels keep the
    // German text they had.
    SetLanguage(LanguageType::SPANISH);
    EXPECT_EQ(PlayerData::Current().languageType, LanguageType::SPANISH);
    EXPECT_EQ(plain->Text(), "eins\nzwei");
}

TEST_F(LocalizationTest, FaultyCellsAndRowsAreSkipped) {
    ExpectError("\"Elvish\" is no language");
    ExpectError("more cells");
    ExpectError("given twice");
    ExpectError("has no key");
    ASSERT_TRUE(LoadRows(R"(
        <row key="KEY"><t>Elvish</t><t>English</t></row>
        <row key="wide"><t>a</t><t>b</t><t>c</t></row>
        <row key="wide"><t>d</t><t>e</t></row>
        <row><t>f</t></row>)"));
    // The unknown first column is skipped but keeps its place, so English is the second cell, "b".
    // The surplus "c" is dropped, and the repeated row does not replace the first with "e".
    EXPECT_EQ(Get("wide"), "b");
    EXPECT_THAT(Languages(), testing::ElementsAre(LanguageType::ENGLISH));
}

TEST_F(LocalizationTest, AFaultyTableLoadsNothing) {
    ExpectError("names the columns");
    // The first row holds texts rather than the column names, so the load fails and not even "a"
    // can be found afterwards. A heading without any rows is refused as well.
    EXPECT_FALSE(LoadRows(R"(<row key="a"><t>a</t></row><row key="b"><t>b</t></row>)"));
    EXPECT_FALSE(LoadRows(kHeader));
    EXPECT_FALSE(LoadXML(""));
    EXPECT_FALSE(LoadXML("<table><row/><row/></table>"));
    EXPECT_EQ(Get("a"), std::nullopt);
}

TEST_F(LocalizationTest, ThePipeSeparatedTableKeepsTheRowsBeforeAFault) {
    // A row needs an index and ten texts. Row 8 is too short and ends the reading, so the complete
    // row 9 is lost as well and only row 7 remains.
    resources::Override("table/Text", "7|ko|en|ja|tw|cn|de|fr|ru|hi|pl\n8|short\n9|a|b|c|d|e|f|g|h|i|j\n");
    ExpectError("Error :1  Load_LocalizingTable");

    const std::vector<LocalizingT> rows = Load_LocalizingTable();
    ASSERT_EQ(rows.size(), 1u);
    EXPECT_EQ(rows[0].index, 7);
    EXPECT_EQ(rows[0].eng, "en");
    EXPECT_EQ(rows[0].pl, "pl");
}

} // namespace
} // namespace plum
