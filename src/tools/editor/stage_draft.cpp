#include "tools/editor/stage_draft.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "match3/stage/file_manager.h"
#include "match3/stage/stage_data.h"
#include "match3/stage/stage_json.h"
#include "tools/editor/painting.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <filesystem>

namespace plum {

namespace {

/// The game loads no other set of drafts.
constexpr int kPlayedSet = 0;

/// What the mouse paints. The other members are typed.
constexpr std::string_view kPaintedMembers[] = {"panels", "items", "colors", "DropDirs", "focus"};

/// As JSON, with the drop directions that the editor fills in.
Json ComparableRecord(Stage record) {
    record.DropDirs.resize(kCellCount, {DROP_DIR::U});
    return ToJson(record);
}

std::string FileNameOf(const std::string& path) {
    return std::filesystem::path(path).filename();
}

} // namespace

StageDraft::StageDraft(int stageNumber, int setNumber)
    : stage(stageNumber), set(setNumber), path(DataManager::DraftPath(stageNumber, setNumber)) {}

Stage StageDraft::Open() {
    std::string fault;
    const std::optional<Stage> loaded = DataManager::LoadStage(stage, set, &fault);
    const bool hasDraft = set == kPlayedSet && Exists();

    if (!fault.empty()) {
        troubles.push_back(fmt::format("The file cannot be read, so this is a blank stage: {}", fault));
    } else if (hasDraft && JFileMgr::File_Read_String(path).empty()) {
        troubles.push_back("The draft is empty or cannot be read.");
    } else if (!loaded) {
        troubles.push_back(
            fmt::format("There is no stage {} yet. Save, then type moves and goals into the draft.", stage));
    } else if (hasDraft) {
        knownText = files::Read(path);
    }

    const Stage record = loaded.value_or(BlankStage());
    knownRecord = ComparableRecord(record);
    return record;
}

bool StageDraft::TakeTypedChanges(Stage& record) {
    if (set != kPlayedSet || !HasUnknownText() || JFileMgr::File_Read_String(path).empty()) {
        return false;
    }

    std::string fault;
    const std::optional<Stage> typed = DataManager::LoadStage(stage, set, &fault);
    if (!typed) {
        troubles.push_back(fmt::format("What was typed into the draft cannot be read: {}", fault));
        return false;
    }

    // What only the file has changed is taken, and where both have, the editor wins.
    const Json typedRecord = ComparableRecord(*typed);
    const Json edited = ComparableRecord(record);
    Json merged = edited;
    std::vector<std::string> conflicts;
    for (const auto& [key, value] : typedRecord.Members()) {
        if (edited[key] == knownRecord[key]) {
            merged.Set(key, value);
        } else if (value != knownRecord[key] && value != edited[key]) {
            conflicts.push_back(key);
        }
    }

    // A text editor that held an older draft has written its cells back too.
    const bool replacesCells = std::ranges::any_of(
        kPaintedMembers, [&](std::string_view member) { return merged[member] != edited[member]; });
    if (replacesCells && !KeepAside(record)) {
        return false;
    }

    if (conflicts.empty()) {
        knownText = files::Read(path);
    } else {
        troubles.push_back(fmt::format("Changed both here and in the draft, and saved as it is here: {}.",
                                       fmt::join(conflicts, ", ")));
    }
    knownRecord = typedRecord;
    FromJson(record, merged, path);
    return merged != edited;
}

bool StageDraft::Save(const Stage& record) {
    if ((HasUnknownText() && !MoveAside()) || !DataManager::SaveStage(stage, record, set)) {
        troubles.push_back(fmt::format("Not saved: {} cannot be written.", path));
        return false;
    }

    knownText = files::Read(path);
    knownRecord = ComparableRecord(record);
    return true;
}

bool StageDraft::SaveAsNew(const Stage& record) {
    if (Exists() && !MoveAside()) {
        troubles.push_back(fmt::format("Not saved: {} cannot be moved.", path));
        return false;
    }
    return Save(record);
}

void StageDraft::KeepUnsaved(const Stage& record) {
    if (ComparableRecord(record) != knownRecord && KeepAside(record)) {
        LogWarning("Stage {} was left without saving: {}", stage, TakeTroubles().back());
    }
}

bool StageDraft::Exists() const {
    return JFileMgr::File_Exist(path);
}

std::vector<std::string> StageDraft::TakeTroubles() {
    return std::exchange(troubles, {});
}

bool StageDraft::HasUnknownText() const {
    return Exists() && (!knownText || files::Read(path) != knownText);
}

bool StageDraft::MoveAside() {
    const std::string name = FreeName();
    if (!JFileMgr::File_Move(path, name)) {
        return false;
    }
    troubles.push_back(fmt::format("The earlier draft is kept beside it as {}.", FileNameOf(name)));
    return true;
}

bool StageDraft::KeepAside(const Stage& record) {
    const std::string name = FreeName();
    if (!JFileMgr::File_Create_String(name, FormatStageJson(record))) {
        troubles.push_back(fmt::format("{} cannot be written.", name));
        return false;
    }
    troubles.push_back(
        fmt::format("What was painted here is kept beside the draft as {}.", FileNameOf(name)));
    return true;
}

std::string StageDraft::FreeName() const {
    int number = 1;
    while (files::Exists(fmt::format("{}.old{}", path, number))) {
        ++number;
    }
    return fmt::format("{}.old{}", path, number);
}

} // namespace plum
