/*
 * Keeps small values in the player preferences under hashed names and with encrypted contents. The
 * typed setters turn a value into text and hand it to SetSecurityValue, which appends a hash,
 * encrypts the whole and stores it as Base64. The getters come back through GetSecurityValue,
 * which gives an empty text when a step fails, and then parse that text or use the caller's
 * fallback. Names, key and IV depend on the build settings read by KeyMaterial, so old entries can
 * be read only while those settings stay the same.
 */
#include "core/save/secure_prefs.h"

#include "core/build_settings.h"
#include "core/save/cipher.h"
#include "engine/base/per_game.h"
#include "engine/base/text.h"
#include "engine/data/preferences.h"

#include <fmt/format.h>

namespace plum::SecurityPlayerPrefs {

namespace {

constexpr int kKeyBytes = 32;
constexpr int kBlockBytes = 16;
constexpr int kIterations = 1000;
// An MD5 digest is 16 bytes, which MakeHash writes as 32 hex digits.
constexpr size_t kHashLength = 32;

struct KeyMaterial {
    KeyMaterial() {
        const BuildSettings& settings = BuildSettings::Instance();
        saltForKey = cipher::ToBase64(
            cipher::Pbkdf2Sha1(settings.prefsKeyPassPhrase, settings.prefsSalt, kIterations, kBlockBytes));

        // One derived run of 48 bytes is cut in two: bytes 0 to 31 are the key, bytes 32 to 47 the
        // IV.
        const std::string stream = cipher::Pbkdf2Sha1(settings.prefsValuePassPhrase, settings.prefsSalt,
                                                      kIterations, kKeyBytes + kBlockBytes);
        key = stream.substr(0, kKeyBytes);
        iv = stream.substr(kKeyBytes);
    }

    std::string saltForKey;
    std::string key;
    std::string iv;
};

} // namespace

void SetBool(std::string_view key, bool value) {
    SetSecurityValue(key, value ? "True" : "False");
}

void SetInt(std::string_view key, int value) {
    SetLong(key, value);
}

void SetLong(std::string_view key, int64_t value) {
    SetSecurityValue(key, fmt::to_string(value));
}

void SetFloat(std::string_view key, float value) {
    SetSecurityValue(key, fmt::to_string(value));
}

void SetString(std::string_view key, std::string_view value) {
    SetSecurityValue(key, value);
}

bool GetBool(std::string_view key, bool fallback) {
    const std::string word = ToLower(Trim(GetSecurityValue(key)));
    // A stored "false" wins over a true fallback. A missing value or another word, such as the "1"
    // of SetInt, gives the fallback.
    return word == "true" || (word != "false" && fallback);
}

int GetInt(std::string_view key, int fallback) {
    return ParseInt(GetSecurityValue(key)).value_or(fallback);
}

int64_t GetLong(std::string_view key, int64_t fallback) {
    return ParseInt64(GetSecurityValue(key)).value_or(fallback);
}

float GetFloat(std::string_view key, float fallback) {
    return static_cast<float>(ParseDouble(GetSecurityValue(key)).value_or(fallback));
}

std::string GetString(std::string_view key, std::string_view fallback) {
    const std::string value = GetSecurityValue(key);
    return value.empty() ? std::string(fallback) : value;
}

void DeleteKey(std::string_view key) {
    PlayerPreferences().DeleteKey(StoredKey(key));
}

void DeleteAll() {
    PlayerPreferences().DeleteAll();
}

void Save() {
    PlayerPreferences().Save();
}

void SetSecurityValue(std::string_view key, std::string_view value) {
    PlayerPreferences().SetString(StoredKey(key), Encrypt(std::string(value) + MakeHash(value)));
}

std::string GetSecurityValue(std::string_view key) {
    const std::string stored = PlayerPreferences().GetString(StoredKey(key));
    const std::string plain = stored.empty() ? "" : Decrypt(stored).value_or("");
    // A shorter text cannot hold a hash, and the unsigned subtraction below would wrap around.
    if (plain.size() < kHashLength) {
        return "";
    }

    const std::string value = plain.substr(0, plain.size() - kHashLength);
    // The hash is computed again from the value. For "7" the decrypted text has 33 characters, and
    // the last 32 must match.
    return plain.ends_with(MakeHash(value)) ? value : "";
}

std::string StoredKey(std::string_view key) {
    return MakeHash(std::string(key) + PerGame<KeyMaterial>().saltForKey);
}

std::string MakeHash(std::string_view text) {
    return cipher::ToHex(cipher::Md5(text));
}

std::string EncryptBytes(std::string_view bytes) {
    const KeyMaterial& material = PerGame<KeyMaterial>();
    return cipher::Encrypt(cipher::Algorithm::Aes256Cbc, material.key, material.iv, bytes);
}

std::string DecryptBytes(std::string_view bytes) {
    const KeyMaterial& material = PerGame<KeyMaterial>();
    return cipher::Decrypt(cipher::Algorithm::Aes256Cbc, material.key, material.iv, bytes);
}

std::string Encrypt(std::string_view text) {
    return cipher::ToBase64(EncryptBytes(text));
}

std::optional<std::string> Decrypt(std::string_view text) {
    // A std::runtime_error from the Base64 step or from the cipher becomes an empty optional;
    // exceptions of other kinds pass through.
    try {
        return DecryptBytes(cipher::FromBase64(text));
    } catch (const std::runtime_error&) {
        return std::nullopt;
    }
}

} // namespace plum::SecurityPlayerPrefs
