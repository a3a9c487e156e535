// What the server's messages do to the views, the interface and the character. The simulation has followed
// them already.
#include "battle/actions/WarpAction.h"
#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/PetProxy.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/session/HeroNews.h"
#include "client/net/session/Session.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/IPartyWidget.h"
#include "client/news/BattleStatusTimes.h"
#include "client/news/HarvestManager.h"
#include "client/texts/QuestDescTool.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/WindowManager.h"
#include "core/ids/Uid.h"
#include "core/log/Logger.h"
#include "core/math/PlaneGeometry.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/QuestTable.h"
#include "messages/battle/BattleFollower.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/MoveToTarget.h"
#include "messages/battle/Movement.h"
#include "messages/battle/States.h"
#include "messages/character/Gathering.h"
#include "messages/global/GlobalField.h"
#include "messages/guild/GuildMembership.h"
#include "messages/inventory/RefreshInfo.h"
#include "messages/login/ServerInfo.h"
#include "messages/quests/QuestTasks.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/skills/SelectSkill.h"
#include "messages/skills/SkillRuns.h"
#include "records/units/MonsterInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {

using namespace NetMsg;

// init calls this before messages can arrive. Handlers that look for a unit do nothing until the
// battle is there, as findMonster returns null. A handler that uses the world proxy without such a
// unit has to test it, as OnRewardNotify does.
void BattleController::initNetMsgHandlers() {
    hearOfUnits();
    hearOfGains();
    hearOfNews();
}

// --- Units ---

// A pet that has no name of its own is called after its owner, who may have a new one.
static void nameHisPet(const WorldProxy& shown, const Monster& owner) {
    Monster* const pet = shown.world().findMyPet(owner.getUid());
    PetProxy* const view = pet ? shown.findPetProxyByUid(pet->getUid()) : nullptr;
    // Equal names end it here, so the view is told only of a real change.
    if (!view || pet->teamName() == owner.teamName()) return;
    // The owner's name has to be in the pet's record first, because the view is handed only the
    // pet's own name.
    pet->getInfo()->teamName = owner.teamName();
    view->onNameChanged(std::string(pet->getInfo()->petName.get()));
}

// After some messages the unit is elsewhere, and its view has to follow. On a path it would keep the
// distance, for good if the unit is held there.
static void settleView(const WorldProxy& shown, const Monster& monster) {
    Combatant* const view = shown.findCombatant(monster);
    // The dead stay where they lie, and after the battle the units are no longer moved by
    // messages.
    if (!view || view->isDead() || shown.simul().isGameOver) return;
    const Vector3 pos = monster.getPos();
    if (monster.isMovingToTarget() && !monster.warpAction->IsActive()) {
        // Small gaps on a path are left to the walking view. The distance is squared: an offset of
        // 0.6 and 0.6 gives 0.72 and stays, while 1 and 0.5 gives 1.25 and makes the view jump.
        if (MathHelper::CalcDist2DSq(view->getPos(), pos) > 1) view->setPos(pos);
    } else if (!view->moving()) {
        // Reached by units that are not on such a path or are in a warp. A view that still moves
        // is left alone; one at rest is put where the simulation has the unit.
        view->stop(pos);
    }
}

// The server has sent all of the unit again.
static void showAnew(const WorldProxy& shown, Monster& monster) {
    // The view is set up again from the new record but keeps its side, which it already knows.
    if (Combatant* const view = shown.findCombatant(monster)) view->init(monster, view->isMyTeam());
    nameHisPet(shown, monster);
    const uint64_t uid = monster.getUid();
    // The interface and the windows show the hero, so they are renewed for him. For other players
    // the avatar store takes over guild and name. Monsters need neither.
    if (shown.isHero(uid)) {
        if (IBattleUI::instance) IBattleUI::instance->setHero(monster);
        WindowManager::Invalidate();
    } else if (monster.isPlayer()) {
        const MonsterInfo& info = *monster.getInfo();
        AvatarManager::UpdateGuild(uid, info.guildId, info.guildName, info.guildMark);
        AvatarManager::followName(uid, monster.teamName());
    }
}

static void changeGuild(const WorldProxy& shown, Monster& member, const GuildInfoChangedNotify& message) {
    MonsterInfo& info = *member.getInfo();
    info.guildId = message.guildId;
    info.guildMark = message.mark;
    // A guild id of 0 means that he has left: the name is emptied, whatever the message says.
    info.guildName = message.guildId == 0 ? Text() : message.guildName;
    Combatant* const view = shown.findCombatant(member);
    // The record is changed even without a view; only the redrawing needs one.
    if (view && view->hud()) view->hud()->Invalidate();
}

