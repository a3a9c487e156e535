/*
 * Turns battle starts and server messages into the events that the class declares for its
 * listeners. OnLogIn() registers the module as a receive filter, and from then on OnMsg() looks up
 * the type of a message in a table. An entry there either calls a function that examines the
 * message first, or raises a fixed event whatever the message holds. Types that are not in the
 * table are passed over.
 */
#include "client/platform/services/PelandroMgr.h"

#include <typeindex>
#include <unordered_map>

#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "data/field/FieldData.h"
#include "messages/battle/Deaths.h"
#include "messages/castle/CastleBattle.h"
#include "messages/castle/CastleBids.h"
#include "messages/dungeons/InfTower.h"
#include "messages/dungeons/WorldBoss.h"
#include "messages/events/EventRewards.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildbattles/GuildExpDungeons.h"
#include "messages/guildbattles/GuildPvP.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "messages/showdown/ShowDownSingle.h"
#include "messages/store/PlatformPurchases.h"

namespace game {

void PelandroMgr::OnLogIn(TeamInfo&) {
    if (GameClient* const client = GameClient::Instance) client->addReceiveFilter(this);
}

void PelandroMgr::OnBattleStageInit(const FieldData& field) {
    switch (field.type) {
        case BattleType::InfTowerDungeon:
            return EventCheck(AddEventType::EndlessTowerPlay);
        case BattleType::GuildPvP:
            return EventCheck(AddEventType::GuildWar);
        case BattleType::Arena:
            return EventCheck(AddEventType::JoinArena);
        // The tutorial raises two events, FirstOpen before the start of the tutorial itself.
        case BattleType::TutorialDungeon:
            EventCheck(AddEventType::FirstOpen);
            return EventCheck_TutorialStart();
        default:
            return;
    }
}

// --- What the servers say ---

namespace {

using namespace NetMsg;
using enum PelandroMgr::AddEventType;

using Tell = std::function<void(const NetMsgResult&)>;
using Ear = std::pair<const std::type_index, Tell>;

// Message is deduced from the parameter of the function, and the same type becomes the key. That
// makes the unchecked static_cast right: the entry is only found for a message of exactly this
// type.
template <class Message>
Ear on(void (*tell)(const Message&)) {
    return {typeid(Message), [tell](const NetMsgResult& said) { tell(static_cast<const Message&>(said)); }};
}
// Nothing here lets the compiler deduce Message, so the table has to name it, as in
// on<GuildCreate::Result>(CreateGuild).
template <class Message>
Ear on(PelandroMgr::AddEventType event) {
    return {typeid(Message), [event](const NetMsgResult&) { PelandroMgr::EventCheck(event); }};
}

// Either fighter may be null. For team 7, a victim of team 7 gives false, a killer of team 7 gives
// true, and a fight between others gives no event. The victim counts first, so whoever is both has
// lost.
void onKill(const PvpStateNotify& notify) {
    const auto isPlayer = [](const auto& fighter) { return fighter && fighter->teamId == Session::teamId(); };
    const bool lost = isPlayer(notify.victim);
    if (lost || isPlayer(notify.killer)) PelandroMgr::EventCheck_PK_Result(!lost);
}
// The notice may be about somebody else or about another type of membership, so both the team and
// the type Member have to match.
void onMember(const GuildRequestJoin::Notify& notify) {
    const auto& member = notify.memberInfo;
    const bool isIn = member && GuildMemberType{member->memberType} == GuildMemberType::Member;
    if (isIn && member->teamId == Session::teamId()) PelandroMgr::EventCheck(JoinGuild);
}
void onSiege(const CastleBattle_Result& result) {
    const uint64_t guild = Session::instance()->guildId();
    // A guild id of 0 must not win, or it would match a result whose winnerGuild is 0 as well.
    PelandroMgr::EventCheck_GuildSiege_Result(guild != 0 && guild == result.winnerGuild);
}
void onSiegeJoined(const CastleBattle_Enter::Result&) {
    PelandroMgr::EventCheck_GuildSiege_Join();
}
void onSiegeBid(const CastleBattleBid_Request::Result&) {
    PelandroMgr::EventCheck_GuildSiege_Bid();
}
void onTower(const InfTower_Result::Result& result) {
    PelandroMgr::EventCheck_EndlessTowerFloor(result.stageRecord);
}
void onWorldBoss(const WorldBoss_Enter::Result& reply) {
    if (reply.resultCode == WorldBoss_Enter::ResultCode::Success) PelandroMgr::EventCheck(WorldBossEnter);
}
void onPurchase(const BuyItemQuery::Result& reply) {
    if (reply.result == BuyItemResultType::Ok) PelandroMgr::EventCheck(InitPurchase);
}
void onEventReward(const EventDataRewardRequest::Result& reply) {
    // The listeners get a reference, so a reply without a schema has to stop here.
    if (reply.eventDataSchema) PelandroMgr::EventCheck_Attendance(*reply.eventDataSchema);
}

} // namespace

void PelandroMgr::OnMsg(const NetMsgResult& message) {
    // Built at the first message and kept. Each type may stand here once: of two entries with the
    // same key, the map would silently keep one.
    static const std::unordered_map<std::type_index, Tell> ears{
        on(onKill),
        on(onMember),
        on(onSiege),
        on(onSiegeJoined),
        on(onSiegeBid),
        on(onTower),
        on(onWorldBoss),
        on(onPurchase),
        on(onEventReward),
        on<GuildCreate::Result>(CreateGuild),
        on<EnterGuildExpDungeonBattle::Result>(GuildDungeon),
        on<ReceiveGuildPvPRankingReward::Result>(GuildRaidReward),
        on<ShowDownSingle_ClaimReward::Result>(BattleRoyaleReward),
        on<CombinePet::Result>(PetCombine),
        on<CombineVehicle::Result>(MountCombine),
    };
    // The lookup wants the exact type of the message, so a class derived from a listed one is not
    // found. Without team info nothing is raised, even for a listed type.
    const auto found = ears.find(typeid(message));
    if (found != ears.end() && Session::getTeamInfo()) found->second(message);
}

} // namespace game
