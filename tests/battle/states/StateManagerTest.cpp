/*
 * Checks the life of states on a unit: how they come, change its abilities, replace each other and
 * end. States enter the wolf as skill states, legacy states or item skill states and are held by
 * its StateManager. They leave by time, events, a spent shield, replacement or explicit removal,
 * and the buffs they carry move the maximum HP with them. A logging callback shows the order of
 * arrivals and removals, and the last test saves one manager and reads it into another.
 */
#include "battle/states/StateManager.h"

#include <gmock/gmock.h>

#include "battle/skills/Skill.h"
#include "battle/states/MonsterShield.h"
#include "battle/states/PotionAbsoluteValue.h"
#include "data/combat/DamageInfo.h"
#include "data/items/BuffItemSlotType.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/states/AbnormalStateInfo.h"
#include "data/states/MonsterStateTable.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum MonsterStateType;

List<SkillBuffUnit> buff(MonsterAbilityType type, const Amount& amount) {
    List<SkillBuffUnit> units = std::vector<SkillBuffUnit>(1);
    units.edit()[0].abilityType = type;
    units.edit()[0].amount = amount;
    return units;
}

// A wolf and a knight with 1000 HP, in a server.
class States : public testing::Test {
protected:
    States() {
        // The maximum has to be in force before the current HP is set to it, hence the refresh in
        // between.
        for (Monster* const unit : {&wolf, &knight}) {
            unit->abilities.setAbility(MonsterAbilityType::MaxHp, 1000);
            unit->refreshParameter();
            unit->setCurHp(1000);
        }
        for (const MonsterStateType type : {Stun, Sleep, FlagHolder}) {
            auto row = std::make_unique<MonsterStateData>();
            row->type = type;
            // FlagHolder gets a row with these flags off, Stun and Sleep get them on. The other
            // types used below have no row in this table.
            row->abnormal = row->stopAttack = row->removeOnDeath = type != FlagHolder;
            stateTable.Add(std::move(row));
        }
        battle.world.events.addEventCallback(log);
    }

    // The ids of states that came, "+1", and of those that went, "-23".
    struct Log : IWorldEventCallback {
        void onMonsterStateAdd(Monster&, MonsterState& state) override {
            lines.push_back("+" + toText(state.id));
        }
        void onMonsterStateRemove(Monster&, const MonsterStates& removed) override {
            lines.emplace_back("-");
            // One line per call, so states that end together share it: "-23" is states 2 and 3 in
            // one removal, not a state 23.
            for (const auto& state : removed) lines.back() += toText(state->id);
        }
        std::vector<std::string> lines;
    };

    // A skill whose operation gives such a state.
    std::shared_ptr<SkillData> skill(int32_t type, MonsterStateType state, bool good = false) {
        auto made = std::make_shared<SkillData>();
        made->raceType = RaceType("Knight");
        made->skillType = type;
        made->oper0 = std::make_shared<SkillOperation>();
        made->oper0->abnormalStateOp.edit().abnormalStateType2 = state;
        made->oper0->abnormalStateOp.edit().isGood = good;
        return made;
    }
    // Seconds of -1 stand for a state without time limit. The knight is entered as the caster,
    // which removal by caster relies on.
    void cast(uint64_t uid, const std::shared_ptr<SkillData>& skill, float seconds = -1) {
        AbnormalStateInfo info;
        info.uid = uid;
        info.skillData = skill;
        info.skillOperation = skill->oper0.get();
        info.keepTime = seconds;
        info.caster = knight.getUid();
        wolf.addSkillState(info);
    }
    // Such a state has no skill and names no caster, and it is always given as not good.
    void impose(uint64_t uid, MonsterStateType type, float seconds = -1,
                const List<SkillBuffUnit>& units = {}) {
        wolf.addLegacyState(uid, type, false, units, seconds, nullptr);
    }
    ItemSkillData& itemSkill(int32_t id, int32_t buffType, const List<SkillBuffUnit>& units) {
        ItemSkillData& row = addRow(itemSkills, id);
        row.buffType = buffType;
        row.buffs = units;
        return row;
    }
    std::vector<uint64_t> ids() const {
        std::vector<uint64_t> all;
        for (const auto& state : wolf.getAllState()) all.push_back(state->id);
        return all;
    }

