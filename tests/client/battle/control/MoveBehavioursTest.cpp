/*
 * Checks walks that the hero makes by himself: to a place, through gates into other fields, and
 * after a member of his party. A behaviour is handed to the hero controller, which carries it out
 * as frames run, and its end is told by a callback that says whether the goal was reached.
 * Journeys across fields are also counted by their steps, to show that no change is asked for
 * twice. The party, the pause of the controller and the step counter are shared by the whole
 * process, so the tests restore the first two and only compare the last.
 */
#include "client/battle/control/MoveBehaviours.h"

#include "client/battle/control/HeroController.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/stores/PartyManager.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using Status = HeroBehaviour::Status;

// A change of field is checked, asked for and loaded. This counts as another one.
int32_t steps() {
    return FieldBattleSceneParam::CheckOutGoToBattle();
}

TEST(MoveBehaviours, KnowTheNextFieldOnTheWay) {
    const SampleData data;
    const FieldData& village = *Data::FieldTable()->Get("Village");
    std::string next;
    // OgreDen lies beyond the neighbouring field, so the answer is the first field on the way and
    // not the goal. For a neighbour the two are the same.
    EXPECT_TRUE(HeroBehaviour::GetNextFieldId(village, "OgreDen", next));
    EXPECT_EQ(next, "WolfMeadow");
    EXPECT_TRUE(HeroBehaviour::GetNextFieldId(village, "WolfMeadow", next));
    EXPECT_EQ(next, "WolfMeadow");
    // At this point next still holds WolfMeadow from the call before, so the empty text shows that
    // a vain search clears it.
    EXPECT_FALSE(HeroBehaviour::GetNextFieldId(village, "Nowhere", next));
    EXPECT_EQ(next, "");
}

// This is what a quest does: the hero crosses two fields on foot, and each change is asked for once.
TEST(MoveBehaviours, LeadThroughSeveralFields) {
    PlayedField play("Village", "Crusader", 20);
    play.player.team->quest.quests.clear(); // the story would lead him elsewhere
    // Static, so it would outlast this test. It is set back below, and the wait in between is an
    // EXPECT so that a failure cannot skip that.
    HeroController::Paused = true;          // or a blow on the way would end it
    const int32_t before = steps(), warpPoints = play.player.theirs().team.warppoint;
    // The gate of GoblinCamp that leads back to WolfMeadow, the side from which he comes.
    const Vector3 goal = Data::FieldTable()->Get("GoblinCamp")->findWarpPointIn("WolfMeadow")->pos;
    int legs = 0;
    bool arrived = false;
    // A walk that fails calls the last callback with false, so arrived stays false and the wait
    // below runs out.
    play.ui().heroController()->Behave(std::make_shared<MoveToBehaviour>(
        "GoblinCamp", goal, 0, false, [&] { ++legs; }, [&](bool completed) { arrived = completed; }));
    EXPECT_TRUE(play.client.until([&] { return arrived; }, 120));
    HeroController::Paused = false;
    EXPECT_EQ(CurrentBattle::getFieldId(), "GoblinCamp");
    EXPECT_LE(MathHelper::CalcDist2D(play.hero().getPos(), goal), Data::BattleParameter()->NpcMoveToDist2);
    // Two changes of field, Village to WolfMeadow and on to GoblinCamp, take three steps each, and
    // asking is one more: before + 7. A change asked for twice would give a higher number.
    EXPECT_EQ(steps(), before + 2 * 3 + 1);
    EXPECT_EQ(play.player.theirs().team.warppoint, warpPoints) << "gates are free";
    EXPECT_GE(legs, 2);
}

TEST(MoveBehaviours, EndWithoutAWordWhenTheHeroUsesASkill) {
    PlayedField play("WolfMeadow", "Crusader", 10);
    play.keepPeace();
    int ended = 0;
    play.ui().heroController()->Behave(std::make_shared<MoveToBehaviour>(
        "WolfMeadow", play.hero().getPos() + Vector3(8, 0, 0), 0.1f, false, nullptr, [&](bool) { ++ended; }));
    play.client.frames(20);
    play.client.click(play.control().heroSkillBtns[0]);
    // Checked without a frame in between: the click itself removes the behaviour.
    EXPECT_FALSE(HeroController::getBehaviour());
    // Time for a late callback. Whoever waits for onFinished has to know that a walk cut short by
    // a skill never calls it.
    play.client.frames(30);
    EXPECT_EQ(ended, 0);
}

TEST(MoveBehaviours, StopAtTheServerToo) {
    PlayedField play("Village");
    HeroController& controller = *play.ui().heroController();
    const Vector3 start = play.hero().getPos();
    // Both callbacks may be left out.
    controller.Behave(std::make_shared<MoveToBehaviour>("Village", start + Vector3(12, 0, 0), 0.1f, false,
                                                        nullptr, nullptr));
    play.client.frames(60);
    // No behaviour at all is the order to stop.
    controller.Behave(nullptr);
    const Vector3 place = play.hero().getPos();
    // He has to have walked, or standing still afterwards would mean nothing.
    EXPECT_GT(MathHelper::CalcDist2D(place, start), 1);
    play.client.frames(60);
    EXPECT_LT(MathHelper::CalcDist2D(play.hero().getPos(), place), 0.5f);
    // The goal was 12 away. If only the client stopped, the server's hero would walk on towards it
    // and be far from this place by now.
    EXPECT_LT(MathHelper::CalcDist2D(play.there().getPos(), place), 0.5f);
}

