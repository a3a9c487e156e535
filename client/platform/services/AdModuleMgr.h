#pragma once

#include "client/app/modules/ModuleBase.h"
#include "core/settings/AccountType.h"

namespace game {

class ItemSchema;

// Counts what players do, for those who judge the game and its advertisements. Whoever sees it happen says
// so:
//
//     AdModuleMgr::eventLevelAchieved(12);
//
// The services of this edition listen. What one of them throws keeps nothing from the others.
class AdModuleMgr : public ModuleBase<AdModuleMgr> {
public:
    // --- Until the player is in the game ---
    inline static Event<> eventInstallDone;
    inline static Event<> eventPatchStart, eventPatchDone;
    inline static Event<AccountType> eventPlatformFirstLogin; // nobody had an account with it before
    inline static Event<> eventLoginSeq_SelectedAccount, eventLoginSeq_SelectedServer, eventLogin;
    inline static Event<> eventFirstAccountStart, eventFirstAccountDone; // a character is being made
    inline static Event<> eventCreateCharacter;
    inline static Event<bool /*skipped*/> eventTutorialScene;
    inline static Event<> eventOpenPushNotification; // this device can be reached, for the first time
    inline static Event<const std::string& /*token*/> eventLinkUninstallCheck_And;

    // --- In the game ---
    inline static Event<int32_t> eventLevelAchieved;
    inline static Event<int32_t /*chapter*/> eventMainQuestChapter;
    inline static Event<const std::string& /*field*/> eventBattleStageEnter;
    inline static Event<int32_t /*collection*/> eventCollection;
    inline static Event<const ItemSchema&> eventEnhanceItemSuccess; // it is better now
    inline static Event<int32_t /*grade*/, int32_t /*tries*/, int32_t /*successes*/> eventCombinePet,
        eventCombineVehicle;
    inline static Event<const std::string& /*entry*/> eventStoreBuy;
    // Paid with real money: what the platform's store calls it, "KRW", "1200" and the receipt's number.
    inline static Event<const std::string& /*product*/, const std::string& /*currency*/,
                        const std::string& /*cost*/, const std::string& /*order*/>
        eventPurchase;

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void OnBattleStageInit(const FieldData& field) override;

private:
    void tellAnalytics();
    void tellAttribution();
};

} // namespace game
