#include "core/save/save_file.h"

#include "engine/base/files.h"
#include "engine/base/log.h"

#include <algorithm>
#include <cstdio>
#include <numeric>

namespace plum::save_file {

namespace {

std::string SparePath() {
    return PlayerData::GetFilePath() + ".spare";
}

std::string AsidePath(const std::string& path, std::string_view label, int number) {
    return fmt::format("{}.{}-{}", path, label, number);
}

/// Renames the file, which unlike a copy works on a full disk. Returns the outcome as text for the log.
std::string PutAside(const std::string& path, std::string_view label) {
    std::string aside;
    for (int number = 1; aside.empty() || files::Exists(aside); ++number) {
        aside = AsidePath(path, label, number);
    }

    const bool kept = std::rename(path.c_str(), aside.c_str()) == 0;
    return fmt::format("{} {}", kept ? "kept as" : "could not keep it as", aside);
}

/// The player's progress, as numbers that can be compared one by one.
std::vector<int64_t> ProgressOf(const PlayerData& player) {
    int64_t furniture = 0;
    for (const UnlockedRoomData& room : player.homeDesignData.unlockedRoomData) {
        furniture += std::ssize(room.boughtItemData);
    }

    const auto sum = [](const std::vector<int>& counts) {
        return std::reduce(counts.begin(), counts.end(), int64_t{0});
    };
    const PlayerMatch3Data& levels = player.match3Data;
    return {levels.level,
            furniture,
            player.cointCount,
            player.gemCount,
            sum(levels.ingameBooster),
            sum(levels.headStartBoosterCounts),
            player.noAds,
            player.seasonPassData.seasonPassActive};
}

/// A damaged file may still parse, since missing keys are legal. The next save would then overwrite the good
/// spare copy.
void KeepSpareIfItHoldsMore(const PlayerData& record) {
    const std::optional<PlayerData> spare = ParseRecord<PlayerData>(files::Read(SparePath()).value_or(""));
    if (spare && !std::ranges::equal(ProgressOf(*spare), ProgressOf(record), std::less_equal())) {
        LogWarning("The spare copy holds more progress than the save file: {}",
                   PutAside(SparePath(), "kept"));
    }
}

std::optional<PlayerData> ReadOrPutAside(const std::string& path) {
    const std::optional<std::string> text = files::Read(path);
    if (!files::Exists(path) || text == "") {
        return std::nullopt;
    }

    std::string fault = "it cannot be read";
    std::optional<PlayerData> record = text ? ParseRecord<PlayerData>(*text, &fault) : std::nullopt;
    if (!record) {
        LogError("The save file {} is damaged ({}): {}", path, fault, PutAside(path, "damaged"));
    }
    return record;
}

} // namespace

std::optional<PlayerData> Read() {
    const std::string path = PlayerData::GetFilePath();

    // A player who deletes the file wants a new game. That is not so if it was renamed because it was
    // damaged.
    if (!files::Exists(path) && !files::Exists(AsidePath(path, "damaged", 1))) {
        Clear();
        return std::nullopt;
    }

    std::optional<PlayerData> record = ReadOrPutAside(path);
    if (record) {
        KeepSpareIfItHoldsMore(*record);
        return record;
    }

    record = ReadOrPutAside(SparePath());
    if (record) {
        LogWarning("Going on from the spare copy of the save file");
    }
    return record;
}

// A power cut may damage the file before it is flushed. The spare is flushed before it is renamed into place,
// so it is always complete.
bool Write(const std::string& text) {
    if (!files::ReplaceAndFlushLater(PlayerData::GetFilePath(), text)) {
        return false;
    }

    files::ReplaceLater(SparePath(), text);
    return true;
}

// Waits for the spare copy, because the next save replaces the file without a flush.
bool Flush() {
    return files::FinishWriting(SparePath()) || files::FinishWriting(PlayerData::GetFilePath());
}

void Clear() {
    files::Remove(SparePath());
    files::Replace(PlayerData::GetFilePath(), "");
}

} // namespace plum::save_file
