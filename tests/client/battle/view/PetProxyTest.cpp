/*
 * Plays a pet's view against a real field and checks what the player would see: where the fox
 * stands, which sequence it plays and which HUD belongs to it. The fixture brings the fox, waits
 * until the simulation has it and keeps the view that belongs to it in pet. The tests then steer
 * the hero, the fox's own unit or the view, let frames pass and compare the view with the limits
 * in the pet's data. Time passes in the frames a test asks for, so a result that takes time must
 * be read after them.
 */
#include "client/battle/view/PetProxy.h"

#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/NavPath.h"
#include "client/battle/huds/PetHud.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/Combatant.h"
#include "core/math/PlaneGeometry.h"
#include "data/characters/looks/SeqTable.h"
#include "data/combat/DamageInfo.h"
#include "data/framework/Data.h"
#include "data/pets/PetData.h"
#include "data/skills/SkillData.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

class PetProxyTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    PetProxy* pet = nullptr;

    void SetUp() override {
        play.keepPeace();
        play.player.bringPet("Fox");
        // Serves twice: as the condition to wait for, since a null pointer means not yet, and then
        // as the lookup that gives the uid for finding the view.
        const auto isThere = [&] { return play.hero().world.findMyPet(play.hero().getUid()); };
        ASSERT_TRUE(TestPlayer::soon(isThere));
        pet = play.world().findPetProxyByUid(isThere()->getUid());
        ASSERT_TRUE(pet);
        // Lets the arrival settle, because the first test expects the fox to be idle from its
        // first line.
        play.client.frames(30);
    }
    float fromOwner() const { return MathHelper::CalcDist2D(pet->getPos(), play.hero().getPos()); }
    const std::string& seq() const { return pet->character()->CurSequence(); }
};

TEST_F(PetProxyTest, RunsAfterItsOwner) {
    EXPECT_EQ(seq(), "idle");
    play.holdStick({0, 1});
    float most = 0;
    bool ran = false;
    for (int i = 0; i < 150; ++i) {
        play.client.frames(1);
        // Keeps the greatest distance of the whole run; the distance at the end alone would miss a
        // fox that fell behind and caught up.
        most = std::max(most, fromOwner());
        // Once a frame has shown "move" the flag stays set, so later frames in another sequence do
        // not clear it.
        ran |= seq() == "move";
    }
    play.releaseStick();
    play.client.frames(60);
    EXPECT_TRUE(ran);
    // While the owner runs the fox may trail by up to followMax, with 1 to spare. Once he stands
    // it has to close up to followMin, with 0.2 to spare.
    EXPECT_LT(most, pet->petdata()->followMax + 1);
    EXPECT_LT(fromOwner(), pet->petdata()->followMin + 0.2f);
    EXPECT_EQ(seq(), "idle");
    // The unit in the simulation and its view move separately, so they are compared too: after the
    // run they may be at most 0.1 apart.
    EXPECT_LT(MathHelper::CalcDist2D(pet->monster()->getPos(), pet->getPos()), 0.1f);

    // Left far behind it is there at once.
    play.hero().setPos(play.hero().getPos() + Vector3(20, 0, 0));
    // Both the hero's unit and his view are moved, so that neither is left at the old place. With
    // a jump of 20 and two frames to go, running could not bring the fox to followMax.
    play.world().getHero()->setPos(play.hero().getPos());
    play.client.frames(2);
    EXPECT_NEAR(fromOwner(), pet->petdata()->followMax, 0.1f);
}

TEST_F(PetProxyTest, StretchesOnlyWhenItHasLongStoodStill) {
    auto& sequences = changeable(*Data::GetTable<SeqTable>()->GetSeqs(RaceType("Fox")));
    sequences["LobbyAni_yawn"] = sequences["idle"];
    // The new entry starts as a copy of "idle", name included, so the name is set to match its
    // key.
    sequences["LobbyAni_yawn"].name = "LobbyAni_yawn";
    play.holdStick({0, 1});
    play.client.frames(60);
    play.releaseStick();
    play.client.frames(30 * 13);
    EXPECT_EQ(seq(), "LobbyAni_stand");
}

