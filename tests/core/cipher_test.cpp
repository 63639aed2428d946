/*
 * Checks the two ciphers that protect stored data: SecurityPlayerPrefs for single preferences and
 * DataEncryption for table texts. Both report bad input by value: a preference falls back to the
 * caller's default, and a table text yields nullopt. Stored keys and values must keep their exact
 * form, or existing data becomes unreadable.
 */
#include "core/save/cipher.h"
#include "core/save/secure_prefs.h"
#include "core/tables/encryption.h"
#include "engine/data/preferences.h"
#include "engine/data/resources.h"
#include "support/game_test.h"

namespace plum {
namespace {

namespace Prefs = SecurityPlayerPrefs;

using CipherTest = GameTest;

TEST_F(CipherTest, SecureValuesOutlastARestart) {
    Prefs::SetBool("switch", false);
    Prefs::SetInt("count", -5);
    // Too large for a double to hold exactly, so a detour through floating point would lose the
    // final 1.
    Prefs::SetLong("ticks", 639'000'000'000'000'001);
    Prefs::SetFloat("share", 0.1f);
    Prefs::SetString("name", "자두 plum");
    NewGame();

    EXPECT_FALSE(Prefs::GetBool("switch", true));
    EXPECT_EQ(Prefs::GetInt("count", 0), -5);
    EXPECT_EQ(Prefs::GetLong("ticks", 0), 639'000'000'000'000'001);
    EXPECT_EQ(Prefs::GetFloat("share", 0), 0.1f);
    EXPECT_EQ(Prefs::GetString("name", ""), "자두 plum");

    // Numbers can be read as another type as long as they fit: -5 reads as a long, but the ticks
    // exceed an int and give the default. Text gives the default too, and key names are
    // case-sensitive.
    EXPECT_EQ(Prefs::GetLong("count", 0), -5);
    EXPECT_EQ(Prefs::GetInt("ticks", 3), 3);
    EXPECT_EQ(Prefs::GetInt("name", 3), 3);
    EXPECT_TRUE(Prefs::GetBool("name", true));
    EXPECT_EQ(Prefs::GetInt("Count", 3), 3);

    Prefs::DeleteKey("count");
    EXPECT_EQ(Prefs::GetInt("count", 3), 3);
}

TEST_F(CipherTest, ATamperedValueReadsAsMissing) {
    Prefs::SetInt("gems", 5);
    std::string flipped = PlayerPreferences().GetString(Prefs::StoredKey("gems"));
    // Choosing between two letters ensures that the first character really changes.
    flipped[0] = flipped[0] == 'A' ? 'B' : 'A';

    // The last two forgeries decrypt properly. One has no hash and the other carries the hash of
    // "5" behind 999, so a value counts only together with its own hash.
    const std::string forgeries[] = {
        flipped, "999", "!!!!", "====", Prefs::Encrypt("999"), Prefs::Encrypt("999" + Prefs::MakeHash("5"))};
    for (const std::string& forgery : forgeries) {
        PlayerPreferences().SetString(Prefs::StoredKey("gems"), forgery);
        EXPECT_EQ(Prefs::GetInt("gems", -1), -1) << forgery;
    }
}

// Players' files contain these forms, so they must never change. The texts were made with openssl.
TEST_F(CipherTest, TheStoredFormsAreFixed) {
    // Fixed phrases and keys make the expected texts independent of the build's own settings.
    resources::Override("data/build_settings", R"({
        "prefsKeyPassPhrase": "names", "prefsValuePassPhrase": "values", "prefsSalt": "12345678",
        "tableKey": "0123456789abcdef0123456789abcdef"
    })");

    Prefs::SetBool("isBGM", false);
    EXPECT_EQ(PlayerPreferences().GetString("6459a3dcc2da44c7f1be1bb8d9f6b8c4"),
              "oShCp4truR+yhdXgBJA5Vy0vaEkFMKOk9EeQGy9ZesWTOfNxt+5loeNGatnWPOc2");
    EXPECT_EQ(DataEncryption::EncryptString("[]"), "TfE7cAHN4KXOOw1H64GgOQ==");
}

TEST_F(CipherTest, TheTableCipherNeverThrows) {
    EXPECT_EQ(DataEncryption::DecryptString(DataEncryption::EncryptString("")), "");
    EXPECT_EQ(DataEncryption::DecryptBytes(*DataEncryption::EncryptBytes("plum")), "plum");
    EXPECT_EQ(DataEncryption::DecryptString(""), "");
    EXPECT_EQ(DataEncryption::DecryptString("abc"), std::nullopt);
    // This must stand before the next call. "abc" fails quietly, while "abcd" is whole Base64 but
    // decodes to just 3 bytes and is logged.
    EXPECT_FALSE(WasLogged("DecryptString ex"));
    EXPECT_EQ(DataEncryption::DecryptString("abcd"), std::nullopt);
    EXPECT_TRUE(WasLogged("DecryptString ex"));
}

} // namespace
} // namespace plum
