/*
 * Fetches small text files as coroutines and puts a failed exchange into the result's error.
 * Request may ask for a zipped copy first and turns to the plain file when that yields nothing
 * usable. DoRequestBuf carries out each exchange and turns bad statuses into errors.
 */
#include "client/app/status/LoadFromUrl.h"

#include "client/assets/packs/ZipUtil2.h"
#include "client/net/web/WebClientExtension.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/HttpUtility.h"
#include "core/text/Utf16.h"
#include "engine/web/Web.h"

namespace game {

namespace {

// An answer of the server has an error unless its status is 200.
Task<WebReply> DoRequestBuf(std::string url, bool log, int32_t timeout) {
    if (log) Logger::Log("LoadFromUrl: " + url);
    WebRequest request = HttpUtility::CreateWebRequest(url, true);
    request.timeout = timeout;
    WebReply reply = co_await Web::send(std::move(request));
    const bool isAnswered = reply.status != 0;
    if (isAnswered && reply.status != 200) {
        if (log) Logger::Log(format("LoadFromUrl Error status:{0}", reply.status));
        // The parentheses matter: IsPageNotFoundError searches this text for "(404)".
        reply.error = format("The server's answer is an error: ({0})", reply.status);
    } else if (!reply.error.empty()) {
        if (log) Logger::Log("LoadFromUrl Exception : " + reply.error);
    } else {
        // HTTP caches add an Age header to what they answer from their store.
        const bool isFromCache = reply.headers.contains("age");
        Logger::Log(format("IsFromCache: {0}   {1}", isFromCache, url));
    }
    co_return reply;
}

// Only text that begins with a brace passes, which keeps out HTML pages sent with status 200. A
// JSON array or leading white space is turned away too.
Text jsonOnly(Text text) {
    return text.get().starts_with('{') ? std::move(text) : Text();
}

} // namespace

Task<LoadFromUrl::Result<Text>> LoadFromUrl::Request(std::string url, bool notJson, bool checkZip, bool log,
                                                     int32_t timeout) {
    if (checkZip) {
        const WebReply archive = co_await DoRequestBuf(url + ".zip", log, timeout);
        // Unpacking runs in the background so that the loop is not held up. A failed download or a
        // bad archive leaves the text empty, and the plain file is asked for next.
        Text text = archive.error.empty() ? co_await inBackground(&readZippedText, archive.body) : Text();
        if (!notJson) text = jsonOnly(std::move(text));
        if (!text.empty()) co_return Result<Text>{std::move(text)};
    }
    const WebReply reply = co_await DoRequestBuf(url, log, timeout);
    if (!reply.error.empty()) co_return Result<Text>{{}, reply.error};
    Text text = WebClientExtension::readText(reply);
    if (log) Logger::Log(format("LoadFromUrl Succeed len:{0}", utf16Length(text.get())));
    // Text that is not JSON gives empty content without an error, so callers must look at the
    // content too.
    co_return Result<Text>{notJson ? std::move(text) : jsonOnly(std::move(text))};
}

// An Exception from unpacking becomes an absent text, which lets Request go on to the plain file.
Text LoadFromUrl::readZippedText(std::string archive) {
    try {
        return ZipUtil2::UnzipString(std::move(archive));
    } catch (const Exception&) {
        return {};
    }
}

} // namespace game
