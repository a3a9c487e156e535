// What a kill or a task brings: all that promises more of it pays, and nothing is lost for lack of room.
#include "server/subjects/Earnings.h"

#include <gtest/gtest.h>

#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "data/characters/levels/LevelTable.h"
#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"
#include "messages/chat/Mailbox.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/inventory/OpenBox.h"
#include "records/mail/MailRewardItem.h"
#include "records/mail/MailSchema.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "server/GameServer.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Strikes.h"
#include "server/battle/deaths/Spoils.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/social/Friends.h"
#include "server/subjects/social/Mailbox.h"
#include "state/quests/QuestInfo.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/battle/StrikeDead.h"
#include "tests/support/steps/JoinParty.h"

namespace game {
namespace {

using Ability = MonsterAbilityType;

// The hero exists twice here: there() and theirs() reach what the server holds, while team and
// unit() belong to his client. Most tests change the server's side directly, and those that put
// boxes into the bag change both, so that the two agree on what he owns.
class EarningsTest : public testing::Test {
protected:
    // Puts a running event straight into the server's list, with no file behind it. None stands
    // for an event of dropped things, and every other kind becomes a hot time with the kind as its
    // subtype. The number is derived from the kind, so two events of one kind in the same test
    // would share it.
    void begin(HotTimeType kind, float rate) {
        const auto event = std::make_shared<EventDataInfo>();
        event->eventId = 900'000 + static_cast<uint64_t>(kind);
        event->eventType = kind == HotTimeType::None ? EventDataType::GlobalDrop : EventDataType::Hottime;
        event->subType = static_cast<uint32_t>(kind);
        event->endTime = TimeUtil::GetCurrentUSec() + 3600;
        // The one reward has to be in the list before front() can take the rate. A test that wants
        // a thing to drop fills in its rewardItem afterwards.
        event->rewards.edit().push_back(std::make_shared<EventRewardItemUnit>());
        event->rewards->front()->rate = rate;
        changeable(LiveEvents::all(game.server)).push_back(event);
    }
    // POINT adds the number as it stands: 0.5 raises the bonus by 0.5. Nothing here takes the buff
    // away again, so a second call comes on top of the first.
    void strengthen(Ability ability, float by) {
        hero.there().unit()->abilities.addStaticBuffDebuff(ability, by, Amount::Type::POINT);
    }
    // The client names the nearest wolf, and the server's world is searched for the same uid.
    // Neither result is checked before it is used, so the hero must already be in a field with
    // wolves.
    Monster& wolf() const {
        return *hero.there().battle->world().findMonster(hero.nearest("Wolf")->getUid());
    }
    void fillBag() {
        TeamInfo& team = hero.theirs();
        // A material that already has a place can grow without a free one. The potions go first,
        // so that later ones really find no room.
        for (const char* const each : {"SmallHealingPotion", "SmallManaPotion"}) {
            const auto type = itemNumber(each);
            team.inventory.takeMaterial(type, team.inventory.countMaterial(type));
        }
        // These swords count up from 7001 and those in fillAll from 8001, so the two series stay
        // apart as long as the bag takes fewer than a thousand.
        uint64_t id = 7000;
        while (team.getEmptyInventoryCount() > 0) team.inventory.addItem(makeItem("WornSword_C", ++id));
    }
    // Neither the bag nor what waits for it takes more.
    void fillAll() {
        fillBag();
        TeamInfo& team = hero.theirs();
        uint64_t id = 8000;
        while (team.tempInventory.Count() < Data::GameParameters()->MaxTempInventory)
            team.tempInventory.addItem(makeItem("WornSword_C", ++id));
    }
    // This is the server's own list and no copy: it grows and shrinks while a test runs. A size to
    // compare with later has to be stored before the next letter is sent.
    const std::vector<std::shared_ptr<MailSchema>>& mails(uint64_t teamId) {
        return *mailboxes.of(game.server, teamId).mails;
    }

