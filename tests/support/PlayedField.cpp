/*
 * Brings a player into a field with the client's modules running, then lets a test move him and
 * compare the two sides. The modules must exist before signIn(), which goes through the login's
 * steps; travel() then has the server move him and arrive() waits for both sides. world() is what
 * the client has, and player.there() is what the server has. A test acts through the client's
 * controls, but keepPeace() changes the server's units directly.
 */
#include "tests/support/PlayedField.h"

#include "battle/world/BattleWorld.h"
#include "client/app/loading/UnifiedSceneManager.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/options/OptionManager.h"
#include "client/app/sound/AudioListenerManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/huds/CombatantHudPool.h"
#include "client/battle/huds/HUDVisibleManager.h"
#include "client/battle/huds/HudTextEntryPool.h"
#include "client/battle/huds/UIFollowTarget.h"
#include "client/battle/presentation/effects/EffectAutoDestroy.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/presentation/looks/RendererEffectManager.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/presentation/pools/UITemplatePool.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/battle/view/stage/BattleStageSelector.h"
#include "client/battle/view/stage/CameraObstacleManager.h"
#include "client/field/loading/LoadingUI.h"
#include "client/field/loading/SceneLoader.h"
#include "client/hud/MainUIModule.h"
#include "client/hud/control/areas/AutoBattleWindow.h"
#include "client/hud/guides/GameGuideMgr.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/modes/dice/DiceManager.h"
#include "client/modes/matches/CompetitionManager.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/net/login/LoginModule.h"
#include "client/net/shortcuts/ItemUsageMgr.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/net/stores/PartyManager.h"
#include "client/news/BattleStatusTimes.h"
#include "client/news/HarvestManager.h"
#include "client/news/IngamePushManager.h"
#include "client/news/NoticeDataManager.h"
#include "client/news/events/EventDataManager.h"
#include "client/news/events/EventGameManager.h"
#include "client/social/chat/ChatClient.h"
#include "client/social/family/ProposeResponseWidget.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/device/Input.h"
#include "messages/travel/Warps.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/battle/BattleDifference.h"

