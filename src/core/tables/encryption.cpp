/*
 * Encrypts and decrypts with one cipher and key, and turns the cipher's runtime errors into a
 * warning and an empty result. The string pair puts Base64 around the encryption that the byte
 * pair uses directly, so the output of one pair is not input for the other.
 */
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
    // Empty text is a success with empty content, unlike the empty optional that stands for a
    // failure.
    if (text.empty()) {
        return "";
    }
    // Padded Base64 comes in groups of four characters, so a text of 10 is refused before decoding
    // and without a warning.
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

} // namespace plum
