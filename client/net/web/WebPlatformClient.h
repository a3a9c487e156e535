#pragma once

#include "client/app/modules/ModuleBase.h"
#include "client/net/web/WebClientExtension.h"
#include "client/net/web/WebPlatform.h"
#include "core/json/JsonSerialize.h"
#include "engine/web/Web.h"

namespace game {

// Asks the platform server. Replies are records with JSON_MEMBERS; one that cannot be read arrives as none.
// Any number of requests may be under way.
//
// Requests and replies hold account numbers, coupons and sign-in tokens: no log line shows them.
class WebPlatformClient : public ModuleBase<WebPlatformClient> {
public:
    template <class T>
    using ApiSuccess = std::function<void(const T* reply)>;
    using NetworkFail = std::function<void(const std::string& error)>;
    using ExceptionHandler = std::function<void(const std::exception& error)>;

    inline static int32_t longestWait = 20'000; // milliseconds for the whole reply

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}

    // Sends the parameters as a form. One of the callbacks hears how it ended, none once the module is
    // released; the last one, of an error that apiSuccess throws.
    template <class T>
    Running PostForm(const WebPlatform::Request& request, ApiSuccess<T> apiSuccess,
                     NetworkFail networkFail = {}, ExceptionHandler exceptionHandler = {}) {
        return start(DoPost<T>(formOf(request), apiSuccess, networkFail, exceptionHandler));
    }
    // As PostForm, with the parameters in the address.
    template <class T>
    Running PostParam(const WebPlatform::Request& request, ApiSuccess<T> apiSuccess,
                      NetworkFail networkFail = {}, ExceptionHandler exceptionHandler = {}) {
        const std::string url = request.callUrl + request.getParameterForGet();
        return start(DoPost<T>(WebForm().post(url), apiSuccess, networkFail, exceptionHandler));
    }
    // The form for tasks, which also works without the module. Throws an Exception when no good answer came.
    template <class T>
    static Task<std::unique_ptr<T>> PostFormAsync(WebPlatform::Request request) {
        const WebReply reply = co_await exchange(formOf(request));
        if (WebRequestExtension::HasError(reply)) throw Exception(reply.error);
        co_return JsonSerialize::deserializeReply<T>(WebClientExtension::readText(reply), request.callUrl);
    }

private:
    static WebRequest formOf(const WebPlatform::Request& request);
    // Reports what went wrong.
    static Task<WebReply> exchange(WebRequest request);

    template <class T>
    Routine DoPost(WebRequest request, ApiSuccess<T> apiSuccess, NetworkFail networkFail,
                   ExceptionHandler exceptionHandler) {
        const WebReply reply = co_await exchange(request);
        if (WebRequestExtension::HasError(reply)) {
            if (networkFail) networkFail(reply.error);
            co_return;
        }
        const auto record =
            JsonSerialize::deserializeReply<T>(WebClientExtension::readText(reply), request.url);
        try {
            if (apiSuccess) apiSuccess(record.get());
        } catch (const std::exception& e) {
            if (exceptionHandler) exceptionHandler(e);
        }
    }
};

} // namespace game
