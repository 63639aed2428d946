#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Small values in the preferences, with encrypted keys and contents. A value that was edited by hand, or is
/// of another type, reads as missing. Each call runs a cipher: do not call them every frame.
namespace plum::SecurityPlayerPrefs {

void SetBool(std::string_view key, bool value);
void SetInt(std::string_view key, int value);
void SetLong(std::string_view key, int64_t value);
void SetFloat(std::string_view key, float value);
void SetString(std::string_view key, std::string_view value);

bool GetBool(std::string_view key, bool fallback);
int GetInt(std::string_view key, int fallback);
int64_t GetLong(std::string_view key, int64_t fallback);
float GetFloat(std::string_view key, float fallback);
/// An empty text reads as missing.
std::string GetString(std::string_view key, std::string_view fallback);

void DeleteKey(std::string_view key);
/// Removes the plain preferences too.
void DeleteAll();
/// The setters do not write the file; this, a pause and a quit do.
void Save();

void SetSecurityValue(std::string_view key, std::string_view value);
/// Empty when missing.
std::string GetSecurityValue(std::string_view key);
/// The name of the plain preference that holds `key`.
std::string StoredKey(std::string_view key);
std::string MakeHash(std::string_view text);
std::string EncryptBytes(std::string_view bytes);
/// Throws if the bytes cannot be decrypted.
std::string DecryptBytes(std::string_view bytes);
/// The encrypted text is Base64. `Decrypt` returns an empty optional on failure.
std::string Encrypt(std::string_view text);
std::optional<std::string> Decrypt(std::string_view text);

} // namespace plum::SecurityPlayerPrefs
