/*
 * Runs one account action as a coroutine and reports its end. Errors from work go to the
 * registered handlers, then onComplete_ hears whether it went well.
 */
#include "client/login/AccountFlow.h"

#include "client/net/session/Session.h"
#include "core/log/Logger.h"

namespace game {

AccountFlow::AccountFlow(LoginModule& loginModule) : AccountFlow(loginModule, std::make_shared<bool>()) {}
// The token's closure and the member share one flag. The closure holds its own pointer, so it can
// be asked even after the flow is gone.
AccountFlow::AccountFlow(LoginModule& loginModule, std::shared_ptr<bool> isStopped)
    : loginModule_(&loginModule),
      taskToken_{.isCanceled = [isStopped] { return *isStopped; }},
      isStopped_(isStopped) {}

void AccountFlow::Destory() {
    // Handlers go first, so the cancellation finds none.
    exceptions_ = {};
    Stop();
}

Task<bool> AccountFlow::run(std::shared_ptr<AccountFlow> self) {
    bool success = false;
    std::exception_ptr failure;
    try {
        co_await self->work();
        success = true;
    } catch (const std::exception& e) {
        try {
            self->handle(e);
        } catch (...) {
            // Kept until onComplete_ has run, then thrown on.
            failure = std::current_exception();
        }
    }
    if (self->onComplete_) self->onComplete_(success);
    if (failure) std::rethrow_exception(failure);
    co_return success;
}

void AccountFlow::handle(const std::exception& e) const {
    if (Session::IsManager()) Logger::Exception(e);
    const auto exceptions = exceptions_; // a handler may end all of them
    exceptions.Dispatch(e, DispatchMode::FirstMatched);
}

} // namespace game
