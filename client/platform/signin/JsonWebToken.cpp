/*
 * Builds a signed token of three encoded parts joined by dots: header, body and signature. Header
 * and body become JSON and then Base64, and the HMAC-SHA256 is taken over that encoded text, so
 * what is sent has to be, byte for byte, what was signed. The account comes from LoginModule, the
 * team from Session and the key from the build's settings.
 */
#include "client/platform/signin/JsonWebToken.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <array>

#include "client/net/login/LoginModule.h"
#include "client/net/session/Session.h"
#include "core/json/JsonSerialize.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/Base64.h"
#include "core/text/TextBytes.h"
#include "core/text/TextUtil.h"

namespace game {

namespace {

struct JwtHeader {
    std::string alg = "HS256", typ = "JWT";
    JSON_MEMBERS(alg, typ)
};
struct JwtBody {
    int32_t account_type = 0;
    std::string account_id; // stays empty
    std::string user_nid, character_nid;
    JSON_MEMBERS(account_type, account_id, user_nid, character_nid)
};

template <class T>
std::string converterJsonToEncodeStr(const T& target) {
    return JsonWebToken::Base64UrlEncode(textBytes(JsonSerialize::serializeToJson(target)));
}

std::string sign(const std::string& text, const std::string& key) {
    // SHA-256 gives 32 bytes, which fill the array exactly. Another hash needs another size here
    // and another alg in JwtHeader.
    std::array<uint8_t, 32> digest;
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), textBytes(text).data(), text.size(),
         digest.data(), nullptr);
    return JsonWebToken::Base64UrlEncode(digest);
}

} // namespace

std::string JsonWebToken::Base64UrlEncode(std::span<const uint8_t> bytes) {
    const std::string text = toBase64(bytes);
    // Without any "=" find gives npos, and substr keeps the whole text. The single byte 0xFB
    // becomes "+w==", is cut to "+w" and ends as "-w".
    return replaceAll(replaceAll(text.substr(0, text.find('=')), "+", "-"), "/", "_");
}

std::string JsonWebToken::getEncodedParamForRegion() {
    const auto account = LoginModule::Instance ? LoginModule::Instance->platformSvr_AuthAccount() : nullptr;
    const std::string& key = BuildSetting::currentSetting().ExeKey;
    if (!account || key.empty()) return "";
    JwtBody body;
    body.account_type = static_cast<int32_t>(account->accountType_authed);
    body.user_nid = toText(account->userNid);
    body.character_nid = toText(Session::teamId());
    const std::string input = converterJsonToEncodeStr(JwtHeader()) + "." + converterJsonToEncodeStr(body);
    return input + "." + sign(input, key);
}

} // namespace game
