/*
 * Turns requests from the wire and ticks of the frame loop into changes of players, accounts and
 * battles. A request goes through answer, which finds its function, checks whether it may run, and
 * pushes the reply or a refusal to the player. Each frame updates battles, ends those that are
 * left or decided, runs chores, updates the accounts and flushes the wire last. A battle stands in
 * battles_ under its field and room until it is decided or left; a decided one with players still
 * in it moves to decided_ until they are gone.
 */
#include "server/GameServer.h"

#include <optional>
#include <set>
#include <typeindex>
#include <unordered_set>

#include "battle/params/BattleParam.h"
#include "core/generic/Type.h"
#include "core/text/BadWordMain.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/loop/FrameLoop.h"
#include "messages/base/ServerError.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/FighterModes.h"
#include "messages/battle/Movement.h"
#include "messages/skills/SelectSkill.h"
#include "messages/store/PlatformPurchases.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/Player.h"
#include "server/Queue.h"
#include "server/WithoutSaving.h"
#include "server/Work.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Tickets.h"
#include "server/running/ServerLog.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/contests/Stakes.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/operators/GoneThings.h"
#include "server/subjects/social/Parties.h"

namespace game {

namespace {

constexpr double secondsToSignIn = 60;
constexpr std::size_t longestDeviceId = 100;

// Whether the request only makes sense with a character. A payment may end at any time, so its messages do
// not need one.
bool needsCharacter(const NetMsgBase& request) {
    using namespace NetMsg;
    static const std::unordered_set<std::type_index> others{
        typeid(CancelSelectGameServer), typeid(BuyItemReadyForConfirm), typeid(BuyItemCancel),
        typeid(RebuyItemQuery), typeid(RebuyItemConfirm)};
    return !request.IsLobbyMsg() && !others.contains(typeid(request));
}

// Whether it is a move or blow. These come all the time and change nothing that is saved.
bool isMove(const NetMsgBase& request) {
    using namespace NetMsg;
    static const std::unordered_set<std::type_index> moves{typeid(MoveState), typeid(NetMsg_CmdReq),
                                                           typeid(SelectSkill), typeid(SetMainTarget)};
    return moves.contains(typeid(request));
}

// The player's name as the log has it.
std::string nameOf(const Player& player) {
    // Falls back from the character to the account and then to the connection, as a player may
    // have neither of the first two yet.
    if (player.team) return player.team->Name().get();
    return player.account ? format("account {0}", player.account->id)
                          : format("connection {0}", player.connection.id());
}

} // namespace

std::shared_ptr<NetMsgResult> refusal(const NetMsgBase* request, Text msg) {
    auto error = std::make_shared<NetMsg::ServerError>();
    error->msg = std::move(msg);
    // -1 tells that the message belongs to no request.
    error->reqPacketIdx = request ? request->packetIdx : -1;
    if (request) error->packet = Type::named(typeid(*request)).name;
    return error;
}

// Members are set in the order of their declaration, so accounts_ reads itsFolder before folder
// moves it away, and the references bind to objects that exist already.
GameServer::GameServer(uint16_t port, std::filesystem::path itsFolder)
    : accounts_(std::make_unique<Accounts>(itsFolder)),
      parties_(std::make_unique<Parties>()),
      queue_(std::make_unique<Queue>()),
      folder(std::move(itsFolder)),
      wire(port),
      accounts(*accounts_),
      parties(*parties_),
      queue(*queue_) {
    wire.patience = secondsToSignIn;
    wire.host = [this](const NetMsgBase& request) { return answer(request); };
    wire.left.add([this](Connection& connection) { players.erase(connection.id()); });
    // Looks the player up without making one. The checks go from left to right, so hasPlayed gets
    // an account only when there is one.
    wire.hearsFirst = [this](const Connection& connection) {
        const auto player = players.find(connection.id());
        return player != players.end() && player->second->account && hasPlayed(*player->second->account);
    };
    frameHandler_ = FrameLoop::readingInput.add([this] { frame(); });
}

// The handler goes first, so that no frame runs during the teardown. Players are cleared here and
// not left to the members' destruction, because battles_ is declared after players and would be
// gone before they leave. The save comes last, to include what the steps before it have changed.
GameServer::~GameServer() {
    FrameLoop::readingInput.remove(frameHandler_);
    if (accounts.isOpen()) Stakes::stop(*this);
    parties.keep(*this);
    players.clear(); // they leave their battles
    accounts.save();
}

// False only when no function is registered for the request; a refused one still counts as
// answered. The player is made at the connection's first request that has a function.
bool GameServer::answer(const NetMsgBase& request) {
    const Answers::Answer* const how = Answers::find(request);
    if (!how) return false;
    auto& connection = static_cast<Connection&>(*request.session);
    auto& player = players[connection.id()];
    if (!player) player = std::make_unique<Player>(*this, connection);
    try {
        // The checks are inside the try, so that a failed one reaches the client as a refusal,
        // just like what the function itself throws.
        require(request.deviceId.get().size() <= longestDeviceId, "signin.expired");
        if (needsCharacter(request)) require(player->team != nullptr, "not_in_battlestate");
        require(accounts.canSave() || goesWithoutSaving(request), "server.cannotsave");
        // Taken before the function runs, so that tell can compare with it afterwards. Moves skip
        // this, as they come too often and change nothing that is saved.
        const std::optional<GoneThings> before =
            isMove(request) ? std::nullopt : std::optional<GoneThings>(*player);
        if (const auto reply = (*how)(*player, request)) {
            player->push(*reply);
            tellPaid(*player, reply->points);
        }
        if (before) before->tell(*player, Type::named(typeid(request)).name);
    } catch (const std::exception& e) {
        ServerLog::tellAsked(
            format("{0} is refused {1}: {2}", nameOf(*player), Type::named(typeid(request)).name, e.what()),
            connection.sessionIdx());
        // What was waiting to be pushed is dropped, so that the client hears the refusal and not
        // the news of something that was broken off.
        player->dropWaiting();
        player->push(*refusal(&request, e.what()));
    }
    player->pushWaiting();
    // Set after a refusal too, since the function may have changed something before it threw.
    if (player->account && !isMove(request)) player->account->hasChanged = true;
    return true;
}

// Each step is guarded by itself, so that a failure in one battle does not keep the others from
// their update. The order matters: battles move on before their end is judged, and chores see the
// result.
void GameServer::frame() {
    for (const auto& [id, battle] : battles_) {
        FrameLoop::guarded("battle", [&] { battle->update(); });
    }
    for (const auto& battle : decided_) {
        FrameLoop::guarded("battle", [&] { battle->update(); });
    }
    FrameLoop::guarded("the end of a battle", [this] { endBattles(); }); // else nobody hears anything more
    if (accounts.isOpen()) Chore::doAll(*this); // else nobody has signed in yet, and no tables may be there
    FrameLoop::guarded("parties", [this] { parties.update(*this); });
    FrameLoop::guarded("queue", [this] { queue.update(*this); });
    for (const auto& [id, player] : players) player->pushWaiting(); // of what has come without a request
    const double before = Work::now();
    accounts.update();
    // The time that the accounts took in this frame, for Work to reckon with.
    Work::owed = Work::now() - before;
    if (accounts.beginsToFail()) { // replies of this frame may say that something is done
        pushToAll(playing(), *refusal(nullptr, "server.notsaved"));
    }
    // Comes after everything that pushes, so that replies, news and the warning above can leave in
    // this same frame.
    wire.flush();
}

// Whether everybody has left the battle, and it waits for nobody.
static bool isLeft(const FieldBattle& battle, bool isSomebodyComing) {
    // The battle must have a course; endBattles skips those without one before it asks. An empty
    // battle whose course waits for arrivals goes on just as long as somebody is on the way.
    const Course& course = *battle.course;
    if (!battle.players().empty() || course.staysOpenEmpty() || course.waitsForCutOff()) return false;
    return !course.waitsForArrivals() || !isSomebodyComing;
}

void GameServer::endBattles() {
    // Decided battles from earlier frames go once their last player has left; those that are
    // decided now are added further down.
    std::erase_if(decided_, [](const auto& battle) { return battle->players().empty(); });
    std::set<std::pair<std::string, uint64_t>> destinations; // of players who are on their way
    for (const auto& [id, player] : players) {
        if (player->team && !player->battle) destinations.emplace(player->fieldId, player->room);
    }
    for (auto next = battles_.begin(); next != battles_.end();) {
        // The iterator moves on first, because erasing this entry would make it invalid.
        const auto each = next++;
        auto& [place, battle] = *each;
        // A battle without a course, that of an open field, is never ended here.
        if (!battle->course) continue;
        Course& course = *battle->course;
        const bool isSomebodyComing = destinations.contains(place), ends = isLeft(*battle, isSomebodyComing);
        if (ends && !course.isOver()) FrameLoop::guarded("the end of a battle", [&] { course.abandoned(); });
        // isOver is asked anew in what follows, since abandoned may have decided the course. For
        // example, a decided battle with two players in it has ends false and isOver true, so it
        // passes on to decided_; an undecided one with players stays.
        if (!ends && !course.isOver()) continue;
        // Must come before the entry is erased: an empty battle is destroyed with it, and its
        // course too.
        if (course.isOver() && isSomebodyComing) turnBack(place.first, place.second, course);
        if (!battle->players().empty())
            decided_.push_back(std::move(battle)); // some still look at its result
        battles_.erase(each);
    }
}

void GameServer::turnBack(const std::string& fieldId, uint64_t room, const Course& decided) const {
    for (Player* const late : playersOf(fieldId, room)) {
        // Passes over who is already inside, and who may begin another battle there after this
        // one.
        if (late->battle || decided.beginsAnother(*late)) continue;
        FrameLoop::guarded("the way home", [&] { Tickets::comeTooLate(*late); });
    }
}

Player* GameServer::findPlayer(uint64_t teamId) const {
    const auto found = byCharacter.find(teamId);
    return found == byCharacter.end() ? nullptr : found->second;
}

std::vector<Player*> GameServer::playing() const {
    std::vector<Player*> all;
    for (const auto& [teamId, player] : byCharacter) all.push_back(player);
    return all;
}

std::vector<Player*> GameServer::playersOf(const std::string& fieldId, uint64_t room) const {
    std::vector<Player*> coming;
    for (const auto& [id, player] : players) {
        // The field and room are also set for a player who has not arrived, so this finds those
        // inside and those on the way.
        if (player->team && player->fieldId == fieldId && player->room == room)
            coming.push_back(player.get());
    }
    return coming;
}

const BadWordMain& GameServer::badWords() {
    if (badWords_) return *badWords_;
    badWords_ = std::make_unique<BadWordMain>();
    badWords_->loadDataFile();
    return *badWords_;
}

const FieldBattle* GameServer::findBattle(const std::string& fieldId, uint64_t room) const {
    const auto known = battles_.find({fieldId, room});
    if (known == battles_.end()) return nullptr;
    const auto& course = known->second->course;
    // A battle without a course cannot be decided, so it is always returned.
    return course && course->isOver() ? nullptr : known->second.get();
}

// Finds the running battle or begins one. The reference stays valid when the battle moves to
// decided_, since only its pointer moves; it ends when the battle is destroyed.
FieldBattle& GameServer::battle(const std::string& fieldId, uint64_t room) {
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    require(field != nullptr, "field.notfound");
    const auto known = battles_.find({fieldId, room});
    if (known != battles_.end()) {
        const auto& course = known->second->course;
        if (!course || !course->isOver()) return *known->second;
        // Frees the place for a new battle at once, without waiting for endBattles, while those
        // inside keep the old one.
        decided_.push_back(std::move(known->second)); // some still look at its result
        battles_.erase(known);
    }
    std::vector<Player*> coming = playersOf(fieldId, room);
    // Leaves out who is still in a battle, such as the one just decided at this same place, so
    // that the new course counts only those who are yet to enter.
    std::erase_if(coming, [](const Player* player) { return player->battle != nullptr; });
    auto battle = field->type == BattleType::Field
                      ? std::make_unique<FieldBattle>(*field)
                      : std::make_unique<FieldBattle>(*field, Courses::create(field->type), coming);
    // For open fields the room is the channel: room 3 becomes channel number 3.
    if (!battle->course) battle->simulation.param->channelNumber = static_cast<int32_t>(room);
    return *(battles_[{fieldId, room}] = std::move(battle));
}

} // namespace game