namespace game {

// The flag is a reference that is used after both waits, so the caller's variable has to live
// until it is set.
static Routine add(bool& isOver) {
    co_await ModuleManager::AddModule<LoginModule>();
    co_await ModuleManager::AddGameServices({});
    isOver = true;
}

PlayedField::Modules::Modules() {
    bool isOver = false;
    ModuleManager::instance().start(add(isOver));
    // The modules that are released below have to be there first, or the routine could still add
    // them afterwards.
    EXPECT_TRUE(TestEngine::soon([&] { return isOver; }));
    // Who plays here knows the game, has read the news, no quest keeps anything from him, and no event runs.
    ModuleManager::ReleaseModule<TutorialMgr>();
    ModuleManager::ReleaseModule<GameGuideMgr>();
    ModuleManager::ReleaseModule<NoticeDataManager>();
    ModuleManager::ReleaseModule<ContentsUnlockStore>();
    ModuleManager::ReleaseModule<EventDataManager>();
    ModuleManager::ReleaseModule<EventGameManager>();
}
PlayedField::Modules::~Modules() {
    // The battle goes first, while the modules that its parts may use still exist.
    if (BattleScene* const battle = BattleScene::instance()) battle->destroy(false);
    ModuleManager::Release();
    BattleStageSelector::StaticInit(); // somebody may still be on his way
    // It is static, so one left here would still be called in the next test.
    UnifiedSceneManager::postLoadCallback = nullptr;
}

PlayedField::PlayedField(const char* field, const char* race, int32_t level)
    : player(game, "Hunter", race, level) {
    signIn();
    travel(field);
}
PlayedField::~PlayedField() = default;

// What the client knows after the usual way in.
void PlayedField::signIn() {
    // The steps are set one after another in the order of a login, without waiting for replies.
    // What they would have brought, such as the address, the key and the team, is taken from the
    // player, who has it already.
    LoginModule& login = *LoginModule::Instance;
    player.client.addReceiveFilter(ChatClient::Instance);
    login.SetStep(std::make_shared<LoginStep::LoginInitiated>());
    login.SetStep(std::make_shared<LoginStep::PlatformSvr_PGSList>());
    login.SetStep(std::make_shared<LoginStep::PlatformSvr_Initiated>());
    login.SetStep(std::make_shared<LoginStep::PlatformSvr_CheckAccount>());
    login.SetStep(std::make_shared<LoginStep::PlatformSvr_AuthAccount>());
    login.SetStep(std::make_shared<LoginStep::User>());
    login.SetStep(std::make_shared<LoginStep::SelectedGameServer>(game.server.wire.address()));
    login.SetStep(std::make_shared<LoginStep::GameServerAuth>(player.client.authKey, 0, 1));
    login.SetStep(std::make_shared<LoginStep::TeamList>());
    login.SetStep(std::make_shared<LoginStep::SelectedTeamInfo>(player.team));
    HarvestManager::setCooltimes({});
    for (const auto kind : {PartyManager::PartyType::Field, PartyManager::PartyType::Dungeon})
        PartyManager::instance().SetMembers(0, kind, {}); // another test may have had some
}

void PlayedField::travel(const char* field) {
    const FieldData* const there = Data::FieldTable()->Get(field);
    // A field is reached by a request, as a player would do it. Everything else, also a name that
    // the table does not know, goes through the server's player directly.
    if (there && there->isField()) {
        player.theirs().team.savedFieldId = field; // the way to one's own field is free
        player.ask(NetMsg::WarpToField());
    } else {
        player.there().goTo(field);
        player.there().pushWaiting();
    }
    arrive(field);
}
void PlayedField::arrive(const std::string& field) {
    // In each field the story begins by itself. Here a hero stands still until he is told to move.
    const bool stands = !QuestManager::instance().activeQuest();
    auto& quests = player.team->quest.quests;
    // While he stands, the log is taken away for the journey, so that no quest of it can start on
    // arrival. If a quest is active already, the log stays where it is and this is merely a copy.
    const auto log = stands ? std::exchange(quests, {}) : quests;
    const auto isThere = [&] {
        const bool isExpected = player.there().battle != nullptr; // else he is still where he was
        // The id alone does not do: the hero has to exist and the loading screen has to be gone
        // before a test can act.
        return isExpected && CurrentBattle::getFieldId() == field && CurrentBattle::hero() &&
               !Scenes::find<LoadingUI>();
    };
    // Throws instead of noting a failure, because all that follows would work with a hero who is
    // not there.
    if (!TestPlayer::soon(isThere)) throw InvalidOperationException("The hero does not arrive in " + field);
    // Put back only if nothing has come meanwhile; quests that the server sent during the journey
    // are newer than the ones set aside.
    if (stands && quests.empty()) quests = log;
    // The log was exchanged behind the manager's back, so it has to be told.
    QuestManager::instance().fireQuestChanged();
    client.frames(30);
}

// The hero as the server has him; hero() is the client's.
Monster& PlayedField::there() {
    return player.there().needUnit();
}

// Measures over the ground, so height does not count, and passes over the dead. Of two at the same
// distance the first one found stays. Null when no living monster of the race is shown.
Combatant* PlayedField::nearest(const char* race) const {
    Combatant* found = nullptr;
    const auto way = [this](const Combatant& view) {
        return MathHelper::CalcDist2D(view.getPos(), hero().getPos());
    };
    for (const auto& [uid, view] : world().combatants()) {
        const Monster* const monster = view ? view->monster() : nullptr;
        if (!monster || monster->IsDead() || monster->getInfo()->raceType != RaceType(race)) continue;
        if (!found || way(*view) < way(*found)) found = view;
    }
    return found;
}

// Works on the server's units, found by the uids that the client shows. A unit that the client
// does not show keeps its brain and may still attack.
void PlayedField::keepPeace() {
    for (const auto& [uid, view] : world().combatants()) {
        Monster* const unit = there().world.findMonster(uid);
        if (!unit || !unit->getBrain()) continue;
        // The brain goes before the unit is stopped, so it cannot begin anything new after that.
        unit->setBrain(nullptr);
        unit->stopAll();
    }
    client.frames(10);
}

// --- What the player does ---

void PlayedField::holdStick(Vector2 towards) {
    const Rect& home = *control().joystick->fixedRect;
    // The press has to happen at the centre and be seen for a frame before the pointer moves away.
    // When the stick is held already, a further call only changes the direction.
    if (!Input::isHeld(Key::pointer)) {
        Input::movePointer(home.center());
        Input::press(Key::pointer);
        client.frames(1);
    }
    // A direction of length 1 moves the pointer 85 from the centre: (1, 0) adds 85 to x, (0, 0)
    // brings it back to the centre. No frame runs after this, so the test has to run some for the
    // hero to walk.
    Input::movePointer(home.center() + towards * 85);
}
void PlayedField::releaseStick() {
    Input::release(Key::pointer);
}

void PlayedField::fight() {
    client.click(control().autoBattle);
    // The first click opens the window, and the second needs its button; the frame between gives
    // it time to appear.
    client.frames(1);
    client.click(WindowManager::get<AutoBattleWindow>(false)->m_btnConfirm);
}

void PlayedField::walkTo(const Vector3& place) {
    ui().heroController()->Behave(
        std::make_shared<MoveToBehaviour>(CurrentBattle::getFieldId(), place, 0.1f, false));
    // The walk is over when the controller has no behaviour left. That alone does not prove that
    // he reached the place, so a test that needs it has to look at his position.
    const auto isOver = [this] { return !ui().heroController()->getBehaviour(); };
    EXPECT_TRUE(client.until(isOver, 60));
}

// --- How both sides agree ---

std::string PlayedField::difference() {
    client.frames(30);
    std::string found;
    // Every try writes found anew. The first agreement ends the waiting with an empty text;
    // otherwise the last difference seen is returned, not the first.
    const auto isNone = [&] {
        found = firstDifference(player.there().battle->world(), world().world());
        return found.empty();
    };
    // One side may have heard of a skill before the other. Recovery tells the client its health as it is,
    // which a potion that works in the same frame then raises once more: the next recovery mends that, after
    // the fight.
    client.until(isNone, 20);
    return found;
}

// The greatest distance over the ground between a view and the monster it stands for, both at the
// client. With gaps of 0.2 and 1.5 it is 1.5. Dead ones are left out, and it is 0 when nobody is
// left to measure.
float PlayedField::lag() const {
    float most = 0;
    for (const auto& [uid, view] : world().combatants()) {
        const Monster* const monster = view && !view->isDead() ? view->monster() : nullptr;
        if (monster) most = std::max(most, MathHelper::CalcDist2D(view->getPos(), monster->getPos()));
    }
    return most;
}

} // namespace game