    // Members are built in this order and destroyed in reverse: the hero needs the game when he is
    // made, and is gone before it.
    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Hunter", "Crusader", 3};
};

// Compares the bonus of a kill right before and right after each source begins. Only the
// difference counts, because no source is ended when the next one starts, and the sums may grow
// from row to row.
TEST_F(EarningsTest, WhateverPromisesMorePays) {
    struct Source {
        const char* name;
        // The last three numbers are the expected growth of the bonus, not its total. Rows with
        // three zeros are sources that must not pay in that field: ExpBonusPkFieldOnly brings 0 in
        // WolfMeadow and 0.5 in GoblinCamp.
        const char* field;
        std::function<void()> begin;
        float exp, finds, gold;
    };
    // The inner function runs long after this call has returned, so it keeps its own copy of the
    // kind.
    const auto ability = [this](Ability which) { return [=, this] { strengthen(which, 0.5f); }; };
    const auto hotTime = [this](HotTimeType which) { return [=, this] { begin(which, 0.5f); }; };
    const Source sources[] = {
        {"a collection", "WolfMeadow",
         [this] {
             // Completed collections count only after changed() and a short wait, unlike the other
             // sources, which are measured at once.
             hero.theirs().addCollectionsCompleted(3, TimeUtil::GetCurrentUSec() + 3600);
             hero.there().changed();
             TestHero::wait(0.1f);
         },
         0.02f, 0, 0},
        {"ExpBonus", "WolfMeadow", ability(Ability::ExpBonus), 0.5f, 0, 0},
        {"ExpBonusFieldOnly", "WolfMeadow", ability(Ability::ExpBonusFieldOnly), 0.5f, 0, 0},
        {"FieldDropBonus", "WolfMeadow", ability(Ability::FieldDropBonus), 0, 0.5f, 0},
        {"ExpBonusPkFieldOnly", "WolfMeadow", ability(Ability::ExpBonusPkFieldOnly), 0, 0, 0},
        {"PkFieldExp", "WolfMeadow", hotTime(HotTimeType::PkFieldExp), 0, 0, 0},
        {"Exp", "WolfMeadow", hotTime(HotTimeType::Exp), 0.5f, 0, 0},
        {"FieldDrop", "WolfMeadow", hotTime(HotTimeType::FieldDrop), 0, 0.5f, 0},
        {"FieldGold", "WolfMeadow", hotTime(HotTimeType::FieldGold), 0, 0, 0.5f},
        {"ExpBonusPkFieldOnly", "GoblinCamp", ability(Ability::ExpBonusPkFieldOnly), 0.5f, 0, 0},
        {"PkFieldFieldDrop", "GoblinCamp", hotTime(HotTimeType::PkFieldFieldDrop), 0, 0.5f, 0},
        {"PkFieldFieldGold", "GoblinCamp", hotTime(HotTimeType::PkFieldFieldGold), 0, 0, 0.5f}};
    for (const Source& each : sources) {
        SCOPED_TRACE(each.name);
        // Rows of one field stand together, so he travels only when the field changes. The first
        // reading comes after the journey, or the difference would include what the field itself
        // changes.
        if (hero.there().fieldId != each.field) hero.travel(each.field);
        const Earnings::Bonus before = Earnings::ofKill(hero.there());
        each.begin();
        const Earnings::Bonus after = Earnings::ofKill(hero.there());
        EXPECT_NEAR(after.expBonus - before.expBonus, each.exp, 1e-4f);
        EXPECT_NEAR(after.itemDropBonus - before.itemDropBonus, each.finds, 1e-4f);
        EXPECT_NEAR(after.goldDropBonus - before.goldDropBonus, each.gold, 1e-4f);
    }
}

// A rate of 2 means two parts more, so 1 + 2 = 3 times the plain gain. This holds only while no
// other bonus is in force: with 0.5 already there it would be 3.5 / 1.5.
TEST_F(EarningsTest, KillsAndTasksBringTheBonus) {
    hero.travel("WolfMeadow");
    // Asks for the bonus anew on each call, so the same function gives the plain gain before the
    // event and the raised one after it. The wolf is not killed for it.
    const auto ofWolf = [&] {
        const auto& rules = hero.there().battle->rules;
        return rules.createReward(hero.theirs(), wolf(), Earnings::ofKill(hero.there()))->exp->gainExp;
    };
    const int64_t kill = ofWolf();
    const int64_t task = Earnings::draw(hero.there(), {"GuildRaid"})->exp->gainExp;
    begin(HotTimeType::Exp, 2);
    EXPECT_EQ(ofWolf(), 3 * kill);
    EXPECT_EQ(Earnings::draw(hero.there(), {"GuildRaid"})->exp->gainExp, 3 * task);
}

TEST_F(EarningsTest, BossesLeaveQuestScrolls) {
    const auto reward = Earnings::draw(hero.there(), {"Boss_Hard"});
    // Stops here if there is no scroll, since front() of an empty list is undefined.
    ASSERT_FALSE(reward->questScroll.empty());
    const QuestScrollSchema& scroll = *reward->questScroll.get().front();
    EXPECT_EQ(Data::QuestTable()->Get(scroll.subId)->category, QuestCategory::Scroll);
    // Drawing only makes the reward. The scroll is his after reward() has handed it over.
    hero.there().reward(reward.get());
    EXPECT_GE(hero.theirs().scrollQuest.GetCount(scroll.subId), 1);
    EXPECT_TRUE(Earnings::draw(hero.there(), {"GuildRaid"})->questScroll.empty());
}

TEST_F(EarningsTest, BossesLeaveQuestScrollsAlsoToWhoHasLostHisLine) {
    // This way needs only the server and the number of the team, no player in a field. The
    // contents come back with the answer to the request, so the scroll is looked up by what was
    // really taken and not by a second draw.
    Earnings::sendDrawn(game.server, hero.team->Id(), "Boss_Hard", Earnings::FullBagMailSender());
    NetMsg::Mail_ReceiveReward take;
    take.mailUids = {mails(hero.team->Id()).back()->Id};
    const auto taken = hero.ask(take);
    ASSERT_FALSE(taken.reward->questScroll.empty());
    EXPECT_GE(hero.theirs().scrollQuest.GetCount(taken.reward->questScroll.get().front()->subId), 1);
}

TEST_F(EarningsTest, ARewardThatIsInNoTableIsNamed) {
    const LogCapture log(Logger::levelError);
    Earnings::draw(hero.there(), {"Hill_Clear", ""}); // some tasks bring nothing
    // The whole log is compared, so a second complaint would fail the test as much as a missing
    // one.
    EXPECT_EQ(log.lines(), std::vector<std::string>{"cab_table/RewardDatas/ has no reward Hill_Clear"});
}

// Goes through the conditions one by one: being in the same field brings nothing, nor does a party
// whose members stand idle. Three who fight bring 0.03, a friend among them 0.10 more, and the
// bonus ends when only two are left there.
TEST_F(EarningsTest, PartiesGainMoreTheMoreFriendsAreThere) {
    TestHero ann(game, "Ann", "Crusader"), bob(game, "Bob", "Crusader");
    for (TestHero* const each : {&hero, &ann, &bob}) each->travel("WolfMeadow");
    EXPECT_EQ(Earnings::ofKill(hero.there()).expBonus, 0);
    for (TestHero* const each : {&ann, &bob}) {
        joinParty(each->there(), hero.there());
    }
    EXPECT_EQ(Earnings::ofKill(hero.there()).expBonus, 0) << "they only stand there";
    // Beginning a skill is what makes a companion count. No blow has to land on anything.
    for (const TestHero* const each : {&ann, &bob})
        Strikes::begin(each->there(), *each->there().unit(), *each->there().unit()->findSkill(0));
    EXPECT_FLOAT_EQ(Earnings::ofKill(hero.there()).expBonus, 0.03f);
    const auto row = std::make_shared<NetMsg::FriendInfo>();
    // The friendship is written into the hunter's list alone, because it is his bonus that is
    // read.
    row->id = ann.theirs().Id();
    row->type = FriendType::Friend;
    friends.of(hero.there()).list.edit().push_back(row);
    EXPECT_FLOAT_EQ(Earnings::ofKill(hero.there()).expBonus, 0.13f);
    // Bob still fights beside him, yet even his share is gone: the bonus falls from 0.13 to 0, not
    // to 0.03.
    ann.travel("Village");
    EXPECT_EQ(Earnings::ofKill(hero.there()).expBonus, 0) << "she is away, and two are no crowd";
}

TEST_F(EarningsTest, WhoOnlyStandsBesideAHunterGainsNothing) {
    TestHero idler(game, "Idler", "Crusader", 5);
    for (TestHero* const each : {&hero, &idler}) each->travel("GoblinCamp");
    joinParty(idler.there(), hero.there());
    constexpr int32_t together = 141; // what the party hunts counts for it
    const auto quest = std::make_shared<QuestInfo>(*Data::QuestTable()->Get(together));
    idler.theirs().quest.setQuest(quest);
    // Taken once for both rounds. The first round must leave the experience unchanged, so the
    // value is still right for the second.
    const int64_t before = idler.theirs().team.exp;
    for (const bool fights : {false, true}) {
        if (fights) Strikes::begin(idler.there(), *idler.there().unit(), *idler.there().unit()->findSkill(0));
        // Looked for anew in each round, because the goblin of the round before is dead. The
        // hunter makes the kill both times, and only what the idler does differs.
        const uint64_t prey = hero.nearest("GoblinArcher")->getUid();
        strikeDead(*hero.there().battle->world().findMonster(prey), *hero.there().unit());
        TestHero::wait(1);
        EXPECT_EQ(idler.theirs().team.exp > before, fights);
        EXPECT_EQ(idler.theirs().quest.findQuest(together)->cur, fights ? 1 : 0);
    }
}

TEST_F(EarningsTest, EventsLetMonstersCarryMore) {
    hero.travel("WolfMeadow");
    // The rate is 1 because the test relies on finding the thing at the first try.
    begin(HotTimeType::None, 1);
    // begin() appends, so the last event is the new one. Being a reference, it changes the event
    // that the server itself reads.
    const auto& event = LiveEvents::all(game.server).back();
    const auto tea = std::make_shared<MailRewardItem>();
    tea->type = "material";
    tea->id = toText(itemNumber("HealingHerb"));
    tea->count = "2";
    event->rewards->front()->rewardItem = tea;
    RewardInfo found;
    Earnings::addDropsOfEvents(hero.there(), found);
    ASSERT_EQ(found.materials.size(), 1u);
    EXPECT_EQ(found.materials[0]->num, 2);
}

// --- Room ---

TEST_F(EarningsTest, WhatHasNoRoomComesByMail) {
    fillBag(); // where loot waits for six hours it would be gone by the next day
    const uint64_t own = hero.theirs().Id();
    const std::size_t before = mails(own).size();
    // Only the bag is full here, and there is still space where loot waits. Even so the reward
    // comes back without things, and exactly one letter more is there.
    const auto reward = Course::createReward(hero.there(), "Box_Starter");
    EXPECT_TRUE(reward->items.empty() && reward->materials.empty());
    ASSERT_EQ(mails(own).size(), before + 1);

    // A dungeon says so, and its client leaves the reward to the mail.
    fillAll();
    // Has to listen before the result is sent, or the message would be missed.
    const Heard<NetMsg::ExpDungeon_Result::Result> results(hero.client);
    NetMsg::ExpDungeon_Result::Result result;
    result.reward = Earnings::draw(hero.there(), {"Box_Starter"});
    Earnings::bring(hero.there(), result, Earnings::FullBagMailSender());
    TestHero::wait(0.2f);
    ASSERT_EQ(results.all.size(), 1u);
    EXPECT_TRUE(results.all[0].rewardMailSent);
    ASSERT_EQ(mails(own).size(), before + 2);

    // Ten free places, so that the letters can be emptied.
    while (hero.theirs().getEmptyInventoryCount() < 10)
        hero.theirs().inventory.removeItem(hero.theirs().inventory.items.front()->Id);
    NetMsg::Mail_ReceiveReward take;
    // New letters stand at the end, so these two are the one from the box and the one from the
    // dungeon. Their numbers are copied before asking, since letters that are taken leave the
    // list.
    take.mailUids = {mails(own)[before]->Id, mails(own)[before + 1]->Id};
    const auto taken = hero.ask(take);
    EXPECT_FALSE(taken.reward->materials.empty());
    EXPECT_EQ(mails(own).size(), before);
}

// Otherwise whoever lets a program play with a full bag has thousands of letters, which are all saved each
// time.
TEST_F(EarningsTest, AFullMailboxHasWhatComesInOneLetter) {
    fillAll();
    const uint64_t own = hero.theirs().Id();
    while (mails(own).size() < 200) Mailbox::send(game.server, Mailbox::write(own, MailType::Normal));
    const auto potion = itemNumber("SmallHealingPotion");
    // Thirty finds of 2 potions each find no place, as fillAll() has taken away the stack they
    // could have joined. With 200 letters there already, they share a single new one: 201 letters,
    // and 30 * 2 = 60 potions in the last.
    for (int i = 0; i < 30; ++i) {
        RewardInfo found;
        found.materials.edit().push_back(std::make_shared<MaterialSchema>(own, potion, 2));
        Earnings::makeRoom(hero.there(), found);
    }
    ASSERT_EQ(mails(own).size(), 201u);
    EXPECT_EQ(mails(own).back()->ParseReward(hero.theirs())->materials->front()->num, 60);
}

// Equipment fills letter after letter, and drives out no present.
TEST_F(EarningsTest, AMailboxHoldsNoMoreThanAnybodyReads) {
    const uint64_t own = hero.team->Id();
    const auto present = Mailbox::write(own, MailType::Normal, "A present");
    Mailbox::send(game.server, present);
    // With the present that makes 1011 letters, so at least 11 have to go. The present is older
    // than all of these and would be first to go if age alone decided.
    for (int i = 0; i < 1010; ++i) Mailbox::send(game.server, Mailbox::write(own, MailType::Normal));
    EXPECT_EQ(mails(own).size(), 1000u);
    // Compares pointers: it must be the very letter that was sent, and only once.
    EXPECT_EQ(std::ranges::count(mails(own), present), 1);
}

// Letters full of things take more than a packet holds: he would see none.
TEST_F(EarningsTest, AMailboxIsShownWhateverIsInIt) {
    fillAll();
    const uint64_t own = hero.theirs().Id();
    while (mails(own).size() < 200) Mailbox::send(game.server, Mailbox::write(own, MailType::Normal));
    for (int i = 0; i < 15 * 20; ++i) {
        RewardInfo found;
        // Each bow has a number of its own and cannot be stacked, so 300 of them make the letters
        // as heavy as they can get here.
        const auto bow = makeItem("FineBow_C", Uid::genUnique());
        bow->tier = bow->optionSlotGrade = 2;
        bow->option0 = bow->option1 = 1001;
        found.items.edit().push_back(bow);
        Earnings::makeRoom(hero.there(), found);
    }
    NetMsg::Mail_GetList page;
    // Reads from the newest letter backwards: each page starts where the last letter of the page
    // before was written. An empty page ends the loop.
    page.startTime = UINT32_MAX;
    page.count = 15;
    std::size_t shown = 0;
    // Inside the loop this name hides the function of the fixture. The count after the loop uses
    // the function again.
    for (auto mails = hero.ask(page).mails; !mails.empty(); mails = hero.ask(page).mails) {
        shown += mails.size();
        page.startTime = mails->back()->createSec;
    }
    EXPECT_EQ(shown, mails(own).size());
}

// A rare thing that has a place may not come instead of what has none.
TEST_F(EarningsTest, AFullBagDoesNotChooseWhatBoxesGive) {
    auto& contents = changeable(*Data::RewardTable()->Get("Box_Starter"));
    // One of two things is drawn: a sword in 98 of 100 cases, which finds no place, or a stone in
    // 2, which joins the one he has. If every refused request drew afresh, 300 of them would bring
    // about 300 * 0.02 = 6 stones, and the boxes would be used up for those alone.
    contents.pickType = RewardPickType::PickOneForAll;
    contents.items.resize(2);
    contents.items[0].itemType = itemType("WornSword_C");
    contents.items[0].prob = 0.98f;
    contents.items[1].itemType = itemType("RuneStone_Might");
    contents.items[1].prob = 0.02f;
    TeamInfo& team = hero.theirs();
    const auto box = itemNumber("StarterBox"), rare = itemNumber("RuneStone_Might");
    for (TeamInfo* const each : {&team, hero.team.get()}) {
        // Boxes and stone come before fillAll(), because they need places themselves.
        each->inventory.addMaterial(box, 9);
        each->inventory.addMaterial(rare, 1);
    }
    fillAll();
    NetMsg::OpenBox request;
    request.itemBoxList.edit().push_back(std::make_shared<NetMsg::OpenBox::ItemBox>());
    request.itemBoxList->front()->boxId = box;
    request.itemBoxList->front()->count = 1;
    for (int i = 0; i < 300; ++i) hero.ask(request);
    // Three stones before the first sword have a chance of 0.02 * 0.02 * 0.02, or 8 in a million.
    // So of 9 boxes at least 7 are left.
    EXPECT_GE(team.inventory.countMaterial(box), 7) << "one or two by luck, before the first sword";
}

TEST_F(EarningsTest, ABoxGivesItsContentsAsOftenAsItSays) {
    const ItemType type = itemType("HuntersBox");
    auto& data = changeable(*Data::GetItemData(type));
    // Least and most are the same, so chance does not decide the number. Three times the contents
    // make 9 pelts, 3 for each time.
    data.rewardCountMin = data.rewardCountMax = 3;
    for (TeamInfo* const each : {&hero.theirs(), hero.team.get()})
        each->inventory.addMaterial(static_cast<int32_t>(type), 1);
    NetMsg::OpenBox request;
    request.itemBoxList.edit().push_back(std::make_shared<NetMsg::OpenBox::ItemBox>());
    request.itemBoxList->front()->boxId = static_cast<int32_t>(type);
    request.itemBoxList->front()->count = 1;
    hero.ask(request);
    EXPECT_EQ(hero.theirs().inventory.countMaterial(itemNumber("WolfPelt")), 9);
}

// The letter was written when he had another level.
TEST_F(EarningsTest, ALetterAddsItsExperienceToWhatHeHasByThen) {
    const auto row = Earnings::draw(hero.there(), {"GuildRaid"});
    const int64_t gain = row->exp->gainExp;
    ASSERT_GT(gain, 0);
    // Two letters with the same reward show that the gains add up, and that neither letter sets
    // the experience to a sum worked out when it was written.
    for (int i = 0; i < 2; ++i)
        Earnings::send(game.server, hero.theirs().Id(), *row, Earnings::FullBagMailSender());
    TeamInfo& team = hero.theirs();
    team.team.level = 12;
    // The total of level 11 is where level 12 begins, so level and experience fit together. Both
    // change only after the letters are sent.
    team.team.exp = Data::LoadedTable<LevelTable>().GetTotalExp(Data::GameParameters()->monsterExpTableId, 11,
                                                                GradeType::None);
    const int64_t exp = team.team.exp;
    // Without any mailUids the request takes all letters, which is why both gains are expected.
    hero.ask(NetMsg::Mail_ReceiveReward());
    EXPECT_GE(team.level(), 12);
    EXPECT_EQ(team.team.exp, exp + 2 * gain);
}

// Otherwise players would keep letters that bring a level for the moment in which they are nearly dead.
TEST_F(EarningsTest, ALevelHealsInAFightWhereItIsEarned) {
    hero.travel("WolfMeadow");
    Monster& unit = *hero.there().unit();
    // Puts him one point short of the next level with 10 health, gives the reward and tells
    // whether he is nearly whole afterwards. Each call sets both values again, so the calls do not
    // depend on each other. The level must rise every time, or the answer would mean nothing.
    const auto healsBy = [&](const std::function<void(const RewardInfo&)>& give) {
        TeamInfo& team = hero.theirs();
        team.team.exp = Data::LoadedTable<LevelTable>().GetTotalExp(Data::GameParameters()->monsterExpTableId,
                                                                    team.level(), GradeType::None) -
                        1;
        unit.setCurHp(10);
        const int32_t level = team.level();
        give(*Earnings::draw(hero.there(), {"GuildRaid"}));
        TestHero::wait(0.2f);
        EXPECT_GT(team.level(), level);
        return unit.getCurHpRatio() > 0.9f;
    };
    const auto take = [&](const RewardInfo& reward) {
        Earnings::send(game.server, hero.theirs().Id(), reward, Earnings::FullBagMailSender());
        hero.ask(NetMsg::Mail_ReceiveReward());
    };
    EXPECT_TRUE(healsBy(take));
    // The local name hides the function, so this-> is needed to call it.
    Monster& wolf = this->wolf();
    wolf.setBrain(nullptr);
    unit.setPos(wolf.getPos() + Vector3(0, 0, 1));
    wolf.setCurHp(wolf.getMaxHp() * 100);
    hero.use(0, SkillTarget(*hero.nearest("Wolf")));
    TestHero::wait(1);
    // Without a fight going on, the next check would only repeat the one before it.
    ASSERT_TRUE(hero.there().battle->isDisturbed(hero.there()));
    EXPECT_FALSE(healsBy(take));
    // He is still in the same fight, but here the reward is handed over directly and not by
    // letter, and the level heals him.
    EXPECT_TRUE(healsBy([&](const RewardInfo& reward) { hero.there().reward(&reward); }));
}

// --- Bosses ---

TEST_F(EarningsTest, ABossPaysThoseWhoFoughtIt) {
    TestHero ann(game, "Ann", "Crusader", 3), cid(game, "Cid", "Crusader", 3);
    for (TestHero* const each : {&hero, &ann, &cid}) each->travel("OgreDen");
    FieldBattle& battle = *hero.there().battle;
    Monster& ogre = *battle.world().findMonster(hero.nearest("Ogre")->getUid());
    ogre.setCurHp(ogre.getMaxHp() / 2);
    // Copies experience and Topaz as a pair, so that one comparison covers both.
    const auto stand = [](const TestHero& each) {
        return std::pair(each.theirs().team.exp, each.theirs().getPoint(RewardType::Topaz));
    };
    const auto id = [](const TestHero& each) { return each.theirs().Id(); };

    // Ann does most, the hunter strikes last.
    Spoils spoils(battle);
    spoils.hit(ogre, id(ann), 5000);
    spoils.hit(ogre, id(hero), 100);
    const auto before = std::array{stand(hero), stand(ann), stand(cid)};
    // Ann has 5000 of the damage and the hunter 100. The experience goes to her alone, though he
    // is named as the last to strike, while the Topaz goes by rank: 5 for her and 1 for him.
    spoils.share(ogre, id(hero));
    EXPECT_GT(stand(ann).first, before[1].first);
    EXPECT_EQ(stand(hero).first, before[0].first);
    EXPECT_EQ(stand(ann).second, before[1].second + 5);
    EXPECT_EQ(stand(hero).second, before[0].second + 1);
    EXPECT_EQ(stand(cid), before[2]) << "he only looked on";

    // Whoever has left by then finds it in the mail.
    spoils.hit(ogre, id(ann), 5000);
    spoils.hit(ogre, id(hero), 100);
    // She leaves between her hits and the sharing, so what she did must still count when she is no
    // longer in the field.
    ann.travel("Village");
    const std::size_t letters = mails(id(ann)).size();
    spoils.share(ogre, id(hero));
    EXPECT_EQ(mails(id(ann)).size(), letters + 2) << "the ogre's things, and those of the first rank";
}

} // namespace
} // namespace game
