#pragma once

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

} // namespace plum
