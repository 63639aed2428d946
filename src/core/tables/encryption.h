#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace plum {

/// The cipher of the table files, under the build's table key. It never throws: a failure is logged.
namespace DataEncryption {

/// Base64; empty on failure.
std::string EncryptString(std::string_view text);
std::optional<std::string> DecryptString(std::string_view text);
std::optional<std::string> EncryptBytes(std::string_view bytes);
std::optional<std::string> DecryptBytes(std::string_view bytes);

} // namespace DataEncryption

} // namespace plum
