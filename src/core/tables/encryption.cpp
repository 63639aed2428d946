#include "core/tables/encryption.h"

#include "core/build_settings.h"
#include "core/save/cipher.h"
#include "engine/base/log.h"

namespace plum {

namespace {

using cipher::Algorithm;

std::string EncryptTable(std::string_view bytes) {
    return cipher::Encrypt(Algorithm::Aes256Ecb, BuildSettings::Instance().tableKey, "", bytes);
}

std::string DecryptTable(std::string_view bytes) {
    return cipher::Decrypt(Algorithm::Aes256Ecb, BuildSettings::Instance().tableKey, "", bytes);
}

std::optional<std::string> Logged(std::string_view operation, const std::function<std::string()>& run) {
    try {
        return run();
    } catch (const std::runtime_error& error) {
        LogWarning("Quorvane DataEncryption.{} ex: {}", operation, error.what());
        return std::nullopt;
    }
}

} // namespace

std::string DataEncryption::EncryptString(std::string_view text) {
    return Logged("EncryptString", [&] { return cipher::ToBase64(EncryptTable(text)); }).value_or("");
}

std::optional<std::string> DataEncryption::DecryptString(std::string_view text) {
    if (text.empty()) {
        return "";
    }
    if (text.size() % 4 != 0) {
        return std::nullopt;
    }
    return Logged("DecryptString", [&] { return DecryptTable(cipher::FromBase64(text)); });
}

std::optional<std::string> DataEncryption::EncryptBytes(std::string_view bytes) {
    return Logged("EncryptBytes", [&] { return EncryptTable(bytes); });
}

std::optional<std::string> DataEncryption::DecryptBytes(std::string_view bytes) {
    return Logged("DecryptBytes", [&] { return DecryptTable(bytes); });
}

std::string ServerProtocolEncryption::EncryptString(std::string_view text) {
    const std::string& key = BuildSettings::Instance().serverKey;
    return cipher::ToBase64(cipher::Encrypt(Algorithm::TripleDesEcb, key, "", text));
}

std::string ServerProtocolEncryption::DecryptString(std::string_view text) {
    const std::string& key = BuildSettings::Instance().serverKey;
    return cipher::Decrypt(Algorithm::TripleDesEcb, key, "", cipher::FromBase64(text));
}

std::string ZolCrypt::AESEncrypt256(std::string_view text, std::string_view passPhrase, size_t ivSize) {
    const std::string iv = cipher::SecureRandomBytes(ivSize);
    const std::string body = cipher::EncryptRijndael256(cipher::Sha256(passPhrase), iv, std::string(text));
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
    return cipher::DecryptRijndael256(cipher::Sha256(passPhrase), iv, body);
}

std::string ZolCrypt::GenerateNewHMAC(std::string_view passPhrase, std::string_view bytes) {
    return cipher::HmacSha256(cipher::Sha256(passPhrase), bytes);
}

} // namespace plum