// --- A change of field of which nothing comes ---

class LostWay : public testing::Test {
protected:
    PlayedField play{"Village"};
    int failed = 0, completed = 0;

    void setOut() {
        const auto way = std::make_shared<MoveToFieldBehaviour>("WolfMeadow", "", false);
        // Counts and does not just note the end, so that a second report of the same journey would
        // show.
        way->onFinished = [this](bool reached) { ++(reached ? completed : failed); };
        play.ui().heroController()->Behave(way);
    }
    // Walks to the gate first, so that the popup follows soon after the order. It returns while
    // the popup is open and the hero is still in the village.
    void leave() {
        play.walkTo(Data::FieldTable()->Get("Village")->findWarpPointIn("WolfMeadow")->pos);
        setOut();
        EXPECT_TRUE(play.client.until([&] { return play.ui().warpFieldPopUp()->isActive(); }, 5));
    }
};

TEST_F(LostWay, ThePlayerStays) {
    leave();
    play.client.click(play.ui().warpFieldPopUp()->Btn_Cancel);
    EXPECT_TRUE(play.client.until([&] { return failed; }, 1));
    // Long enough for a second report or a change of field that comes after all.
    play.client.frames(200);
    EXPECT_EQ(CurrentBattle::getFieldId(), "Village");
    EXPECT_EQ(failed, 1);
}

TEST_F(LostWay, TheServerRefuses) {
    // Has to be in place before he leaves, for the request goes out on that way.
    play.game.server.wire.answer<NetMsg::WarpToField>(
        [](const NetMsg::WarpToField& ask) { return refusal(&ask, "field.notfound"); });
    leave();
    // No button is clicked here, unlike in ThePlayerStays, and the longer limit leaves room for
    // the popup and the refusal.
    EXPECT_TRUE(play.client.until([&] { return failed; }, 7));
    EXPECT_EQ(completed, 0);
}

// As when the player taps a quest of the next field while his hero stands at the gate.
TEST_F(LostWay, AnotherOrderOnTheWayThereHasItsGoal) {
    leave();
    // The same goal again, while the first order still has its popup open. Exactly one of the two
    // may report success.
    setOut();
    play.arrive("WolfMeadow");
    EXPECT_TRUE(play.client.until([&] { return completed == 1; }, 2)) << toast();
}

// --- Following ---

class FollowBehaviourTest : public testing::Test {
protected:
    PlayedField play{"Village"};
    const uint64_t friendId = 77;

    // Gives the place as the server tells it.
    Vector3 meet(const char* field, const Vector3& place, uint64_t battle = 1) {
        const auto state = std::make_shared<NetMsg::PartyMemberState>();
        state->fieldId = field;
        state->battleStateId = battle;
        state->setPosition(place);
        const auto member = std::make_shared<NetMsg::PartyMember>();
        member->teamId = friendId;
        member->state = state;
        PartyManager::instance().SetMembers(1, NetMsg::PartyType::Field, {member});
        return state->position();
    }
    void follow() {
        play.ui().heroController()->Behave(
            std::make_shared<FollowBehaviour>(friendId, 3, nullptr, [this](bool) { ended = true; }));
    }
    float way(const Vector3& place) const { return MathHelper::CalcDist2D(play.hero().getPos(), place); }
    bool ended = false;
    // The party manager outlives the test, and the next one must not find this friend in it.
    ~FollowBehaviourTest() override { PartyManager::instance().ClearFieldPartyMember(); }
};

TEST_F(FollowBehaviourTest, KeepsNearWithoutCrowding) {
    const Vector3 start = play.hero().getPos();
    // The friend is 2 away and the hero keeps a distance of 3, so he has no reason to take a step.
    meet("Village", start + Vector3(2, 0, 0));
    follow();
    play.client.frames(60);
    EXPECT_LT(way(start), 0.1f);
    // Now 8 away: he closes up to 3, and 0.1 is allowed for his last step.
    const Vector3 next = meet("Village", start + Vector3(8, 0, 0));
    EXPECT_TRUE(play.client.until([&] { return way(next) <= 3.1f; }, 10));
    // A state without a battle carries an empty place. He has to stay near the last known one and
    // not run to the origin.
    meet("Village", {}, 0); // he comes back after a lost line
    play.client.frames(60);
    EXPECT_LT(way(next), 3.2f);
    PartyManager::instance().ClearFieldPartyMember();
    EXPECT_TRUE(play.client.until([&] { return ended; }, 2)) << "nobody knows where he is";
}

TEST_F(FollowBehaviourTest, ChangesOneFieldAtATime) {
    play.player.team->quest.quests.clear(); // as above
    const int32_t before = steps();
    const Vector3 place = Data::FieldTable()->Get("GoblinCamp")->findWarpPointIn("WolfMeadow")->pos;
    meet("GoblinCamp", place);
    follow();
    // The field may be known before the hero is in it, so both are asked.
    const auto isThere = [&] { return CurrentBattle::getFieldId() == "GoblinCamp" && CurrentBattle::hero(); };
    EXPECT_TRUE(play.client.until(isThere, 120));
    EXPECT_EQ(steps(), before + 2 * 3 + 1);
    // Arriving does not end it: he goes on following until the friend is lost or another order
    // comes.
    EXPECT_FALSE(ended);
}

} // namespace
} // namespace game
