#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/net/web/AccountPackets.h"
#include "core/containers/Maybe.h"
#include "core/settings/AccountType.h"
#include "messages/login/Auth.h"
#include "records/team/SimpleTeamInfo.h"

namespace game {

class BattleParam;
class BattleSnapshot;
class EventUserInfo;
class GuildJoinStateSchema;
class TeamInfo;
class UserPurchaseInfo;
struct WithdrawalInfo;

namespace NetMsg {
class FriendInfo;
} // namespace NetMsg

// What a step of a sign-in has brought. LoginModule keeps the last record of each kind.
class LoginStep {
public:
    // In the order of a sign-in.
    GAME_NESTED_ENUM(StepIdx, Initiated, PlatformSvr_PGSList, PlatformSvr_Initiated, PlatformSvr_CheckAccount,
                     PlatformSvr_AuthAccount, User, SelectedGameServer, GameServerAuth, TeamList,
                     SelectedTeamInfo, BattleStateInfo, Withdrawal_CheckAccount, Withdrawal)

    virtual ~LoginStep() = default;
    virtual StepIdx Idx() const = 0;

    template <StepIdx idx>
    class Record;

    struct LoginInitiated;
    struct PlatformSvr_PGSList;
    struct PlatformSvr_Initiated;
    struct PlatformSvr_CheckAccount;
    struct PlatformSvr_AuthAccount;
    struct User;
    struct SelectedGameServer;
    struct GameServerAuth;
    struct TeamList;
    struct SelectedTeamInfo;
    struct BattleStateInfo;
    struct Withdrawal_CheckAccount;
    struct Withdrawal;
};

template <LoginStep::StepIdx idx>
class LoginStep::Record : public LoginStep {
public:
    static constexpr StepIdx place = idx;
    StepIdx Idx() const override { return idx; }
};

// --- At the platform server ---

struct LoginStep::LoginInitiated : Record<StepIdx::Initiated> {};

// The game accounts that belong to the player's Play Games account.
struct LoginStep::PlatformSvr_PGSList : Record<StepIdx::PlatformSvr_PGSList> {
    std::vector<AccountPgsTokenSubidListData> subid_list; // without guests who have no account yet
    std::string PGSUserName;

    PlatformSvr_PGSList() = default;
    // Throws for an account_type that is no number.
    PlatformSvr_PGSList(const std::vector<AccountPgsTokenSubidListData>& list, std::string userName);
};

struct LoginStep::PlatformSvr_Initiated : Record<StepIdx::PlatformSvr_Initiated> {};

// Whether there is an account for the way in which the player signs in.
struct LoginStep::PlatformSvr_CheckAccount : Record<StepIdx::PlatformSvr_CheckAccount> {
    AccountType accountType = AccountType::None;
    std::string accountId;
    uint64_t checkedUserNid = 0; // that account, 0 for none
    int32_t withdrawalApplyTime = 0;
    uint64_t withdrawalUserNid = 0;                       // an account that has been given up, else 0
    std::shared_ptr<const WithdrawalInfo> withdrawalInfo; // how to take it back, else none
    bool useGuestKey = true;                              // a new account takes over that of the guest here
    bool checkAccountFromSvr = false;                     // else the client has only assumed it
};

struct LoginStep::PlatformSvr_AuthAccount : Record<StepIdx::PlatformSvr_AuthAccount> {
    AccountType accountType_start = AccountType::None;  // that the player chose
    AccountType accountType_authed = AccountType::None; // that was accepted
    std::string accountId;
    std::string idToken;
    uint64_t userNid = 0;
    int64_t platformOtp = 0; // for the login server, for once
    int32_t withdrawalApplyTime = 0;
    uint64_t withdrawalUserNid = 0;                       // an account that has been given up, else 0
    std::shared_ptr<const WithdrawalInfo> withdrawalInfo; // how to take it back, else none
};

// --- At the login server ---

// The account, with the servers where it may play.
struct LoginStep::User : Record<StepIdx::User> {
    List<std::shared_ptr<NetMsg::GameServerStatus>> gameServerList;
    List<std::shared_ptr<NetMsg::MyCharacter>> characterList; // on all servers
    int32_t accountType = 0;
    uint64_t userNid = 0;
    int64_t otp = 0;        // for the game server, for once
    bool isManager = false; // a game master
    int32_t recommendServerIdx = 0;

    User() = default;
    explicit User(const NetMsg::Auth::Result& reply); // without accountType and otp

    // The server that the player chose last, also in an earlier run of the program; -1 for none.
    static int32_t selectedGameServerIdx();
    static void setSelectedGameServerIdx(int32_t idx);

    struct ServerStatus {
        bool restrictChrCreate = true; // also for a server that is not listed
        std::vector<std::shared_ptr<NetMsg::MyCharacter>> chrListInServer;
    };
    ServerStatus GetSelectedServerStatus(int32_t targetServerIdx) const;
};

struct LoginStep::SelectedGameServer : Record<StepIdx::SelectedGameServer> {
    const std::string addr; // "host:port"

    explicit SelectedGameServer(std::string address);
    std::string ipAddress() const { return addr.substr(0, addr.find(':')); }
};

// --- At the game server ---

struct LoginStep::GameServerAuth : Record<StepIdx::GameServerAuth> {
    const int32_t AuthKey, LocaleType, ServerIdx;

    GameServerAuth(int32_t authKey, int32_t localeType, int32_t serverIdx)
        : AuthKey(authKey), LocaleType(localeType), ServerIdx(serverIdx) {}
};

// The account's characters there.
struct LoginStep::TeamList : Record<StepIdx::TeamList> {
    using Team = std::shared_ptr<SimpleTeamInfo>;

    std::vector<Team> teamlist;
    uint64_t selectedTeamId = 0; // that the server knows as the last one

    // More than an account may have are sorted, the highest level first and before them the one played last.
    void Set(const List<Team>& list);
    // In place of the one with that id, or as a new one.
    void Replace(Team info);
    // Those whose time to come back is over. True when there were any.
    bool RemoveDeletedTeams();

    int32_t Count() const { return static_cast<int32_t>(teamlist.size()); }
    Team lastLoggedInTeam() const; // none in an empty list
    bool Contains(const Team& entry) const;
    // Without those that are deleted, and without the one of that id.
    std::vector<Team> GetValidTeamList(uint64_t except) const;
};

// The character that the player has chosen.
struct LoginStep::SelectedTeamInfo : Record<StepIdx::SelectedTeamInfo> {
    const std::shared_ptr<TeamInfo> teamInfo;
    std::shared_ptr<EventUserInfo> eventUserInfo;
    std::shared_ptr<GuildJoinStateSchema> guildJoinState;
    List<std::shared_ptr<NetMsg::FriendInfo>> friends;
    std::shared_ptr<UserPurchaseInfo> userPurchaseInfo;

    explicit SelectedTeamInfo(std::shared_ptr<TeamInfo> team);
    void play() const; // see Session::setTeamInfo
};

// The battle into which the server has put the character.
struct LoginStep::BattleStateInfo : Record<StepIdx::BattleStateInfo> {
    std::shared_ptr<BattleParam> battleParam;
    std::shared_ptr<BattleSnapshot> battleSnapshot;
};

// --- Giving up an account ---

// With which account the player has signed in to do it.
struct LoginStep::Withdrawal_CheckAccount : Record<StepIdx::Withdrawal_CheckAccount> {
    AccountType accountType = AccountType::None;
    std::string accountId;
    uint64_t userNid = 0;
};

struct LoginStep::Withdrawal : Record<StepIdx::Withdrawal> {
    uint64_t userNid = 0;
};

} // namespace game
