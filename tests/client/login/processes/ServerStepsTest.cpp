// The steps of a sign-in at the login server and the game server.
#include <gmock/gmock.h>

#include <algorithm>

#include "battle/params/FieldBattleParam.h"
#include "battle/simulation/BattleSnapshot.h"
#include "client/login/LogInWindow.h"
#include "client/login/processes/LogInProcess_GetTeamList.h"
#include "client/login/processes/LogInProcess_LogInToGameServer.h"
#include "client/login/processes/LogInProcess_LogInToLoginServer.h"
#include "client/login/processes/LogInProcess_SelectGameServer.h"
#include "client/net/login/LogInProcess_EnterBattleState.h"
#include "client/net/login/LogInProcess_SelectTeam.h"
#include "core/generic/EventLink.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "messages/battle/EnterBattle.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/Teams.h"
#include "messages/login/TimeSync.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Queue.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClock.h"
#include "tests/support/login/TestEdition.h"
#include "tests/support/login/TestLogin.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;

// Takes the real steps against a server in the same process and listens to the login module as its
// handler. The tests change single answers through wire, and the rest comes from the real server.
// The steps have numbers from 0 to 5 in the order of a sign-in.
class ServerStepsTest : public testing::Test, public LoginModule::IHandler, public Object {
protected:
    ServerStepsTest() { client.login().RegisterEventHandler(this); }

    // A step by its number, with what it needs of those before it.
    std::string step(int number) {
        // Each step reads the connections and records left by those before it, so a number is to
        // be run only after reach() has taken the lower ones. Step 4 also needs teamId, and a
        // number above 4 enters the battle.
        switch (number) {
            case 0:
                return client.run<LogInProcess_LogInToLoginServer>(LoginStep::PlatformSvr_AuthAccount());
            case 1:
                return client.run<LogInProcess_SelectGameServer>(1, nullptr);
            case 2:
                return client.run<LogInProcess_LogInToGameServer>();
            case 3:
                return client.run<LogInProcess_GetTeamList>();
            case 4:
                return client.run<LogInProcess_SelectTeam>(teamId);
            default:
                return client.run<LogInProcess_EnterBattleState>();
        }
    }
    // Takes all steps before that one.
    void reach(int number) {
        // Stops before the given number: reach(4) takes steps 0 to 3.
        for (int i = 0; i < number; ++i) {
            EXPECT_EQ(step(i), "") << i;
            // A new user has no character, so one is made after the team list and before step 4
            // selects it. As teamId stays set, a second reach() in the same test makes no other.
            if (i == 3 && teamId == 0) createCharacter();
        }
    }
    void createCharacter() {
        CreateTeam create;
        create.teamname = "Hunter";
        create.raceType = RaceType("Crusader");
        // The reply has the whole team list, and for a user with a single character its first
        // entry is the new one.
        const auto created = [this](const CreateTeam::Result& reply) { teamId = reply.teamlist[0]->teamId; };
        NetMsgExtension::Request(create, *client.login().gameClient,
                                 NetMsgExtension::OnResult<CreateTeam>(created));
        // The reply comes some frames later, and the next step would otherwise select team 0.
        client.soon([this] { return teamId != 0; });
    }

    void OnProcessResultSet(const LoginStep& step) override { told.push_back(toText(step.Idx())); }
    void OnProcessStateChanged(bool) override {}
    bool OnProcessError(const ErrorInfo& error) override {
        // Keeps the error for the tests that ask whether the handler was told, besides the text
        // that the step returns.
        errors.push_back(error.err);
        return true;
    }
    void OnProcessStatus(const std::string&) override {}

    const LogCapture log;
    TestLogin client;
    // Refers into client, so it has to be declared after it.
    LoopbackServer& wire = client.game.server.wire;
    std::vector<std::string> told, errors;
    uint64_t teamId = 0;
};