    // Members are built in this order, so the registry and both tables exist before the battle and
    // its units, and they outlive them when the fixture is torn down.
    TestRegistry registry;
    MonsterStateTable& stateTable = registry.addTable<MonsterStateTable>();
    ItemSkillTable& itemSkills = registry.addTable<ItemSkillTable>();
    TestBattle battle;
    Monster& wolf = battle.add();
    Monster& knight = battle.add(Uid::PC);
    StateManager& states = *wolf.stateManager;
    const std::shared_ptr<Log> log = std::make_shared<Log>();
};

TEST_F(States, ASkillHasOneStateOnAUnit) {
    cast(1, skill(3, Stun));
    cast(2, skill(4, None));
    // A new SkillData object with the same race and skill type: the match goes by these two, not
    // by the pointer. State 1 is therefore taken away, and the log has its removal before the
    // arrival of state 3.
    cast(3, skill(3, Stun));
    EXPECT_THAT(log->lines, ElementsAre("+1", "+2", "-1", "+3"));
    EXPECT_THAT(ids(), ElementsAre(2, 3));
    EXPECT_TRUE(wolf.getState(Stun)->stopAttack());
    // The wolf carries the states but did not cast them, so nothing ends here.
    states.removeStateByCaster(wolf.getUid());
    EXPECT_EQ(ids().size(), 2u);
    states.removeStateByCaster(knight.getUid());
    EXPECT_THAT(log->lines.back(), "-23");
    states.removeState(Stun);
    EXPECT_EQ(log->lines.size(), 5u) << "nothing happens when nothing ends";
}

TEST_F(States, TheNextOneTakesNoHealthThatTheLastOneAllowed) {
    const auto half = buff(MonsterAbilityType::MaxHp, Amount::Rate(0.5f));
    const auto blessing = skill(3, None, true);
    blessing->oper0->abnormalStateOp.edit().units = half;
    const ItemSkillData& stew = itemSkill(1, 1, half);
    // Two rounds, uid 1 and 3, each with a blessing and a stew that replace those of the round
    // before.
    for (uint64_t uid = 1; uid <= 4; uid += 2) {
        cast(uid, blessing);
        wolf.addItemSkillState(uid + 1, stew, 10);
        // Rates add up on the base before they apply: 1000 * (1 + 0.5 + 0.5) = 2000, not 1000 *
        // 1.5 * 1.5 = 2250.
        EXPECT_EQ(wolf.getMaxHp(), 2000);
        if (uid == 1) wolf.setCurHp(1900);
    }
    // Had the old blessing gone first and the HP been cut to the smaller maximum, 1500 would be
    // left. Old and new must change places before the current HP is limited.
    EXPECT_EQ(wolf.getCurHp(), 1900);
    EXPECT_THAT(ids(), ElementsAre(3, 4));
}

// Without its blessing the curse would leave the unit less than nothing.
TEST_F(States, TheNextOneComesInTimeToSaveItsUnit) {
    const auto blessing = skill(3, None, true);
    blessing->oper0->abnormalStateOp.edit().units = buff(MonsterAbilityType::MaxHp, Amount::Rate(1));
    cast(1, blessing);
    impose(2, None, -1, buff(MonsterAbilityType::MaxHp, Amount::Rate(-1.5f)));
    // With the curse the rates come to 1 + 1 - 1.5 = 0.5, so 500 HP. The curse alone would give 1
    // - 1.5 = -0.5, and a moment in that state would kill the unit.
    cast(3, blessing);
    EXPECT_FALSE(wolf.IsDead() || wolf.didDead());
    EXPECT_EQ(wolf.getCurHp(), 500);
    EXPECT_THAT(ids(), ElementsAre(2, 3));

    // Now 1 + 0.2 - 1.5 = -0.3 stays below zero even with the new blessing in place.
    blessing->oper0->abnormalStateOp.edit().units = buff(MonsterAbilityType::MaxHp, Amount::Rate(0.2f));
    cast(4, blessing);
    EXPECT_TRUE(wolf.IsDead() && wolf.didDead()) << "a weaker one does not";
}

