/*
 * Checks what stands over a combatant: name and colours, health and shield bars, and the numbers
 * and words that rise after a blow, a heal or a change of state. Most tests share a hero and a
 * wolf in one peaceful field, alter the unit's record directly and then have the hud redrawn by a
 * call or a few frames. Rising texts are read through shown(), which also clears them, so that
 * each reading holds only what came since the last. Tests that touch options, the session or the
 * data store work on state shared by the whole program.
 */
#include "client/battle/huds/CombatantHud.h"

#include <gmock/gmock.h>

#include "battle/states/MonsterShield.h"
#include "battle/states/MonsterState.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/options/OptionManager.h"
#include "client/battle/huds/DamageCounter.h"
#include "client/battle/huds/HUDText.h"
#include "client/battle/huds/HUDVisibleManager.h"
#include "client/battle/view/Combatant.h"
#include "client/net/session/Session.h"
#include "client/net/stores/DataStore.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "data/characters/levels/LevelTable.h"
#include "data/combat/DamageInfo.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "messages/guildbattles/GuildUnions.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildSchema.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::FloatNear;
using testing::HasSubstr;

class CombatantHudTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    TestTexts texts;
    // Both references point into play, which must stay declared above them because members are
    // initialised in the order of their declaration.
    Combatant& hero = *play.world().getHero();
    Combatant& wolf = *play.nearest("Wolf");

    void SetUp() override {
        play.keepPeace();
        play.walkTo(wolf.getPos() + Vector3(-3, 0, 0)); // so that it is seen
        // Removes whatever rose while the hero was walking, so that a test sees only its own
        // numbers.
        for (Combatant* const view : {&hero, &wolf}) numbersOf(*view).Clear();
    }
    static HUDText& numbersOf(Combatant& view) { return *view.hud()->object()->getInTree<HUDText>(); }
    // Whatever rises now: words as they stand, numbers by their digits. Then it is gone.
    std::vector<std::string> shown() {
        std::vector<std::string> all;
        for (const HUDTextEntry* const entry : play.ui().hudTextRoot()->allInTree<HUDTextEntry>()) {
            std::string number;
            for (const auto& each : entry->numbers) {
                const auto isOn = [&](const auto& digit) { return digit.get() == each->picture.get(); };
                const auto& digits = HUDTextEntry::digitSprites;
                const auto& critical = HUDTextEntry::digitSpritesCritical;
                if (!each->object()->activeSelf()) continue;
                // A digit is recognised by the place of its picture: the one at index 2 of
                // digitSprites reads as '2'. Pictures not found there are looked up among the
                // critical ones, so both styles give the same text.
                const auto plain = std::ranges::find_if(digits, isOn);
                number += plain != digits.end()
                              ? char('0' + (plain - digits.begin()))
                              : char('0' + (std::ranges::find_if(critical, isOn) - critical.begin()));
            }
            // The number of an entry goes before its words, and the words keep the order of their
            // lines; the ordered comparisons in the tests depend on this.
            if (!number.empty()) all.push_back(number);
            for (const auto& each : entry->texts) {
                if (each->object()->activeSelf()) all.push_back(each->text);
            }
        }
        for (Combatant* const view : {&hero, &wolf}) numbersOf(*view).Clear();
        return all;
    }
    static DamageInfo blow(float dmg, bool critical = false, bool miss = false) {
        DamageInfo info;
        info.dmg = dmg;
        info.isCritical = critical;
        info.miss = miss;
        return info;
    }
};

TEST(CombatantHudElement, StandsBesideTheNameOfWhoFightsWithIt) {
    PlayedField play("GoblinCamp");
    play.keepPeace();
    for (const char* const race : {"GoblinArcher", "GoblinShaman"}) {
        Combatant& goblin = *play.nearest(race);
        play.walkTo(goblin.getPos() + Vector3(-3, 0, 0));
        // The race is compared as a std::string, since comparing two char pointers would compare
        // addresses and not letters.
        EXPECT_EQ(goblin.hud()->attrIcon->object()->activeSelf(), race == std::string("GoblinShaman"));
    }
}

