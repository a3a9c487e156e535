/*
 * Player commands are written to bytes, read back and applied to a world. A command's type number
 * picks the class when reading; it is either handed over beside the bytes or stands in the stream
 * before the fields. The later tests apply commands directly and let the unit take one frame,
 * which shows what each does to a walk in progress. A warp is looked at twice, as listeners hear
 * it and as the unit carries it out.
 */
#include "battle/commands/CmdSerializer.h"

#include "battle/commands/PlayerCmds.h"
#include "battle/world/NavPath.h"
#include "core/generic/Exception.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

TEST(CmdSerializer, CommandsKeepTheirFields) {
    MoveToTargetCmd move;
    move.target = SkillTarget(Vector3{4, 0, 0});
    move.dist = 1.5f;
    move.path = std::make_shared<NavPath>();
    move.path->paths = {{2, 0, 0}, {4, 0, 0}};
    UsePotionCmd potion;
    potion.potionType = ItemType::Gold;
    ResetPosCmd reset;
    reset.pos = {1, 2, 3};
    OperateCmd operate;
    operate.operateType = OperateType::Mine;
    operate.targetId = 5;
    operate.duration = 2.5f;
    operate.questId = 6;
    operate.taskIdx = 7;
    WarpToTargetCmd warp;
    warp.target = {1, 2, 3};

    // Every text holds the tick and the unit. The move adds its distance and the number of path
    // points, not the points themselves. The operate text says Harvest even though the type is
    // Mine.
    const std::pair<Cmd*, const char*> cases[] = {
        {&move, "(at 30) move 9 Pos (4.0, 0.0, 0.0) 1.5 2"}, {&potion, "(at 30) setauto 9 6"},
        {&reset, "(at 30) ResetPosCmd 9 (1.0, 2.0, 3.0)"},   {&operate, "(at 30) Harvest 9 5"},
        {&warp, "(at 30) move 9 (1.0, 2.0, 3.0)"},
    };
    for (const auto& [cmd, text] : cases) {
        EXPECT_EQ(cmd->remainTick, -1) << "due at once";
        cmd->remainTick = 30;
        cmd->monsterUid = 9;
        const std::vector<uint8_t> bytes = CmdSerializer::serialize(*cmd);
        const auto copy = CmdSerializer::deserialize(static_cast<int32_t>(cmd->type()), bytes);
        ASSERT_TRUE(copy) << text;
        EXPECT_EQ(copy->type(), cmd->type());
        EXPECT_EQ(copy->ToString(), text);
        // The texts leave out fields such as the duration, quest and task of the operate command.
        // Writing the copy again shows that these came through as well.
        EXPECT_EQ(toHex(CmdSerializer::serialize(*copy)), toHex(bytes)) << text;
    }
}

TEST(CmdSerializer, SomeNumbersHaveNoCommand) {
    ResetPosCmd reset;
    reset.monsterUid = 7;
    // This overload puts the type number in front, so the matching deserialize needs nothing but
    // the stream.
    Visit record{[&](ISynchronizer& s) { CmdSerializer::serialize(reset, s); }};
    std::vector<uint8_t> bytes = SynchronizerMem::Save(record);
    SynchronizerMem s(bytes);
    EXPECT_EQ(CmdSerializer::deserialize(s)->monsterUid, 7u);
    EXPECT_EQ(s.position(), bytes.size());

    // Given the number separately, an unknown one yields null; found in a stream, it throws, as
    // the reader cannot tell how many bytes to skip. The 2 shows that the numbers in use have
    // gaps.
    for (const int32_t number : {-1, 0, 2, 99}) {
        EXPECT_EQ(CmdSerializer::deserialize(number, bytes), nullptr) << number;
        const auto unknown = SynchronizerMem::Save(Visit{[&](ISynchronizer& s) {
            int32_t type = number;
            s.sync("type", type);
        }});
        SynchronizerMem reader(unknown);
        EXPECT_THROW(CmdSerializer::deserialize(reader), FormatException) << number;
    }
    // A known number with too few bytes is an error too and does not give null.
    EXPECT_ANY_THROW(CmdSerializer::deserialize(8, std::span(bytes).first(3)));
}

TEST(PlayerCmds, MoveTheirUnit) {
    const SampleData data;
    TestBattle battle;
    Monster& hero = battle.add(Uid::PC, "Crusader");
    // Each command first goes to a unit number that nobody has, which must do nothing, and then to
    // the hero. The hero is kept between calls, so each expected position builds on the command
    // before.
    const auto carryOut = [&](auto cmd, auto... fill) {
        (fill(cmd), ...);
        cmd.monsterUid = 99;
        cmd.apply(0, battle.world); // nobody
        cmd.monsterUid = hero.getUid();
        cmd.apply(0, battle.world);
        hero.update(0.1f, 0);
        return hero.getPos();
    };
    hero.SetMoveSpeed(10);
    EXPECT_EQ(carryOut(MoveToTargetCmd(),
                       [](auto& cmd) {
                           cmd.target = SkillTarget(Vector3{4, 0, 0});
                           cmd.path = std::make_shared<NavPath>();
                           cmd.path->paths = {{4, 0, 0}};
                       }),
              Vector3(1, 0, 0));
    // The potion does not interrupt the walk: at speed 10 a frame of 0.1 seconds adds another
    // metre.
    EXPECT_EQ(carryOut(UsePotionCmd()), Vector3(2, 0, 0));
    // The hero stands exactly there after a further frame, so the reset has also ended the walk to
    // x = 4.
    EXPECT_EQ(carryOut(ResetPosCmd(), [](auto& cmd) { cmd.pos = {1, 2, 3}; }), Vector3(1, 2, 3));
    EXPECT_EQ(carryOut(WarpToTargetCmd(), [](auto& cmd) { cmd.target = {3, 2, 1}; }), Vector3(3, 2, 1));
    carryOut(OperateCmd(), [](auto& cmd) {
        cmd.operateType = OperateType::Mine;
        cmd.duration = 1;
    });
    EXPECT_TRUE(hero.IsOperating(OperateType::Mine));
}

// A warp may lead out of the field. Listeners hear of a place inside, but the unit is carried where the
// player said.
TEST(PlayerCmds, WarpsAreAnnouncedInsideTheField) {
    struct Ear : IWorldEventCallback {
        void onMonsterWarp(MonsterWarpType type, Monster&, const Vector3& pos, float height, float duration,
                           float speed) override {
            heard = format("{0} {1} {2} {3} {4}", type, pos, height, duration, speed);
        }
        std::string heard;
    };
    const SampleData data;
    TestBattle battle;
    FieldData field;
    field.sizex = field.sizez = 10;
    // A world of its own, because the field needs a known size; the unit from the other battle
    // only serves as the model for createMonster.
    BattleWorld world(field);
    const auto hero = world.createMonster(battle.add(Uid::PC, "Crusader"), {}, 0);
    world.addEntity(hero);
    const auto ear = std::make_shared<Ear>();
    world.events.addEventCallback(ear);

    WarpToTargetCmd warp;
    warp.monsterUid = hero->getUid();
    warp.target = {99, 3, 0};
    warp.apply(0, world);
    // The x of 99 is brought back to the last cell, whose centre is 4.5. The y of 3 is taken out
    // of the position and passed as the height.
    EXPECT_EQ(ear->heard, "Teleport (4.5, 0.0, 0.5) 3 0.1 1000");
    hero->update(0.1f, 0);
    // One frame of 0.1 seconds is the whole warp, and the unit ends at x = 99 and not at the place
    // that was announced.
    EXPECT_EQ(hero->getPos(), warp.target);
}

} // namespace
} // namespace game