TEST_F(States, ATypeStaysAsLongAsAStateOfIt) {
    impose(1, Immune, 1);
    impose(2, Immune, 5);
    // The question is answered with no while an Immune state is there, yet the second one came in
    // above: addLegacyState does not ask it.
    EXPECT_FALSE(wolf.canAddState(Immune));
    // After 2 seconds the state of 1 second is over and the other has 3 left. The type must stay
    // set until that one ends too, in the update by 4.
    wolf.update(2, 0);
    EXPECT_THAT(ids(), ElementsAre(2));
    EXPECT_TRUE(wolf.checkState(Immune));
    wolf.update(4, 0);
    EXPECT_FALSE(wolf.checkState(Immune));

    impose(3, Growth);
    EXPECT_TRUE(wolf.canAddState(Growth)) << "any number of them";
}

TEST_F(States, AClientWaitsForTheServerToEndThem) {
    battle.world.isServer = false;
    impose(1, Slow, 1, buff(MonsterAbilityType::MaxHp, Amount::Rate(0.5f)));
    impose(2, None);
    EXPECT_EQ(wolf.getMaxHp(), 1500);
    wolf.setCurHp(1500);
    // Three seconds pass for a state of one second; on a client it keeps its buff until it is
    // removed by id.
    for (int32_t i = 0; i < 3; ++i) wolf.update(1, 0);
    EXPECT_EQ(wolf.getMaxHp(), 1500);
    // No state has the id 99; it is passed over without disturbing the removal of state 1.
    const uint64_t ended[] = {1, 99};
    wolf.removeStates(ended);
    EXPECT_THAT(ids(), ElementsAre(2));
    EXPECT_EQ(wolf.getMaxHp(), 1000);
    // The current HP of 1500 comes down with the maximum.
    EXPECT_EQ(wolf.getCurHp(), 1000);
}

TEST_F(States, EndWithTheirLastEventOrTheirShield) {
    const auto rage = skill(3, Berserker, true);
    rage->oper0->abnormalStateOp.edit().eventType = MonsterStateEventType::OnAttack;
    rage->oper0->abnormalStateOp.edit().eventCount = 2;
    cast(1, rage);
    wolf.addLegacyState(2, None, true, {}, -1, std::make_shared<MonsterShield>(ShieldType::All, 300.0f));
    wolf.updateBuffDebuffEvent(MonsterStateEventType::OnAttack, &wolf);
    // An event of another type does not use up the count, so rage still has one attack left of its
    // two.
    wolf.updateBuffDebuffEvent(MonsterStateEventType::OnBeAttacked, &knight);
    EXPECT_THAT(ids(), ElementsAre(1, 2));
    wolf.updateBuffDebuffEvent(MonsterStateEventType::OnAttack, &wolf);
    EXPECT_THAT(ids(), ElementsAre(2));
    DamageInfo hit(AttributeType::None, 300, false, false);
    // The hit of 300 equals the shield of 300: it is absorbed whole, the HP stay at 1000, and the
    // empty shield takes its state along.
    wolf.takeDamage(&knight, hit, true, true);
    EXPECT_EQ(wolf.getCurHp(), 1000);
    EXPECT_THAT(ids(), IsEmpty());
}

TEST_F(States, SomeAnswerAnAttack) {
    const auto thorns = skill(3, None, true);
    thorns->oper0->abnormalStateOp.edit().onBeAttackedStateType = Stun;
    thorns->oper0->abnormalStateOp.edit().onBeAttackedStateDuration = 2;
    cast(1, thorns);
    const float hp = knight.getCurHp();
    // An attacker with no HP left gets no answer, although the event names him.
    knight.setCurHp(0); // its arrow was still on the way
    wolf.updateBuffDebuffEvent(MonsterStateEventType::OnBeAttacked, &knight);
    EXPECT_FALSE(knight.checkState(Stun));
    knight.setCurHp(hp);
    wolf.updateBuffDebuffEvent(MonsterStateEventType::OnBeAttacked, &knight);
    ASSERT_TRUE(knight.checkState(Stun));
    EXPECT_EQ(knight.getState(Stun)->keepTime, 2);
    // The answer is not good for its bearer, even though the thorns that caused it are a good
    // state.
    EXPECT_FALSE(knight.getState(Stun)->isGood());
    battle.world.isServer = false;
    wolf.updateBuffDebuffEvent(MonsterStateEventType::OnBeAttacked, &knight);
    EXPECT_EQ(knight.getAllState().size(), 1u);
    // An event may come without an attacker; the call just has to return.
    wolf.updateBuffDebuffEvent(MonsterStateEventType::OnBeAttacked, nullptr);
}

