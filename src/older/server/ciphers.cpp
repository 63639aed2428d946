/*
 * Implements three separate cipher families over strings of bytes. The first runs triple DES under
 * the build's server key. The second runs Rijndael through mcrypt and appends the vector and a
 * tag, which decryption cuts off from the end and checks before it deciphers. The third runs AES,
 * either under the build's key and vector or under both derived from a pass phrase. In each family
 * the two directions share layout and key derivation, so a change to one side alone makes existing
 * texts unreadable.
 */
#include "older/server/ciphers.h"

#include "core/build_settings.h"
#include "core/save/cipher.h"
#include "engine/base/log.h"
#include "older/server/utf16.h"

#include <mcrypt.h>

#include <memory>
#include <stdexcept>

namespace plum {

namespace {

// In bytes, and the size of block, key and vector alike. AES fixes its block at 16 bytes, so an
// AES-256 routine cannot read what this produces.
constexpr size_t kRijndaelBlock = 32;

/// Rijndael with blocks and key of 256 bits, in CBC mode.
std::string RunRijndael(std::string key, std::string iv, std::string bytes, int (*step)(MCRYPT, void*, int)) {
    // mcrypt gets the vector as a bare pointer without a length, so a shorter one would be read
    // past its end. This is also where an `ivSize` other than 32 ends, with an exception.
    if (key.size() != kRijndaelBlock || iv.size() != kRijndaelBlock || bytes.size() % kRijndaelBlock != 0) {
        throw std::runtime_error("the key, the vector or the data has the wrong length");
    }

    // mcrypt takes these names as non-const `char*`, so they need writable copies.
    std::string algorithm = MCRYPT_RIJNDAEL_256;
    std::string mode = MCRYPT_CBC;
    // The pointer ends the stream on each way out, the exceptions included. A failed open gives
    // null, for which no deleter runs.
    const std::unique_ptr<CRYPT_STREAM, decltype(&mcrypt_generic_end)> stream(
        mcrypt_module_open(algorithm.data(), nullptr, mode.data(), nullptr), &mcrypt_generic_end);
    if (!stream || mcrypt_generic_init(stream.get(), key.data(), kRijndaelBlock, iv.data()) < 0) {
        throw std::runtime_error("the cipher is not available");
    }
    // The step overwrites `bytes` in place, which is why they are taken by value. Empty data skips
    // it and comes back empty.
    if (!bytes.empty() && step(stream.get(), bytes.data(), static_cast<int>(bytes.size())) != 0) {
        throw std::runtime_error("the cipher failed");
    }
    return bytes;
}

/// Fills the last block with zeros.
std::string EncryptRijndael256(const std::string& key, const std::string& iv, std::string bytes) {
    // Rounds the size up to whole blocks: 33 bytes become 64, while 32 stay 32 and 0 stay 0. The
    // number of added zeros is not recorded, so decryption cannot tell them from text.
    bytes.resize((bytes.size() + kRijndaelBlock - 1) / kRijndaelBlock * kRijndaelBlock, '\0');
    return RunRijndael(key, iv, std::move(bytes), &mcrypt_generic);
}

std::string DecryptRijndael256(const std::string& key, const std::string& iv, std::string bytes) {
    return RunRijndael(key, iv, std::move(bytes), &mdecrypt_generic);
}

} // namespace

std::string ServerProtocolEncryption::EncryptString(std::string_view text) {
    const std::string& key = BuildSettings::Instance().serverKey;
    // ECB does not chain its blocks and uses no vector, so the result depends on the text and the
    // server key alone.
    return cipher::ToBase64(cipher::Encrypt(cipher::Algorithm::TripleDesEcb, key, "", text));
}

std::string ServerProtocolEncryption::DecryptString(std::string_view text) {
    const std::string& key = BuildSettings::Instance().serverKey;
    return cipher::Decrypt(cipher::Algorithm::TripleDesEcb, key, "", cipher::FromBase64(text));
}

std::string ZolCrypt::AESEncrypt256(std::string_view text, std::string_view passPhrase, size_t ivSize) {
    // A new vector for each call makes equal texts encrypt differently, so it has to travel with
    // the result. With an `ivSize` of 32, a text of 5 bytes gives 32 bytes of body, 32 of vector
    // and 32 of tag, 96 in all before Base64.
    const std::string iv = cipher::SecureRandomBytes(ivSize);
    const std::string body = EncryptRijndael256(cipher::Sha256(passPhrase), iv, std::string(text));
    return cipher::ToBase64(body + iv + GenerateNewHMAC(passPhrase, body));
}

std::string ZolCrypt::AESDecrypt256(std::string_view text, std::string_view passPhrase, size_t ivSize) {
    const std::string data = cipher::FromBase64(text);
    // Without this check the unsigned subtraction below would wrap around. With an `ivSize` of 32,
    // exactly 64 bytes still pass and leave an empty body.
    if (data.size() < ivSize + HMAC_SIZE) {
        return "";
    }

    const std::string body = data.substr(0, data.size() - ivSize - HMAC_SIZE);
    const std::string iv = data.substr(body.size(), ivSize);
    const std::string tag = data.substr(body.size() + ivSize);
    // The hash of the pass phrase keys both the tag and the cipher, so a wrong pass phrase already
    // fails here. The caller sees the same empty string as for data that is too short.
    if (!cipher::AreEqualInConstantTime(tag, GenerateNewHMAC(passPhrase, body))) {
        return "";
    }
    return DecryptRijndael256(cipher::Sha256(passPhrase), iv, body);
}

std::string ZolCrypt::GenerateNewHMAC(std::string_view passPhrase, std::string_view bytes) {
    return cipher::HmacSha256(cipher::Sha256(passPhrase), bytes);
}

namespace Older::Encrypt {

namespace {

using CipherStep = std::string (*)(cipher::Algorithm, std::string_view, std::string_view, std::string_view);

std::optional<std::string> RunOnArray(CipherStep step, std::string_view bytes, const char* whenEmpty) {
    try {
        if (bytes.empty()) {
            // Thrown inside the `try` so that empty input is logged and answered like a failure of
            // the cipher itself.
            throw std::invalid_argument(whenEmpty);
        }
        const BuildSettings& settings = BuildSettings::Instance();
        return step(cipher::Algorithm::Aes128Cbc, settings.encryptKey, settings.encryptIV, bytes);
    } catch (const std::exception& error) {
        LogWarning("{}", error.what());
        return std::nullopt;
    }
}

/// PBKDF1 with SHA-1 and 100 rounds. It yields 20 bytes; each further block hashes its own number in front
/// of the 99th round.
std::string DeriveBytes(std::string_view passPhrase, size_t count) {
    constexpr int kRounds = 100;

    // The salt is the pass phrase's length in UTF-16 units, in decimal: "abc" is hashed as "abc3".
    const std::string salt = std::to_string(Utf16Length(passPhrase));
    std::string chain = std::string(passPhrase) + salt;
    // Stops after 99 rounds, because `chain` is needed again for the further blocks. The 100th
    // round is the hash that starts `bytes`.
    for (int round = 1; round < kRounds; ++round) {
        chain = cipher::Sha1(chain);
    }

    std::string bytes = cipher::Sha1(chain);
    // For 48 bytes this runs twice: 20 bytes grow to 40 and then 60, and the end is cut off.
    for (int block = 1; bytes.size() < count; ++block) {
        bytes += cipher::Sha1(std::to_string(block) + chain);
    }
    return bytes.substr(0, count);
}

std::string RunWithPassPhrase(CipherStep step, std::string_view bytes, std::string_view passPhrase) {
    constexpr size_t kKeyBytes = 32;
    constexpr size_t kVectorBytes = 16;

    const std::string derived = DeriveBytes(passPhrase, kKeyBytes + kVectorBytes);
    // The first 32 derived bytes are the key and the next 16 the vector.
    return step(cipher::Algorithm::Aes256Cbc, derived.substr(0, kKeyBytes), derived.substr(kKeyBytes), bytes);
}

} // namespace

std::optional<std::string> EncryptByteArray(std::string_view targetArray) {
    return RunOnArray(&cipher::Encrypt, targetArray, "Encrypt Target Array");
}

std::optional<std::string> DecryptByteArray(std::string_view targetArray) {
    return RunOnArray(&cipher::Decrypt, targetArray, "Decrypt Target Array");
}

std::string EncryptString(std::string_view InputText, std::string_view Password) {
    // The text is enciphered as UTF-16 bytes, and `DecryptString` converts back. The pass phrase
    // is hashed in the bytes it is given in.
    return cipher::ToBase64(RunWithPassPhrase(&cipher::Encrypt, ToUtf16Bytes(InputText), Password));
}

std::string DecryptString(std::string_view InputText, std::string_view Password) {
    return FromUtf16Bytes(RunWithPassPhrase(&cipher::Decrypt, cipher::FromBase64(InputText), Password));
}

} // namespace Older::Encrypt

} // namespace plum
