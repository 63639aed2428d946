/*
 * Wraps file and directory calls so that they accept backslashes and report failure through their
 * result. Each path goes through `Forward` first, and text files gain a byte-order mark when
 * written and lose it when read.
 */
#include "match3/stage/file_manager.h"

#include "engine/base/files.h"
#include "engine/base/text.h"

#include <filesystem>

namespace plum::JFileMgr {

namespace {

// The mark in UTF-8, three bytes long.
constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";

std::string Forward(std::string_view path) {
    return ReplaceAll(path, "\\", "/");
}

} // namespace

bool File_Exist(std::string_view path) {
    std::error_code error;
    // With an error code the call does not throw for a file system error, and an unreadable path
    // simply counts as no file.
    return std::filesystem::is_regular_file(Forward(path), error);
}

bool File_Create(std::string_view path, std::string_view bytes) {
    return files::Replace(Forward(path), bytes);
}

bool File_Create_String(std::string_view path, std::string_view text) {
    return File_Create(path, std::string(kByteOrderMark).append(text));
}

std::string File_Read_String(std::string_view path) {
    const std::string text = files::Read(Forward(path)).value_or("");
    return text.starts_with(kByteOrderMark) ? text.substr(kByteOrderMark.size()) : text;
}

bool File_Delete(std::string_view path) {
    std::error_code error;
    // Also false when there was nothing to delete.
    return std::filesystem::remove(Forward(path), error);
}

bool File_Move(std::string_view from, std::string_view to) {
    std::error_code error;
    std::filesystem::rename(Forward(from), Forward(to), error);
    return !error;
}

bool Directory_Exist(std::string_view path) {
    std::error_code error;
    return std::filesystem::is_directory(Forward(path), error);
}

bool Directory_Create(std::string_view path) {
    std::error_code error;
    std::filesystem::create_directories(Forward(path), error);
    // The call's own result is false for a directory that already exists, so success is judged by
    // the error code.
    return !error;
}

} // namespace plum::JFileMgr
