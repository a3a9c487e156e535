/*
 * Shows an NPC as a character that can idle, walk, act in a visit and be hidden. Create builds the
 * character for anybody; createNpc adds what a field NPC needs: his settings, his walking
 * sequence, random idles and a circle on the ground. The routine for random idles, Reset and
 * setMoving share moving_, so that an idle pose does not break into a walk. The circle comes from
 * a pool and has to go back there.
 */
#include "client/field/npcs/NpcModel_Chr.h"

#include "battle/monsters/MonsterGenerator.h"
#include "client/battle/presentation/character/AnimationController.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/indicators/TargetCircleEffect.h"
#include "client/battle/view/stage/SceneObjectHolder.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "records/units/MonsterInfo.h"

namespace game {

NpcModel_Chr* NpcModel_Chr::Create(const MonsterInfo& info, std::function<void()> OnLoadingCompleted,
                                   SceneObject* pivot, const Vector3& pos, float angle,
                                   const std::string& preferIdleSeq) {
    // Checked before anything is made, so that a failure leaves no object below the pivot.
    if (!Data::GetChrData(info.raceType)) return nullptr;
    auto* const made = SceneObject::create("chr", pivot)->add<NpcModel_Chr>();
    made->object()->setLocalPosition(pos);
    made->chr_ = Character::create(false, false, info.Id, info.raceType, {}, made->object(), preferIdleSeq);
    made->chr_->setRotation(Quaternion::Euler(0, angle, 0));
    // onWorn can run more than once. Things are tied to the animation each time, but the callback
    // is emptied before it is called and so runs only once.
    made->chr_->onWorn = [made, loaded = std::move(OnLoadingCompleted)]() mutable {
        made->driveThings();
        if (const auto tell = std::exchange(loaded, nullptr)) tell();
    };
    // onWorn was set after the character was made, so a body that was there by then has to be
    // announced by hand.
    if (made->chr_->hasBody()) made->chr_->onWorn(); // all of it was there
    return made;
}

NpcModel_Chr* NpcModel_Chr::createNpc(FieldSettingNpc* npcSetting, SceneObject* pivot) {
    const auto info = npcSetting ? MonsterGenerator::generateNpc(*npcSetting->npcPoint) : nullptr;
    if (!info) return nullptr;
    const std::string& idle = npcSetting->idleSeq;
    // A setting without an idle sequence gets the standing one and, further down, random poses.
    // One that names its own keeps to that and gets no such routine.
    NpcModel_Chr* const made = Create(*info, {}, pivot, Vector3::zero, npcSetting->npcPoint->angle,
                                      idle.empty() ? "LobbyAni_stand" : idle);
    if (!made) return nullptr;
    made->npcSetting_ = npcSetting;
    made->chr_->SetMoveSeq(npcSetting->patrolSeq.empty() ? "move" : npcSetting->patrolSeq, 30);
    if (idle.empty()) made->start(made->playRandomIdle());
    made->addCircle();
    made->chr_->update();
    return made;
}

// Things that the author of the stage has put beside the NPC can follow his animation.
void NpcModel_Chr::driveThings() const {
    if (!npcSetting_) return;
    for (auto* const each : npcSetting_->object()->allInTree<AnimationController>(true)) {
        each->ani = chr_->model->getInTree<Animation>(true);
    }
}

// Shows a ring under the NPC. It ends with the stage.
void NpcModel_Chr::addCircle() {
    circle_ = BattleResourcePool::allocTargetCircle("npc");
    if (!circle_) return;
    // The ring hangs below the stage's holder and not below this object, so onDestroy has to
    // return it itself. It only follows this object as its target.
    if (SceneObjectHolder::Instance) circle_->setParent(SceneObjectHolder::Instance->tr);
    circle_->get<TargetCircleEffect>()->target = object();
    circle_->setActive(isOperatable());
}

void NpcModel_Chr::onDestroy() {
    BattleResourcePool::poolResource(circle_);
    chr_ = nullptr;
}

// --- What he does ---

Routine NpcModel_Chr::playRandomIdle() {
    std::vector<std::string> poses;
    for (const char* const each : {"LobbyAni_idle01", "LobbyAni_idle02"}) {
        // Only poses that this character has are kept. With none of them the loop below does not
        // start and the routine ends.
        if (chr_->HasSequence(each)) poses.emplace_back(each);
    }
    while (!poses.empty()) {
        co_await seconds(MersenneTwister::instance.Next(5.0f, 10.0f));
        const std::string& pose =
            poses[static_cast<std::size_t>(MersenneTwister::Range(0, static_cast<int32_t>(poses.size())))];
        // A pose that comes up during a walk is skipped, not put off: the next one follows after
        // another wait of 5 to 10 seconds.
        if (!moving_ && !chr_->idleSeq.empty()) startSequence(pose);
    }
}

void NpcModel_Chr::Reset() {
    // The ring may have ended with its stage, and is then taken from the pool anew.
    if (!circle_) addCircle();
    if (!moving_ && !chr_->idleSeq.empty()) startSequence(chr_->idleSeq);
    if (npcSetting_ && npcSetting_->idleSeq.empty()) start(playRandomIdle());
    chr_->update();
}

void NpcModel_Chr::setMoving(const Vector3& direction) {
    const bool moves = direction.sqrMagnitude() > 0;
    if (moves) chr_->look(direction);
    // LobbyNpcMove calls this in each frame. The direction is followed every time, but the
    // character hears only of a change between walking and standing. A zero direction leaves him
    // looking where he looked last.
    if (std::exchange(moving_, moves) != moves) chr_->setMoving(moves);
}

void NpcModel_Chr::startVisit(int32_t questId, int32_t taskIdx) {
    const auto* const oper = npcSetting_ ? npcSetting_->findOperSeq(questId, taskIdx) : nullptr;
    if (!oper) return;
    startSequence(oper->seq);
    // The new idle stays after the visit: Reset starts it too.
    if (!oper->afterIdleSeq.empty()) chr_->idleSeq = oper->afterIdleSeq;
}

// --- Whether he is there ---

void NpcModel_Chr::setStatus(bool show) {
    chr_->showModel(show);
    if (circle_) circle_->setActive(show);
}
// Asks the model itself instead of keeping a flag. addCircle uses the answer to give a new ring
// the right state.
bool NpcModel_Chr::isOperatable() {
    return chr_->model->activeSelf();
}
bool NpcModel_Chr::raytest(const Ray& ray) const {
    return chr_->model->active() && meetsBox(ray, chr_->model->position(), {2, 2, 2});
}
float NpcModel_Chr::getHeight() const {
    return chr_->chrData.hudHeight();
}

} // namespace game
