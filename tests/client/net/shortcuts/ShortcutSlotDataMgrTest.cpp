/*
 * Plays with the shortcut slots on a client and a server that run together, and compares what the
 * two hold. A test changes slots, wounds the hero or fills the bag, lets some frames pass so that
 * requests and answers can travel, then reads the slots of both sides as text and counts the
 * messages on the wire. Some tests replace the server's answer with a refusal, an odd reply or
 * none. Others exchange the source behind the slots for that of a ready-made character, while the
 * player's own slots go on existing beneath it.
 */
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"

#include "battle/world/BattleWorld.h"
#include "client/net/shortcuts/ItemUsageMgr.h"
#include "client/net/shortcuts/ShortcutSlotDataSource_Preset.h"
#include "client/net/shortcuts/ShortcutSlotDataSource_TeamInfo.h"
#include "client/ui/messages/MessageWindow.h"
#include "data/characters/presets/MonsterPresetTable.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/character/Shortcuts.h"
#include "messages/inventory/UseItem.h"
#include "messages/skills/SkillLevels.h"
#include "records/team/skills/ShortcutSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedField.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using namespace NetMsg;
using Slot = ShortcutSlotIdx;
using Slots = ShortcutSlotDataMgr;
using UseResult = Slots::UseResult;

int32_t typeOf(const char* name) {
    return itemNumber(name);
}

class ShortcutSlotDataMgrTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader", 10};
    ShortcutSlotDataMgrTest() {
        play.keepPeace();
        // Puts HealingPotion out of reach for this hero's level; the tests about ReqLevel and
        // about switching off depend on it. SmallHealingPotion stays usable.
        changeable(*Data::GetItemData(itemType("HealingPotion"))).reqLvMin = 15;
    }

    // This and all that follows changes both sides.
    void give(const char* name, int32_t count) const {
        for (TeamInfo* const team : bothSides(play.player)) team->inventory.addMaterial(typeOf(name), count);
    }
    // Takes shares of the maximum, not points. Mana is full unless given, so hurt(0.3f) is a
    // reason to drink for health alone.
    void hurt(float hp, float mp = 1) {
        for (Monster* const hero : {&play.hero(), &play.there()}) {
            hero->setCurHp(hp * hero->getMaxHp());
            hero->setCurMp(mp * hero->getMaxMp());
        }
    }
    // The slot of the character as the server has it: "47 auto".
    std::string there(Slot slot) const {
        for (const auto& row : play.player.theirs().shortcuts) {
            if (row->slot() == slot) return toText(row->value) + (row->autouse ? " auto" : "");
        }
        return "";
    }
    // Gives the client's slot in the same form as there(), with "" for an empty one, so that the
    // two can be compared as strings.
    std::string here(Slot slot) const {
        const ShortCutDataUnit* const unit = Slots::getDataUnit(slot);
        return unit ? toText(unit->targetId) + (unit->autoUse ? " auto" : "") : "";
    }
    // Counts from the start of the test, so a check needs the total or a number taken earlier, not
    // the count since the last step.
    template <class Message>
    std::size_t sent() const {
        return play.game.server.wire.all<Message>().size();
    }
};

