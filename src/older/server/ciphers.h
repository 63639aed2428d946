#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace plum {

/// The cipher of the older server protocol, under the build's server key. Failures throw.
namespace ServerProtocolEncryption {

std::string EncryptString(std::string_view text);
std::string DecryptString(std::string_view text);

} // namespace ServerProtocolEncryption

/// The partner platform's cipher: Base64 of cipher text, vector, and a tag over the cipher text.
namespace ZolCrypt {

inline constexpr size_t HMAC_SIZE = 32;

std::string AESEncrypt256(std::string_view text, std::string_view passPhrase, size_t ivSize);
/// Empty when the tag does not match. The zeros that filled the last block stay in the text.
std::string AESDecrypt256(std::string_view text, std::string_view passPhrase, size_t ivSize);
std::string GenerateNewHMAC(std::string_view passPhrase, std::string_view bytes);

} // namespace ZolCrypt

/// A general cipher of the older shell. Bytes are held in strings.
namespace Older::Encrypt {

/// AES-128 under the build's `encryptKey` and `encryptIV`. A failure is logged and gives nothing.
std::optional<std::string> EncryptByteArray(std::string_view targetArray);
std::optional<std::string> DecryptByteArray(std::string_view targetArray);

/// AES-256 under a key derived from the pass phrase, as Base64. The same text and pass phrase always give the
/// same result. Failures throw.
std::string EncryptString(std::string_view InputText, std::string_view Password);
std::string DecryptString(std::string_view InputText, std::string_view Password);

} // namespace Older::Encrypt

} // namespace plum
