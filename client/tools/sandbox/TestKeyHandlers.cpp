/*
 * Holds the sets of developers' keys: for playing, for the sandbox, for watching and for arena
 * news. Each frame the controller calls Update; the playing and arena sets read fixed keys there
 * and then let the base class run the added ones, while the watching set consists of added keys
 * alone. Skills go through TestController::useSkill with the unit that actor() names. The watching
 * set turns keys and taps into a new main target of the camera.
 */
#include "client/tools/sandbox/TestKeyHandlers.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/effects/EffectSpawner.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/GameClient.h"
#include "client/net/session/CurrentBattle.h"
#include "client/tools/sandbox/TestController.h"
#include "core/time/GameTime.h"
#include "messages/moba/MobaEvents.h"

namespace game {

// --- Who plays ---

static void changePace(float by) {
    // The pace stays between standing still and normal speed: 0.95 and another 0.1 give 1, not
    // 1.05.
    BattleTime::setTimeScale(std::clamp(BattleTime::timeScale() + by, 0.0f, 1.0f));
}

void TestKeyHandler_Normal::Update() {
    if (Input::cameUp(Key::digit2)) {
        foreachCombatants([](Combatant& view) {
            if (view.monster() && view.monster()->teamFlag == 1) view.monster()->setCurHp(0);
        });
    }
    if (Input::cameUp(Key::leftBracket)) changePace(-0.1f);
    if (Input::cameUp(Key::rightBracket)) changePace(0.1f);
    // The former pace isn't remembered: at 0.5 the first press stops the battle and the second
    // lets it run at 1.
    if (Input::cameUp(Key::space)) BattleTime::setTimeScale(BattleTime::timeScale() == 0 ? 1 : 0);
    if (Input::wentDown(Key::u)) GameTime::AddTestLocalTick(GameTime::secToTicks(0.1f));
    if (Input::wentDown(Key::y)) GameTime::AddTestLocalTick(GameTime::secToTicks(-0.1f));
    // The flag belongs to the class, not to a unit, and it isn't put back when this handler goes.
    if (Input::cameUp(Key::i)) Monster::TestNoDecreaseHp = !Monster::TestNoDecreaseHp;
    if (Input::cameUp(Key::e)) EffectSpawner::disableEffect = !EffectSpawner::disableEffect;
    constexpr Key skills[] = {Key::z, Key::x, Key::c, Key::v};
    // The position in the array is also the skill type, so Z stands for 0 and V for 3.
    for (int32_t type = 0; type < 4; ++type) {
        Monster* const unit = Input::cameUp(skills[type]) ? actor() : nullptr;
        if (unit) TestController::useSkill(*unit, type);
    }
    TestKeyHandler::Update();
}

Monster* TestKeyHandler_Normal::actor() {
    return CurrentBattle::hero();
}

bool TestKeyHandler_TestGame::OnMonsterPicked(Monster& monster) {
    selected_ = &monster;
    return false; // the hero turns to it all the same
}
Monster* TestKeyHandler_TestGame::actor() {
    // The link is empty before the first tap and once the tapped unit is gone; the hero then takes
    // over again.
    return selected_ ? selected_.get() : TestKeyHandler_Normal::actor();
}

// --- Who watches ---

std::shared_ptr<TestKeyHandler> TestKeyHandler_Observer::CreateInstance() {
    const auto made = std::make_shared<TestKeyHandler_Observer>();
    made->AddKeyHandler(Key::digit0, Key::digit9, [](Key key) {
        // The distance from digit0 is the place in the list, counted from 0: key 3 chooses the
        // fourth unit.
        select(static_cast<std::size_t>(key) - static_cast<std::size_t>(Key::digit0));
    });
    made->AddKeyHandler(Key::leftBracket, [](Key) { step(false); });
    made->AddKeyHandler(Key::rightBracket, [](Key) { step(true); });
    return made;
}

bool TestKeyHandler_Observer::OnMonsterPicked(Monster& monster) {
    const WorldProxy* const world = WorldProxy::instance();
    Combatant* const view = world ? world->findCombatant(monster) : nullptr;
    if (view && BattleCamera::instance()) BattleCamera::instance()->SetMainTarget(view);
    // The tap counts as dealt with even when there is no view or no camera to turn, so it goes no
    // further.
    return true;
}

std::vector<Combatant*> TestKeyHandler_Observer::targets() {
    std::vector<Combatant*> found;
    foreachCombatants([&](Combatant& view) {
        // Units with team flag -1 are watchers themselves, as in TestController::onHeroEntered,
        // and aren't worth following.
        if (view.monster() && view.monster()->teamFlag != -1) found.push_back(&view);
    });
    return found;
}
void TestKeyHandler_Observer::select(std::size_t number) {
    // The list is made anew for each key, so a unit's number can change when others come or leave.
    const auto all = targets();
    if (number < all.size() && BattleCamera::instance()) BattleCamera::instance()->SetMainTarget(all[number]);
}
void TestKeyHandler_Observer::step(bool forward) {
    const auto all = targets();
    if (all.empty() || !BattleCamera::instance()) return;
    const auto now = std::ranges::find(all, BattleCamera::instance()->mainTarget());
    const auto at = static_cast<std::size_t>(now - all.begin());
    // When the camera follows nobody from the list, going forward starts at the first and going
    // back at the last.
    if (now == all.end()) return select(forward ? 0 : all.size() - 1);
    // Going back adds size - 1, because subtracting 1 from an unsigned 0 would wrap. With five
    // units, back from 0 gives 4 % 5 = 4, and forward from 4 gives 5 % 5 = 0.
    select((at + (forward ? 1 : all.size() - 1)) % all.size());
}

// --- Arenas ---

void TestKeyHandler_MobaTest::Update() {
    const Monster* const hero = CurrentBattle::hero();
    if (GameClient* const client = GameClient::Instance) {
        if (Input::cameUp(Key::digit1) && hero) {
            NetMsg::MobaKillNotify kill;
            // The hero is killer and victim at once, so no second unit is needed for the news.
            kill.killerId = kill.victimId = hero->getUid();
            client->OnMsg(kill);
        }
        if (Input::cameUp(Key::digit2)) client->OnMsg(NetMsg::MobaTowerDestroyNotify());
    }
    TestKeyHandler::Update();
}

} // namespace game
