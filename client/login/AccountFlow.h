#pragma once

#include <functional>
#include <memory>

#include "client/net/login/LoginModule.h"
#include "core/generic/EventDispatcher.h"

namespace game {

// Something that a player does with his account, over several steps and questions. What goes wrong reaches
// the first handler for its class or a base of it, and at last onComplete tells how it ended:
//
//     const auto flow = std::make_shared<LoginFlow>(*LoginModule::Instance);
//     flow->OnException<LoginPlatformException>([](const auto& e) { show(e.errorType); });
//     LoginModule::Instance->startForLife(flow->StartLogin());
//
// It is good for one attempt.
class AccountFlow : public Object, public std::enable_shared_from_this<AccountFlow> {
public:
    void OnComplete(std::function<void(bool success)> callback) { onComplete_ = std::move(callback); }
    template <class T>
    void OnException(std::function<void(const T&)> callback) {
        exceptions_.SetHandler<T>(std::move(callback));
    }

    // Has the flow end at its next step or question, by an OperationCanceledException.
    void Stop() { *isStopped_ = true; }
    // The same, but no handler hears of it: for whoever leaves.
    void Destory();

protected:
    explicit AccountFlow(LoginModule& loginModule);

    // Whether it went well. What a handler throws comes out, after onComplete.
    Task<bool> start() { return run(shared_from_this()); }
    virtual Routine work() = 0; // throws what went wrong

    template <class Process, class... Arguments>
    Task<std::shared_ptr<typename Process::Result>> process(Arguments... arguments) {
        return loginModule_->Process2(std::make_shared<Process>(std::move(arguments)...), taskToken_);
    }

    const Ref<LoginModule> loginModule_;
    const TaskToken taskToken_;

private:
    AccountFlow(LoginModule& loginModule, std::shared_ptr<bool> isStopped);
    static Task<bool> run(std::shared_ptr<AccountFlow> self);
    void handle(const std::exception& e) const;

    const std::shared_ptr<bool> isStopped_;
    EventDispatcher<std::exception> exceptions_;
    std::function<void(bool)> onComplete_;
};

} // namespace game
