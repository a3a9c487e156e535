/*
 * Runs sign-ins on a web page within the game. signIn and follow both open VexaWebWindow with
 * callbacks that give an Answer, and answerOfPage waits for that and closes the page. signIn first
 * looks in ClientSaveData for whoever signed in last, and opens a page only when nobody is kept
 * for this platform.
 */
#include "client/platform/signin/SignInPage.h"

#include <optional>

#include "client/app/log/MYLOG.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/net/web/WebPlatform.h"
#include "client/platform/PlatformUtil.h"
#include "client/ui/web/VexaWebWindow.h"
#include "core/text/Base64.h"
#include "core/text/TextBytes.h"

namespace game {

bool SignInPage::isAvailable() {
    return WebPages::get().isAvailable();
}

std::string SignInPage::getRedirectUrl(const std::string& name) {
    using WebPlatform::Request;
    // The request is built only for its address and is not sent. The name is appended as it
    // stands, so it must already be fit for an address.
    return Request::BuildPlatformServerRequest(Request::Url_SignInWith).callUrl + name;
}

// The page's own cross sends this, in place of a result.
static constexpr const char* closed = "close";

// Waits for the answer and closes the page then. Without a page the answer is `otherwise`.
template <class T>
static Task<T> answerOfPage(Answer<T> answer, T otherwise) {
    // ShowWeb has to come before this, since the window it opened is found here. If there is none,
    // no callback will ever come, and the wait would not end without the answer given in the next
    // line.
    const Ref<VexaWebWindow> window = VexaWebWindow::webviewInstance;
    if (!window) answer(otherwise);
    const T result = co_await answer;
    // Another page may have taken the place of this one during the wait, and that one must stay
    // open.
    if (window && window == VexaWebWindow::webviewInstance) VexaWebWindow::Close();
    co_return result;
}

static void logFailure(int32_t status) {
    MYLOG::Log("SignInPage", "The page failed: {0}", status);
}

namespace {

struct Result {
    LoginErrorType error = LoginErrorType::None; // Canceled when the player has closed the page
    std::string message;
};

// Shows the page until it brings a result.
Task<Result> ShowWebLogin(std::string address, LoginErrorType failure) {
    // The callbacks hold copies of this answer, and whichever of them is called ends the one wait
    // in answerOfPage.
    const Answer<Result> answer;
    VexaWebWindow::ShowWeb(address, {.callbackMessage =
                                         [=](const std::string& message) {
                                             // Any text but the cross's own counts as a result,
                                             // with error None. Whether it is a good one is for
                                             // accountIn to decide.
                                             answer(message == closed ? Result{LoginErrorType::Canceled}
                                                                      : Result{.message = message});
                                         },
                                     .callbackError =
                                         [=](int32_t status) {
                                             logFailure(status);
                                             answer({failure});
                                         },
                                     .callbackClose = [=] { answer({LoginErrorType::Canceled}); }});
    // This function is no coroutine: the page opens during the call itself, and the task of
    // answerOfPage is handed on.
    return answerOfPage(answer, Result{failure});
}

// The player who signed in last, if that was with this platform.
std::optional<PlatformLoginInfo> remembered(AccountType type) {
    const std::string key = ClientSaveData::PlatformLoginTempKey.get(),
                      userId = SignInPage::converterBase64ToID(key);
    // Both must fit: a key kept for Google is of no use when Facebook is asked for. A key that
    // cannot be decoded gives an empty id and so counts as nobody, and the player gets the page.
    if (ClientSaveData::PlatformLoginType.get() != static_cast<int32_t>(type) || userId.empty()) return {};
    return PlatformLoginInfo{.success = true,
                             .accountType_start = type,
                             .accountType_authed = type,
                             .accountId = userId,
                             .guestKey = PlatformUtil::getGuestKey(),
                             .loginTempKey = key};
}

} // namespace

Task<PlatformLoginInfo> SignInPage::signIn(AccountType type, std::string address, LoginErrorType failure,
                                           ReadMessage accountIn, TaskToken taskToken) {
    // Returns before any page is shown and before the token is looked at.
    if (const auto known = remembered(type)) co_return *known;
    const Result result = co_await ShowWebLogin(address, failure);
    // The token does not end the wait for the page. It is checked after the page has closed, so a
    // sign-in that was called off throws, whatever the page has brought.
    taskToken.ThrowIfCancellationRequested();
    co_return result.error == LoginErrorType::None ? accountIn(result.message)
                                                   : PlatformLoginInfo::Fail(result.error);
}

Task<std::string> SignInPage::follow(std::string address, std::string end) {
    const Answer<std::string> answer;
    VexaWebWindow::ShowWeb(address, {.callbackPageLoaded =
                                         [=](const std::string& url) {
                                             // Pages on the way there are passed over. The whole
                                             // address is given, so the caller can read what
                                             // follows `end`.
                                             if (url.starts_with(end)) answer(url);
                                         },
                                     .callbackError =
                                         [=](int32_t status) {
                                             logFailure(status);
                                             answer("");
                                         },
                                     .callbackClose = [=] { answer(""); }});
    return answerOfPage(answer, std::string());
}

// "3456" becomes "MzQ1Ng==", and converterBase64ToID turns that back. An empty id stays empty,
// which remembered() takes for nobody.
std::string SignInPage::converterIDToBase64(const std::string& userId) {
    return toBase64(textBytes(userId));
}
std::string SignInPage::converterBase64ToID(const std::string& key) {
    const auto bytes = fromBase64(key);
    return bytes ? std::string(bytes->begin(), bytes->end()) : "";
}

} // namespace game
