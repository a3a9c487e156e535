/*
 * Lets a player prove that a wallet is his. GetOtp fetches a code from the platform server, and
 * Sign opens a page with that code and then watches the clipboard until a text turns up there.
 */
#include "client/platform/signin/Web3Wallet.h"

#include "client/net/web/AccountPackets.h"
#include "client/net/web/WebPlatformClient.h"
#include "core/text/HttpUtility.h"
#include "core/text/TextUtil.h"
#include "engine/device/Desktop.h"

namespace game {

Task<std::string> Web3Wallet::GetOtp(std::string deviceId) {
    auto request = WebPlatform::Request::BuildPlatformServerRequest(WebPlatform::Request::Url_MetamaskOtp);
    request.insertParam("deviceId", deviceId);
    struct Outcome {
        std::string code, error;
    };
    const Answer<Outcome> answer;
    WebPlatformClient::Instance->PostParam<GetOtpResult>(
        request,
        [=](const GetOtpResult* reply) {
            // "no code" is read only when the code is empty, be it that the reply is null or that
            // its field is.
            answer({reply ? reply->MetamaskOtp : "", "no code"});
        },
        [=](const std::string& error) {
            answer({"", error});
        });
    const Outcome outcome = co_await answer;
    if (outcome.code.empty()) throw Exception(outcome.error);
    co_return outcome.code;
}

static bool isHex(std::string_view text, std::size_t length) {
    // The length includes the "0x", so 42 leaves 40 characters for the address and 132 leaves 130
    // for the signature.
    return text.starts_with("0x") && text.size() == length;
}

Task<Web3Wallet::SignResult> Web3Wallet::Sign(std::string url, std::string otp, TaskToken taskToken) {
    Clipboard::get().setText(""); // whatever was copied before is no answer
    Browser::get().open(url + HttpUtility::UrlEncode(otp));
    std::string text;
    // There is no time limit: the loop ends with a text or with the token, which is checked after
    // each pause of a tenth of a second.
    while ((text = Clipboard::get().text()).empty()) {
        co_await realSeconds(0.1);
        taskToken.ThrowIfCancellationRequested();
    }
    const std::vector<std::string_view> parts = split(text, ';');
    if (parts.size() != 2 || !isHex(parts[0], 42) || !isHex(parts[1], 132)) throw Exception("sign error");
    // The parts are views into text, which ends with this call, so they are copied.
    co_return SignResult{std::string(parts[0]), std::string(parts[1])};
}

} // namespace game
