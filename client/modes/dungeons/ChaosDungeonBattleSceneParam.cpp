/*
 * Leads from a tapped gate into the chaos dungeon and keeps the client's bag in step with the
 * ticket paid for it. A tap reaches GoToBattle through a listener added at program start, and once
 * the scene begins, doInit settles the ticket first. That step relies on two static values that
 * outlive a single scene: the character seen in the last open field and the last battle dealt
 * with.
 */
#include "client/modes/dungeons/ChaosDungeonBattleSceneParam.h"

#include <utility>

#include "battle/monsters/Monster.h"
#include "battle/params/DungeonKinds.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/entities/ChaosProxy.h"
#include "client/net/session/Session.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Ask.h"
#include "client/ui/windows/IMainUI.h"
#include "core/ids/Uid.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/field/kinds/DungeonData.h"
#include "engine/templates/Authored.h"
#include "messages/dungeons/ChaosDungeon.h"

namespace game {

using namespace NetMsg;

AUTHORED(ChaosDungeonBattleSceneParam, BattleSceneParam, ticketType, limitLevel, spawnCount)

[[maybe_unused]] static const int listening =
    ChaosProxy::tapped.add(ChaosDungeonBattleSceneParam::GoToBattle);

void ChaosDungeonBattleSceneParam::GoToBattle(uint64_t chaosId) {
    using Result = ChaosDungeon_StartBattle::Result;
    ChaosDungeon_StartBattle request;
    request.chaosId = chaosId;
    // Success needs no message. For another result, its text after "chaosdungeon." forms the key
    // of the toast.
    ask(WindowManager::instance(), request, [](const Result& reply) {
        if (reply.result != Result::ResultType::Success)
            Toast::ShowMsg(Toast::Key("chaosdungeon." + toText(reply.result)));
    });
}

void ChaosDungeonBattleSceneParam::doInit() {
    useTicket();
    begin<ChaosDungeon_Result::Result>({});
}

// The character as it was in the last open field. Whoever signs in gets it anew.
static std::weak_ptr<TeamInfo> traveller;
// Each open field that begins overwrites the last one. The weak pointer doesn't keep a character
// alive after its session has let go of it.
[[maybe_unused]] static const int leaving = FieldBattleSceneParam::begun.add([](const auto&) {
    if (Session::HasInstance()) traveller = Session::instance()->teamInfo;
});

// The server has taken it. Whoever comes back into the same battle, or signs in straight into it, has a bag
// that lacks it already.
void ChaosDungeonBattleSceneParam::useTicket() const {
    const auto ticket = static_cast<int32_t>(getData<ChaosDungeonData>()->ticketType);
    // Only the master of the battle pays, and a ticket type of 0 costs nothing.
    if (ticket == 0 || getParam<ChaosDungeonBattleParam>()->masterId != Session::teamId()) return;
    // The battle is noted while the previous one is compared. With 7 noted and battle 9 begun, 9
    // is stored and the method goes on; when 9 begins again, it returns here. The note is made
    // even if no ticket is removed below.
    if (std::exchange(paidBattle_, simul()->id()) == simul()->id()) return;
    const auto team = traveller.lock();
    // The same object means the same sign-in. If that character is gone, lock() gives null and
    // nothing is removed.
    const bool hasCome = team && team.get() == Session::getTeamInfo(); // on his own feet
    if (hasCome && team->inventory.hasMaterial(ticket, 1)) team->inventory.removeMaterial(ticket, 1);
}

void ChaosDungeonBattleSceneParam::onMonsterDie(Monster& monster, uint64_t) {
    // The condition covers only the log line; onHeroDied gets each monster that dies.
    if (worldProxy() && worldProxy()->isHero(&monster))
        Logger::Info(format("ChaosDungeonBattleSceneParam.onMonsterDie {0}", monster.getUid()));
    onHeroDied(monster, DeathPopUp::DungeonDie);
}

// A crowd gives more experience, which the hero's states tell.
static void showCrowd(Entity& entity) {
    const Monster* const monster = entity.asMonster();
    // Entities other than players change nothing here, and the main UI may not exist yet or any
    // more.
    if (monster && monster->isPlayer() && IMainUI::instance) IMainUI::instance->invalidateHero();
}
void ChaosDungeonBattleSceneParam::onEntityAdded(Entity& entity) {
    BattleSceneParam::onEntityAdded(entity);
    showCrowd(entity);
}
void ChaosDungeonBattleSceneParam::onEntityRemoved(Entity& entity) {
    BattleSceneParam::onEntityRemoved(entity);
    showCrowd(entity);
}

void ChaosDungeonBattleSceneParam::save(FieldData& data) const {
    BattleSceneParam::save(data);
    auto& dungeon = dynamic_cast<ChaosDungeonData&>(data);
    dungeon.ticketType = ticketType;
    dungeon.limitLevel = limitLevel;
    dungeon.spawnCount = spawnCount;
}

Routine ChaosDungeonBattleSceneParam::initTest(std::string) {
    // The field id is ignored, as this dungeon is entered by a gate's id.
    GoToBattle(Uid::CHAOSTEST);
    co_return;
}

} // namespace game
