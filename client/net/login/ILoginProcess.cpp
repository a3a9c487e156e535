/*
 * Runs a step's work beside a wait for its end, so that a stop, a cancelled token or an error set
 * from outside ends it even while the work itself still waits. The first outcome counts: once the
 * step is over, later errors are dropped.
 */
#include "client/net/login/ILoginProcess.h"

#include "client/net/login/LoginModule.h"

namespace game {

Routine ILoginProcess::Process(Ref<GameClient> client, TaskToken taskToken) {
    taskToken_ = std::move(taskToken);
    if (isOver()) co_return;
    struct Work { // does not go on without its step
        Running task;
        ~Work() { task.stop(); }
    };
    const Work work{LoginModule::Instance->startForLife(attempt(client))};
    // The end of doProcess is not the end of the step, which may still wait for an answer after
    // its request is sent.
    co_await until([this] { return isOver(); });
}

Routine ILoginProcess::attempt(Ref<GameClient> client) {
    try {
        co_await doProcess(client);
    } catch (const std::exception& e) {
        OnInnerException(e);
    }
}

void ILoginProcess::setError(LoginErrorType errType, std::string err, std::string errArg) {
    if (!isOver()) errorInfo_ = ErrorInfo{std::move(err), std::move(errArg), errType};
}

void ILoginProcess::OnInnerException(const std::exception&) {
    if (!isOver()) innerException_ = std::current_exception();
}

bool ILoginProcess::isOver() const {
    return IsDone() || errorInfo_ || innerException_ || isStopped_ || taskToken_.IsCancellationRequested();
}

} // namespace game