// The plain way through, with nothing changed on the server. The handler must hear of each record
// once and in this order.
TEST_F(ServerStepsTest, LeadFromTheAccountIntoABattle) {
    reach(6);
    EXPECT_THAT(told, ElementsAre("User", "SelectedGameServer", "GameServerAuth", "TeamList",
                                  "SelectedTeamInfo", "BattleStateInfo"));
    EXPECT_FALSE(client.login().loginClient->IsConnected(false)) << "it has done its part";
    // Step 3 asks for the time three times and step 5 does so again, which makes six.
    EXPECT_EQ(wire.all<TimeSync>().size(), 6u) << "three before the list, and before the battle";
    EXPECT_EQ(client.login().selectedTeamInfo()->teamInfo->Name(), "Hunter");
    EXPECT_TRUE(client.login().battleStateInfo()->battleSnapshot);
    EXPECT_GT(Session::instance()->PlayTimeCheck, 0u);
}

TEST_F(ServerStepsTest, TellTheServerWhichStoreTheGameIsFrom) {
    TestEdition edition;
    // Having settings for this store is what marks the edition, and they must be there before step
    // 4 sends its request.
    edition.settings.oneStoreSettings = std::make_shared<OneStoreSettings>();
    reach(5);
    EXPECT_EQ(wire.all<SelectTeam>().at(0)->platform, Platform::OneStore);
}

TEST_F(ServerStepsTest, EndWithALostConnection) {
    client.owner->object()->add<LogInWindow>(); // the title screen is there: nobody else connects again
    // Each round starts again from step 0 on new connections and breaks the line at the next step.
    // The numbers go up to 5, so each of the six steps is hit once.
    for (int number = 0; number < 6; ++number) {
        reach(number);
        errors.clear();
        wire.silent = true;
        // Counted after reach(), so that only a message of the step under test can raise the
        // number.
        const std::size_t before = wire.received.size();
        const EventLink hangsUp(FrameLoop::placing, [&] {
            // Hangs up only once the step's request has arrived. Otherwise the line could break
            // before the step waits for its answer, which is another case.
            if (wire.received.size() > before) wire.hangUp();
        });
        EXPECT_EQ(step(number), "Disconnected disconnected") << number;
        EXPECT_THAT(errors, ElementsAre("disconnected")) << number;
        wire.silent = false;
        // What is left of the old connections must be gone before reach() makes new ones, and the
        // two frames give them time to end.
        client.login().CloseConnections();
        client.frames(2);
    }
}

// The line stands, as the server still answers to pings.
TEST_F(ServerStepsTest, EndWhereNobodyAnswers) {
    // All steps have succeeded once, so what the later ones need is there and each can be repeated
    // by itself.
    reach(6);
    // A handler that returns null leaves the request without an answer. This differs from giving
    // null as the handler, which brings back the server's own answer.
    const auto says = [](const auto&) { return nullptr; };
    wire.answer<GetTeamList>(says);
    wire.answer<SelectTeam>(says);
    wire.answer<EnterBattleState>(says);
    // The steps have to give up by their own time limit, as no lost connection ends them.
    for (const int number : {3, 4, 5}) EXPECT_EQ(step(number), "TimeOut timeout") << number;
}

// An answer with these changes, in place of the server's.
template <class Message>
void answer(LoopbackServer& wire, std::function<void(typename Message::Result&)> change) {
    // The change is copied into the handler, which may run long after this function has returned.
    // The result is built from the request so that the client can match the two.
    wire.answer<Message>([=](const Message& ask) {
        auto reply = std::make_shared<typename Message::Result>(&ask);
        change(*reply);
        return reply;
    });
}

TEST_F(ServerStepsTest, TellWhyTheLoginServerRefuses) {
    client.texts.set("errormsgs", "loginlockreason.3", "Foul language");
    client.texts.set("errormsgs", "loginLockMsg", "Your account is locked.\n{0}");
    struct Case {
        const char* result;
        uint32_t reason, until;
        std::string outcome;
    };
    // Made by the same conversion as the client uses, so the expected text holds in whatever time
    // zone the test runs.
    const std::string end = TimeUtil::FromUSecToLocal(1767268800).text("yyyy-MM-dd HH:mm:ss");
    // Reason 3 has a text, and the message takes it in place of {0}. With an end date, the date
    // comes on a line before the reason. Reason 9 has no text, so the bare result is told instead.
    const Case cases[] = {
        {"full", 0, 0, "Unknown full"},
        {"locked", 3, 0, "OperationMsg Your account is locked.\nFoul language"},
        {"locked", 3, 1767268800, "OperationMsg Your account is locked.\n" + end + "\nFoul language"},
        {"locked", 9, 0, "OperationMsg locked"},
        {"", 0, 0, "AuthUserNull login fail"}};
    for (const Case& each : cases) {
        answer<Auth>(wire, [&](Auth::Result& reply) {
            reply.result = each.result;
            reply.loginLockReason = each.reason;
            reply.loginLockEndDate = each.until;
        });
        EXPECT_EQ(step(0), each.outcome);
    }
    // None of the refusals may leave a user behind, or a later step would take the sign-in for
    // done.
    EXPECT_FALSE(client.login().user());
}