TEST_F(PetProxyTest, StandsWhileNobodySeesItsOwner) {
    Monster& unit = *pet->monster();
    unit.setOwner(nullptr);
    // A second view of the same unit, made after the unit has lost its owner, and with no owner
    // handed in either.
    auto* const lost = PetProxy::create(unit, play.world(), nullptr, false);
    const Vector3 goal = play.nearest("Wolf")->getPos();
    const NavPath path = NavPath::buildPath(unit.world, play.hero().getPos(), goal);
    unit.selectMoveToTarget(SkillTarget(goal), 0, &path);
    play.client.frames(2);
    // Makes sure that the unit really is on its way; otherwise "idle" would prove nothing about
    // the view.
    ASSERT_TRUE(unit.isMovingToTarget());
    EXPECT_EQ(lost->character()->CurSequence(), "idle");
}

TEST_F(PetProxyTest, GetsOutOfTheWallIntoWhichItFollowedItsOwner) {
    Monster& unit = *pet->monster();
    // Steps along x from 30.5 to 31.5, 32.5 and so on until a point is not walkable. The field
    // needs such a point in this row, or the loop would not end.
    Vector3 lake(30.5f, 0, 18.5f);
    while (unit.world.isMovable(lake)) lake.x += 1;
    const Vector3 goal = play.hero().getPos(); // behind a wall, too
    // The path starts 3 away from the goal and not at the lake, so the unit is put where its path
    // does not lead from.
    const NavPath path = NavPath::buildPath(unit.world, goal + Vector3(0, 0, 3), goal);
    unit.setPos(lake);
    unit.selectMoveToTarget(SkillTarget(goal), 0, &path);
    ASSERT_TRUE(unit.isMovingToTarget());
    play.client.frames(30 * 15);
    EXPECT_FALSE(unit.isMovingToTarget());
    EXPECT_LT(fromOwner(), pet->petdata()->followMax + 1);
}

TEST_F(PetProxyTest, PlaysItsSkillsAndComesBack) {
    Combatant& wolf = *play.nearest("Wolf");
    Skill& bite = *pet->monster()->findSkill(0);
    // Tells the view directly that a skill was activated, so the sequence and direction can be
    // checked at once, with no frame in between.
    pet->onMonsterSkillActivated(*pet->monster(), bite, SkillTarget(wolf.monster()));
    EXPECT_EQ(seq(), "attack1");
    const Vector3 way = wolf.getPos() - pet->getPos();
    // For directions of length one, a product above 0.99 leaves about 8 degrees between where the
    // fox looks and where the wolf stands.
    EXPECT_GT(Vector3::Dot(pet->direction(), way.GetNormalized()), 0.99f);
    EXPECT_EQ(pet->myId(), play.hero().getUid()) << "its shots are its owner's";
    play.client.frames(60);
    EXPECT_EQ(seq(), "idle");

    changeable(bite.getData()).seq = "somersault"; // which foxes cannot do
    pet->onMonsterSkillActivated(*pet->monster(), bite, SkillTarget(wolf.monster()));
    play.holdStick({0, 1});
    play.client.frames(90);
    play.releaseStick();
    EXPECT_LT(fromOwner(), pet->petdata()->followMax + 1);
}

TEST_F(PetProxyTest, ReturnsOnceAndWhole) {
    pet->monster()->setCurHp(0);
    // The view hears of the death through the damage, so the HP must be zero before this call.
    pet->onTakeDamage(nullptr, DamageInfo());
    play.client.frames(15);
    pet->monster()->setCurHp(10);
    // The same view is set up again after only 15 frames, while its death may still be playing.
    // The 45 frames that follow give anything left of that death time to show.
    pet->init(*pet->monster());
    play.client.frames(45);
    EXPECT_TRUE(pet->character()->model->active()) << "the old death goes on";
    // One child means that the second init has not put another model beside the first.
    EXPECT_EQ(pet->object()->children().size(), 1u);
    const auto huds = play.ui().hudRoot()->allInTree<PetHud>();
    ASSERT_EQ(huds.size(), 1u);
    EXPECT_TRUE(huds[0]->object()->active());
    EXPECT_EQ(huds[0]->tmp_name->text, "Hunter's pet");
    pet->onNameChanged("Rusty");
    EXPECT_EQ(huds[0]->tmp_name->text, "Rusty");

    // The reference turns false when the view is destroyed, whereas the plain pointer would still
    // hold the old address.
    const Ref<PetProxy> view = pet;
    play.hero().world.removeEntity(pet->getUid());
    play.client.frames(2);
    EXPECT_FALSE(view);
    EXPECT_TRUE(play.ui().hudRoot()->allInTree<PetHud>().empty());
}

} // namespace
} // namespace game
