/*
 * Measures one frame of the game server while bots play on it through loopback sockets. A bot
 * connects and signs in when it is made, goTo brings it into a battle, and in each round the bots
 * act and read before a single step of the frame loop is timed. Bots look into the server's own
 * objects for what a real client would learn from messages, which keeps them cheap. They share the
 * thread of the frame loop, so a bot that waits for an answer has to step the loop itself.
 */
#include <arpa/inet.h>
#include <benchmark/benchmark.h>
#include <sys/socket.h>

#include "battle/monsters/Monster.h"
#include "core/text/NumberText.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/loop/FrameLoop.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/Movement.h"
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "messages/skills/SelectSkill.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/battle/FieldBattle.h"
#include "sync/codec/ClientPacketShield.h"
#include "sync/packets/SerializerHelper.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

using namespace NetMsg;

constexpr float frameLength = 1 / 30.0f;

// A client that costs next to nothing: it plays by what the server has, and reads without looking.
class Bot {
public:
    Bot(GameServer& server, int32_t number)
        : server_(server),
          socket_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)),
          shield_(SerializerHelper::PACKET_BYTE_OFFSET, SerializerHelper::PACKET_BYTE_SIZE,
                  SerializerHelper::PACKETSHIELD_DNA()) {
        const std::string address = server.wire.address();
        const auto port = parse<uint16_t>(address.substr(address.find(':') + 1));
        const sockaddr_in to{
            .sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        // The system completes the connection for a listening socket by itself, so this returns
        // although the server, on the same thread, had no turn to accept it.
        if (connect(socket_.get(), reinterpret_cast<const sockaddr*>(&to), sizeof to) != 0) std::abort();
        // Comes last, because it already sends through the socket and the shield.
        signIn(number);
    }

    template <class Message>
    void send(Message message) {
        // Numbers the messages of this bot from 0 up. The message was taken by value, so the
        // caller's object stays as it was.
        message.packetIdx = sent_++;
        const auto bytes = SerializerHelper::encodeNet(SerializerIdx::NetMsg, message, &shield_);
        ::send(socket_.get(), bytes.data(), bytes.size(), 0);
    }
    void read() const {
        // One buffer of 1 MiB serves all bots, since nobody looks at the contents. It is static
        // because it would take much of the stack.
        static uint8_t bytes[1 << 20];
        // Empties the socket without waiting: recv gives -1 when nothing is left and 0 when the
        // other side has closed. Without this the answers would pile up until the socket buffers
        // are full.
        while (recv(socket_.get(), bytes, sizeof bytes, MSG_DONTWAIT) > 0) {
        }
    }

    void goTo(const std::string& field, uint64_t channel) {
        // The bot must have signed in, as the pointer is used unchecked. The move is made directly
        // on the server's object, and only the EnterBattleState below goes over the wire.
        Player& player = *server_.findPlayer(team_);
        player.goTo(field, {}, channel);
        player.pushWaiting();
        ask(EnterBattleState());
    }

    // Hits who is near, or walks on.
    void act(int32_t second) {
        Monster& unit = *server_.findPlayer(team_)->unit();
        // A dead unit gets its full health back and does nothing else in this turn, so the number
        // of fighters stays the same.
        if (unit.IsDead()) return unit.setCurHp(unit.getMaxHp());
        if (Monster* const enemy = unit.world.monsterList().getNearestEnemy(unit, 3, {})) {
            SelectSkill hit;
            // The id of the team serves as the id of its unit too.
            hit.monsterUid = team_;
            // Grows with each turn of the bot, so no two of its hits have the same number.
            hit.skillRunId = second;
            hit.target = SkillTarget(*enemy).toInfo();
            hit.pos = unit.getPos();
            return send(hit);
        }
        MoveState walk;
        walk.monsterUid = team_;
        // Turns by one of 16 directions each second, so the bot does not walk straight away: team
        // 5 at second 14 takes (5 + 14) % 16 = 3.
        walk.dirIdx = static_cast<int8_t>((team_ + static_cast<uint64_t>(second)) % 16);
        send(walk);
    }

private:
    void signIn(int32_t number) {
        Auth auth;
        auth.userNid = static_cast<uint64_t>(number);
        auth.packetver = std::string(SerializerHelper::version);
        ask(auth);
        const auto account = server_.accounts.guest({}, auth.userNid);
        AuthToGameServer enter;
        enter.userNid = account->id;
        enter.otp = number;
        // The account has to know the number before the message that carries it is sent.
        account->expect(number);
        ask(enter);
        CreateTeam create;
        create.teamname = "Bot" + toText(number);
        create.raceType = RaceType("Crusader");
        create.skipTutorial = true;
        // An account that already has a team keeps it. Either way there must be one by now, as
        // at(0) below throws on an empty list.
        if (account->teams.empty()) ask(create);
        SelectTeam select;
        select.teamId = team_ = account->teams.at(0)->Id();
        ask(select);
    }
    template <class Message>
    void ask(const Message& message) {
        send(message);
        // The size is taken before the first step, and the loop then runs frames until the server
        // has received something more. Their length is 0, so no game time passes during the wait.
        const std::size_t heard = server_.wire.received.size();
        while (server_.wire.received.size() == heard) FrameLoop::step(0);
        read();
    }

    GameServer& server_;
    const FileDescriptor socket_;
    ClientPacketShield shield_;
    int32_t sent_ = 0;
    // Stays 0 until signIn has chosen a team; goTo and act need it to find the player.
    uint64_t team_ = 0;
};

// One frame of the server, with so many clients who fight in as many channels of its open fields. There are
// 30 in a second.
void BM_ServerFrame(benchmark::State& state) {
    const SampleData data;
    GameServer server;
    std::vector<std::string> fields;
    for (const FieldData* const each : Data::FieldTable()->GetAll()) {
        if (each->type == BattleType::Field) fields.push_back(each->id.get());
    }
    std::vector<std::unique_ptr<Bot>> bots;
    for (int32_t i = 0; i < state.range(0); ++i) {
        // Bots take the battles in turn, and a battle's number gives field and channel: with 3
        // fields, battle 7 is field 1, as 7 % 3 = 1, in channel 2, as 7 / 3 = 2.
        const auto battle = static_cast<std::size_t>(i % state.range(1));
        bots.push_back(std::make_unique<Bot>(server, i + 1));
        bots.back()->goTo(fields[battle % fields.size()], battle / fields.size());
    }
    int32_t frame = 0;
    double longest = 0;
    for (auto _ : state) {
        ++frame;
        for (std::size_t i = 0; i < bots.size(); ++i) {
            // The index shifts the turns, so of 100 bots three or four act in a frame and not all
            // at once.
            if ((static_cast<std::size_t>(frame) + i) % 30 == 0) bots[i]->act(frame / 30); // once a second
            bots[i]->read();
        }
        // The list grows with the messages received, so it is emptied in each round.
        server.wire.received.clear();
        // Only the step is timed, and SetIterationTime reports it in place of the whole round,
        // which would include the bots.
        const auto start = std::chrono::steady_clock::now();
        FrameLoop::step(frameLength);
        const double took = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
        state.SetIterationTime(took);
        longest = std::max(longest, took);
    }
    // In seconds, though the times are shown in microseconds. At 30 frames in a second, a frame
    // may take about 0.033.
    state.counters["longest"] = longest;
}
BENCHMARK(BM_ServerFrame)
    ->Args({1, 1})
    ->Args({100, 1})
    ->Args({100, 20})
    ->Args({1000, 20})
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