TEST_F(ServerStepsTest, TellWhyTheGameServerRefuses) {
    reach(1);
    answer<SelectGameServer>(wire, [](SelectGameServer::Result& reply) { reply.error = "closed"; });
    EXPECT_EQ(step(1), "SelectGameServerFailed closed");
    // Gives the request back to the server, so that reach(2) can take steps 0 and 1 with success.
    wire.answer<SelectGameServer>(nullptr);
    reach(2);
    // The first message has an error type of its own, for a user who is signed in already. Other
    // messages share the general type.
    const std::pair<const char*, const char*> cases[] = {
        {"eWRAP_QUERY_RESULT_FAIL_USER_DUPLICATE_LOGIN", "AuthGSDuplicated "},
        {"signin.expired", "AuthGSError "}};
    for (const auto& [message, type] : cases) {
        answer<AuthToGameServer>(wire, [&](AuthToGameServer::Result& reply) { reply.errmsg = message; });
        EXPECT_EQ(step(2), std::string(type) + message);
    }
    // Refuses by a general error reply in place of a team list, so the type is ServerError and not
    // one of this step's own.
    wire.answer<GetTeamList>([](const GetTeamList& ask) { return refusal(&ask, "signin.expired"); });
    EXPECT_EQ(step(3), "ServerError signin.expired");
}

// The first round leaves the queue and the second waits until there is room. Both hear their
// places by the same callback, which also hands out the function to cancel with.
TEST_F(ServerStepsTest, WaitInAQueueWhileTheServerIsFull) {
    reach(1);
    for (const bool leaves : {true, false}) {
        client.game.server.queue.room = 0;
        std::vector<std::string> places;
        const auto onPlace = [&](std::function<void()> cancel, int32_t place) {
            // A place that comes without a cancel function means that the player is out of the
            // queue.
            places.push_back((cancel ? "waits " : "left ") + toText(place));
            // The calls that follow a cancel have place 0 and end here, so they cannot cancel
            // again.
            if (place != 1) return;
            // Makes room at place 1. In the second round this lets the player in, and in the first
            // the cancel comes before he can use it.
            client.game.server.queue.room = 1;
            if (leaves) {
                cancel();
                cancel(); // a second tap
            }
        };
        const std::string outcome = client.run<LogInProcess_SelectGameServer>(1, onPlace);
        EXPECT_EQ(outcome, leaves ? "Canceled canceled" : "");
        // Each of the two cancels is told as "left 0", so the callback has to bear being called
        // twice.
        const auto expected = leaves ? std::vector<std::string>{"waits 0", "waits 1", "left 0", "left 0"}
                                     : std::vector<std::string>{"waits 0", "waits 1"};
        EXPECT_EQ(places, expected);
    }
    // Two taps and one round without leaving give a single cancel message, so the second tap sends
    // nothing.
    EXPECT_EQ(wire.all<CancelSelectGameServer>().size(), 1u);
}

TEST_F(ServerStepsTest, AskForTheTimeAgainWhenItIsLost) {
    reach(3);
    int lost = 2;
    wire.answer<TimeSync>([&](const TimeSync& ask) -> std::shared_ptr<NetMsgResult> {
        // With lost = 2 the first two requests stay unanswered and the third is answered. The
        // count then goes below zero, which leaves all later ones answered.
        if (lost-- > 0) return nullptr;
        return std::make_shared<TimeSync::Result>(&ask);
    });
    EXPECT_EQ(step(3), "");
    // More than the step will ask for before it gives up, so no answer comes at all.
    lost = 100;
    const double begin = FrameLoop::realTime();
    EXPECT_EQ(step(3), "TimeOut timeout");
    // The limit is 10 seconds for the step as a whole, however often it asks within them.
    EXPECT_NEAR(FrameLoop::realTime() - begin, 10, 0.5);
    // Entering the battle needs the time as well. It fails at that point, though no character has
    // been selected here.
    EXPECT_EQ(step(5), "TimeOut timeout");
}

