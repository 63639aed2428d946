#include "older/server/ciphers.h"

#include "core/build_settings.h"
#include "core/save/cipher.h"

#include <mcrypt.h>

#include <memory>
#include <stdexcept>

namespace plum {

namespace {

constexpr size_t kRijndaelBlock = 32;

/// Rijndael with blocks and key of 256 bits, in CBC mode.
std::string RunRijndael(std::string key, std::string iv, std::string bytes, int (*step)(MCRYPT, void*, int)) {
    if (key.size() != kRijndaelBlock || iv.size() != kRijndaelBlock || bytes.size() % kRijndaelBlock != 0) {
        throw std::runtime_error("the key, the vector or the data has the wrong length");
    }

    std::string algorithm = MCRYPT_RIJNDAEL_256;
    std::string mode = MCRYPT_CBC;
    const std::unique_ptr<CRYPT_STREAM, decltype(&mcrypt_generic_end)> stream(
        mcrypt_module_open(algorithm.data(), nullptr, mode.data(), nullptr), &mcrypt_generic_end);
    if (!stream || mcrypt_generic_init(stream.get(), key.data(), kRijndaelBlock, iv.data()) < 0) {
        throw std::runtime_error("the cipher is not available");
    }
    if (!bytes.empty() && step(stream.get(), bytes.data(), static_cast<int>(bytes.size())) != 0) {
        throw std::runtime_error("the cipher failed");
    }
    return bytes;
}

/// Fills the last block with zeros.
std::string EncryptRijndael256(const std::string& key, const std::string& iv, std::string bytes) {
    bytes.resize((bytes.size() + kRijndaelBlock - 1) / kRijndaelBlock * kRijndaelBlock, '\0');
    return RunRijndael(key, iv, std::move(bytes), &mcrypt_generic);
}

std::string DecryptRijndael256(const std::string& key, const std::string& iv, std::string bytes) {
    return RunRijndael(key, iv, std::move(bytes), &mdecrypt_generic);
}

} // namespace

std::string ServerProtocolEncryption::EncryptString(std::string_view text) {
    const std::string& key = BuildSettings::Instance().serverKey;
    return cipher::ToBase64(cipher::Encrypt(cipher::Algorithm::TripleDesEcb, key, "", text));
}

std::string ServerProtocolEncryption::DecryptString(std::string_view text) {
    const std::string& key = BuildSettings::Instance().serverKey;
    return cipher::Decrypt(cipher::Algorithm::TripleDesEcb, key, "", cipher::FromBase64(text));
}

std::string ZolCrypt::AESEncrypt256(std::string_view text, std::string_view passPhrase, size_t ivSize) {
    const std::string iv = cipher::SecureRandomBytes(ivSize);
    const std::string body = EncryptRijndael256(cipher::Sha256(passPhrase), iv, std::string(text));
    return cipher::ToBase64(body + iv + GenerateNewHMAC(passPhrase, body));
}

std::string ZolCrypt::AESDecrypt256(std::string_view text, std::string_view passPhrase, size_t ivSize) {
    const std::string data = cipher::FromBase64(text);
    if (data.size() < ivSize + HMAC_SIZE) {
        return "";
    }

    const std::string body = data.substr(0, data.size() - ivSize - HMAC_SIZE);
    const std::string iv = data.substr(body.size(), ivSize);
    const std::string tag = data.substr(body.size() + ivSize);
    if (!cipher::AreEqualInConstantTime(tag, GenerateNewHMAC(passPhrase, body))) {
        return "";
    }
    return DecryptRijndael256(cipher::Sha256(passPhrase), iv, body);
}

std::string ZolCrypt::GenerateNewHMAC(std::string_view passPhrase, std::string_view bytes) {
    return cipher::HmacSha256(cipher::Sha256(passPhrase), bytes);
}

} // namespace plum