TEST_F(States, APotionGivesWhatItSaysAndTheRestAtItsEnd) {
    const auto tenth = buff(MonsterAbilityType::HpHeal, Amount::Rate(0.3f));
    const ItemSkillData& potion = itemSkill(1, BuffItemSlotType::HpPotion, tenth);
    wolf.setCurHp(100);
    wolf.addItemSkillState(1, potion, 10);
    // This state is replaced by the second potion, so the reference is read before that one is
    // added.
    MonsterState& first = *wolf.getItemSkillState(BuffItemSlotType::HpPotion);
    // The rate is turned into points when the potion is taken: 0.3 * 1000 = 300.
    EXPECT_EQ(first.potionAbsolute->checkRemain, 300);
    // Takes 120 off the remainder and leaves 180, without healing by itself. The replacement then
    // pays out the 180: 100 + 180 = 280.
    EXPECT_EQ(first.checkRemainValue(120), 120);
    wolf.addItemSkillState(2, potion, 10);
    EXPECT_EQ(wolf.getCurHp(), 280) << "the rest of the first one";
    EXPECT_THAT(ids(), ElementsAre(2));
    EXPECT_EQ(states.getItemSkillStateByItemSkillId(1)->id, 2u);
    // The second potion keeps the 300 fixed when it was taken: 280 + 300 = 580. Reckoned anew from
    // a maximum of 2000 it would pay 600.
    wolf.getInfo()->addStaticBufs(MonsterAbilityType::MaxHp, Amount::Point(1000));
    wolf.onBattleEnd();
    EXPECT_EQ(wolf.getCurHp(), 580) << "also when a battle ends";
}

TEST_F(States, APotionDoesNotHelpTheDead) {
    wolf.addItemSkillState(1, itemSkill(1, 10, buff(MonsterAbilityType::HpHeal, Amount::Point(500))), 10);
    DamageInfo hit(AttributeType::None, 5000, false, false);
    // The potion still has its 500 points open when the hit kills. It ends with the death and must
    // not pay them out, or the wolf would be alive again.
    wolf.takeDamage(&knight, hit, true, true);
    EXPECT_THAT(ids(), IsEmpty());
    EXPECT_TRUE(wolf.IsDead());
}

TEST_F(States, DeathTakesAllButWhatIsPermanent) {
    using Reason = RemoveStateReason;
    ItemSkillData& food = itemSkill(1, 1, {});
    food.saveToDB = true;
    ItemSkillData& guarded = itemSkill(2, 2, {});
    // Both rows are marked saveToDB, which carries them through an ordinary death; this second
    // mark makes the difference once PkDeath is among the reasons.
    guarded.saveToDB = guarded.removeOnPkDeath = true;
    wolf.addItemSkillState(1, food, 100);
    wolf.addItemSkillState(2, guarded, 100);
    impose(3, FlagHolder);
    cast(4, skill(3, None));
    // The flag goes as well, although its row has removeOnDeath off.
    states.removeAllAbnormalState(Reason::Death);
    EXPECT_THAT(ids(), ElementsAre(1, 2));
    states.removeAllAbnormalState(Reason::Death | Reason::PkDeath);
    EXPECT_THAT(ids(), ElementsAre(1));
}

TEST_F(States, CanBeShortened) {
    cast(1, skill(1, Stun), 10);
    cast(2, skill(2, Sleep), 10);
    cast(3, skill(3, Sleep));
    cast(4, skill(4, None), 10);
    wolf.getState(Stun)->SetKeepTime(8);
    wolf.getState(Sleep)->SetKeepTime(4);
    // The rate counts from the full time, not from what is left: half of 10 is 5, so Stun goes
    // from 8 to 3 and the Sleep with 4 left ends. State 4 is not of an abnormal type and is
    // untouched.
    wolf.removeAbnormal(0.5f);
    EXPECT_THAT(ids(), ElementsAre(1, 4)) << "also the one without limit";
    EXPECT_EQ(wolf.getState(Stun)->keepTime, 3);

    cast(3, skill(3, Sleep));
    cast(5, skill(5, None, true), 10);
    // Again 5 seconds off: Stun had 3 and ends, while state 4 falls from 10 to 5 and stays.
    wolf.reduceDebuffTime(0.5f);
    EXPECT_THAT(ids(), ElementsAre(4, 3, 5)) << "good ones and those without limit stay";
}

