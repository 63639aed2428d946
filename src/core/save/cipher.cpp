#include "core/save/cipher.h"

#include <fmt/format.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

namespace plum::cipher {

namespace {

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

unsigned char* Room(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

int Length(std::string_view text) {
    return static_cast<int>(text.size());
}

void Require(bool holds, const char* fault) {
    if (!holds) {
        throw std::runtime_error(fault);
    }
}

const EVP_CIPHER* CipherOf(Algorithm algorithm) {
    switch (algorithm) {
    case Algorithm::Aes128Cbc: return EVP_aes_128_cbc();
    case Algorithm::Aes256Cbc: return EVP_aes_256_cbc();
    case Algorithm::Aes256Ecb: return EVP_aes_256_ecb();
    case Algorithm::TripleDesEcb: return EVP_des_ede3_ecb();
    }
    return nullptr;
}

std::string Run(Algorithm algorithm, std::string_view key, std::string_view iv, std::string_view input,
                bool encrypt) {
    const EVP_CIPHER* cipher = CipherOf(algorithm);
    Require(Length(key) == EVP_CIPHER_key_length(cipher) && Length(iv) == EVP_CIPHER_iv_length(cipher),
            "the key or the vector has the wrong length");

    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  &EVP_CIPHER_CTX_free);
    std::string output(input.size() + EVP_MAX_BLOCK_LENGTH, '\0');
    int body = 0;
    int tail = 0;
    Require(context && EVP_CipherInit_ex(context.get(), cipher, nullptr, Bytes(key), Bytes(iv), encrypt) &&
                EVP_CipherUpdate(context.get(), Room(output), &body, Bytes(input), Length(input)) &&
                EVP_CipherFinal_ex(context.get(), Room(output) + body, &tail),
            "the data does not fit the cipher and its key");

    output.resize(body + tail);
    return output;
}

std::string Digest(const EVP_MD* kind, std::string_view bytes) {
    std::string digest(EVP_MD_size(kind), '\0');
    Require(EVP_Digest(bytes.data(), bytes.size(), Room(digest), nullptr, kind, nullptr), "no such digest");
    return digest;
}

} // namespace

std::string Encrypt(Algorithm algorithm, std::string_view key, std::string_view iv, std::string_view bytes) {
    return Run(algorithm, key, iv, bytes, true);
}

std::string Decrypt(Algorithm algorithm, std::string_view key, std::string_view iv, std::string_view bytes) {
    return Run(algorithm, key, iv, bytes, false);
}

std::string Md5(std::string_view bytes) {
    return Digest(EVP_md5(), bytes);
}

std::string Sha1(std::string_view bytes) {
    return Digest(EVP_sha1(), bytes);
}

std::string Sha256(std::string_view bytes) {
    return Digest(EVP_sha256(), bytes);
}

std::string HmacSha256(std::string_view key, std::string_view bytes) {
    std::string tag(EVP_MD_size(EVP_sha256()), '\0');
    Require(HMAC(EVP_sha256(), key.data(), Length(key), Bytes(bytes), bytes.size(), Room(tag), nullptr),
            "no such digest");
    return tag;
}

std::string Pbkdf2Sha1(std::string_view passPhrase, std::string_view salt, int iterations, int length) {
    std::string key(length, '\0');
    Require(PKCS5_PBKDF2_HMAC_SHA1(passPhrase.data(), Length(passPhrase), Bytes(salt), Length(salt),
                                   iterations, length, Room(key)),
            "the key cannot be derived");
    return key;
}

std::string SecureRandomBytes(size_t count) {
    std::string bytes(count, '\0');
    Require(RAND_bytes(Room(bytes), Length(bytes)) == 1, "the system has no random numbers");
    return bytes;
}

bool AreEqualInConstantTime(std::string_view a, std::string_view b) {
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

std::string ToHex(std::string_view bytes) {
    return fmt::format("{:02x}", fmt::join(Bytes(bytes), Bytes(bytes) + bytes.size(), ""));
}

std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(EVP_EncodeBlock(Room(text), Bytes(bytes), Length(bytes)));
    return text;
}

std::string FromBase64(std::string_view text) {
    std::string bytes(text.size(), '\0');
    const int length = EVP_DecodeBlock(Room(bytes), Bytes(text), Length(text));
    // The library counts a zero byte for each '=' at the end.
    const int padding = text.ends_with("==") ? 2 : text.ends_with('=');
    Require(length >= padding, "the text is not Base64");

    bytes.resize(length - padding);
    return bytes;
}

} // namespace plum::cipher
