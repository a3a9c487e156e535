#pragma once

#include "client/app/modules/ModuleBase.h"
#include "client/net/Network.h"
#include "core/generic/Enum.h"

namespace game {

class BattleParam;
class EventDataSchema;
class StoreData;

// What a publishing partner wants to hear of players. An edition that has such a partner carries his kit,
// which listens; this one has none. Whoever sees it happen says so:
//
//     PelandroMgr::EventCheck(PelandroMgr::AddEventType::PKJoin);
//
// What the servers have granted it hears by itself, whoever has asked for it.
class PelandroMgr : public ModuleBase<PelandroMgr>, public Network::IReceiveFilter {
public:
    // The partner's own numbers. He counts only some of them by now. CK are windows, AE is about money.
    GAME_NESTED_ENUM(AddEventType, None, CreateCharacter, CreateGuild, JoinArena, ArenaJoin, JoinGuild,
                     AssetCheck, AssetDownloadDone, BuyGuildShop, StarterPack, StartGame, CreateNewCharacter,
                     CreateNickname, FirstOpen, Job, InitPurchase, TutorialSeq, GuildDungeon, GuildWar,
                     GuildRaidReward, WorldBossEnter, PKJoin, PKwin, ArenaWin, ArenaLose, EnhanceEquip,
                     EndlessTowerPlay, BattleRoyaleReward, PetSummon, PetCombine, MountSummon, MountCombine,
                     FamilyPropose, FamilyMarried, FamilyAdopt, EndlessTowerFloor, FinishLevel, SiegeSeq,
                     CK_MainQuest, CK_EventQuest, CK_SpecialEvent, CK_ActiveAuto, CK_OpenTabJob,
                     CK_OpenDressroom, CK_OpenSkill, CK_OpenPet, CK_OpenMount, CK_OpenCraft,
                     CK_OpenCombination, CK_OpenCollection, CK_OpenExchange, CK_OpenDailyMission,
                     CK_OpenAchievements, CK_OpenGuild, CK_OpenRanking, CK_OpenStorage, CK_OpenFamily,
                     CK_OpenExtract, CK_OpenEncyclopedia, CK_OpenCompetition, CK_OpenHunterGuidance,
                     CK_OpenAttendance, CK_OpenEndlessTower, CK_OpenItemDungeon, CK_OpenDailyBoss,
                     CK_OpenWorldBoss, CK_OpenArena, CK_OpenBattleRoyale, CK_OpenResourceDungeon,
                     CK_OpenGuildRaid, CK_OpenGuildWar, CK_OpenSiege, CK_OpenStore, AE_ClickProduct,
                     AE_PaymentSuccess, AE_ClickBanner_1, AE_ClickBanner_2, AE_ClickBanner_3,
                     AE_BattlePass_Buy, AE_BattlePass_Point_1K, AE_BattlePass_Point_2K, AE_BuyBanner_1,
                     AE_BuyBanner_2, AE_BuyBanner_3, AE_ZozeZizara_Gold, AE_ZozeZizara_Crystal,
                     AE_Purchase_LuckBox, AE_Purchase_SuperLuckBox, AE_Attendance_d7, AE_Attendance_d14,
                     AE_Attendance_d30)

    // --- Who is signed in there: nobody, without a partner ---
    static bool isEnablePelandro() { return false; }
    static bool isPelandroLogined() { return false; }
    static std::string getUserId() { return ""; }
    static std::string getUserToken() { return ""; }
    static std::string getErrorMsg() { return ""; }
    static std::string getEventTag(AddEventType) { return ""; } // his name for it

    inline static Event<AddEventType> EventCheck;

    // --- Into the game and out of it ---
    inline static Event<uint64_t /*teamId*/, const std::string& /*name*/, int32_t /*level*/>
        pelandroSelectRole;
    inline static Event<> pelandroLogout;
    inline static Event<bool /*has learnt to play*/> EventCheck_BeforeFirstTutorial;
    inline static Event<> EventCheck_SelectCompleted; // right after it
    inline static Event<const BattleParam&> EventCheck_EnterWorld;
    inline static Event<> sceneLoadComplete;
    inline static Event<> showBannerInSuccessfullyEnterTheGame; // the player has read the news
    inline static Event<> EventCheck_TutorialStart;
    inline static Event<bool /*skipped*/> EventCheck_TutorialEnd;

    inline static Event<const std::string& /*class of the window*/> CK_OpenWindowCheck;

    // --- Fights: whether he has won ---
    inline static Event<bool> EventCheck_PK_Result, EventCheck_Arena_Result, EventCheck_GuildSiege_Result;
    inline static Event<> EventCheck_GuildSiege_Bid, EventCheck_GuildSiege_Join;
    inline static Event<int32_t /*his best floor*/> EventCheck_EndlessTowerFloor;

    // --- Goods and rewards ---
    inline static Event<const StoreData&, int32_t /*priceIdx*/, uint32_t /*buyTime, USec*/,
                        bool /*useGuildShop*/, int32_t /*amount*/>
        EventCheck_BuyItemEnd;
    inline static Event<const std::string& /*marketId*/> EventCheck_PurchaseEnd; // for real money
    inline static Event<const EventDataSchema&> EventCheck_Attendance;

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnLogIn(TeamInfo&) override;
    void OnBattleStageInit(const FieldData& field) override;
    void OnMsg(const NetMsgResult& message) override;
};

} // namespace game
