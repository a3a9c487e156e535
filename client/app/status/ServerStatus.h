#pragma once

#include <cstdint>
#include <string>

#include "client/app/status/AppBlockInfo.h"
#include "client/app/status/MemoryManageConfig.h"
#include "client/app/status/OdrSetting.h"
#include "client/app/status/ServerInfo.h"
#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"

namespace game {

// How the data tables are decoded: see Data::UseParallelLoading.
struct DataLoadingSetting {
    bool UseParallelLoading = false;
    int32_t MaxThreadNum = 4;
    JSON_MEMBERS(UseParallelLoading, MaxThreadNum)
};

// The connection to the store.
struct IapSetting {
    int32_t MaxReinitCount = 0;   // new attempts after a failure
    int32_t ReinitCallDelay = 10; // seconds before each
    JSON_MEMBERS(MaxReinitCount, ReinitCallDelay)
};

struct FCMUseSetting {
    bool PassInitFCM = false; // takes push messages as ready, without a check
    JSON_MEMBERS(PassInitFCM)
};

struct BindingAlert {
    bool UseAlert = true; // reminds guests at login to bind their account
    JSON_MEMBERS(UseAlert)
};

// Looks for rewards of a pre-order.
struct PreOrderSetting {
    int32_t MaxTryCount = 0;                   // 0 for never
    int32_t TryPriodSec = 300;                 // between two of them
    std::string AOSRewardID;                   // the product in the Android store
    std::string AOSRewardPrefix = "rewardset"; // a product "a.b" with this text in it is a reward
    JSON_MEMBERS(MaxTryCount, TryPriodSec, AOSRewardID, AOSRewardPrefix)
};

struct SpOfferSetting {
    bool useOffer = false;        // shows special offers
    int32_t MaxCheckTime = 86400; // seconds for which one stays listed after it was bought
    JSON_MEMBERS(useOffer, MaxCheckTime)
};

struct MailSetting {
    int32_t countPerRequest = 10;
    JSON_MEMBERS(countPerRequest)
};

struct AndMemoryCheck {
    int32_t checkPeriodSec = 300; // between two looks at an Android device's memory
    JSON_MEMBERS(checkPeriodSec)
};

// Not in use.
struct CNPurchaseCheck {
    uint32_t PeriodNextCheck_Success = 10;
    uint32_t MaxCheck_Success = 20;
    uint32_t PeriodNextCheck_Waiting = 20;
    uint32_t MaxCheck_Waiting = 5;
    JSON_MEMBERS(PeriodNextCheck_Success, MaxCheck_Success, PeriodNextCheck_Waiting, MaxCheck_Waiting)
};

struct PurchaseCancelCheck {
    uint32_t MaxCheckDelay = 0; // seconds before the player may cancel a pending purchase
    JSON_MEMBERS(MaxCheckDelay)
};

// The settings that the operators give all clients of a server group, as a JSON file. The client reads it
// before all else and never changes it. What the file lacks or gives as null has the values that stand here.
// Used by the main thread.
class ServerStatus {
public:
    game::ServerInfo ServerInfo;
    game::AppBlockInfo AppBlockInfo;
    game::AppMetaInfo AppMetaInfo;
    game::OdrSetting OdrSetting;
    // Absent when the file says null: then the registry's switches stay as they are.
    Maybe<game::DataLoadingSetting> DataLoadingSetting = game::DataLoadingSetting();
    IapSetting IAPSetting;
    MemoryManageConfig ManageMemorySetting;
    FCMUseSetting FcmUseSetting;
    game::BindingAlert BindingAlert;
    game::PreOrderSetting PreOrderSetting;
    game::SpOfferSetting SpOfferSetting;
    MailSetting mailSetting;
    AndMemoryCheck andMemoryCheck;
    CNPurchaseCheck cnPurchaseCheck;
    game::PurchaseCancelCheck PurchaseCancelCheck;
    std::string WebViewUserAgent = "Chrome/108.0.0.0"; // of web pages inside the game, on phones
    bool WebViewSendCloseEvent =
        true; // whoever opens such a page hears when it is closed, not when it is there
    bool uselocalunitformat = false; // achievements show spent money divided by 100
    JSON_MEMBERS(ServerInfo, AppBlockInfo, AppMetaInfo, OdrSetting, DataLoadingSetting, IAPSetting,
                 ManageMemorySetting, FcmUseSetting, BindingAlert, PreOrderSetting, SpOfferSetting,
                 mailSetting, andMemoryCheck, cnPurchaseCheck, PurchaseCancelCheck, WebViewUserAgent,
                 WebViewSendCloseEvent, uselocalunitformat)
};

// A second file, which the first one names: its message, if any, closes the game at once.
struct EmergencyNotice {
    std::string message;
    std::string action;
    std::string link;
    JSON_MEMBERS(message, action, link)
};

} // namespace game