TEST_F(CombatantHudTest, NamesSayHowStrongAMonsterIs) {
    // The rows stand on both sides of each border: 22 levels above the hero is StrongestMob but 21
    // is StrongerMob, 12 is StrongerMob but 11 NormalMob, 1 is NormalMob but 0 WeakenMob.
    const std::tuple<int32_t, HudTypeSub, const char*> cases[] = {
        {22, HudTypeSub::StrongestMob, "ff3333"}, {21, HudTypeSub::StrongerMob, "ff6600"},
        {12, HudTypeSub::StrongerMob, "ff6600"},  {11, HudTypeSub::NormalMob, "ff9900"},
        {1, HudTypeSub::NormalMob, "ff9900"},     {0, HudTypeSub::WeakenMob, "cccccc"}};
    for (const auto& [above, relation, color] : cases) {
        wolf.monster()->getInfo()->level = play.hero().Level() + above;
        // The level was written straight into the record, so the hud has to be told to work out
        // its type and name again.
        wolf.hud()->Invalidate();
        EXPECT_EQ(wolf.hud()->GetHudType(), relation) << above;
        EXPECT_THAT(wolf.hud()->tmp_name->text, HasSubstr(color)) << above;
    }
    // The wolf is still at the hero's own level from the last row, which alone would give
    // WeakenMob; the team flag takes precedence over the level.
    wolf.monster()->teamFlag = MonsterTeamFlagType::Guard;
    wolf.hud()->RefreshHudType();
    EXPECT_EQ(wolf.hud()->GetHudType(), HudTypeSub::Guard);
    EXPECT_EQ(hero.hud()->tmp_name->text, "<color=#ffffff>" + hero.getName() + "</color>");
    EXPECT_EQ(hero.hud()->hp->fill->object()->get<Image>()->color.g, CombatantHud::FriendlyHpColor.g);
}

TEST_F(CombatantHudTest, NamesMayTellWhatAPlayerCanDo) {
    EXPECT_FALSE(hero.hud()->SetCastleBattle(0, "Owls")) << "no guilds fight here";
    const std::string before = wolf.hud()->tmp_name->text;
    wolf.hud()->showStat();
    EXPECT_EQ(wolf.hud()->tmp_name->text, before);
    hero.hud()->showStat();
    const Monster& unit = *hero.monster();
    // The text with the stats starts with the bare name, without the colour tag that it had
    // before.
    EXPECT_THAT(hero.hud()->tmp_name->text, testing::StartsWith(hero.getName() + "\n[str] "));
    EXPECT_THAT(hero.hud()->tmp_name->text,
                testing::EndsWith(format("\n[hp] {0}/{1}", unit.getCurHp(), unit.getMaxHp())));
}

// The colours of names also change for monsters that were there before the hero.
TEST(CombatantNames, KnowTheHerosLevel) {
    PlayedField play("WolfMeadow", "Crusader", 2);
    const auto wrong = [&] {
        int count = 0;
        for (const auto& [uid, view] : play.world().combatants()) {
            if (!view || view->isUser() || !view->hud()) continue;
            const bool isStronger = view->monster()->Level() > play.hero().Level();
            // Counts a mistake when both sides are equal, because a monster should be WeakenMob
            // exactly when it is not stronger. For a wolf of level 3 and a hero of level 2,
            // NormalMob is right (false against true). Once he reaches level 3, a hud left at
            // NormalMob gives false against false and counts.
            count += (view->hud()->GetHudType() == HudTypeSub::WeakenMob) == isStronger;
        }
        return count;
    };
    EXPECT_EQ(wrong(), 0);
    const int64_t enough = Data::LoadedTable<LevelTable>().GetTotalExp(
        Data::GameParameters()->monsterExpTableId, 2, GradeType::None);
    // One point short of the next level, so the first experience he gains in the fight lifts him
    // to level 3. Each side keeps its own team, and both must agree.
    for (TeamInfo* const each : bothSides(play.player)) each->team.exp = enough - 1;
    play.fight();
    EXPECT_TRUE(play.client.until([&] { return play.hero().Level() == 3; }, 600));
    EXPECT_EQ(wrong(), 0) << "the wolves are as strong as he is now";
}

TEST_F(CombatantHudTest, GuildsChangeTheirColourWhenTheyUnite) {
    GuildSchema mine;
    mine.Id = 7;
    Session::instance()->guildJoinState =
        std::make_shared<GuildJoinStateSchema>(mine, Session::teamId(), GuildMemberType::Member);
    // The session belongs to guild 7 while the hero's record says 8, so his own hud is drawn like
    // that of a stranger from another guild.
    hero.monster()->getInfo()->guildId = 8;
    hero.monster()->getInfo()->guildName = "Owls";
    hero.hud()->Invalidate();
    EXPECT_EQ(hero.hud()->tmp_guildname->text, "<color=#cccc99>Owls</color>");
    NetMsg::GuildUnionList::Result unions;
    unions.unions = {std::make_shared<GuildUnionSchema>()};
    GuildUnionSchema& both = *unions.unions[0];
    both.fromGuildId = 7;
    both.toGuildId = 8;
    both.unionType = GuildUnionSchema::UnionType::Complete;
    // No Invalidate follows: the message alone must make the hud take the new colour.
    DataStore::instance().OnMsg(unions);
    EXPECT_EQ(hero.hud()->tmp_guildname->text, "<color=#ffcc00>Owls</color>");
    // Store and session outlive this test, so the union and the membership are removed for those
    // that come after.
    DataStore::init();
    Session::instance()->guildJoinState = nullptr;
}

