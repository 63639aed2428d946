#include "core/save/save_file.h"

#include "engine/base/files.h"
#include "engine/base/log.h"

#include <cstdio>

namespace plum::save_file {

namespace {

std::string SparePath() {
    return PlayerData::GetFilePath() + ".spare";
}

std::string AsidePath(const std::string& path, int number) {
    return fmt::format("{}.damaged-{}", path, number);
}

/// Renames and does not copy, which works on a full disk too.
void PutAside(const std::string& path, std::string_view fault) {
    std::string aside;
    for (int number = 1; aside.empty() || files::Exists(aside); ++number) {
        aside = AsidePath(path, number);
    }

    const bool kept = std::rename(path.c_str(), aside.c_str()) == 0;
    LogError("The save file {} is damaged ({}): {} {}", path, fault,
             kept ? "kept as" : "could not keep it as", aside);
}

std::optional<PlayerData> ReadOrPutAside(const std::string& path) {
    const std::optional<std::string> text = files::Read(path);
    if (!files::Exists(path) || text == "") {
        return std::nullopt;
    }

    std::string fault = "it cannot be read";
    std::optional<PlayerData> record = text ? ParseRecord<PlayerData>(*text, &fault) : std::nullopt;
    if (!record) {
        PutAside(path, fault);
    }
    return record;
}

} // namespace

std::optional<PlayerData> Read() {
    const std::string path = PlayerData::GetFilePath();

    // Whoever deletes the file wants a new game. One that was put aside is missing for another reason.
    if (!files::Exists(path) && !files::Exists(AsidePath(path, 1))) {
        Clear();
        return std::nullopt;
    }

    std::optional<PlayerData> record = ReadOrPutAside(path);
    if (record) {
        return record;
    }

    record = ReadOrPutAside(SparePath());
    if (record) {
        LogWarning("Going on from the spare copy of the save file");
    }
    return record;
}

bool Write(const std::string& text) {
    if (!files::Replace(PlayerData::GetFilePath(), text)) {
        return false;
    }

    files::Replace(SparePath(), text);
    return true;
}

void Clear() {
    files::Remove(SparePath());
    files::Replace(PlayerData::GetFilePath(), "");
}

} // namespace plum::save_file
