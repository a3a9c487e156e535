#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "core/settings/BuildStage.h"
#include "core/settings/ServiceSettings.h"

namespace game {

// What an edition needs of outside services and what no repository may hold: keys, secrets and the operator's
// own addresses. They stand in a JSON file with an entry for each edition:
//
//     {"HOLLY": {"contentAddress": "https://content.host", "singularSettings": {"SingularAPIKey": "..."}}}
//
// An edition without an entry takes that of the edition whose servers it uses. A service without its keys is
// off.
class EditionServices {
public:
    using ByEdition = std::map<BuildStage, EditionServices>;

    // The base address of all of the edition's files, in place of its storage regions.
    Text contentAddress;
    std::string AndroidMarketKey;
    std::string WebClientId;
    std::string IOS_GoogleUrlScheme;
    std::string saveDataPassPhrase; // both: see RegionSetting
    std::string ExeKey;
    std::string balanceDataKey; // enciphers what developers keep of the game's balance
    Text onestoreBase64EncodedPublicKey;
    std::shared_ptr<ErrorReportSetting> errorReportSetting;
    std::shared_ptr<FirebaseWebLoginSettings> firebaseWebLoginSettings;
    std::shared_ptr<SingularSettings> singularSettings;
    std::shared_ptr<AppsFlyerSettings> appsflyerSettings;

    JSON_MEMBERS(contentAddress, AndroidMarketKey, WebClientId, IOS_GoogleUrlScheme, saveDataPassPhrase,
                 ExeKey, balanceDataKey, onestoreBase64EncodedPublicKey, errorReportSetting,
                 firebaseWebLoginSettings, singularSettings, appsflyerSettings)

    // Reads the file that the environment variable GAME_SERVICES names. Without one, all services are off.
    static ByEdition Load();
    // A file that cannot be read is logged with the place, but nothing of its text, and gives no services.
    static ByEdition ReadFile(const std::filesystem::path& path);
};

} // namespace game
