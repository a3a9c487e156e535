#include "server/Player.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "core/time/TimeUtil.h"
#include "data/characters/presets/MonsterPresetTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "engine/loop/FrameLoop.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/EnterBattle.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Queue.h"
#include "server/State.h"
#include "server/Work.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Health.h"
#include "server/battle/ways/Channels.h"
#include "server/battle/ways/LeftBehind.h"
#include "server/battle/ways/Tickets.h"
#include "server/battle/ways/WaysBack.h"
#include "server/battle/ways/WaysIn.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/FieldGuide.h"
#include "server/subjects/contests/Titles.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/guilds/GuildUnions.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/social/Families.h"
#include "server/subjects/social/Parties.h"
#include "state/rewards/Expansion.h"
#include "state/rewards/RewardInfo.h"
#include "sync/SynchronizerMem.h"

namespace game {

Player::~Player() {
    setAccount(nullptr);
}

void Player::setAccount(std::shared_ptr<Account> next) {
    server.queue.lost(*this);
    if (team) {
        server.parties.lost(*this);
        WaysBack::keep(*this);
    }
    leaveCharacter();
    if (account && account->player == this) account->player = nullptr;
    if (account != next) server.accounts.leave(std::exchange(account, std::move(next)));
    connection.isSignedIn = account != nullptr;
}

Monster* Player::unit() const {
    return battle ? battle->world().findMonster(team->Id()) : nullptr;
}

Monster& Player::needUnit() const {
    Monster* const unit = this->unit();
    require(unit != nullptr, "not_in_battlestate");
    return *unit;
}

std::shared_ptr<MonsterInfo> Player::createHero() const {
    const auto guild = guilds.seenBy(*this).membershipOf(team->Id());
    auto made = visit.preset
                    ? Data::MonsterPresetTable()->createMonsterInfo(*visit.preset, *team, guild.get())
                    : nullptr;
    if (made) return made;
    const auto hero = team->CreateHero(guild.get());
    FamilyLife::strengthen(*this, *hero);
    Titles::strengthen(*this, *hero);
    return hero;
}

void pushToAll(const std::vector<Player*>& players, const NetMsgResult& message, const Player* except) {
    std::vector<uint8_t> packet;
    bool hearOthers = false; // than who has asked for it
    for (const Player* const each : players) {
        if (each == except) continue;
        if (packet.empty()) packet = each->server.wire.packet(message);
        each->connection.write(packet);
        hearOthers |= !Work::isFor(each->connection);
    }
    if (hearOthers) Work::countNews();
}

// A message that cannot be sent is logged. The others still reach him, and what he has done is saved.
void Player::pushWaiting() {
    for (const auto& message : std::exchange(later_, {}))
        FrameLoop::guarded("a player's news", [&] { push(*message); });
}

bool Player::inOpenField() const {
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    return field && field->type == BattleType::Field;
}

namespace {

struct LastChannel {
    std::string field;
    uint64_t room = 0;
};
const CharacterState<LastChannel> lastChannels("lastchannel");

// Call it before he leaves his field: he may have arrived in another channel than he was sent to, where a
// fight of his still went on.
void keepChannel(const Player& player) {
    if (player.inOpenField()) lastChannels.of(player) = {player.fieldId, player.room};
}

// The channel in which a player arrives. Whoever comes from a dungeon, or to the game, goes on in his last
// one if it still has room: his friends may be there.
uint64_t channelOf(const Player& player, bool comesBack) {
    const LastChannel& last = lastChannels.of(player);
    const bool goesOn =
        comesBack && last.field == player.fieldId && Channels::haveRoom(player, last.field, last.room);
    return goesOn ? last.room : Channels::forArrival(player, player.fieldId);
}

} // namespace

void Player::goTo(std::string field, std::string point, uint64_t itsRoom) {
    WaysOut::need(*this);
    keepChannel(*this);
    const bool comesBack = !inOpenField(), staysThere = field == fieldId;
    WaysIn& ways = waysIn.of(*this);
    ways = {battle || fieldId.empty() ? 0 : std::min(ways.more + 1, WaysIn::most),
            TimeUtil::GetCurrentUSec()};
    if (!fieldId.empty()) Tickets::changeWay(*this);
    const bool hasPart = !battle && Tickets::hasOpenedForOthers(*this); // it comes by mail
    if (battle) battle->leave(*this);
    if (!fieldId.empty()) { // else he is led to what he has paid before
        if (!hasPart) Tickets::letTryAgain(*this);
        Tickets::settle(*this);
    }
    visit = {};
    visit.entry = point.empty() ? fieldId : std::move(point);
    fieldId = std::move(field);
    if (inOpenField()) {
        room = staysThere || itsRoom != 0 ? itsRoom : channelOf(*this, comesBack);
        team->team.savedFieldId = fieldId; // he comes back there
    } else {
        room = itsRoom != 0 ? itsRoom : server.parties.roomFor(*this, fieldId);
    }
    NetMsg::BattleStateNotifyToClient::Result notify;
    notify.fieldId = fieldId;
    pushLater(std::move(notify));
}

void Player::goHome() {
    goTo(ClosedContents::fieldOrTown(*this, *team->team.savedFieldId));
    pushWaiting();
}

void Player::choose(std::shared_ptr<TeamInfo> character) {
    leaveCharacter();
    team = std::move(character);
    server.byCharacter[team->Id()] = this;
}

void Player::leaveCharacter() {
    if (!team) return;
    keepChannel(*this);
    server.parties.forget(*this);
    if (battle) battle->leave(*this, true);
    Condition::keep(*this);
    server.byCharacter.erase(team->Id());
    // What fights bring has no lines of its own: operators compare these.
    Logger::Info(format("{0} has left, level {1} with {2} Gold, {3} Crystal, {4} Topaz. Players now: {5}",
                        team->Name(), team->level(), team->getPoint(RewardType::Gold),
                        team->getPoint(RewardType::Crystal), team->getPoint(RewardType::Topaz),
                        server.byCharacter.size()),
                 connection.sessionIdx());
    team = nullptr;
    fieldId.clear();
    hasChanged_ = recovers_ = awaitsPeace_ = false; // the next one has not reached its level
}

// Whether a new level heals the character. It does not in a fight with players, nor in any fight if he has
// asked for the reward just now, such as that of a letter: he could save it up for the fight.
static bool levelHeals(const Player& player) {
    const FieldBattle* const battle = player.battle;
    if (!battle) return player.inOpenField() && !LeftBehind::has(player); // else he may come back to a fight
    if (battle->course && battle->course->isBetweenPlayers()) return false;
    const bool isTaken = Work::isFor(player.connection);
    return !WaysOut::isFighting(player) && !(isTaken && battle->isDisturbed(player));
}

void Player::reward(const RewardInfo* reward) {
    if (!reward) return;
    account->hasChanged = true; // also in a fight, when he asks for nothing else that is saved
    const int32_t level = team->level();
    for (const ItemType recipe : reward->craftRecipes) team->AddCraftAvailable(recipe);
    // A copy: the bag keeps and changes the rows, which are still to be sent.
    team->applyReward(SynchronizerMem::Clone(*reward).get());
    for (const SystemSupport& support : reward->systemSupports) expand(team->team, support);
    for (const auto& row : reward->contentOpen->eventSchemas) LiveEvents::join(*this, row);
    FieldGuide::countThings(*this, *reward);
    tellFound(*this, *reward);
    if (team->level() == level) return;
    endTrial(*this);
    Deed{AchievementTaskType::MonsterLevel, {}, team->level()}.tell(*this);
    Deed{AchievementTaskType::LevelMailReward, {}, team->level()}.tell(*this);
    if (Monster* const unit = this->unit()) {
        NetMsg::MonsterLevelUpNotify message;
        message.monsterUid = unit->getUid();
        message.level = team->level();
        battle->tell(message);
    }
    changed(levelHeals(*this));
}

void Player::changed(bool recovers) {
    hasChanged_ = true;
    recovers_ |= recovers;
}

// Whether the character would become a friend of those whom he fights. They could not strike back any more.
static bool isFriendOfEnemies(const Player& player, const MonsterInfo& next) {
    return WaysOut::isFighting(player) &&
           std::ranges::any_of(player.battle->players(), [&](const Player* other) {
               const Monster* const unit = other->unit();
               const bool isFriend =
                   unit && (unit->getPartyId() == next.partyId ||
                            (next.guildId != 0 && unit->getGuildId() == next.guildId) ||
                            guildUnions.seenBy(player).areUnited(unit->getGuildId(), next.guildId));
               return isFriend && other != &player && WaysOut::areFighting(player, *other);
           });
}

// Limits how often a change is shown: all clients in the field build the character anew each time.
static const CharacterState<Pace> showPace("showpace");

namespace {

// How many changes each battle has shown in this frame. A crowd that dresses all the time would halt the
// server.
struct ShownChanges {
    uint64_t frame = 0;
    std::map<const FieldBattle*, int32_t> counts;
};
const SharedState<ShownChanges> shownChanges("shownchanges");

int32_t& shownNow(const Player& player) {
    ShownChanges& all = shownChanges.of(player);
    if (std::exchange(all.frame, FrameLoop::frame()) != FrameLoop::frame()) all.counts.clear();
    return all.counts[player.battle];
}

} // namespace

void Player::showChange() {
    constexpr int32_t mostInFrame = 10; // of all who are there: the others follow in the next frames
    if (awaitsPeace_ && !WaysOut::isFighting(*this)) hasChanged_ = true;
    if (!hasChanged_) return;
    int32_t& shown = shownNow(*this);
    if (shown >= mostInFrame || !showPace.of(*this).allows(10, 4)) return;
    hasChanged_ = false;
    const bool recovers = std::exchange(recovers_, false);
    Monster* const unit = this->unit();
    if (!unit) return;
    ++shown;
    const Work work(connection); // all who are there hear of it
    const auto info = createHero();
    info->partyId = server.parties.idFor(*this);
    awaitsPeace_ = isFriendOfEnemies(*this, *info);
    if (awaitsPeace_) {
        info->partyId = unit->getPartyId();
        info->guildId = unit->getGuildId();
        if (isFriendOfEnemies(*this, *info)) { // his blow was on its way when they took him in
            info->partyId = team->Id();
            info->guildId = 0;
        }
    }
    unit->resetInfo(info);
    if (recovers && !unit->IsDead()) Health().giveTo(*unit);
    battle->refresh(*unit);
}

} // namespace game
