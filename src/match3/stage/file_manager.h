#pragma once

#include <string>
#include <string_view>

/// The level editor's files. Paths may use backslashes. Functions that change a file return whether they
/// succeeded.
namespace plum::JFileMgr {

bool File_Exist(std::string_view path);
bool File_Create(std::string_view path, std::string_view bytes);
/// With a byte-order mark.
bool File_Create_String(std::string_view path, std::string_view text);
/// Without its byte-order mark; empty when there is no such file.
std::string File_Read_String(std::string_view path);
bool File_Delete(std::string_view path);
bool File_Move(std::string_view from, std::string_view to);
bool Directory_Exist(std::string_view path);
bool Directory_Create(std::string_view path);

} // namespace plum::JFileMgr
