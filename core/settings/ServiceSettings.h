#pragma once

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"

namespace game {

// The outside services that an edition may carry. Their keys come from the settings file (EditionServices.h);
// an edition without the record does not use the service.

// Where the error reporter files issues.
struct ErrorReportSetting {
    bool canEditName = false; // offers the last name that the user typed in place of the team's name
    Text uploadUrl;           // takes a new issue as JSON
    Text uploadFileUrlFmt;    // takes an attachment; "{0}" is the file's name
    Text apikey;
    Text projectId; // of new issues
    JSON_MEMBERS(canEditName, uploadUrl, uploadFileUrlFmt, apikey, projectId)
};

// The project of the cloud platform that serves web sign-in.
struct FirebaseWebLoginSettings {
    Text apiKey;
    Text authDomain;
    JSON_MEMBERS(apiKey, authDomain)
};

// An attribution service.
struct SingularSettings {
    Text GameId; // by which the service knows the application
    Text SingularAPIKey;
    Text SingularAPISecret;
    JSON_MEMBERS(GameId, SingularAPIKey, SingularAPISecret)
};

// An attribution service.
struct AppsFlyerSettings {
    Text AppsFlyerKey;
    Text AppsFlyerAppleId; // the application's number in the App Store
    Text AppsFlyerScheme;  // of the application's deep links
    JSON_MEMBERS(AppsFlyerKey, AppsFlyerAppleId, AppsFlyerScheme)
};

// Marks an edition that carries advertising services.
struct FirebaseAdModuleSettings {};

// An edition with one of these three records sells in that store's market. The key is the application's
// public key there.
struct OneStoreSettings {
    Text onestoreBase64EncodedPublicKey;
};
struct GalaxyStoreSettings {
    Text onestoreBase64EncodedPublicKey;
};
struct HuaweiStoreSettings {
    Text onestoreBase64EncodedPublicKey;
};

} // namespace game
