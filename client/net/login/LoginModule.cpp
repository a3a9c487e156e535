/*
 * Drives the steps of a sign-in over two connections, one to the login server and one to the game
 * server. run connects to the server a step needs, lets the step work and turns its outcome into a
 * normal return or an exception. Meanwhile messages and lost connections are handed to the step in
 * processing_. Listeners hear of its state, errors and results.
 */
#include "client/net/login/LoginModule.h"

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/app/options/FandomBoxWindow.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/net/session/Session.h"
#include "client/platform/signin/LoginExceptions.h"
#include "client/ui/lock/LockUI.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/time/TimeUtil.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/SceneObject.h"

namespace game {

namespace {

// They share the one time limit below, which does not begin again with each.
constexpr int maxAttempts = 3;
constexpr double longestWait = 10; // seconds for all of them

// Gives the key of the error's text. A socket error goes before lateness: code 111 gives
// "socketexception.111" even when the time is up.
std::string whyNot(const std::error_code& error, bool isLate) {
    if (error) return "socketexception." + toText(error.value());
    return isLate ? "connect.timeout" : "connect.failed";
}

} // namespace

Routine LoginModule::DoInit(TaskToken) {
    for (Ref<GameClient>* client : {&loginClient, &gameClient}) {
        *client = object()->add<GameClient>();
        (*client)->Init();
    }
    // Leaves a client that was chosen before in place.
    if (!GameClient::Instance) GameClient::Instance = gameClient;
    co_return;
}

void LoginModule::OnLogIn(TeamInfo&) {
    if (BuildSetting::currentSetting().useFandomBox) startForLife(FandomBoxWindow::LoadFandomBoxInfo());
}

// --- Who follows the sign-in ---

void LoginModule::UnregisterEventHandler(const IHandler* handler) {
    // By address, so a listener takes only itself off the list. It may do so while it is being
    // called.
    eventHandlers_.remove([=](const IHandler& each) { return &each == handler; });
}

void LoginModule::onError(const ErrorInfo& errorInfo) {
    bool isShown = false;
    // Each listener is told, even after one has shown the error; a short-circuiting "or" would
    // leave out the rest. The window below is only for errors that nobody has shown.
    eventHandlers_.each([&](IHandler& each) { isShown |= each.OnProcessError(errorInfo); });
    if (isShown) return;
    LockUI::Clear();
    MessageWindow::ShowOk("errormsgs", errorInfo.err, {}, {errorInfo.errArg});
    if (Session::getTeamInfo()) UnifiedSceneManager::wanted(SceneType::Battle);
}

void LoginModule::onStatus(const std::string& statusMsg) {
    eventHandlers_.each([&](IHandler& each) { each.OnProcessStatus(statusMsg); });
}

// --- What the steps have brought ---

void LoginModule::SetStep(std::shared_ptr<LoginStep> step) {
    const auto place = static_cast<std::size_t>(step->Idx());
    // Steps are stored by their index. With an empty list, a step of index 2 makes room for three
    // and logs 0 and 1 as missing, but is stored all the same. Later steps already there are left
    // as they are.
    if (steps_.size() <= place) steps_.resize(place + 1);
    for (std::size_t i = 0; i < place; ++i) {
        if (steps_[i]) continue;
        Logger::Error(format("Previous LoginStep is missing.  missing:{0} cur:{1}",
                             LoginStep::StepIdx{static_cast<int32_t>(i)}, step->Idx()));
    }
    Logger::Log(format("LoginStep : {0}", step->Idx()));
    // Stored before the listeners are called, so that they find it among the steps.
    steps_[place] = step;
    eventHandlers_.each([&](IHandler& each) { each.OnProcessResultSet(*step); });
}

void LoginModule::SetLastLoginTeam(uint64_t teamId) {
    const auto list = teamList();
    if (!list) return;
    for (const auto& team : list->teamlist) {
        if (team->teamId == teamId) team->lastLoginTime = TimeUtil::GetCurrentUSec();
    }
}

// --- Steps ---

// Runs a step of the sign-in. When it finds no connection, listeners are not told of its end: whoever has
// begun the sign-in tidies up.
Routine LoginModule::run(std::shared_ptr<ILoginProcess> process, TaskToken taskToken) {
    // Set before connecting, so that a stop or a lost connection reaches the step in that time as
    // well. When connecting throws, it stays set until ClearCancelProcess or the next run.
    processing_ = process;
    eventHandlers_.each([](IHandler& each) { each.OnProcessStateChanged(true); });
    const Ref<GameClient> client = co_await connectionFor(process->connectionType(), taskToken);
    co_await process->Process(client, taskToken);
    eventHandlers_.each([](IHandler& each) { each.OnProcessStateChanged(false); });
    // A listener may have begun another step just now, which must not be cleared here.
    if (processing_ == process) processing_ = nullptr;
    // An error with a text is shown and then thrown. An exception from the work is passed on
    // without telling onError. With neither and no record, the step was stopped or cancelled.
    if (const ErrorInfo* const error = process->errorInfo()) {
        onError(*error);
        throw LoginPlatformException(error->errType, error->err, error->errArg);
    }
    if (process->innerException()) std::rethrow_exception(process->innerException());
    if (!process->IsDone()) throw OperationCanceledException();
}

Task<Ref<GameClient>> LoginModule::connectionFor(ConnectionType type, TaskToken taskToken) {
    if (type == ConnectionType::None) co_return nullptr;
    if (type == ConnectionType::LoginSvr) {
        co_return co_await ensureClientConnected(loginClient, VersionCheckModule::loginServerAddr(),
                                                 taskToken);
    }
    // Without a selected server the address is empty, which matters only if the client is not
    // connected yet.
    const auto server = selectedGameSvr();
    co_return co_await ensureClientConnected(gameClient, server ? server->addr : "", taskToken);
}

Task<Ref<GameClient>> LoginModule::ensureClientConnected(Ref<GameClient> client, std::string addr,
                                                         TaskToken taskToken) {
    // A standing connection is used again, whatever the address says.
    if (!client->IsConnected(false)) co_await Connect(client, false, addr, taskToken);
    client->addReceiveFilter(this);
    co_return client;
}

void LoginModule::ClearCancelProcess() {
    // The step is only marked. Its run notices that in its wait and ends with
    // OperationCanceledException.
    if (processing_) processing_->Stop();
    processing_ = nullptr;
}

void LoginModule::OnMsg(const NetMsgResult& message) {
    // A copy, as the step may be cleared from processing_ while it handles the message and has to
    // live until it returns.
    const auto process = processing_;
    if (!process) return;
    try {
        process->OnMsg(message);
    } catch (const std::exception& e) {
        // The exception becomes the step's outcome, thrown again by run, and does not reach the
        // sender of the message. It has to be taken within this handler, where it is the current
        // one.
        process->OnInnerException(e);
    }
}

// Ends a step that waits for the lost server, as its answer will never come.
void LoginModule::OnDisconnected(GameClient& client, Network&) {
    if (!processing_) return;
    const ConnectionType type = processing_->connectionType();
    const bool isItsServer = (type == ConnectionType::LoginSvr && loginClient == &client) ||
                             (type == ConnectionType::GameSvr && gameClient == &client);
    if (!isItsServer) return;
    // When this side closes the connection the step just stops, and nobody is shown an error.
    // Otherwise the loss is an error, which run passes to the listeners.
    if (client.isDisconnecting()) {
        processing_->Stop();
    } else {
        processing_->setError(LoginErrorType::Disconnected, "disconnected");
    }
}

// --- Connections ---

Routine LoginModule::Connect(Ref<GameClient> client, bool globalServer, std::string serverAddr,
                             TaskToken taskToken) {
    const double end = FrameLoop::realTime() + longestWait;
    const auto isLate = [end] { return FrameLoop::realTime() > end; };
    const auto isDecided = [=] {
        // An attempt is decided when it no longer connects, whether it succeeded or failed; the
        // checks after the wait tell which.
        return isLate() || !client->IsConnecting(globalServer) || taskToken.IsCancellationRequested();
    };
    for (int attempt = 0; attempt < maxAttempts && !client->IsConnected(globalServer); ++attempt) {
        Logger::Info("connecting to Server: " + serverAddr);
        // An attempt that cannot even begin is not repeated.
        if (!client->Connect(globalServer, serverAddr)) throw Exception("connect.failed");
        co_await until(isDecided);
        // Checked before the next attempt, so that a connection which is being given up is not
        // opened again.
        if (taskToken.IsCancellationRequested() || client->isDisconnecting())
            throw OperationCanceledException();
    }
    if (!client->IsConnected(globalServer)) {
        throw Exception(whyNot(client->GetLastError(globalServer), isLate()));
    }
    Logger::Info("connected to: " + serverAddr);
}

Routine LoginModule::ConnectToGlobalServer(std::string globalServerAddr) {
    // The global server is reached through the game client too, on its separate global connection.
    co_await Connect(gameClient, true, globalServerAddr);
}

void LoginModule::CloseConnections() {
    for (GameClient* client : {loginClient.get(), gameClient.get()}) {
        // Either may be null when DoInit has not made it yet.
        if (client) client->Disconnect(DisconnectType::Graceful);
    }
}

} // namespace game
