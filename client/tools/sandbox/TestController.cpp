/*
 * Keeps the one controller that carries developers' key handlers through a battle, passes frames
 * and taps on to them, and sets units to using skills. Whoever needs it first creates it, and that
 * also hangs its tap function into BattleHooks; destroy takes both away. Each frame it first
 * serves the reserved skills, then lets the handlers read their keys, then uses up the digits, U
 * and I. useSkill either starts a skill at once or sends the unit walking and leaves a reservation
 * for a later frame.
 */
#include "client/tools/sandbox/TestController.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillRunIdAllocator.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/NavPath.h"
#include "client/battle/view/BattleHooks.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/tools/sandbox/TestGame.h"
#include "client/tools/sandbox/TestKeyHandlers.h"
#include "core/log/Logger.h"
#include "data/skills/SkillData.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/loop/FrameOrder.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/TextInput.h"
#include "messages/battle/BattleCheats.h"

namespace game {

// The hook is set on each call, since destroy clears it together with the instance.
TestController& TestController::need() {
    if (!instance_) instance_ = SceneObject::create("TestController")->add<TestController>();
    BattleHooks::takesTap = OnMonsterPicked;
    return *instance_;
}
void TestController::init(std::shared_ptr<TestKeyHandler> keyHandler) {
    need().AddKeyHandler(std::move(keyHandler));
}
void TestController::onHeroEntered(const Monster& hero) {
    auto handler = hero.teamFlag == -1             ? TestKeyHandler_Observer::CreateInstance()
                   : Sandbox::TestGame::instance() ? TestKeyHandler_TestGame::CreateInstance()
                                                   : TestKeyHandler_Normal::CreateInstance();
    TestController& controller = need();
    std::erase(controller.keyHandlers_, controller.heroHandler_);
    // The handler is kept twice, here and in the list, so that the next hero's entry can find and
    // erase this one. Handlers added through init stay.
    controller.heroHandler_ = handler;
    controller.AddKeyHandler(std::move(handler));
}
void TestController::destroy() {
    if (TestController* const controller = instance_) {
        controller->skillReserveds_.clear(); // it is there to the end of the frame
        controller->object()->destroy();
    }
    instance_ = nullptr;
    BattleHooks::takesTap = nullptr;
}

// An inactive object gets no frames, so its keys are dead, while taps still arrive through the
// static hook.
void TestController::onCreate() {
    if (!Application::isDevelopment || !Sandbox::TestGame::instance()) object()->setActive(false);
}

int TestController::frameOrder() const {
    return FrameOrder::modules;
}
void TestController::onFrame() {
    // Comes before the check for a focused text field, so a unit that has walked up still uses its
    // skill while somebody types.
    useReserved();
    if (TextInput::focused()) return;
    const auto handlers = keyHandlers_; // a key may add one
    for (const auto& each : handlers) each->Update();
    // Here these are no keys of the player's.
    for (const Key key : {Key::digit0, Key::digit1, Key::digit2, Key::digit3, Key::digit4, Key::digit5,
                          Key::digit6, Key::digit7, Key::digit8, Key::digit9, Key::u, Key::i}) {
        Input::use(key);
    }
}

bool TestController::OnMonsterPicked(Monster& monster) {
    if (!instance_) return false;
    const auto handlers = instance_->keyHandlers_;
    // Asks in the order of adding and stops at the first handler that returns true; those after it
    // don't hear of the tap.
    return std::ranges::any_of(handlers, [&](const auto& each) { return each->OnMonsterPicked(monster); });
}

// --- Skills ---

void TestController::useSkill(Monster& monster, int32_t skillType) {
    // A manager's request goes out in addition to what follows: the skill is also looked up and
    // selected here.
    if (Session::IsManager()) {
        NetMsg::CheatKillMonster request;
        request.arg = format("useskill;{0}", skillType);
        request.targetUid = monster.getUid();
        NetMsgExtension::Request(request);
    }
    Skill* const skill = monster.findSkill(skillType);
    if (!skill) return Logger::Warning(format("No Skill {0}", skillType));
    constexpr float anywhere = 1000;
    // The search goes far beyond the skill's own reach, so that a distant target is found too;
    // maxDist decides below whether the unit has to walk first.
    const SkillTarget target = skill->findSkillTarget(monster, anywhere, Vector3::zero);
    if (target.IsNone()) return;

    static SkillRunIdAllocator runIds;
    // The id is drawn before it is known whether the unit must walk. A reservation carries it
    // along, so the later use has the same id.
    const int32_t runId = runIds.Alloc(monster.world.isServer);
    const float reach = skill->getData().maxDist;
    float missing = 0;
    int32_t usedCombo = 0;
    if (monster.isTargetInDist(monster.getPos(), target, reach, missing)) {
        monster.selectSkill(skillType, target, runId, usedCombo, true);
        return;
    }
    const NavPath path = NavPath::buildPath(monster.world, monster.getPos(), target.getPos(monster.world));
    monster.selectMoveToTarget(target, reach, &path);
    setSkillReserved(monster, skillType, target, runId);
}

void TestController::setSkillReserved(Monster& monster, int32_t skillType, const SkillTarget& target,
                                      int32_t skillRunId) {
    // Without a controller nothing is reserved: the unit walks to its target and the skill is
    // dropped.
    if (instance_) instance_->skillReserveds_.push_back({&monster, skillType, target, skillRunId});
}

void TestController::useReserved() {
    // An entry goes when its unit no longer exists or when its skill has been selected. While the
    // unit is busy, walking included, the entry stays for the next frame.
    std::erase_if(skillReserveds_, [](const SkillReserved& each) {
        Monster* const monster = each.monster;
        if (!monster) return true;
        if (!monster->isIdle(true)) return false;
        int32_t usedCombo = 0;
        monster->selectSkill(each.skillType, each.target, each.skillRunId, usedCombo);
        return true;
    });
}

} // namespace game
