/*
 * Builds the form and does the exchange that the posting templates share; a failed reply is
 * reported here but still returned, so they test HasError themselves.
 */
#include "client/net/web/WebPlatformClient.h"

#include "client/app/log/LogWriter.h"
#include "core/log/Logger.h"

namespace game {

WebRequest WebPlatformClient::formOf(const WebPlatform::Request& request) {
    WebForm form;
    for (const auto& [name, value] : request.requestDatas) form.add(name, value);
    return form.post(request.callUrl);
}

Task<WebReply> WebPlatformClient::exchange(WebRequest request) {
    // PostParam puts its parameters behind the '?', and they must not reach the log. Without a '?'
    // the whole address is kept.
    const std::string address = request.url.substr(0, request.url.find('?'));
    request.timeout = longestWait;
    WebReply reply = co_await Web::send(request);
    if (WebRequestExtension::HasError(reply)) {
        const std::string title = "WebPlatform networkError = " + address;
        LogWriter::report(title, reply.error);
        Logger::Error("[DONTSEND]" + title + ": " + reply.error);
    }
    co_return reply;
}

} // namespace game
