#pragma once

#include "match3/stage/stage_record.h"

#include <optional>
#include <string>
#include <vector>

namespace plum {

/// The file in which the editor saves one stage.
///
/// Moves, goals and gates are typed into that file while the editor is open. So before it is written, what
/// has been typed is taken over; a file that cannot be taken over is kept under another name.
class StageDraft {
public:
    StageDraft(int stageNumber, int setNumber);

    /// The draft, else the shipped stage, else a blank one.
    Stage Open();
    /// Lays what has been typed into the file over `record`, and says whether that has changed it.
    bool TakeTypedChanges(Stage& record);
    /// Says whether it was written.
    bool Save(const Stage& record);

    bool Exists() const;

    const std::string& Path() const { return path; }

    /// What went wrong since this was last asked, in sentences for the designer.
    std::vector<std::string> TakeTroubles();

private:
    /// The file holds something that the editor has neither read nor written.
    bool HasUnknownText() const;
    bool MoveAside();

    int stage = 0;
    int set = 0;
    std::string path;
    /// The file and its record, as they were last read or written.
    std::optional<std::string> knownText;
    Json knownRecord;
    std::vector<std::string> troubles;
};

} // namespace plum