TEST_F(ShortcutSlotDataMgrTest, AThingIsInOneSlotAndASkillInOneOfEachPreset) {
    const int32_t potion = typeOf("SmallHealingPotion");
    const auto both = [&](Slot slot, const std::string& content) {
        // The request and its answer need some frames. Without them the server's side would still
        // show the old slot.
        play.client.frames(10);
        EXPECT_EQ(here(slot), content);
        EXPECT_EQ(there(slot), content);
    };
    ASSERT_EQ(here(Slot::QuickSlot0), toText(potion) + " auto");
    Slots::setSlot(Slot::QuickSlot7, potion);
    // The potion has moved: slot 0 is empty, and the automatic use that it had there did not come
    // along.
    both(Slot::QuickSlot0, "");
    both(Slot::QuickSlot7, toText(potion));
    Slots::setSlotAutoUse(Slot::QuickSlot7, true);
    both(Slot::QuickSlot7, toText(potion) + " auto");
    // Putting the same thing into its own slot again is a real change, as it clears the automatic
    // use. The message then names slot 7 both as the one to empty and as the one to fill.
    Slots::setSlot(Slot::QuickSlot7, potion); // again
    both(Slot::QuickSlot7, toText(potion));
    const auto& last = *play.game.server.wire.all<ChangeShortcut>().back();
    EXPECT_EQ(last.removeSlot, Slot::QuickSlot7);
    EXPECT_EQ(last.addSlot, Slot::QuickSlot7);

    const int32_t skill = Slots::getDataUnit(Slot::SkillSlot_1_0)->targetId;
    Slots::setSlot(Slot::SkillSlot_2_3, skill);
    // Within the second preset the skill moves from 2_3 to 2_1, while its place in the first
    // preset stays. Unlike the potion, a skill that is put into a slot is used automatically at
    // once.
    Slots::setSlot(Slot::SkillSlot_2_1, skill);
    both(Slot::SkillSlot_2_3, "");
    both(Slot::SkillSlot_2_1, toText(skill) + " auto");
    both(Slot::SkillSlot_1_0, toText(skill) + " auto");
    // Presets are counted from 0 here, so 1 means the slots named SkillSlot_2.
    EXPECT_TRUE(Slots::IsSkillRegistered(skill, 1));
    Slots::SetSkillAutoEnabled(skill, false, 1);
    both(Slot::SkillSlot_2_1, toText(skill));
    EXPECT_TRUE(Slots::IsSkillAutoEnabled(skill, -1)) << "in the first one, which counts";

    Slots::removeSlotBySlotNum(Slot::QuickSlot7, true);
    both(Slot::QuickSlot7, "");
    const std::size_t before = sent<ChangeShortcut>();
    // Changes the client's slots and buttons without a message. The caller must know that the
    // server has emptied its own already, or the sides would differ.
    Slots::removeSkillSlotsByReset();
    play.client.frames(5);
    EXPECT_EQ(here(Slot::SkillSlot_1_0), "");
    EXPECT_EQ(play.control().heroSkillBtns[1]->getSkillType(), -1);
    EXPECT_EQ(sent<ChangeShortcut>(), before) << "the server has done it";
}

// He sees other slots then. His own ones change all the same.
TEST_F(ShortcutSlotDataMgrTest, ASkillThatMovesDuringAMatchAsSomebodyElseLeavesItsSlot) {
    const int32_t skill = Slots::getDataUnit(Slot::SkillSlot_1_0)->targetId;
    const MonsterPresetData& preset = *Data::MonsterPresetTable()->Get("ArenaCrusader");
    Slots::init(std::make_shared<ShortcutSlotDataSource_Preset>(preset));
    // The slots on view are the preset's now, but the skill still has to move within the player's
    // own, which come back into view after the journey.
    Slots::setSlot(Slot::SkillSlot_1_1, skill);
    play.client.frames(10);
    play.travel("Village");
    EXPECT_EQ(here(Slot::SkillSlot_1_1), toText(skill) + " auto");
    // The slot that the skill left is compared with the server, not with a fixed text: what
    // matters is that the client did not keep its old content.
    EXPECT_EQ(here(Slot::SkillSlot_1_0), there(Slot::SkillSlot_1_0));
}

TEST_F(ShortcutSlotDataMgrTest, ALateAnswerIsForWhatWasInTheSlot) {
    // With this lag the second request leaves before the first is answered. The first switches off
    // the old skill, the second puts another one in. If the late answer were applied to whatever
    // is in the slot by then, the new skill would lose its automatic use.
    play.game.server.wire.lag = 20;
    const int32_t other = Slots::getDataUnit(Slot::SkillSlot_1_1)->targetId;
    Slots::setSlotAutoUse(Slot::SkillSlot_1_0, false);
    Slots::setSlot(Slot::SkillSlot_1_0, other);
    play.client.frames(60);
    EXPECT_EQ(there(Slot::SkillSlot_1_0), toText(other) + " auto");
    EXPECT_EQ(here(Slot::SkillSlot_1_0), there(Slot::SkillSlot_1_0));

    // This answer names QuickSlot0 whatever was asked. The client must follow the reply:
    // QuickSlot0 goes off, and the slot in the request stays on.
    play.game.server.wire.answer<ChangeShortcutAuto>([](const ChangeShortcutAuto& request) {
        const auto reply = std::make_shared<ChangeShortcutAuto::Result>(&request);
        reply->offslot = Slot::QuickSlot0;
        return reply;
    });
    ASSERT_TRUE(Slots::IsSlotAutoUse(Slot::QuickSlot0));
    Slots::setSlotAutoUse(Slot::SkillSlot_1_0, false);
    play.client.frames(60);
    EXPECT_FALSE(Slots::IsSlotAutoUse(Slot::QuickSlot0)) << "the server says which slots";
    EXPECT_TRUE(Slots::IsSlotAutoUse(Slot::SkillSlot_1_0));
}