void BattleController::hearOfUnits() {
    // The message itself is ignored, since the simulation has taken it already and the unit's
    // position is all that counts. The handlers keep copies of this function, which is why it
    // captures the controller and nothing local.
    const auto settle = [this](const Monster& monster, const auto&) { settleView(*worldProxy_, monster); };
    netMsgDispatcher_.SetHandler<RefreshInfo>([this](const RefreshInfo& message) {
        Monster* const monster = findMonster(message.uid);
        // Who has won stands before the camera, not where the server has him.
        if (monster && !worldProxy_->simul().isGameOver) showAnew(*worldProxy_, *monster);
    });
    on<SkillActivated>(settle);
    on<SelectSkill::Notify>(settle);
    on<MoveState::Result>(settle);
    on<MoveAround>(settle); // before its view was there
    on<MoveToTarget::Notify>(settle);
    on<UseItem::Result>([this](Monster& monster, const UseItem::Result& message) {
        // The use of an item that yields no skill changes nothing that is shown here.
        if (!BattleFollower::skillOf(message)) return;
        if (worldProxy_->isHero(monster.getUid())) {
            if (IMainUI::instance) IMainUI::instance->refreshHero();
            WindowManager::Invalidate();
        }
        // Raised for any unit and not just for the hero, because watchers look at others.
        fightersChanged();
    });
    netMsgDispatcher_.SetHandler<StateRemoved>([](const StateRemoved&) { fightersChanged(); });
    netMsgDispatcher_.SetHandler<MonsterDieNotify>(
        [this](const MonsterDieNotify& message) { OnMonsterDieNotify(message); });
    on<Revive::EndNotify>([this, settle](Monster& monster, const Revive::EndNotify& message) {
        // The view is settled first, so that the scene finds the revived unit in its place.
        settle(monster, message);
        sceneParam->onMonsterRevive(monster);
    });
    netMsgDispatcher_.SetHandler<GuildInfoChangedNotify>([this](const GuildInfoChangedNotify& message) {
        if (Monster* const member = findMonster(message.memberId))
            changeGuild(*worldProxy_, *member, message);
    });
}

// Called when a unit is about to die, as long as it still lives.
void BattleController::onDying(Monster& monster) {
    // Stays null for units that are not players; their team ids are not looked up.
    Combatant* const player =
        monster.isPlayer() ? worldProxy_->findPlayerByTeamId(monster.teamId()) : nullptr;
    if (player) player->rideOn({});
    // Only a boss in a field has the status times refreshed, not one in a dungeon.
    if (monster.boss() && world().isField() && BattleStatusTimes::Instance)
        BattleStatusTimes::Instance->Refresh();
}

void BattleController::OnMonsterDieNotify(const MonsterDieNotify& message) {
    Monster* const dead = findMonster(message.deadMonsterUid);
    // A unit that is unknown here has no view and no scene to tell, so its death is passed over.
    if (!dead) return;
    sceneParam->onMonsterDie(*dead, message.killerMonsterUid);
    // A player's unit has his team id as its uid, which is why the two can be compared.
    const bool byPlayer = message.killerMonsterUid == Session::teamId();
    if (byPlayer && dead->isPlayer()) heroNews.killsPlayer(dead->getUid());
}

// --- What the character gains ---

template <class Result>
static bool isEmpty(const Result& message) {
    return RewardInfoUtil::IsEmpty(message.reward.get(), RewardFlag::All);
}

static void train(TeamTable& team, JobType job, int32_t exp) {
    const int32_t before = team.GetJobLevel(job);
    // The amount replaces the old one instead of being added, so the message must carry the total.
    // The level follows from it and is read before and after: from 3 to 5 there is one piece of
    // news, for 5, and none if it stays at 3.
    team.SetJobExp(job, exp);
    const int32_t level = team.GetJobLevel(job);
    if (level > before) heroNews.jobLevel(job, level);
}

// The hero has gathered or fished: takes over what it brought, and shows it.
template <class Result>
static void endWork(const Result& message, bool success) {
    if (Session* const session = Session::instance()) {
        // The usual display of new items is turned off, because the harvest result below shows
        // them.
        session->applyReward(message.reward.get(), {.showGetItem = false});
        if (session->teamInfo) train(session->teamInfo->team, message.job, message.exp);
    }
    // The cooldown counts after a failure as well, and even without a session.
    HarvestManager::AddCooltime(message.npcUid, message.cooltime);
    if (IBattleUI::instance) IBattleUI::instance->showHarvestResult(success, message.reward.get());
}

