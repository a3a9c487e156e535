// What developers tell the server.
#include <algorithm>
#include <cmath>

#include "core/generic/EnumUtil.h"
#include "core/log/LogWatch.h"
#include "core/log/Logger.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "data/characters/JobType.h"
#include "data/characters/levels/LevelTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/loading/ILoader.h"
#include "data/loading/TableFaults.h"
#include "data/parameters/GameParameters.h"
#include "data/patches/TablePatchCreator.h"
#include "data/store/StoreTable.h"
#include "engine/loop/FrameLoop.h"
#include "messages/events/EventNotices.h"
#include "messages/login/ServerInfo.h"
#include "messages/system/ServerCommand.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/BattlePace.h"
#include "server/battle/FieldBattle.h"
#include "server/running/TablesInForce.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/Tiredness.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/operators/Managers.h"
#include "server/subjects/operators/TablePatches.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "server/subjects/store/StoreLocks.h"

namespace game {
namespace {

using namespace NetMsg;

// Entries of the store have a list of their own: "Store" and "HerbTeas".
void close(GameServer& server, ContentLockType type, const std::string& what,
           ClosedContents::LockType state) {
    const bool isAll = what.empty() || what == "0";
    if (type != ContentLockType::Store || isAll)
        return ClosedContents::set(server, type, isAll ? "0" : what, state);
    require(Data::StoreTable()->Get(what), "command.unknown");
    lockInStore(server, what, static_cast<int32_t>(state));
}

// A kind of content, or one thing of it, for all players: "Map" and "WolfMeadow", "Craft" and nothing.
template <ClosedContents::LockType state>
void lockContents(Player& player, const CheatServerCommand& request) {
    auto type = ContentLockType::None;
    require(EnumUtil<ContentLockType>::TryParse(*request.arg0, true, type), "command.unknown");
    close(player.server, type, request.arg1.get(), state);
}

// The same in one word: "Map;WolfMeadow;True;Lock". False takes the entry away, whatever its state.
void setLock(Player& player, const CheatServerCommand& request) {
    const auto parts = split(*request.arg0, ';');
    auto type = ContentLockType::None;
    auto state = ClosedContents::LockType::None;
    require(parts.size() == 4 && EnumUtil<ContentLockType>::TryParse(parts[0], true, type) &&
                EnumUtil<ClosedContents::LockType>::TryParse(parts[3], true, state) &&
                state != ClosedContents::LockType::BattleType,
            "command.unknown");
    if (!equalsIgnoreCase(parts[2], "true")) state = ClosedContents::LockType::None;
    close(player.server, type, std::string(parts[1]), state);
}

// "moba.create" leads into a match on that field, also only to watch it. Other battles have entrances of
// their own, with what they ask for.
void createMatch(Player& player, const CheatServerCommand& request) {
    const FieldData* const field = Data::FieldTable()->Get(request.arg0.get());
    require(field && (field->type == BattleType::Moba || field->type == BattleType::GlobalMoba),
            "command.unknown");
    player.goTo(field->id);
    player.visit.watches = request.arg1 == "observer";
}

void resetTickets(Player& player, const CheatServerCommand&) {
    player.team->tickets.clear();
}
void resetTower(Player& player, const CheatServerCommand&) {
    if (player.team->infTower.present()) player.team->infTower.edit().SetCleared(0);
}
void resetFieldGuide(Player& player, const CheatServerCommand&) {
    player.team->fieldGuideInfo.Reset();
}

void clearTutorials(Player& player, const CheatServerCommand&) {
    player.team->team.tutorialState = 0;
}

// "joblv Fishing 5": at the beginning of that level, or of the last one. So does the client by itself.
void setJobLevel(Player& player, const CheatServerCommand& request) {
    auto job = JobType::None;
    int32_t level = 0;
    const auto& levels = Data::LoadedTable<LevelTable>();
    require(EnumUtil<JobType>::TryParse(*request.arg0, true, job) && job != JobType::None &&
                tryParse(*request.arg1, level),
            "command.unknown");
    player.team->team.SetJobExp(
        job, static_cast<int32_t>(levels.GetTotalExp("job", level, 0.0f, GradeType::None)));
}

// The purchase of that payload.
void payForNothing(Player& player, const CheatServerCommand& request) {
    const std::string payload = request.arg0;
    require(platformPurchases.of(player).pay(payload, "test " + payload), "purchase.notfound");
}

// Treats a purchase, for testers, as if the platform had given the money back.
void takeBack(Player& player, const CheatServerCommand& request) {
    PurchaseInfoSchema* const purchase = platformPurchases.of(player).find(request.arg0.get());
    require(purchase != nullptr, "purchase.notfound");
    purchase->voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_VOIDED);
    purchase->voidedTime = TimeUtil::GetCurrentUSec();
}

// Changes the pace of time for all who play here: their clients keep up with the server. Skills cool down in
// real time all the same.
void setTimeScale(Player& by, const CheatServerCommand& request) {
    constexpr float most = 10;
    float scale = 0;
    const bool isNumber = tryParse(request.arg0.get(), scale) && std::isfinite(scale);
    require(isNumber && scale > 0 && scale <= most, "command.unknown");
    FrameLoop::timeScale = battlePace.of(by).timeScale = scale;
    ServerInfo news;
    news.Add("timescale", toText(scale));
    for (const auto& [id, player] : by.server.players) {
        if (!player->battle) continue;
        player->battle->simulation.frameController->setTimeScale(scale);
        player->push(news);
    }
}

// Makes the character fresh again.
void restPlayer(Player& player, const CheatServerCommand&) {
    Tiredness::rest(player, Data::LoadedTable<GameParameters>().fatigueMax);
}

// Players may download the game with the changed files, and come in, unless those have more that is new.
void letInWithFiles(GameServer& server) {
    const auto isInForce = [](const auto& loader) {
        const ITableBase* const table = Data::GetTable(loader->tableType());
        return table && table->hash == loader->calcHash();
    };
    if (std::ranges::all_of(Data::loaders, isInForce))
        tablesInForce.of(server).patched.insert(Data::calcHash());
}

// "tables.patch StoreTable": what has changed in its files, for this server and all its clients.
void patchTable(Player& player, const CheatServerCommand& request) {
    constexpr std::size_t mostBytes = 60'000; // that a packet holds
    Data::ILoader* const loader = Data::GetLoader(std::string_view(request.arg0.get()));
    require(loader && Data::GetTable(loader->tableType()), "command.unknown");
    const auto table = loader->loadFromRawFiles();
    table->OnPostLoadData(true); // as it was done to the one that is here
    const auto patches = TablePatchCreator::CreatePatch(Data::tables, {{loader->tableType(), table.get()}});
    TablePatchNotify news;
    news.buf = TablePatchCreator::BuildBuf(patches);
    require(!patches.empty(), "tables.unchanged");
    require(news.buf.size() <= mostBytes, "tables.toomuch");
    TablePatchCreator::ApplyPatch(patches);
    Data::GetTable(loader->tableType())->hash = loader->calcHash();
    letInWithFiles(player.server);
    tablePatches.of(player).all.push_back(news);
    tellAll(player.server, news);
    ClosedContents::closeNewRows(player.server);
    nameTableFaults(); // as at the start: a price that was left out counts, too
}

void leaveToClient(Player&, const CheatServerCommand&) {}

using Command = void (*)(Player& player, const CheatServerCommand& request);
const std::map<std::string, Command> commands{{"moba.create", createMatch},
                                              {"reset.tickets", resetTickets},
                                              {"reset.inftower", resetTower},
                                              {"fieldguide.reset", resetFieldGuide},
                                              {"cleartutorialstate", clearTutorials},
                                              {"joblv", setJobLevel},
                                              {"contentlock", setLock},
                                              {"timescale", setTimeScale},
                                              {"nofatigue", restPlayer},
                                              {"tables.patch", patchTable},
                                              {"pausebrain", leaveToClient},
                                              {"resumebrain", leaveToClient},
                                              {"contents.lock", lockContents<ClosedContents::LockType::Lock>},
                                              {"contents.open", lockContents<ClosedContents::LockType::None>},
                                              {"purchasetest_setprogress_readytoconfirm", payForNothing},
                                              {"purchasetest_setvoided", takeBack}};

void serverCommand(Player& player, const CheatServerCommand& request, CheatServerCommand::Result& reply) {
    needCheats(player);
    const auto command = commands.find(std::string(request.cmd.get()));
    require(command != commands.end(), "command.unknown");
    const LogWatch warnings(Logger::levelWarning);
    command->second(player, request);
    // As it was understood: a word behind two blanks is lost, and all of the store closes in place of an
    // entry.
    const std::string told(trim(format("{0} {1} {2}", command->first, request.arg0, request.arg1)));
    Logger::Info(format("{0} has told the server: {1}", player.team->Name(), told),
                 player.connection.sessionIdx());
    // A server does not start again with faulty tables, for example.
    reply.msg = told + (warnings.hasSeen() ? " done, but the server's log warns" : " done");
}

const Answers answers(serverCommand);

} // namespace
} // namespace game
