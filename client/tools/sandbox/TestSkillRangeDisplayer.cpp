/*
 * Shows whom a skill has hit and how far it reaches. Create puts the component below the battle's
 * root and registers with the world twice: the listener brings each set of targets to add, and the
 * activation of a skill clears what the last one left. Lines and circles go to the debug renderer,
 * while the reach is an effect object of its own that is kept and used again.
 */
#include "client/tools/sandbox/TestSkillRangeDisplayer.h"

#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/skills/SkillRangeEffect.h"
#include "client/battle/view/debug/BattleDebugRenderer.h"
#include "data/skills/SkillData.h"

namespace game {

// The world keeps it to its end, also when nobody displays anything any more.
class TestSkillRangeDisplayer::Listener : public IWorldEventCallback {
public:
    explicit Listener(TestSkillRangeDisplayer& displayer) : displayer_(&displayer) {}
    void onGetSkillTargetMobs(Monster& body, Skill& skill, const SkillTarget& target, int32_t timingNum,
                              const Monsters& targetMobs) override {
        if (displayer_) displayer_->add(body, skill, target, timingNum, targetMobs);
    }

private:
    // A link and not ownership: it becomes empty when the component goes with its root, and later
    // events are then ignored.
    const Ref<TestSkillRangeDisplayer> displayer_;
};

TestSkillRangeDisplayer& TestSkillRangeDisplayer::Create(BattleWorld& world, SceneObject* root) {
    auto& made = *SceneObject::create("TestSkillRangeDisplayer", root)->add<TestSkillRangeDisplayer>();
    world.events.addEventCallback(std::make_shared<Listener>(made));
    // Captures a Ref for the same reason, as the world may still call this after the component is
    // gone.
    world.events.onSkillActivated.add([self = Ref(&made)](Monster&, int32_t, const SkillTarget&, int32_t) {
        if (self) self->ClearHistories();
    });
    return made;
}
void TestSkillRangeDisplayer::ClearHistories() {
    histories_.clear();
    if (reach_) reach_->hide();
}

void TestSkillRangeDisplayer::add(Monster& body, const Skill& skill, const SkillTarget& target,
                                  int32_t timingNum, const std::vector<Monster*>& targetMobs) {
    History last{&body, skill.getSkillType(), target, {}, timingNum};
    for (Monster* const each : targetMobs) last.targetMobs.emplace_back(each);
    // Only the latest set is kept. A skill that finds targets several times shows those of its
    // last time.
    histories_.assign(1, std::move(last));
    draw();
    showReach(body.getPos(), skill.getData().maxDist);
}

void TestSkillRangeDisplayer::showReach(const Vector3& from, float dist) {
    // Made at the first need and then moved about. It stays where the unit stood when the targets
    // were found and doesn't follow it.
    if (!reach_) {
        reach_ = SceneObject::create("reach", object())->add<SkillRangeEffect>();
        reach_->color2 = {1, 0.6f, 0.2f, 1};
        reach_->circleColor = {1, 1, 1, 0.1f};
    }
    reach_->object()->setPosition(from);
    reach_->init(dist);
}

void TestSkillRangeDisplayer::draw() const {
    BattleDebugRenderer& lines = BattleDebugRenderer::instance();
    // Needs an entry, which add has always just stored.
    const History& last = histories_.front();
    for (const UnitLink& each : last.targetMobs) {
        // Units are held by links, so one that has left is passed over. Without the skill's user
        // nothing is drawn.
        if (!each || !last.body) continue;
        lines.DrawCircle(each->getPos().x, each->getPos().z, each->getRadius());
        // A user who is his own target gets a circle but no line, which would have no length.
        if (each.get() != last.body.get()) lines.DrawLine(last.body->getPos(), each->getPos());
    }
}

} // namespace game