TEST_F(States, AreCountedAndSorted) {
    impose(1, FlagHolder);
    cast(2, skill(1, Stun, true));
    uint8_t good = 0, abnormal = 0;
    bool flagHolder = false;
    states.hasState(good, abnormal, flagHolder);
    EXPECT_EQ(std::tuple(good, abnormal, flagHolder), std::tuple(1, 1, true));
    EXPECT_FALSE(wolf.hasBadState()) << "what the server imposes does not count";
    cast(3, skill(2, None));
    EXPECT_TRUE(wolf.hasBadState());
    wolf.removeGoodBufs();
    wolf.removeBadBufs();
    // The flag is neither among the good ones nor among the bad ones here, so both removals leave
    // it.
    EXPECT_THAT(ids(), ElementsAre(1));
    // The callback removes states while they are being walked through, which foreachState has to
    // withstand.
    wolf.foreachState([&](const MonsterState& left) { wolf.removeState(left.getType()); });
    EXPECT_THAT(ids(), IsEmpty());
}

TEST_F(States, AUnitOfAStateIsItsOwn) {
    const auto strong = skill(3, None, true);
    MonsterState state;
    state.init(1, strong, strong->oper0.get(), 5, nullptr, 0);
    state.AddUnit(buff(MonsterAbilityType::MaxHp, Amount::Point(1))[0]);
    EXPECT_EQ(state.units().size(), 1u);
    // The skill's operation is shared by whoever gets a state from it. A unit added to one state
    // must not show up there.
    EXPECT_TRUE(strong->oper0->abnormalStateOp->units.empty());
}

TEST_F(States, TravelWithTheirUnit) {
    SkillTable& skills = registry.addTable<SkillTable>();
    auto known = std::make_unique<SkillData>();
    known->raceType = RaceType("Knight");
    known->skillType = 3;
    known->oper1 = std::make_shared<SkillOperation>();
    known->oper1->abnormalStateOp.edit().abnormalStateType2 = Stun;
    known->oper1->abnormalStateOp.edit().units = buff(MonsterAbilityType::MaxHp, Amount::Point(100));
    skills.Add(std::move(known));
    skills.OnPostLoadData(true);
    const auto built = SkillData::hold(skills.GetSkillByLevel(RaceType("Knight"), 3, 2));
    AbnormalStateInfo info;
    info.uid = 1;
    info.skillData = built;
    info.skillOperation = built->oper1.get();
    wolf.addSkillState(info);
    cast(2, skill(99, Sleep));
    wolf.addItemSkillState(3, itemSkill(5, 10, buff(MonsterAbilityType::HpHeal, Amount::Point(7))), 10);
    impose(4, Slow, 3, buff(MonsterAbilityType::MaxHp, Amount::Point(10)));

    const std::vector<uint8_t> bytes = SynchronizerMem::Save(states);
    // Read twice on purpose: the second reading must replace the first. The maximum is 1000 + 100
    // + 10 = 1110; doubled states would make it 1220.
    for (int32_t i = 0; i < 2; ++i) {
        SynchronizerMem s(bytes);
        knight.stateManager->sync(s);
    }
    knight.refreshParameter();
    EXPECT_EQ(knight.getMaxHp(), 1110);
    const auto& read = knight.getAllState();
    ASSERT_EQ(read.size(), 4u);
    EXPECT_TRUE(read[0]->isSkillOf(RaceType("Knight"), 3));
    EXPECT_TRUE(read[0]->stopAttack());
    // The state keeps its place in the list, so those after it are still read correctly, but
    // without its skill it has no type and sets no Sleep.
    EXPECT_EQ(read[1]->getType(), None) << "of a skill that the tables lack";
    EXPECT_FALSE(read[1]->isSkillOf(RaceType("Knight"), 99));
    EXPECT_EQ(read[2]->potionAbsolute->checkRemain, 7);
    EXPECT_EQ(read[3]->keepTime, 3);
    EXPECT_TRUE(knight.checkState(Stun) && knight.checkState(Slow) && !knight.checkState(Sleep));
}

} // namespace
} // namespace game
