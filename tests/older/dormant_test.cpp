/*
 * Guards the border between the older shell and the live data. It collects the component names
 * registered in the older sources, then walks the JSON of scenes, prefabs and styles and reports
 * each use of such a component or of an older resource. Files on the list of exceptions are
 * skipped.
 */
#include "engine/base/files.h"
#include "engine/data/resources.h"
#include "support/game_test.h"
#include "tools/driver/source_folder.h"

#include <filesystem>
#include <regex>
#include <set>

namespace plum {

namespace {

/// The files that may use the older shell, by the start of their paths below assets/.
constexpr const char* kOlderData[] = {"prefabs/older/",
                                      "prefabs/popups/MissionPop",
                                      "prefabs/popups/PopupMission",
                                      "styles/older",
                                      "scenes/Older",
                                      "scenes/DeveloperTools",
                                      "scenes/LogoMovie",
                                      "scenes/logo"};

// Reads the names from the source text, so a new component is covered as soon as it is registered.
// The pattern also takes names with a namespace, such as Older::Cloud, but no spaces inside the
// brackets.
std::set<std::string> ComponentsOfTheOlderShell() {
    const std::regex registration(R"(REGISTER_COMPONENT\(([\w:]+)\))");

    std::set<std::string> names;
    for (const auto& file : std::filesystem::recursive_directory_iterator(SourceFolder() + "src/older")) {
        // Directories count as empty text. The text needs a name of its own because the matches
        // point into it.
        const std::string text = file.is_regular_file() ? files::Read(file.path()).value() : "";
        for (std::sregex_iterator match(text.begin(), text.end(), registration), end; match != end; ++match) {
            names.insert(match->str(1));
        }
    }
    return names;
}

// Checks the node's own text, then goes down into lists and objects; a node with neither ends the
// recursion. Components appear as keys and resources as values, so both are compared. Failures
// don't stop the walk, so one run reports them all.
void ExpectNothingOlder(const Json& node, const std::set<std::string>& components, const std::string& file) {
    EXPECT_FALSE(node.AsText().starts_with("older/") || node.AsText().starts_with("older_"))
        << file << " uses " << node.AsText();

    for (const Json& item : node.Items()) {
        ExpectNothingOlder(item, components, file);
    }
    for (const auto& [key, value] : node.Members()) {
        EXPECT_FALSE(components.contains(key)) << file << " uses " << key;
        ExpectNothingOlder(value, components, file);
    }
}

using DormantCodeTest = GameTest;

TEST_F(DormantCodeTest, NoLiveSceneOrPrefabUsesTheOlderShell) {
    const std::set<std::string> components = ComponentsOfTheOlderShell();
    // With an empty set the component check below would pass for every file, so one known name
    // proves that the search worked.
    ASSERT_TRUE(components.contains("Popup_Manager"));

    for (const std::string folder : {"scenes", "prefabs", "styles"}) {
        for (const std::string& name : resources::ListJsonBelow(folder)) {
            const std::string file = folder + "/" + name;
            // Compares only the start of the path, so "scenes/Older" also exempts
            // scenes/OlderShell.
            if (std::ranges::none_of(kOlderData,
                                     [&](const char* start) { return file.starts_with(start); })) {
                ExpectNothingOlder(resources::LoadJson(file), components, file);
            }
        }
    }
}

} // namespace

} // namespace plum
