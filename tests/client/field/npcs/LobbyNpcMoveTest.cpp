/*
 * Drives a lobby character along short routes frame by frame and checks which points it reaches
 * and when it reports arrival. The fixture reduces a walk to a string of letters, so a route and
 * its turning back can be compared with one expected word. Route points are offsets from the base
 * position: base (5,0,0) and point (1,0,0) give place p at (6,0,0).
 */
#include "client/field/npcs/LobbyNpcMove.h"

#include "client/field/npcs/INpcModel.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using MoveType = LobbyNpcMove::MoveType;

class LobbyNpcMoveTest : public testing::Test {
protected:
    TestEngine engine;
    LobbyNpc* npc = SceneObject::create("npc")->add<LobbyNpc>();
    LobbyNpcMove& move = npc->object()->need<LobbyNpcMove>();

    // Where it has been, by the letters of the places: b for the base position, then p, q and r.
    std::string wayOf(int places) {
        // A letter is added when the place changes, so standing still adds nothing. The limit of
        // 500 frames ends the wait for a walk that stops early.
        const std::pair<char, Vector3> all[] = {
            {'b', {5, 0, 0}}, {'p', {6, 0, 0}}, {'q', {6, 0, 1}}, {'r', {5, 0, 1}}};
        std::string way;
        for (int i = 0; i < 500 && static_cast<int>(way.size()) < places; ++i) {
            engine.frames(1);
            for (const auto& [letter, place] : all) {
                const bool isThere = (npc->object()->position() - place).magnitude() < 0.001f;
                if (isThere && (way.empty() || way.back() != letter)) way += letter;
            }
        }
        return way;
    }
};

TEST_F(LobbyNpcMoveTest, WalksAsItIsTold) {
    const List<Vector3> one{{1, 0, 0}}, three{{1, 0, 0}, {1, 0, 1}, {0, 0, 1}};
    // The first look comes after a frame of walking, so the ways start with p and not b.
    const std::tuple<MoveType, List<Vector3>, std::string> cases[] = {{MoveType::None, three, "pqr"},
                                                                      {MoveType::PingPong, three, "pqrqpbpq"},
                                                                      {MoveType::PingPong, one, "pbpb"},
                                                                      {MoveType::Loop, three, "pqrbpqr"}};
    for (const auto& [type, points, way] : cases) {
        move.startMove({5, 0, 0}, points, 3.1f, type);
        EXPECT_EQ(wayOf(static_cast<int>(way.size())), way) << static_cast<int>(type);
    }
}

TEST_F(LobbyNpcMoveTest, TellsAgainAndAgainThatItHasArrived) {
    int told = 0;
    move.onArrived = [&](LobbyNpc& who) { told += &who == npc; };
    // At speed 100 a single frame covers more than the one metre to the point.
    move.startMove({5, 0, 0}, List<Vector3>{{1, 0, 0}}, 100, MoveType::None);
    engine.frames(1);
    EXPECT_EQ(npc->object()->position(), Vector3(6, 0, 0)) << "a long step ends at the point";
    EXPECT_FALSE(move.isArrived);
    // Three more frames bring three calls, one per frame, until stopMove ends them.
    engine.frames(3);
    EXPECT_TRUE(move.isArrived);
    EXPECT_EQ(told, 3);
    move.stopMove();
    engine.frames(2);
    EXPECT_EQ(told, 3);
}

} // namespace
} // namespace game
