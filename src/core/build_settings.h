#pragma once

#include "engine/data/fields.h"

#include <array>
#include <string>

namespace plum {

/// What a publisher sets for a build: addresses and key material.
struct BuildSettings {
    static constexpr auto kResource = "data/build_settings";

    static const BuildSettings& Instance();

    std::string productName;
    std::string applicationId;
    std::string version;
    std::string supportAddress;
    std::string privacyPolicyUrl;
    std::string helpCentreUrl;
    std::string serverUrl;
    /// The game's page on a social network: in that network's app, and on the web.
    std::string socialAppLink;
    std::string socialPageUrl;
    /// Followed by `applicationId`, this is the game's page in the store.
    std::string storePageUrl;
    std::string promotedGameUrl;

    /// Never change these three after a release: players' secure preferences would become unreadable.
    std::string prefsKeyPassPhrase;
    std::string prefsValuePassPhrase;
    std::string prefsSalt;
    /// 32 and 24 characters.
    std::string tableKey;
    std::string serverKey;
    /// Read the shipped tables from "table/", encrypted, and not from "table_decrypt/".
    bool loadFromEncryptedFile = false;

    // Only the dormant code in src/older reads the following.
    std::array<std::string, 2> gameServerUrls;
    std::string mapToolUrl;
    std::string moreGamesUrl;
    /// An https address, and a pass phrase of 10 characters.
    std::string partnerUrl;
    std::string veltoKey;
    /// 16 characters each.
    std::string encryptKey;
    std::string encryptIV;

    FIELDS(BuildSettings, productName, applicationId, version, supportAddress, privacyPolicyUrl,
           helpCentreUrl, serverUrl, socialAppLink, socialPageUrl, storePageUrl, promotedGameUrl,
           prefsKeyPassPhrase, prefsValuePassPhrase, prefsSalt, tableKey, serverKey, loadFromEncryptedFile,
           gameServerUrls, mapToolUrl, moreGamesUrl, partnerUrl, veltoKey, encryptKey, encryptIV);
};

} // namespace plum