TEST_F(CombatantHudTest, ShieldsGoOnWhereHealthEnds) {
    Monster& unit = *wolf.monster();
    const float most = unit.getMaxHp();
    unit.setCurHp(most * 0.6f);
    uint64_t id = 100;
    // Health and shields add up to 0.6 + 0.3 + 0.2 = 1.1 of the maximum, more than the bar holds,
    // so everything is divided by 1.1. Each bar ends where the sum so far ends: 0.6 / 1.1 = 0.545,
    // then 0.9 / 1.1 = 0.818. No magic shield exists, so that bar stays at 0.818, and the physical
    // one reaches 1.
    for (const auto& [type, part] : {std::pair(ShieldType::All, 0.3f), {ShieldType::Physical, 0.2f}}) {
        unit.addLegacyState(++id, MonsterStateType::Immune, true, {}, 60,
                            std::make_shared<MonsterShield>(MonsterShield{type, most * part}));
    }
    play.client.frames(2);
    const CombatantHud& hud = *wolf.hud();
    EXPECT_THAT(
        (std::vector{hud.hp->value(), hud.none->value(), hud.magical->value(), hud.physical->value()}),
        ElementsAre(FloatNear(0.545f, 0.01f), FloatNear(0.818f, 0.01f), FloatNear(0.818f, 0.01f), 1));
}

TEST_F(CombatantHudTest, HealthShowsAfterABlowAndRests) {
    CombatantHud& hud = *wolf.hud();
    play.client.frames(2);
    EXPECT_FALSE(hud.hpBarRoot->activeSelf()) << "nothing has ever happened to it";
    const auto alpha = [&] { return hud.hp->fill->object()->get<Image>()->color.a; };
    DamageInfo first = blow(5);
    wolf.monster()->decreaseHp(nullptr, first, false, true);
    hud.showHitInfo(&hero, first);
    play.client.frames(2);
    EXPECT_EQ(alpha(), 1);
    // After four seconds without another blow the bar has faded to half, but it does not vanish.
    play.client.frames(30 * 4);
    EXPECT_EQ(alpha(), 0.5f);

    hud.SetVisible(false);
    EXPECT_FALSE(hud.root->activeSelf());
    // Called only to clear the 5 of the first blow, which would otherwise be read together with
    // the 12.
    shown();
    hud.showHitInfo(&hero, blow(12));
    EXPECT_THAT(shown(), ElementsAre("12")) << "numbers show all the same";
    // Here the whole object is switched off, while SetVisible governs the root inside it; turning
    // the root on again must not bring the object back.
    hud.activate(false);
    hud.SetVisible(true);
    EXPECT_FALSE(hud.object()->activeSelf()) << "nothing stands over what has vanished meanwhile";
}

TEST_F(CombatantHudTest, HealthOfTheWoundedShowsAsSoonAsTheyCome) {
    Monster& unit = *wolf.monster();
    // No blow is shown in this test, so the synchronised health alone has to bring up the bar.
    unit.setCurHp(unit.getMaxHp() / 2);
    EXPECT_TRUE(Entity::Sync(unit, Entity::Write(unit))); // as the server describes it
    play.client.frames(2);
    EXPECT_TRUE(wolf.hud()->hpBarRoot->activeSelf());
}

TEST_F(CombatantHudTest, NamesOfThoseWhoGotUpWhileTheyWereHiddenComeBack) {
    OptionManager::options.monsterHudVisible.set(0);
    wolf.dead(nullptr, false, false);
    play.client.frames(30 * 6);
    wolf.revive(true);
    OptionManager::options.monsterHudVisible.set(1);
    EXPECT_TRUE(wolf.hud()->tmp_name->object()->active());
    // Being active is not enough: a name left transparent by the death would be switched on and
    // still not be seen.
    EXPECT_EQ(wolf.hud()->tmp_name->color.a, 1);
}

