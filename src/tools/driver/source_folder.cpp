#include "tools/driver/source_folder.h"

#include "engine/base/files.h"

namespace plum {

std::string SourceFolder() {
    // The build folder has a link to the sources of the game's data.
    return files::ProgramFolder() + "/assets/../";
}

} // namespace plum
