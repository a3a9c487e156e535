/*
 * Awaits a provider's request, hands its result to the callback and shows an error notice if a
 * failure is left untold.
 */
#include "client/platform/social/SocialProvider.h"

#include "client/ui/messages/NoticeWindow.h"
#include "core/log/Logger.h"

namespace game {

static Routine tellResult(Task<SocialErrorType> request, SocialProvider::ResultCallback cb) {
    // Stays Failed when the request throws, so the callback is still called.
    SocialErrorType result = SocialErrorType::Failed;
    try {
        result = co_await request;
    } catch (const std::exception& e) {
        Logger::Exception(e);
    }
    // The callback runs first, even on Success, where its answer no longer matters.
    if (cb(result) || result == SocialErrorType::Success) co_return;
    NoticeWindow::Show("code.socialprovider.cs.2", NoticeWindow::NoticeType::Error);
}

void SocialProvider::ProcessRequest(Request request, ResultCallback cb) {
    startForLife(tellResult(std::move(request), std::move(cb)));
}

} // namespace game