TEST_F(ServerStepsTest, SetTheClockAlsoByLateAnswers) {
    reach(3);
    const TestClock device(TestClock::utc(2026, 1, 1)); // and puts its clock back at the end
    wire.answer<TimeSync>([](const TimeSync& ask) {
        auto result = std::make_shared<TimeSync::Result>(&ask);
        result->clienttick = ask.clienttick;
        result->servertick = TestClock::utc(2030, 1, 1).utcTicks();
        return result;
    });
    // At 30 frames a second this is late but within the limit. A slow line must still get a clock,
    // even if a less exact one.
    wire.lag = 75; // frames: 2.5 seconds
    EXPECT_EQ(step(3), "");
    // The device says 2026 and the server 2030, so the year alone shows whose time is used.
    EXPECT_EQ(TimeUtil::Now().year(), 2030);
}

// A frame in which a field is loaded may take seconds, and an answer waits for its end.
TEST_F(ServerStepsTest, SetTheClockByTheQuickestAnswer) {
    reach(3);
    const TestClock device(TestClock::utc(2026, 1, 1)); // and puts its clock back at the end
    // A server clock that starts in 2030 and runs on with the frame loop. The tests can ask it
    // again later and compare it with the client's clock at the same moment.
    const auto serverTick = [begin = FrameLoop::realTime()] {
        return TestClock::utc(2030, 1, 1).utcTicks() +
               static_cast<int64_t>((FrameLoop::realTime() - begin) * GameTime::TicksPerSec);
    };
    // The slow answer is the first, second or third of the round in turn, so the result cannot
    // depend on simply taking the first or the last.
    for (const int slow : {1, 2, 3}) {
        int asked = 0;
        wire.answer<TimeSync>([&](const TimeSync& ask) {
            // The lag is set anew at each request, so only the chosen one is held up. Its 50
            // frames are about 1.7 seconds, and a clock set by it could be off by far more than
            // the 0.2 allowed below.
            wire.lag = ++asked == slow ? 50 : 0; // frames
            auto result = std::make_shared<TimeSync::Result>(&ask);
            result->clienttick = ask.clienttick;
            result->servertick = serverTick();
            return result;
        });
        EXPECT_EQ(step(3), "");
        EXPECT_NEAR(GameTime::ticksToSec(GameTime::GetGameTick() - serverTick()), 0, 0.2) << slow;
        // The game's ticks and the calendar time are two clocks, and both have to follow the
        // quickest answer.
        EXPECT_NEAR(GameTime::ticksToSec(TimeUtil::NowTicks() - serverTick()), 0, 0.2) << slow;
    }
}

// The line has been silent on the way into a battle. Then they come one after the other.
TEST_F(ServerStepsTest, SetNoClockByAnswersThatWereHeldUp) {
    reach(4);
    const TestClock device(TestClock::utc(2026, 1, 1)); // and puts its clock back at the end
    const auto serverTick = [begin = FrameLoop::realTime()] {
        return TestClock::utc(2030, 1, 1).utcTicks() +
               static_cast<int64_t>((FrameLoop::realTime() - begin) * GameTime::TicksPerSec);
    };
    uint64_t comes = 0; // frame
    wire.answer<TimeSync>([&](const TimeSync& ask) {
        // Puts each answer at least one frame after the one before, as on a line that delivers in
        // order. If the last was due at frame 100 and it is frame 100 now, this one comes at 101
        // with a lag of 1. The result is never below the current frame, so the subtraction cannot
        // wrap around.
        comes = std::max(comes + 1, FrameLoop::frame());
        wire.lag = comes - FrameLoop::frame();
        auto result = std::make_shared<TimeSync::Result>(&ask);
        result->clienttick = ask.clienttick;
        result->servertick = serverTick();
        return result;
    });
    // Sets the clocks by quick answers first. These are the good values that the late answers must
    // not spoil.
    step(3);
    // From now on the first answer is due 991 frames ahead and the next ones a frame later each.
    // They arrive close together, yet all are about 33 seconds old.
    comes = FrameLoop::frame() + 990; // 33 seconds
    const auto entering = std::make_shared<LogInProcess_EnterBattleState>();
    // Lets the step wait through the silence, which is longer than the 10 seconds after which
    // asking for the time has been seen to give up above.
    entering->outlastsSilence = true;
    client.run(entering);
    // The clocks still agree with the server, so the step has kept the earlier setting over
    // answers that were held up.
    EXPECT_NEAR(GameTime::ticksToSec(GameTime::GetGameTick() - serverTick()), 0, 0.2);
    EXPECT_NEAR(GameTime::ticksToSec(TimeUtil::NowTicks() - serverTick()), 0, 0.2);
}

