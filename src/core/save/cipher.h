#pragma once

#include <string>
#include <string_view>

/// Wrappers around the system's ciphers and hashes. Bytes are passed as strings.
namespace plum::cipher {

enum class Algorithm {
    Aes128Cbc,
    Aes256Cbc,
    Aes256Ecb,
    TripleDesEcb
};

/// With PKCS#7 padding. Both throw on a key of the wrong length; `Decrypt` also throws on invalid input.
std::string Encrypt(Algorithm algorithm, std::string_view key, std::string_view iv, std::string_view bytes);
std::string Decrypt(Algorithm algorithm, std::string_view key, std::string_view iv, std::string_view bytes);

std::string Md5(std::string_view bytes);
std::string Sha1(std::string_view bytes);
std::string Sha256(std::string_view bytes);
std::string HmacSha256(std::string_view key, std::string_view bytes);
std::string Pbkdf2Sha1(std::string_view passPhrase, std::string_view salt, int iterations, int length);
std::string SecureRandomBytes(size_t count);
/// Takes the same time wherever the two differ.
bool AreEqualInConstantTime(std::string_view a, std::string_view b);

std::string ToHex(std::string_view bytes);
std::string ToBase64(std::string_view bytes);
/// Throws if the text is not Base64.
std::string FromBase64(std::string_view text);

} // namespace plum::cipher
