#pragma once

#include <string>
#include <string_view>

#include "core/containers/Dictionary.h"
#include "core/text/Format.h"

namespace game::WebPlatform {

// What the client asks the platform server, which keeps the accounts and takes payments:
//
//     auto request = WebPlatform::Request::BuildPlatformServerRequest(WebPlatform::Request::Url_CouponUse);
//     request.insertParam("coupon_sid", coupon).insertParam("user_nid", userNid);
//
// WebPlatformClient sends it.
class Request {
public:
    // The server's address, as the server status tells it, up to the path. None before that has come.
    inline static std::string platformServerAddr;

    static constexpr std::string_view Url_AccountPGSList = "BrekPlatform/Account/PgsTokenSubidList";
    static constexpr std::string_view Url_GetHuaweiCustomToken = "BrekPlatform/Account/GetHuaweiCustomToken";
    static constexpr std::string_view Url_AccountCheck = "BrekPlatform/Account/Check";
    static constexpr std::string_view Url_AccountCheckValid = "BrekPlatform/Account/CheckValid";
    static constexpr std::string_view Url_AccountWithdrawal = "BrekPlatform/Account/Withdrawal";
    static constexpr std::string_view Url_Purchase = "BrekPlatform/Billing/Charge";
    static constexpr std::string_view Url_SignInWith = "BrekPlatform/Account/"; // an edition's page follows
    static constexpr std::string_view Url_CouponUse = "BrekPlatform/Exe/CouponUseVer2";
    static constexpr std::string_view Url_CouponGift = "BrekPlatform/Exe/CouponUseVer2_Gift";
    static constexpr std::string_view Url_IosPreorderCheck = "BrekPlatform/Exe/IosPreorderCheck";
    static constexpr std::string_view Url_MappingCreate = "BrekPlatform/Account/MappingCreate";
    static constexpr std::string_view Url_MappingJoin = "BrekPlatform/Account/MappingJoin";
    static constexpr std::string_view Url_MetamaskOtp = "BrekPlatform/Account/MetamaskOtp";
    static constexpr std::string_view Url_FandomBox = "BrekPlatform/GG/MappingUser";

    std::string callUrl;
    Dictionary<std::string, std::string> requestDatas; // in the order of the request, escaped for addresses

    static Request Build(std::string_view baseUrl, std::string_view url);
    static Request BuildPlatformServerRequest(std::string_view url) { return Build(platformServerAddr, url); }

    // Replaces an earlier value of that name in its place.
    Request& insertParam(const std::string& key, const FormatArg& value);
    // "?a=1&b=2", empty without parameters.
    std::string getParameterForGet() const;
};

} // namespace game::WebPlatform
