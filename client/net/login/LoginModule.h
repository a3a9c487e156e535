#pragma once

#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/net/login/ILoginProcess.h"
#include "client/net/login/LoginStep.h"

namespace game {

// Holds the state of a sign-in: its connections, the step that runs, and what each step has brought. Players
// sign in at the login server, which names the game server where they play.
//
//     const auto list = co_await login->Process2(std::make_shared<LogInProcess_GetTeamList>(), taskToken);
class LoginModule : public ModuleBase<LoginModule>, public Network::IReceiveFilter {
public:
    // Whoever shows a sign-in or answers its questions: a component.
    class IHandler {
    public:
        virtual void OnProcessResultSet(const LoginStep& step) = 0; // it has just been kept
        virtual void OnProcessStateChanged(bool running) = 0;       // a step begins or has ended
        virtual bool OnProcessError(const ErrorInfo& error) = 0;    // true: the player knows it
        virtual void OnProcessStatus(const std::string& status) = 0;

    protected:
        ~IHandler() = default;
    };

    Ref<GameClient> loginClient;
    Ref<GameClient> gameClient; // GameClient::Instance, unless a tool has made its own

    // --- Who follows the sign-in ---

    void RegisterEventHandler(IHandler* handler) { eventHandlers_.add(handler); }
    void UnregisterEventHandler(const IHandler* handler);
    // All are told. When none of them has shown it, the player reads it in a message box, and whoever has a
    // character then goes back to the field.
    void onError(const ErrorInfo& errorInfo);
    void onStatus(const std::string& statusMsg);

    // --- What the steps have brought. None before the sign-in has come so far ---

    template <class Step>
    std::shared_ptr<Step> GetStep() const {
        const auto place = static_cast<std::size_t>(Step::place);
        return place < steps_.size() ? std::static_pointer_cast<Step>(steps_[place]) : nullptr;
    }
    auto platformSvr_PGSList() const { return GetStep<LoginStep::PlatformSvr_PGSList>(); }
    auto platformSvr_CheckAccount() const { return GetStep<LoginStep::PlatformSvr_CheckAccount>(); }
    auto platformSvr_AuthAccount() const { return GetStep<LoginStep::PlatformSvr_AuthAccount>(); }
    auto user() const { return GetStep<LoginStep::User>(); }
    auto selectedGameSvr() const { return GetStep<LoginStep::SelectedGameServer>(); }
    auto gameServerAuth() const { return GetStep<LoginStep::GameServerAuth>(); }
    auto teamList() const { return GetStep<LoginStep::TeamList>(); }
    auto selectedTeamInfo() const { return GetStep<LoginStep::SelectedTeamInfo>(); }
    auto battleStateInfo() const { return GetStep<LoginStep::BattleStateInfo>(); }

    // Takes the place of the last one of its kind. Later steps stay.
    void SetStep(std::shared_ptr<LoginStep> step);
    void ClearStep() { steps_.clear(); }
    void SetLastLoginTeam(uint64_t teamId); // that character was played last, now

    // --- Steps and connections ---

    // Runs a step, on a connection to its server, and gives what it has brought. One at a time. Throws a
    // LoginPlatformException, after onError, when the step ends with an error; what it has caught; what
    // Connect throws; and OperationCanceledException once the token is cancelled.
    template <class Process>
    Task<std::shared_ptr<typename Process::Result>> Process2(std::shared_ptr<Process> process,
                                                             TaskToken taskToken) {
        co_await run(process, taskToken);
        co_return process->result();
    }
    void ClearCancelProcess(); // ends what still runs

    // Ends once that connection is up, which it may be already. There are three attempts, within 10 seconds
    // together. Without one that succeeds it throws an Exception with a key of "errormsgs":
    // "socketexception." and the number of errno, "connect.timeout" or "connect.failed".
    Routine Connect(Ref<GameClient> client, bool globalServer, std::string serverAddr,
                    TaskToken taskToken = {});
    Routine ConnectToGlobalServer(std::string globalServerAddr);
    // Nobody hears that they end.
    void CloseConnections();

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void OnLogIn(TeamInfo& teamInfo) override;
    void OnDisconnected(GameClient& client, Network& network) override;
    void OnMsg(const NetMsgResult& message) override;

private:
    Routine run(std::shared_ptr<ILoginProcess> process, TaskToken taskToken);
    Task<Ref<GameClient>> connectionFor(ConnectionType type, TaskToken taskToken);
    Task<Ref<GameClient>> ensureClientConnected(Ref<GameClient> client, std::string addr,
                                                TaskToken taskToken);

    std::vector<std::shared_ptr<LoginStep>> steps_; // each at its index
    std::shared_ptr<ILoginProcess> processing_;
    ReceiverList<Ref<IHandler>> eventHandlers_;
};

} // namespace game
