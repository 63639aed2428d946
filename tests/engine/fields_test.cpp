#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/write_queue.h"
#include "engine/data/fields.h"
#include "engine/data/preferences.h"
#include "engine/data/resources.h"
#include "support/game_test.h"

namespace plum {
namespace {

NAMED_ENUM(Fruit, None = -1, Plum = 125, Pear);

struct Basket {
    Fruit fruit = Fruit::Plum;
    int64_t ticks = 639'000'000'000'000'001;
    float weight = 0.1f;
    std::vector<int> sizes{1, 2};
    std::optional<std::string> label;

    FIELDS(Basket, fruit, ticks, weight, sizes, label);
};

struct NamedBasket : Basket {
    static constexpr bool kEnumsByName = true;
    std::map<Fruit, int> counts{{Fruit::Pear, 2}};

    FIELDS_EXTENDING(NamedBasket, Basket, counts);
};

using Fields = GameTest;

TEST_F(Fields, AreWrittenInOrderAndExactly) {
    EXPECT_EQ(ToJson(Basket()).Dump(),
              R"({"fruit":125,"ticks":639000000000000001,"weight":0.1,"sizes":[1,2]})");
    EXPECT_THAT(ToJson(NamedBasket()).Dump(), testing::StartsWith(R"({"counts":{"Pear":2},"fruit":"Plum",)"));
}

TEST_F(Fields, PresentKeysOverrideTheDefaults) {
    const auto basket =
        ParseRecord<Basket>("\xef\xbb\xbf"
                            R"({"fruit":"Pear","sizes":[7],"weight":null,"label":"","new":1})");
    ASSERT_TRUE(basket);
    EXPECT_EQ(ToJson(*basket).Dump(),
              R"({"fruit":126,"ticks":639000000000000001,"weight":0.1,"sizes":[7],"label":""})");
}

TEST_F(Fields, FaultsNameTheirPath) {
    const std::pair<std::string, const char*> cases[] = {
        {R"({"sizes":[1,"two"]})", "sizes[1]: expected a whole number, found a text"},
        {R"({"sizes":[99999999999]})", "sizes[0]: the number is too large"},
        {R"({"fruit":"Fig"})", "fruit: \"Fig\" is not one of its values"},
        {"[]", "expected a map"},
        {"{\n\"fruit\":", "line 2"},
        {std::string(100'000, '['), "nested too deeply"},
    };
    for (const auto& [text, fault] : cases) {
        std::string error;
        EXPECT_FALSE(ParseRecord<Basket>(text, &error));
        EXPECT_THAT(error, testing::HasSubstr(fault));
    }
}

TEST_F(Fields, ABrokenCharacterDoesNotSpoilTheWholeText) {
    Basket basket;
    basket.label = "Ren\xc3";
    EXPECT_TRUE(ParseRecord<Basket>(ToJson(basket).Dump()));
}

using Storage = GameTest;

TEST_F(Storage, PreferencesKeepWhatWasLastSaved) {
    PlayerPreferences().SetFloat("volume", 1);
    NewGame();
    PlayerPreferences().SetInt("unsaved", 1);
    NewGame(Ending::Kill);

    EXPECT_EQ(PlayerPreferences().GetFloat("volume"), 1);
    EXPECT_EQ(PlayerPreferences().GetInt("volume", -1), -1);
    EXPECT_FALSE(PlayerPreferences().HasKey("unsaved"));
}

TEST_F(Storage, DamagedPreferencesAreKeptAside) {
    ExpectError("is damaged");
    const std::string path = options.dataFolder + "/preferences.json";
    files::Replace(path, "{\"half");
    NewGame();
    EXPECT_EQ(files::Read(path + ".damaged"), "{\"half");
}

TEST_F(Storage, AFailedWriteLeavesTheOldFile) {
    ExpectError("Could not write");
    const std::string path = options.dataFolder + "/save";
    files::Replace(path, "old");
    // A folder with the temporary file's name makes the write fail, even for root.
    files::Replace(path + ".tmp/obstacle", "");

    EXPECT_FALSE(files::Replace(path, "new"));
    EXPECT_EQ(files::Read(path), "old");
}

TEST_F(Storage, BackgroundWritesKeepTheirOrderAndReportAFailure) {
    const std::string path = options.dataFolder + "/save";
    for (int round = 0; round < 20; ++round) {
        files::ReplaceLater(path, "first");
        files::ReplaceLater(path, "second");
        EXPECT_EQ(files::Read(path), "second");

        files::ReplaceLater(path, "overtaken");
        files::Replace(path, "last");
        EXPECT_EQ(files::Read(path), "last");
    }

    ExpectError("Could not write");
    files::Replace(path + ".tmp/obstacle", "");
    files::ReplaceLater(path, "new");
    EXPECT_FALSE(files::FinishWriting(path));
    EXPECT_EQ(files::Read(path), "last");

    // Another file's write, a moment later, tries it again.
    files::Remove(path + ".tmp");
    files::ReplaceLater(options.dataFolder + "/another", "");
    EXPECT_TRUE(files::FinishWriting(path));
    EXPECT_EQ(files::Read(path), "new");
}

TEST_F(Storage, ARemovedFileIsNotWrittenAgain) {
    ExpectError("Could not write");
    const std::string path = options.dataFolder + "/removed/save";
    files::Replace(path + ".tmp/obstacle", "");
    files::ReplaceLater(path, "text");
    EXPECT_FALSE(files::FinishWriting(path));

    files::Remove(options.dataFolder + "/removed");
    files::FinishAllWriting();
    EXPECT_FALSE(files::Exists(path));
}

TEST_F(Storage, AJobThatThrowsHasFailed) {
    WriteQueue queue;
    queue.Add("save", []() -> int { throw std::bad_alloc(); });
    EXPECT_NE(queue.Finish("save"), 0);
    EXPECT_TRUE(queue.Has("save"));
}

TEST_F(Storage, ResourcePathsCannotLeaveTheirFolders) {
    EXPECT_FALSE(resources::Exists("../CMakeLists.txt"));
    EXPECT_EQ(resources::Text("no/such/text"), "");
}

TEST_F(Storage, AnUnwritableFolderIsOneErrorUntilAWriteSucceeds) {
    const std::string notAFolder = options.dataFolder + "/file";
    std::vector<LogLevel> levels;
    const LogSink testsSink = SetLogSink([&](LogLevel level, std::string_view) { levels.push_back(level); });

    for (const char* name : {"", "/a", "/b", "", "/a"}) {
        files::Replace(notAFolder + name, "text");
    }

    SetLogSink(testsSink);
    EXPECT_THAT(levels, testing::ElementsAre(LogLevel::Error, LogLevel::Info, LogLevel::Error));
}

} // namespace
} // namespace plum