TEST_F(ShortcutSlotDataMgrTest, OneThingOfAGroupIsUsedByItself) {
    Slots::setSlot(Slot::QuickSlot4, typeOf("HealingPotion"));
    Slots::setSlot(Slot::QuickSlot5, typeOf("WolfStew")); // of no group
    Slots::setSlot(Slot::QuickSlot6, typeOf("Campfire"));
    // Slots are switched on one after the other with time for the answer between them, so that the
    // effect of one on its group is there before the next.
    for (const Slot slot : {Slot::QuickSlot4, Slot::QuickSlot5, Slot::QuickSlot6, Slot::QuickSlot9}) {
        Slots::setSlotAutoUse(slot, true);
        play.client.frames(10);
    }
    EXPECT_FALSE(Slots::IsSlotAutoUse(Slot::QuickSlot0));
    EXPECT_TRUE(Slots::IsSlotAutoUse(Slot::QuickSlot1)) << "mana";
    EXPECT_TRUE(Slots::IsSlotAutoUse(Slot::QuickSlot4));
    EXPECT_TRUE(Slots::IsSlotAutoUse(Slot::QuickSlot5));
    EXPECT_FALSE(Slots::IsSlotAutoUse(Slot::QuickSlot6)) << "the player sets it up";
    Slots::setSlotAutoUse(Slot::QuickSlot4, true); // it is
    // Five calls, two messages: slots 4 and 5 were really switched on. The campfire, slot 9 and
    // the repeated call for slot 4 send nothing.
    EXPECT_EQ(sent<ChangeShortcutAuto>(), 2u);
}

TEST_F(ShortcutSlotDataMgrTest, DrinksBelowWhatThePlayerHasChosen) {
    auto& field = changeable(play.hero().world.fieldData);
    // The copy holds on to the old spawns beyond setSpawns, for the monsters that came from them.
    const auto monsters = field.spawns; // some still walk about
    field.setSpawns({});                // as where players fight each other
    TeamInfo& mine = *play.player.team;
    mine.options.useHpPotionRate = 0.5f;
    const int32_t potion = typeOf("SmallHealingPotion");
    const int32_t stock = mine.inventory.countMaterial(potion);
    // Exactly the chosen rate of 0.5 is not yet below it, so nothing is drunk. At 0.2 the potion
    // is due.
    hurt(0.5f, 0.9f);
    play.client.frames(4);
    EXPECT_EQ(sent<UseItem>(), 0u);
    hurt(0.2f, 0.9f);
    const float hurtTo = play.hero().getCurHpRatio();
    EXPECT_TRUE(play.client.until([&] { return mine.inventory.countMaterial(potion) < stock; }, 1));
    EXPECT_GT(play.hero().getCurHpRatio(), hurtTo);
    // Health is low again, but the wait for the first potion has not run out. 30 frames must pass
    // without another message, and the stock is one lower on both sides, not two.
    hurt(0.1f, 0.9f);
    play.client.frames(30);
    EXPECT_EQ(sent<UseItem>(), 1u) << "he has to wait";
    EXPECT_EQ(mine.inventory.countMaterial(potion), stock - 1);
    EXPECT_EQ(play.player.theirs().inventory.countMaterial(potion), stock - 1);
    EXPECT_EQ(Slots::useSlotItem(Slot::QuickSlot0, false, true, 1), UseResult::Cooltime);
    EXPECT_EQ(toast(), "Wait a little before you use it again.");
    // Health is full now, so the second message can only be for mana. The wait for the healing
    // potion does not hold it up.
    hurt(1, 0.1f);
    EXPECT_TRUE(play.client.until([&] { return sent<UseItem>() == 2; }, 1)) << "mana";
    play.client.frames(10);
    EXPECT_EQ(play.difference(), "");
}

