#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/json/JsonMembers.h"
#include "core/text/NumberText.h"

namespace game {

// What the platform server answers about accounts. A resultCode of 0 means that it was done. Nothing is done
// before it says so: a network's own page may answer in its place.
constexpr int32_t noResultCode = -1; // the answer names none

// The number of an account, which comes as a text. An empty one is 0; any other text that is no number
// throws.
inline uint64_t userNidOf(const std::string& text) {
    return text.empty() ? 0 : parse<uint64_t>(text);
}

struct PacketAccount {
    int32_t resultCode = noResultCode;
    std::string userNid;
    int32_t withdrawalApplyTime = 0; // when the account was given up; seconds since 1970
    std::string withdrawalUserNid;   // the account while it still can be taken back, else none
    int32_t withdrawaled = 0;
    JSON_MEMBERS(resultCode, userNid, withdrawalApplyTime, withdrawalUserNid, withdrawaled)

    uint64_t getUserNid() const { return userNidOf(userNid); }
    uint64_t getWithdrawalUserNid() const { return userNidOf(withdrawalUserNid); }
};

// Whether there is an account.
struct PacketPlatformPrecheck : PacketAccount {
    bool isHaveAccount() const { return getUserNid() != 0; }
};

// Lets a player in.
struct PacketPlatformLogin : PacketAccount {
    std::string inspectState;
    std::string message;   // while the servers rest
    int32_t remainSec = 0; // until they are back
    int64_t userOtp = 0;   // for the login server, for once
    std::string mappingKey;
    int32_t mappingDate = 0; // when the account was linked by that key, 0 for never
    JSON_MEMBERS_AFTER(PacketAccount, inspectState, message, remainSec, userOtp, mappingKey, mappingDate)

    bool isInspect() const { return resultCode == 2 || resultCode == 3; }
};

struct PacketWithdrawalResult : PacketAccount {
    int32_t accountType = 0;
    std::string accountId, guestKey, flag;
    JSON_MEMBERS_AFTER(PacketAccount, accountType, accountId, guestKey, flag)
};

// --- The game accounts that belong to one Play Games account ---

struct ExeCharacterListData {
    std::string server_nid, server_sid; // its server: the number and the name
    std::string char_nid, char_sid;     // the same of the character
    JSON_MEMBERS(server_nid, server_sid, char_nid, char_sid)
};

struct AccountPgsTokenSubidListData {
    std::string account_type; // the number of an AccountType
    std::string account_id, user_nid, last_logintime;
    std::vector<ExeCharacterListData> character_list;
    JSON_MEMBERS(account_type, account_id, user_nid, last_logintime, character_list)

    // Both are 0 for a text that is no number.
    uint64_t getUserNid() const { return numberOr0<uint64_t>(user_nid); }
    uint32_t getLastLoginTime() const { return numberOr0<uint32_t>(last_logintime); } // USec

private:
    template <class T>
    static T numberOr0(const std::string& text) {
        T number = 0;
        return tryParse(text, number) ? number : 0;
    }
};

struct PacketPlatformPGSList {
    int32_t resultCode = noResultCode;
    std::vector<AccountPgsTokenSubidListData> subid_list;
    JSON_MEMBERS(resultCode, subid_list)
};

// --- Keys that link an account to another application ---

struct PacketMappingCreate {
    int32_t resultCode = noResultCode;
    std::string mappingKey;
    JSON_MEMBERS(resultCode, mappingKey)
};

struct PacketMappingJoin {
    int32_t resultCode = noResultCode;
    JSON_MEMBERS(resultCode)
};

// --- What the web pages of other account services hand back ---

struct GetOtpResult {
    int32_t resultCode = noResultCode;
    std::string MetamaskOtp; // that a wallet has to sign
    JSON_MEMBERS(resultCode, MetamaskOtp)
};

struct PacketSignInWithApple {
    int32_t resultCode = noResultCode;
    std::string userId, id_Token;
    JSON_MEMBERS(resultCode, userId, id_Token)
};

struct PacketSignInWithFacebook {
    int32_t resultCode = noResultCode;
    std::string userId;
    JSON_MEMBERS(resultCode, userId)
};

struct PacketSignInWithGoogle {
    int32_t resultCode = noResultCode;
    std::string id_Token;
    JSON_MEMBERS(resultCode, id_Token)
};

} // namespace game
