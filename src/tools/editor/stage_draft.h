#pragma once

#include "match3/stage/stage_record.h"

#include <optional>
#include <string>
#include <vector>

namespace plum {

/// The file in which the editor saves one stage.
///
/// Moves, goals and gates are typed into that file while the editor is open. So before it is written, what
/// has been typed is taken over. Whatever would be lost by this, or by a new stage, is kept beside the file
/// as "N.txt.old1" and so on.
class StageDraft {
public:
    StageDraft(int stageNumber, int setNumber);

    /// The draft, else the shipped stage, else a blank one.
    Stage Open();
    /// Lays what has been typed into the file over `record`, and says whether that has changed it. It is a
    /// three-way merge: the record as it was last read or written tells which side has changed a member.
    bool TakeTypedChanges(Stage& record);
    /// Says whether it was written.
    bool Save(const Stage& record);
    /// As `Save`, but the earlier draft is kept beside it.
    bool SaveAsNew(const Stage& record);
    /// Keeps the record beside the file if it holds anything that has not been saved.
    void KeepUnsaved(const Stage& record);

    bool Exists() const;

    const std::string& Path() const { return path; }

    /// What went wrong since this was last asked, in sentences for the designer.
    std::vector<std::string> TakeTroubles();

private:
    /// The file holds something that the editor has neither read nor written.
    bool HasUnknownText() const;
    bool MoveAside();
    bool KeepAside(const Stage& record);
    /// "N.txt.old1", or the first such name that is free.
    std::string FreeName() const;

    int stage = 0;
    int set = 0;
    std::string path;
    /// The file and its record, as they were last read or written.
    std::optional<std::string> knownText;
    Json knownRecord;
    std::vector<std::string> troubles;
};

} // namespace plum
