/*
 * Sorts requests into those that are answered while nothing can be saved and those that are
 * refused. Three tests follow one another, and the first that applies decides: messages of the
 * lobby, then names with "Get" in them, then a fixed list. What none of them lets through is
 * refused, so a new kind of request stays refused until its name or the list allows it.
 */
#include "server/WithoutSaving.h"

#include <typeindex>
#include <unordered_set>

#include "core/generic/Type.h"
#include "messages/arena/Arena.h"
#include "messages/arena/ArenaInfo.h"
#include "messages/battle/Areas.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/BattleStatusTime.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/FighterModes.h"
#include "messages/battle/Movement.h"
#include "messages/castle/CastleBattle.h"
#include "messages/castle/CastleBids.h"
#include "messages/chat/Chat.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/datastore/Reports.h"
#include "messages/dungeons/InfTower.h"
#include "messages/dungeons/ResourceDungeon.h"
#include "messages/eventgames/DiceContest.h"
#include "messages/exchange/ExchangeOffers.h"
#include "messages/exchange/ExchangeSearch.h"
#include "messages/family/FamilyChat.h"
#include "messages/friends/SocialMembers.h"
#include "messages/global/GlobalField.h"
#include "messages/guildbattles/GuildBattleField.h"
#include "messages/guildbattles/GuildUnions.h"
#include "messages/guildlife/GuildChat.h"
#include "messages/inventory/UseItem.h"
#include "messages/inventory/Warehouse.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/Teams.h"
#include "messages/party/Party.h"
#include "messages/party/PartyChat.h"
#include "messages/party/PartyInvitations.h"
#include "messages/pets/Vehicles.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/skills/SelectSkill.h"
#include "messages/travel/FieldChannels.h"
#include "messages/travel/Warps.h"

namespace game {

bool goesWithoutSaving(const NetMsgBase& request) {
    using namespace NetMsg;
    // For a polymorphic class, typeid of a reference gives the type of the actual message. The
    // comparison is exact: a type derived from a listed one does not match.
    const std::type_index type = typeid(request);
    // The two exceptions change which characters an account has, and that would have to last. A
    // lobby message never reaches the list below.
    if (request.IsLobbyMsg()) return type != typeid(CreateTeam) && type != typeid(DeleteTeam);

    // Nearly all requests that only look have "Get" in their names. So have some that take a reward.
    const std::string name = Type::named(typeid(request)).name;
    // The search heeds case: SetMainTarget has only a small "get" and so needs its place in the
    // list. A name with both "Get" and "Reward" is refused here even if the request only looks,
    // and listing it below would change nothing.
    if (name.find("Get") != std::string::npos) return name.find("Reward") == std::string::npos;

    // Built once, at the first request that comes this far, and only read afterwards. A type
    // belongs here only if its reply promises nothing that has to be saved.
    static const std::unordered_set<std::type_index> others{
        // to tell something that needs no reply
        typeid(GMConsoleUseReport),
        // to look
        typeid(ArenaInfo_History), typeid(BattleStatusTime), typeid(CastleState_Subscribe),
        typeid(Exchange_MyStatus), typeid(Exchange_Search), typeid(FieldChannelInfo),
        typeid(GuildChatHistory), typeid(GuildUnionList), typeid(GuildUnionReuqestInfo),
        typeid(LoadWarehouse), typeid(SocialMembers),
        // to fight, with what is used up at once
        typeid(MoveState), typeid(NetMsg_CmdReq), typeid(SelectSkill), typeid(SetMainTarget),
        typeid(SetPKState), typeid(Revive), typeid(UseItem), typeid(UseTempObject), typeid(RideVehicle),
        typeid(DiceRollReq),
        // to travel
        typeid(WarpToField), typeid(WarpToPortal), typeid(ChangeFieldChannel), typeid(EnterBattleState),
        typeid(StartArea), typeid(EndAreaRequest), typeid(ActivateTrigger),
        // to meet
        typeid(PartyCreate), typeid(PartyInvite), typeid(PartyInviteCancel), typeid(PartyJoin),
        typeid(PartyBan), typeid(PartySetMaster), typeid(ChatPublic), typeid(ChatWorld), typeid(ChatWhisper),
        typeid(PartyChat), typeid(DungeonRoomChat), typeid(FamilyChat), typeid(GuildChat),
        typeid(GuildUnionChat),
        // to leave
        typeid(PartyLeave), typeid(InfTower_Exit), typeid(ArenaQueue_Dequeue), typeid(DungeonQueue_Dequeue),
        typeid(Competition::CompetitionLeave), typeid(CastleBattle_leave), typeid(ResourceDungeon_Leave),
        typeid(GuildBattleField_Leave), typeid(GlobalField_LeaveWaitingLine), typeid(CancelSelectGameServer)};
    return others.contains(type);
}

} // namespace game
