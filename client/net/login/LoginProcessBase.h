#pragma once

#include <functional>
#include <memory>

#include "client/net/NetMsgExtension.h"
#include "client/net/login/LoginModule.h"
#include "messages/base/ServerError.h"

namespace game {

// A step of a sign-in: a request, or a short exchange, that brings a record. An object is good for one run,
// by LoginModule::Process2:
//
//     class LogInProcess_GetTeamList : public LoginProcessBase<LoginStep::TeamList> {
//     public:
//         ConnectionType connectionType() const override { return ConnectionType::GameSvr; }
//
//     protected:
//         Routine doProcess(Ref<GameClient> client) override; // asks, then setResult or setError
//     };
template <class T>
class LoginProcessBase : public ILoginProcess {
public:
    using Result = T;

    // Called as soon as the record is there, before any later message of the server is handled. If it throws,
    // the step has failed. May be none.
    std::function<void(const T& record)> onCompleted;

    const std::shared_ptr<T>& result() const { return result_; } // null until then
    bool IsDone() const override { return result_ != nullptr; }

protected:
    void setResult(std::shared_ptr<T> record) {
        LoginModule::Instance->SetStep(record);
        if (onCompleted) onCompleted(*record);
        result_ = std::move(record);
    }

    // Sends a request. The step fails when the server refuses it or does not answer within patienceMs; 0
    // waits for ever. onResult is not called when the step is over by then.
    template <class Message>
    void Request(Message request, GameClient& client, NetMsgExtension::OnResult<Message> onResult = {},
                 int32_t patienceMs = 30'000) {
        const auto answered = [self = Ref(this), onResult](const typename Message::Result& reply) {
            if (!onResult || !self || self->isOver()) return;
            try {
                onResult(reply);
            } catch (const std::exception& e) {
                self->OnInnerException(e);
            }
        };
        const auto failed = [self = Ref(this)](const ReqError& error) {
            if (!self) return;
            if (error.errType == ReqErrorType::TimeOut) {
                self->setError(LoginErrorType::TimeOut, "timeout");
            } else {
                self->setError(LoginErrorType::ServerError, error.serverError->msg, error.serverError->log);
            }
        };
        NetMsgExtension::Request(std::move(request), client, NetMsgExtension::OnResult<Message>(answered),
                                 failed, patienceMs);
    }

private:
    std::shared_ptr<T> result_;
};

} // namespace game
