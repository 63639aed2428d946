#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace plum {

/// Encrypts and decrypts the table files with the build's table key. Never throws: a failure is logged.
namespace DataEncryption {

/// Base64; empty on failure.
std::string EncryptString(std::string_view text);
std::optional<std::string> DecryptString(std::string_view text);
std::optional<std::string> EncryptBytes(std::string_view bytes);
std::optional<std::string> DecryptBytes(std::string_view bytes);

} // namespace DataEncryption

} // namespace plum