TEST_F(CombatantHudTest, TellsWhatABlowDid) {
    const float all = wolf.monster()->getMaxHp();
    const auto hit = [&](Combatant& view, ClientProxy* by, const DamageInfo& info) {
        view.hud()->showHitInfo(by, info);
        return shown();
    };
    EXPECT_THAT(hit(wolf, &hero, blow(12)), ElementsAre("12"));
    EXPECT_THAT(hit(wolf, &hero, blow(13, true)), testing::UnorderedElementsAre("13", "Critical!"));
    EXPECT_THAT(hit(hero, &wolf, blow(0, false, true)), ElementsAre("Miss"));
    EXPECT_THAT(hit(wolf, &hero, blow(0)), ElementsAre("No damage"));
    // The same blow of 0 now reads differently, as the target cannot die. The flag stays set for
    // the rest of the test.
    wolf.monster()->immortal = true;
    EXPECT_THAT(hit(wolf, &hero, blow(0)), ElementsAre("Immune"));

    // Each in its colour.
    const DamageCounter& counter = *wolf.hud()->object()->getInTree<DamageCounter>();
    // The colour depends on who is hit, who strikes and how hard. With no attacker the pet's
    // colour is taken, and a blow as large as the wolf's full health gets the low-level one.
    const std::tuple<Combatant*, ClientProxy*, DamageInfo, Color> looks[] = {
        {&hero, &wolf, blow(5), counter.myDamageConfig.color},
        {&wolf, &hero, blow(5), counter.normalDamageConfig.color},
        {&wolf, nullptr, blow(5), counter.petDamageConfig.color},
        {&wolf, &hero, blow(all), counter.lowLevelDamageConfig.color},
        {&hero, &wolf, blow(0, false, true), DamageCounter::myColor},
        {&wolf, &hero, blow(0, false, true), {1, 1, 1, 1}}};
    for (const auto& [view, by, info, color] : looks) {
        view->hud()->showHitInfo(by, info);
        for (const HUDTextEntry* const each : play.ui().hudTextRoot()->allInTree<HUDTextEntry>())
            EXPECT_EQ(each->color(), color);
        shown();
    }
    wolf.hud()->showHeal(0.9f, true);
    EXPECT_TRUE(shown().empty());
    // Healing is cut down to whole points, not rounded: 7.9 shows as 7, and 0.9 leaves nothing to
    // show.
    wolf.hud()->showHeal(7.9f, true);
    EXPECT_THAT(shown(), ElementsAre("7"));
}

TEST_F(CombatantHudTest, NumbersStandAboveTheName) {
    for (const float dmg : {1923.0f, 3307.0f}) hero.hud()->showHitInfo(&wolf, blow(dmg));
    play.client.frames(10);
    std::vector<const Rect*> ones;
    // The last element of numbers is the ones digit, which both numbers have whatever their
    // length.
    for (HUDTextEntry* const each : play.ui().hudTextRoot()->allInTree<HUDTextEntry>())
        ones.push_back(&Rect::of(*each->numbers.back()->object()));
    ASSERT_EQ(ones.size(), 2u);
    const Rect& name = Rect::of(*hero.hud()->tmp_name->object());
    for (const Rect* const each : ones) EXPECT_GT(each->min().y, name.max().y);
}

TEST_F(CombatantHudTest, LinesOfAStateRiseTogether) {
    const List<SkillBuffUnit> units{{MonsterAbilityType::MoveSpeed, Amount::Rate(0.1f)},
                                    {MonsterAbilityType::MaxHp, Amount::Point(-5)}};
    const auto shield = std::make_shared<MonsterShield>(MonsterShield{ShieldType::Magic, 50});
    MonsterState state;
    state.init(1, MonsterStateType::Growth, true, units, 60, shield);
    // The second argument decides whether the state is announced; with false nothing rises.
    hero.hud()->onAddState(state, false);
    EXPECT_TRUE(shown().empty());
    hero.hud()->onAddState(state, true);
    // The name of the state comes first, then one line for each unit in the order of the list,
    // then the shield. The arrow follows the sign of the amount: a rate of 0.1 points up, -5
    // points down.
    EXPECT_THAT(shown(), ElementsAre("Growth", "Speed ▲", "Health ▼", "Magic shield"));
    // The same state on a monster leaves out the line about the shield.
    wolf.hud()->onAddState(state, true);
    EXPECT_THAT(shown(), ElementsAre("Growth", "Speed ▲", "Health ▼"));
    wolf.hud()->onRemoveState(state);
    EXPECT_THAT(shown(), ElementsAre("Growth is over"));
}

} // namespace
} // namespace game