void BattleController::hearOfGains() {
    netMsgDispatcher_.SetHandler<RewardNotify>(
        [this](const RewardNotify& message) { OnRewardNotify(message); });
    netMsgDispatcher_.SetHandler<MonsterLevelUpNotify>([this](const MonsterLevelUpNotify& message) {
        if (Monster* const monster = findMonster(message.monsterUid)) worldProxy_->onMonsterLevelUp(*monster);
        // The level is kept in several places. The avatar store and the player's own team are
        // brought up to date even if the unit is not in this battle.
        AvatarManager::UpdateLevel(message.monsterUid, message.level);
        TeamInfo* const team = Session::getTeamInfo();
        if (team && message.monsterUid == team->Id()) team->team.level = message.level;
    });
    netMsgDispatcher_.SetHandler<HarvestResult>([](const HarvestResult& message) {
        // Only for a success that brought nothing; a failure is shown by endWork alone.
        if (message.success && isEmpty(message)) Toast::ShowMsg(Toast::Key("harvest.nothing"));
        endWork(message, message.success);
    });
    netMsgDispatcher_.SetHandler<FishingResult>([](const FishingResult& message) {
        if (isEmpty(message)) Toast::ShowMsg(Toast::Key("fishing.nothing"));
        // Here the reward decides: an empty one counts as a failure, unlike in a harvest, whose
        // message says so itself.
        endWork(message, !isEmpty(message));
    });
    netMsgDispatcher_.SetHandler<QuestCollectItemFailedNotify>(
        [](const QuestCollectItemFailedNotify& message) {
            // A quest that the table lacks gives an empty text, which leads to the general message
            // below, as does a task without a text of its own.
            const bool isKnown = Data::QuestTable()->Get(message.questId) != nullptr;
            const Text why =
                isKnown ? QuestDescTool::BuildTaskFailMsg(message.questId, message.task) : Text();
            if (why.empty()) return Toast::ShowMsg(Toast::Key("quest.collectitemfailed"));
            Toast::ShowMsg(why);
        });
}

// How much still finds a place to wait: beyond that, loot is gone.
static void tellFullBag() {
    const TeamInfo* const team = Session::getTeamInfo();
    // Without a team the count is 0. With 12 items waiting and a limit of 50, the toast gets 12
    // and 50.
    const int32_t waiting = team ? team->tempInventory.Count() : 0;
    const int32_t most = Data::LoadedTable<GameParameters>().MaxTempInventory;
    Toast::ShowMsg(Toast::KeyWithParam("inventory.full_hunt", {waiting, most}));
}

void BattleController::OnRewardNotify(const RewardNotify& message) {
    RewardInfo* const reward = message.reward.get();
    // A reward that comes from a dead monster is loot; one with the uid 0 has another source.
    const bool isLoot = message.deadMonsterUid != 0;
    if (reward) {
        if (message.partyMemberUid != 0 && IPartyWidget::instance) {
            IPartyWidget::instance->ShowPartyExp(message.partyMemberUid, reward->exp->gainExp,
                                                 reward->exp->expRate);
        }
        // What a boss leaves is not reported as a find here.
        if (isLoot && !Uid::IsBoss(message.deadMonsterUid)) heroNews.finds(*reward);
        // Only loot may be fed automatically; rewards from elsewhere are taken over without that.
        if (Session::HasInstance()) Session::instance()->applyReward(reward, {.autoFeed = isLoot});
        // The session has its reward by now, also when there is no battle to show the drop in.
        if (worldProxy_) worldProxy_->onRewardDrop(*reward, message.deadMonsterUid, false);
    }
    // Outside the test above, because the bag may be full in a message that brings no reward.
    if (message.inventoryFull) tellFullBag();
}

// --- News ---

void BattleController::hearOfNews() {
    netMsgDispatcher_.SetHandler<ServerInfo>([](const ServerInfo& message) {
        float scale = 0;
        for (const auto& [key, value] : message.values) {
            // Other keys are passed over, and a value that is no number leaves the speed as it
            // was.
            if (key == "timescale" && tryParse(value, scale)) BattleTime::setTimeScale(scale);
        }
    });
    netMsgDispatcher_.SetHandler<DungeonRoomInvite::Notify>([](const DungeonRoomInvite::Notify& message) {
        // An invitation is dropped if there is no main interface to show it or nobody is named as
        // its sender.
        if (!IMainUI::instance || !message.invitor) return;
        IMainUI::instance->showDungeonRoomInvite(message.dungeonId, message.roomId, message.difficulty,
                                                 *message.invitor);
    });
    netMsgDispatcher_.SetHandler<BattleStatusTimeNotify>([](const BattleStatusTimeNotify& message) {
        Logger::Info("OnBattleStatusTimeNotify");
        if (BattleStatusTimes::Instance && message.info)
            BattleStatusTimes::Instance->AddTimeInfo(*message.info);
    });
    netMsgDispatcher_.SetHandler<GlobalField_BossKilledNotify>(
        [](const GlobalField_BossKilledNotify& message) { heroNews.globalBossKilled(message); });
}

} // namespace game
