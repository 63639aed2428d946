#include "older/server/ciphers.h"

#include "core/save/cipher.h"
#include "engine/data/resources.h"
#include "support/game_test.h"

namespace plum {

namespace {

using OlderCipherTest = GameTest;

// The expected values were worked out with Python's hashlib and the openssl command.

TEST_F(OlderCipherTest, TheTextCipherAgreesWithAnotherTool) {
    using namespace Older::Encrypt;
    constexpr auto kPassPhrase = "plüm 🍑 key";
    constexpr auto kEnciphered = "BIJc+gtkYE0nW3i6UVUtWc5B9Ju4RsebOuvHPpnrwaI=";

    EXPECT_EQ(EncryptString("Grüße 🍑", kPassPhrase), kEnciphered);
    EXPECT_EQ(DecryptString(kEnciphered, kPassPhrase), "Grüße 🍑");
    EXPECT_EQ(DecryptString(EncryptString("", kPassPhrase), kPassPhrase), "");

    EXPECT_THROW(DecryptString(kEnciphered, "another"), std::runtime_error);
    EXPECT_THROW(DecryptString("not Base64!", kPassPhrase), std::runtime_error);
}

TEST_F(OlderCipherTest, TheByteCipherUsesTheBuildsKeyAndLogsItsFailures) {
    using namespace Older::Encrypt;
    resources::Override("data/build_settings",
                        R"({"encryptKey": "0123456789abcdef", "encryptIV": "fedcba9876543210"})");

    const std::string block = EncryptByteArray("x").value();
    EXPECT_EQ(cipher::ToHex(block), "ff1e52bcaf6c31fb3e11594e0d2db3c9");
    EXPECT_EQ(DecryptByteArray(block), "x");

    EXPECT_FALSE(DecryptByteArray(block.substr(1)));
    EXPECT_FALSE(EncryptByteArray(""));
    EXPECT_TRUE(WasLogged("Encrypt Target Array"));
}

TEST_F(OlderCipherTest, TheByteCipherFailsWithTheEmptyKeyThatIsShipped) {
    EXPECT_FALSE(Older::Encrypt::EncryptByteArray("x"));
}

TEST_F(OlderCipherTest, TheServerCipherAgreesWithAnotherTool) {
    resources::Override("data/build_settings", R"({"serverKey": "0123456789abcdefghijklmn"})");

    EXPECT_EQ(ServerProtocolEncryption::EncryptString("hello"), "xkKPlErYDPQ=");
    EXPECT_EQ(ServerProtocolEncryption::DecryptString("xkKPlErYDPQ="), "hello");
}

TEST_F(OlderCipherTest, ThePartnerCipherRefusesChangedTexts) {
    const std::string sealed = ZolCrypt::AESEncrypt256("plum", "phrase", 32);
    EXPECT_NE(sealed, ZolCrypt::AESEncrypt256("plum", "phrase", 32));
    EXPECT_EQ(ZolCrypt::AESDecrypt256(sealed, "phrase", 32), "plum" + std::string(28, '\0'));

    std::string bytes = cipher::FromBase64(sealed);
    EXPECT_EQ(bytes.size(), 96u);
    bytes[0] ^= 1;
    EXPECT_EQ(ZolCrypt::AESDecrypt256(cipher::ToBase64(bytes), "phrase", 32), "");
    EXPECT_EQ(ZolCrypt::AESDecrypt256(sealed, "other", 32), "");
    EXPECT_EQ(ZolCrypt::AESDecrypt256("AAAA", "phrase", 32), "");
}

} // namespace

} // namespace plum