// The server takes its time.
TEST_F(ShortcutSlotDataMgrTest, AsksOnceToSwitchOffWhatDoesNotFitTheLevel) {
    give("HealingPotion", 3);
    Slots::setSlot(Slot::QuickSlot0, typeOf("HealingPotion"));
    // Written straight into the unit, as an ordinary call would send a ChangeShortcutAuto of its
    // own and spoil the count below.
    Slots::getDataUnit(Slot::QuickSlot0)->autoUse = true;
    // No reply is given, so the request stays open for all 40 frames. The hero is hurt the whole
    // time and the slot comes up again and again, yet one request must do.
    play.game.server.wire.answer<ChangeShortcutAuto>([](const ChangeShortcutAuto&) { return nullptr; });
    hurt(0.3f);
    play.client.frames(40);
    EXPECT_EQ(sent<ChangeShortcutAuto>(), 1u);
    EXPECT_EQ(play.game.server.wire.all<ChangeShortcutAuto>()[0]->offslot, Slot::QuickSlot0);
    EXPECT_EQ(sent<UseItem>(), 0u);
}

TEST_F(ShortcutSlotDataMgrTest, TellsWhyNot) {
    // The same arguments for each try, so that the results differ only by the item and the state
    // of the hero.
    const auto use = [](const char* name) { return Slots::useSlotItem(itemType(name), {}, false, true, 1); };
    EXPECT_EQ(use("WolfStew"), UseResult::NotEnough);
    EXPECT_EQ(toast(), "There is none left.");
    EXPECT_EQ(use("SmallHealingPotion"), UseResult::UseFail) << "he is well";
    give("HealingPotion", 1);
    EXPECT_EQ(use("HealingPotion"), UseResult::ReqLevel);
    give("WolfStew", 3);
    EXPECT_EQ(use("WolfStew"), UseResult::Success);
    play.client.frames(10);
    // Without this the next tries would end at Cooltime and not get as far as the question to the
    // player.
    ItemUsageMgr::Instance->removeCoolTime(itemType("WolfStew"));
    // With these flags the use fails quietly instead of opening a window.
    EXPECT_EQ(Slots::useSlotItem(itemType("WolfStew"), {}, true, false, 1), UseResult::UseFail);
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
    // Success means here that the question has been put. No message has gone out for it: the count
    // below is still 1, from the stew eaten before.
    EXPECT_EQ(use("WolfStew"), UseResult::Success) << "once the player has agreed";
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    EXPECT_EQ(sent<UseItem>(), 1u);
    MessageWindow::CloseWnd();
    // A refusal ends the wait for a potion, but not for what is set up.
    play.game.server.wire.answer<UseItem>([](const UseItem& ask) { return refusal(&ask, "item.cannotuse"); });
    // A little below full health is enough to make the potion usable; at full health it was
    // refused above.
    hurt(0.9f);
    EXPECT_EQ(use("SmallHealingPotion"), UseResult::Success);
    // The wait begins with the request, before the server has answered. The refusal then takes it
    // back.
    EXPECT_TRUE(ItemUsageMgr::Instance->hasItemUsageData(itemType("SmallHealingPotion")));
    play.client.frames(10);
    EXPECT_FALSE(ItemUsageMgr::Instance->hasItemUsageData(itemType("SmallHealingPotion")));
    play.game.server.wire.answer<UseTempObject>(
        [](const UseTempObject& ask) { return refusal(&ask, "item.cannotuse"); });
    give("Campfire", 1);
    EXPECT_EQ(use("Campfire"), UseResult::Success);
    play.client.frames(10);
    // The campfire was refused just like the potion, but its wait stays.
    EXPECT_EQ(use("Campfire"), UseResult::Cooltime);
    play.hero().setCurHp(0);
    // The potion's wait ended with the refusal, so this is not Cooltime in disguise: a hero
    // without health cannot drink.
    EXPECT_EQ(use("SmallHealingPotion"), UseResult::UseFail);
}

