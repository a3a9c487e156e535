#pragma once

#include <exception>
#include <optional>

#include "client/app/modules/TaskToken.h"
#include "client/net/GameClient.h"
#include "client/platform/signin/LoginErrorType.h"

namespace game {

// The server that a step of a sign-in talks to. None: the platform server, which needs no connection.
GAME_ENUM(ConnectionType, None, LoginSvr, GameSvr)

// A step of a sign-in, as LoginModule sees it. It ends with its record or its first error, or without either
// when it is stopped. LoginProcessBase is what steps derive from.
class ILoginProcess : public Object {
public:
    virtual ConnectionType connectionType() const = 0;
    virtual bool IsDone() const = 0; // the record is there
    // Why there is none; null and none while there is no error.
    const ErrorInfo* errorInfo() const { return errorInfo_ ? &*errorInfo_ : nullptr; }
    std::exception_ptr innerException() const { return innerException_; }

    // Runs it to its end. The client is connected to its server.
    Routine Process(Ref<GameClient> client, TaskToken taskToken);
    // What that server says meanwhile.
    virtual void OnMsg(const NetMsgResult&) {}

    void setError(LoginErrorType errType, std::string err, std::string errArg = {});
    void OnInnerException(const std::exception&); // within a handler of that exception
    void Stop() { isStopped_ = true; }

protected:
    // Begins the work. What it throws is an error of the step.
    virtual Routine doProcess(Ref<GameClient> client) = 0;
    bool isOver() const;

private:
    Routine attempt(Ref<GameClient> client);

    std::optional<ErrorInfo> errorInfo_;
    std::exception_ptr innerException_;
    bool isStopped_ = false;
    TaskToken taskToken_;
};

} // namespace game
