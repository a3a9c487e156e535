/*
 * Sends one game message as an HTTP POST and hands the decoded answer to a callback, all within a
 * single blocking call. The message becomes a frame, the reply's body is cut to the length its
 * header names, and what is decoded from it has to be a NetMsgResult. The helpers throw when a
 * step fails and RequestWeb alone catches, so its caller notices a failure just by the callback
 * not running.
 */
#include "client/net/web/WebClient.h"

#include "core/log/Logger.h"
#include "core/text/HttpUtility.h"
#include "core/text/NumberText.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/ServerError.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

namespace {

WebRequest requestOf(const std::string& url, const NetMsgBase& netmsg) {
    const std::vector<uint8_t> frame = SerializerHelper::encode(SerializerIdx::NetMsg, netmsg);
    WebRequest request = HttpUtility::CreateWebRequest(url, false);
    request.method = "POST";
    request.headers["Content-Type"] = "application/x-www-form-urlencoded";
    request.body.assign(frame.begin(), frame.end());
    request.timeout = WebClient::longestWait;
    return request;
}

// The server tells the frame's length in a header of its own.
std::span<const uint8_t> frameOf(const WebReply& reply) {
    const auto length = reply.headers.find("contentlength");
    if (length == reply.headers.end()) throw FormatException("The reply has no header ContentLength");
    const auto size = parse<uint32_t>(length->second);
    // Extra bytes are tolerated, missing ones are not: for a length of 10, a body of 12 gives its
    // first 10 bytes and a body of 8 throws.
    if (size > reply.body.size()) throw FormatException("The reply is shorter than its ContentLength");
    // The span points into reply.body, so the reply must outlive it; ask keeps its reply until
    // decoding is done.
    return {reinterpret_cast<const uint8_t*>(reply.body.data()), size};
}

std::shared_ptr<NetMsgResult> ask(const WebRequest& request) {
    const WebReply reply = Web::sendNow(request);
    if (!reply.error.empty()) throw Exception(reply.error);
    const auto frame = frameOf(reply);
    int32_t offset = 0;
    const auto message =
        SerializerHelper::decode(SerializerIdx::NetMsg, frame, offset, static_cast<int32_t>(frame.size()));
    // Null for a missing message as well as for one of another type, so one test covers both.
    const auto result = std::dynamic_pointer_cast<NetMsgResult>(message);
    if (!result) throw FormatException("The reply is no message of a server");
    return result;
}

} // namespace

bool WebClient::SetSSLProtocol(SecurityProtocolType type) {
    if (!EnumUtil<SecurityProtocolType>::IsValid(static_cast<int32_t>(type))) {
        Logger::Log(format("SSLProtocol Exception : {0} is none", type));
        return false;
    }
    Web::securityProtocol = type;
    Logger::Log(format("SSLProtocol: {0}", type));
    return true;
}

void WebClient::RequestWeb(const std::string& restapi, const NetMsgBase& netmsg,
                           const GameRequestCallback& callback) const {
    try {
        const auto result = ask(requestOf(serverAddress + restapi, netmsg));
        // The callback runs inside the try: a std::exception it throws is logged below and goes no
        // further.
        if (!dynamic_cast<const NetMsg::ServerError*>(result.get())) callback(*result);
    } catch (const std::exception& e) {
        Logger::Error(e.what());
    }
}

} // namespace game