// The player thinks about it until the effect is over, and the hero eats by himself.
TEST_F(ShortcutSlotDataMgrTest, AnAgreementThatComesLateTakesNoSecondOne) {
    const ItemType stew = itemType("WolfStew");
    give("WolfStew", 3);
    ASSERT_EQ(Slots::useSlotItem(stew, {}, false, true, 1), UseResult::Success);
    play.client.frames(10);
    // The wait has to go so that the second try reaches the question. The one inserted below,
    // while the window is open, stands for the stew that the hero eats by himself.
    ItemUsageMgr::Instance->removeCoolTime(stew);
    Slots::useSlotItem(stew, {}, false, true, 1);
    ASSERT_TRUE(MessageWindow::isMessageWindowActive());
    ItemUsageMgr::Instance->insertCoolTime(stew, 60);
    // The wait must be looked at again when the player agrees. The check made before the question
    // is out of date by now, and a second stew would be sent for.
    MessageWindow::GetMessageWindow()->OnYes();
    play.client.frames(10);
    EXPECT_EQ(sent<UseItem>(), 1u);
    EXPECT_TRUE(ItemUsageMgr::Instance->hasItemUsageData(stew));
    EXPECT_EQ(toast(), "Wait a little before you use it again.");
}

TEST_F(ShortcutSlotDataMgrTest, TeaHelpsTheTired) {
    give("HerbTea", 5);
    EXPECT_EQ(Slots::useSlotItem(itemType("HerbTea"), {}, false, false, 1), UseResult::UseFail);
    EXPECT_EQ(toast(), "You are not tired.");
    Slots::setSlot(Slot::QuickSlot3, typeOf("HerbTea"));
    Slots::setSlotAutoUse(Slot::QuickSlot3, true);
    const auto tire = [&](float fatigue) {
        for (TeamInfo* const team : bothSides(play.player)) team->team.resrcFatigue = fatigue;
    };
    // A fifth of 5400 is 1080. At 1079 part of the cup would be wasted, so none is drunk. At 1081
    // one is, and 1 is left, which is no reason for a second.
    tire(1079); // a cup takes a fifth of 5400
    play.client.frames(20);
    EXPECT_EQ(sent<UseItem>(), 0u);
    tire(1081);
    EXPECT_TRUE(play.client.until([&] { return play.player.team->team.resrcFatigue <= 1; }, 1));
    play.client.frames(20);
    EXPECT_EQ(sent<UseItem>(), 1u);
    EXPECT_EQ(play.player.team->inventory.countMaterial(typeOf("HerbTea")), 4);
    play.player.team->team.level = Data::GetMaxLevel();
    // The item's data only fills the parameter here. The refusal comes from the level, which was
    // raised on the client.
    const ItemData& any = *Data::GetItemData(itemType("HerbTea"));
    EXPECT_EQ(Slots::source()->UseExpPotion({}, any, 1), UseResult::ReqLevel);
    EXPECT_EQ(toast(), "You have reached the highest level.");
}

TEST_F(ShortcutSlotDataMgrTest, ADayMayAllowOnlySomeCupsOfTea) {
    // One ticket a day is what makes the limit of one cup.
    addRow(changeable(Data::LoadedTable<ContentsUnlockTable>()), ContentType::FatiguePotion).defaultTickets =
        1;
    // Without this the second cup could be refused for the wait and not for the tickets.
    changeable(Data::LoadedTable<GameParameters>()).fatiguePotionCooltime = 0;
    give("HerbTea", 5);
    // Tired enough for more than one cup: 5000 less 1080 is 3920. So the second is not refused
    // because the player is rested.
    for (TeamInfo* const team : bothSides(play.player)) team->team.resrcFatigue = 5000;
    UseItem tea;
    tea.itemType = itemType("HerbTea");
    tea.count = 1;
    // Goes to the server directly, and an empty text means that it agreed. The client is asked
    // afterwards and must know of the ticket that was used.
    EXPECT_EQ(play.player.refused(tea), "");
    play.client.frames(10);
    EXPECT_EQ(Slots::useSlotItem(tea.itemType, {}, false, false, 1), UseResult::UseFail);
    EXPECT_EQ(toast(), "You may drink 1 of these a day.");
    EXPECT_EQ(play.player.refused(tea), "item.cannotuse");
    skipDays(1);
    EXPECT_EQ(play.player.refused(tea), "");
}

