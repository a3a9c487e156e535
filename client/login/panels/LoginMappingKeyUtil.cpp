/*
 * Converts keys between their two forms, builds the form request for the signed-in account and
 * finds the text for a result code. ConvertToDisplay goes through ConvertToSubmit, so either form
 * may be passed to both.
 */
#include "client/login/panels/LoginMappingKeyUtil.h"

#include <algorithm>

#include "client/login/processes/PlatformProcess.h"
#include "client/platform/PlatformUtil.h"

namespace game {

std::string LoginMappingKeyUtil::ConvertToSubmit(std::string_view key) {
    std::string plain(key);
    std::erase(plain, '-');
    return plain;
}

std::string LoginMappingKeyUtil::ConvertToDisplay(std::string_view key) {
    const std::string plain = ConvertToSubmit(key);
    std::string groups;
    // The last group may be shorter, as substr stops at the end: ten characters give groups of 4,
    // 4 and 2. An empty key gives an empty text.
    for (std::size_t i = 0; i < plain.size(); i += 4) {
        if (i > 0) groups += '-';
        groups += plain.substr(i, 4);
    }
    return groups;
}

WebPlatform::Request LoginMappingKeyUtil::requestFor(std::string_view url, const std::string& mappingKey) {
    const auto signedIn = LoginModule::Instance->platformSvr_AuthAccount();
    // Request calls this inside its try block, so the player gets this as an error text.
    if (!signedIn) throw InvalidOperationException("Nobody is signed in");
    PlatformLoginInfo account;
    account.accountType_start = signedIn->accountType_start;
    account.accountType_authed = signedIn->accountType_authed;
    account.accountId = signedIn->accountId;
    account.idToken = signedIn->idToken;
    auto request = accountRequest(url, account);
    request.insertParam("guestKey", PlatformUtil::getGuestKey());
    if (!mappingKey.empty()) request.insertParam("mappingKey", mappingKey);
    return request;
}

std::string LoginMappingKeyUtil::reasonOf(std::string_view category, int32_t resultCode) {
    if (resultCode == 0) return "";
    // A text for this very code, such as "resultCode5", goes first; otherwise the general
    // "resultCode" text is filled with the number.
    const Text own = LocalStringMgr::getString(category, "resultCode" + toText(resultCode), true);
    return own.present() ? own.get() : LocalStringMgr::getFormat(category, "resultCode", {resultCode});
}

} // namespace game