// Goes from broken bytes to readable data that names something unknown, first for the character
// and then for the battle. Each case must end the step with an error and not with a half-filled
// record.
TEST_F(ServerStepsTest, EndWhenWhatComesIsDamaged) {
    reach(4);
    TeamInfo stranger;
    stranger.team.raceType = "Juggler";
    // Too short to be read as a character. The handler holds this variable by reference, so the
    // new value further down changes what it sends without a new handler.
    std::vector<uint8_t> character{1, 2, 3};
    wire.answer<SelectTeam>([&](const SelectTeam& ask) {
        SelectTeam::ResultTeamInfo piece;
        piece.buf = character;
        // The character travels in a message of its own, which has to be sent before the reply
        // that ends the request.
        wire.send(piece);
        return std::make_shared<SelectTeam::Result>(&ask);
    });
    EXPECT_THAT(step(4), testing::HasSubstr("end of the stream"));
    // Now the bytes are whole and can be read, and only the class in them is unknown.
    character = SynchronizerMem::Save(stranger);
    EXPECT_EQ(step(4), "The character's class is unknown here: Juggler");
    EXPECT_FALSE(client.login().selectedTeamInfo());
    wire.answer<SelectTeam>(nullptr);
    // The selection succeeds with the server's own answer, so the failures before it have blocked
    // nothing. The battle steps below build on it.
    EXPECT_EQ(step(4), "");
    // A reply with nothing filled in has no battle to enter.
    answer<EnterBattleState>(wire, [](EnterBattleState::Result&) {});
    EXPECT_NE(step(5), "");
    answer<EnterBattleState>(wire, [this](EnterBattleState::Result& reply) {
        // All else that the reply needs is there, with its length and a snapshot, so that the
        // unknown field is the only reason to fail.
        FieldBattleParam elsewhere;
        elsewhere.fieldId = "Nowhere";
        reply.buf = wire.packet(elsewhere, SerializerIdx::BattleParam);
        reply.length = static_cast<int32_t>(reply.buf.size());
        reply.snapshot = std::make_shared<BattleSnapshot>();
    });
    EXPECT_EQ(step(5), "The battle's field is unknown here: Nowhere");

    wire.answer<EnterBattleState>(nullptr);
    const auto process = std::make_shared<LogInProcess_EnterBattleState>();
    // What the callback throws becomes the step's outcome and does not escape into the frame loop.
    process->onCompleted = [](const auto&) { throw Exception("no such field"); };
    EXPECT_EQ(client.run(process), "no such field");
}

// A stop is tried at two moments: while the answer is on its way, and before the step has begun.
TEST_F(ServerStepsTest, BringNothingOnceTheyAreStopped) {
    reach(3);
    bool stopped = false;
    wire.answer<GetTeamList>([&](const GetTeamList& ask) {
        // Set as the server takes the request, so the token turns after the sending and before the
        // answer is read.
        stopped = true; // while the answer is on its way
        return std::make_shared<GetTeamList::Result>(&ask);
    });
    const TaskToken token{.isCanceled = [&] { return stopped; }};
    EXPECT_EQ(client.run(std::make_shared<LogInProcess_GetTeamList>(), token), "The operation was canceled.");
    // Time for the late answer to arrive. It must not be stored as the team list of a sign-in that
    // was stopped.
    client.frames(5);
    EXPECT_FALSE(client.login().teamList());
    const std::size_t sent = wire.received.size();
    EXPECT_EQ(client.run(std::make_shared<LogInProcess_GetTeamList>(), token), "The operation was canceled.");
    // The token was already cancelled at this start, so the step ends before it sends anything.
    EXPECT_EQ(wire.received.size(), sent);
}

} // namespace
} // namespace game