TEST_F(ShortcutSlotDataMgrTest, AReadyMadeCharacterHasItsOwn) {
    const MonsterPresetData& preset = *Data::MonsterPresetTable()->Get("ArenaCrusader");
    Slots::init(std::make_shared<ShortcutSlotDataSource_Preset>(preset));
    const int32_t potion = typeOf("HealingPotion");
    ASSERT_EQ(Slots::getDataUnit(Slot::QuickSlot0)->Count(), 10);
    // Answers with a bare result, so the change from 10 to 9 is the work of the preset's source
    // and not of anything in the reply.
    play.game.server.wire.answer<UseItem>(
        [](const UseItem& ask) { return std::make_shared<UseItem::Result>(&ask); });
    hurt(0.9f);
    // It works although the minimum level was raised to 15 for all these tests.
    EXPECT_EQ(Slots::useSlotItem(Slot::QuickSlot0, false, true, 1), UseResult::Success);
    play.client.frames(10);
    EXPECT_EQ(Slots::getDataUnit(Slot::QuickSlot0)->Count(), 9);
    // Neither call may change a ready-made set: slot 3 stays empty and slot 0 keeps its potion.
    Slots::setSlot(Slot::QuickSlot3, potion);
    Slots::removeSlotBySlotNum(Slot::QuickSlot0, true);
    EXPECT_EQ(here(Slot::QuickSlot3), "");
    EXPECT_EQ(here(Slot::QuickSlot0), toText(potion));
}

TEST_F(ShortcutSlotDataMgrTest, WhoComesBackIntoABattleHasWhatWasLeft) {
    const MonsterPresetData& preset = *Data::MonsterPresetTable()->Get("ArenaCrusader");
    const auto enter = [&](uint64_t battle) {
        // The source is found by the number of the battle. Coming back into 7 gives the 9 that
        // were left, while 8 starts with 10 again.
        Slots::init(ShortcutSlotDataSource_Preset::of(preset, battle));
        return Slots::getDataUnit(Slot::QuickSlot0)->Count();
    };
    EXPECT_EQ(enter(7), 10);
    Slots::source()->removeMaterial(itemType("HealingPotion"), 1);
    EXPECT_EQ(enter(7), 9);
    EXPECT_EQ(enter(8), 10);
}

TEST_F(ShortcutSlotDataMgrTest, AReadyMadeCharacterHasOneSetOfSkills) {
    // At the highest level the level cannot be what stands in the way of a second set.
    for (TeamInfo* const team : bothSides(play.player)) team->team.level = Data::GetMaxLevel();
    // This marks the character as ready-made on the server alone; the client keeps its usual
    // source of slots.
    play.player.there().visit.supplies.emplace();
    Slots::ChangeSkillPreset({});
    play.client.frames(10);
    EXPECT_EQ(toast(), "This character has only one set of skills.");
    for (const TeamInfo* const team : bothSides(play.player)) EXPECT_EQ(team->team.skillPresetNumber, 0);
}

// He looks at his skills and his bag during a match that he plays as somebody else.
TEST_F(ShortcutSlotDataMgrTest, WhatWasDoneAsAReadyMadeCharacterIsSeenAfterwards) {
    // The slot must hold something first, or finding it empty at the end would prove nothing.
    ASSERT_NE(here(Slot::SkillSlot_1_0), "");
    const MonsterPresetData& preset = *Data::MonsterPresetTable()->Get("ArenaCrusader");
    Slots::init(std::make_shared<ShortcutSlotDataSource_Preset>(preset));
    for (TeamInfo* const team : bothSides(play.player)) {
        team->inventory.addMaterial(5604, 1); // with which one forgets all skills
        team->setSkillLevel(10, 1);
    }
    // The server empties its skill slots while the client shows the preset. The potion below is
    // moved in that state too, and both changes must be there once the player's own slots are
    // back.
    play.player.ask(ResetSkillPoints());
    Slots::setSlot(Slot::QuickSlot7, typeOf("SmallHealingPotion"));
    play.client.frames(10);
    play.travel("Village");
    for (const Slot slot : {Slot::SkillSlot_1_0, Slot::SkillSlot_1_1, Slot::QuickSlot0, Slot::QuickSlot7})
        EXPECT_EQ(here(slot), there(slot)) << toText(slot);
    // Being equal to the server is not enough: the slot must really have been emptied.
    EXPECT_EQ(here(Slot::SkillSlot_1_0), "");
}

} // namespace
} // namespace game
