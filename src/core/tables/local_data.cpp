/*
 * Reads a table from its copy in the data folder and falls back to the shipped resource when the
 * copy yields no text. `SaveFile` writes to the path that the next read tries first, so a saved
 * table takes precedence from then on. Copies are encrypted, while a build setting decides which
 * form of the shipped file is read.
 */
#include "core/tables/local_data.h"

#include "core/build_settings.h"
#include "core/tables/encryption.h"
#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/data/resources.h"
#include "engine/game.h"

namespace plum {

namespace {

std::string CopyPath(std::string_view fileName) {
    return fmt::format("{}/{}", Game::Current().Options().dataFolder, fileName);
}

std::string ReadCopy(std::string_view fileName) {
    const std::string path = CopyPath(fileName);
    if (!files::Exists(path)) {
        return "";
    }

    const std::optional<std::string> text = files::Read(path);
    if (!text) {
        // The unreadable copy is removed so that the next call does not stumble over it again.
        files::Remove(path);
        LogWarning("Quorvane LocalDataManager.GetFileContents MemoryStream ex: cannot read {}", path);
        return "";
    }
    // A copy that fails to decrypt counts as empty, which sends `GetFileContents` to the shipped
    // file; the copy stays in place.
    return DataEncryption::DecryptString(*text).value_or("");
}

std::string ReadShipped(std::string_view fileName) {
    const std::string name = LocalDataManager::RemoveFileNameExtension(fileName);
    if (BuildSettings::Instance().loadFromEncryptedFile) {
        return DataEncryption::DecryptString(resources::Text("table/" + name)).value_or("");
    }
    return resources::Text("table_decrypt/" + name);
}

} // namespace

std::string LocalDataManager::GetFileContents(std::string_view fileName) {
    std::string text = ReadCopy(fileName);
    if (text.empty()) {
        LogInfo("Quorvane LocalDataManager.GetFileContents start fileName:{}", fileName);
        text = ReadShipped(fileName);
    }

    LogInfo("Quorvane LocalDataManager.GetFileContents end fileName:{}", fileName);
    return text;
}

void LocalDataManager::SaveFile(std::string_view fileName, std::string_view jsonData) {
    // Empty data is ignored, so it cannot replace an existing copy.
    if (fileName.empty() || jsonData.empty()) {
        return;
    }
    if (!files::Replace(CopyPath(fileName), DataEncryption::EncryptString(jsonData))) {
        LogWarning("Quorvane LocalDataManager.SaveFile ex: cannot write {}", fileName);
    }
}

std::string LocalDataManager::RemoveFileNameExtension(std::string_view fileName) {
    // Four characters are cut whatever they are, so names must end like ".txt": "Option.txt"
    // becomes "Option", and a name of four characters or fewer becomes empty.
    constexpr size_t kExtensionLength = 4;
    fileName.remove_suffix(std::min(fileName.size(), kExtensionLength));
    return std::string(fileName);
}

std::string LocalDataString::GetString(StringIndex index) {
    return ReplaceAll(EnumName(index), "OCC", "OCC_");
}

} // namespace plum
