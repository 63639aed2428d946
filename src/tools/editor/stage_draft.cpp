#include "tools/editor/stage_draft.h"

#include "engine/base/files.h"
#include "match3/stage/file_manager.h"
#include "match3/stage/stage_data.h"
#include "tools/editor/painting.h"

#include <fmt/ranges.h>

namespace plum {

namespace {

/// The game loads no other set of drafts.
constexpr int kPlayedSet = 0;

/// As JSON, with the drop directions that the editor fills in.
Json ComparableRecord(Stage record) {
    record.DropDirs.resize(kCellCount, {DROP_DIR::U});
    return ToJson(record);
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

    // Member by member: what only the file has changed is taken, and where both have, the editor wins.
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
    int number = 1;
    while (files::Exists(fmt::format("{}.old{}", path, number))) {
        ++number;
    }

    if (!JFileMgr::File_Move(path, fmt::format("{}.old{}", path, number))) {
        return false;
    }
    troubles.push_back(fmt::format("The earlier draft is kept beside it as {}.txt.old{}.", stage, number));
    return true;
}

} // namespace plum
