#pragma once

#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/FighterModes.h"
#include "messages/guildbattles/GuildUnions.h"
#include "messages/skills/SelectSkill.h"
#include "messages/travel/FieldChannels.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/battle/StrikeDead.h"
#include "tests/support/steps/FoundGuild.h"

namespace game {

// A hero who seeks fights with other players, and asks for what no client would.
class FairFights : public testing::Test {
protected:
    static Monster& unit(const TestHero& hero) { return *hero.there().unit(); }
    static NetMsg::SelectSkill strike(const TestHero& by, const Monster& whom) {
        NetMsg::SelectSkill request;
        request.monsterUid = by.team->Id();
        request.pos = unit(by).getPos();
        request.target = SkillTarget(const_cast<Monster&>(whom)).toInfo();
        request.skillRunId = ++runs;
        return request;
    }
    // Whether the server lets him strike with the plain attack, from where he stands.
    static bool hits(TestHero& by, const Monster& whom) {
        const bool success = by.ask(strike(by, whom)).success;
        TestHero::wait(3);
        return success;
    }
    // The hero seeks fights from then on, and stands beside his victim.
    void prepareFight(TestHero& victim, int32_t channel = 0) {
        for (TestHero* const each : {&hero, &victim}) {
            each->travel("GoblinCamp");
            if (channel == 0) continue;
            NetMsg::ChangeFieldChannel change;
            change.newChannelNumber = channel;
            each->ask(change);
            each->ask(NetMsg::EnterBattleState());
        }
        TestHero::wait(10); // in which nobody hurts who has just come
        NetMsg::SetPKState state;
        state.pkState = true;
        NetMsgExtension::Request(state, hero.client);
        TestHero::wait(0.2f);
        unit(victim).setPos(unit(hero).getPos() + Vector3(0, 0, 1));
    }
    void strikeFirst(TestHero& victim, int32_t channel = 0) {
        prepareFight(victim, channel);
        ASSERT_TRUE(hits(hero, unit(victim)));
    }
    // The hero kills him, and stands beside him again when he is up.
    void fallAndRise(TestHero& victim) {
        strikeDead(unit(victim), unit(hero));
        TestHero::wait(0.2f);
        EXPECT_EQ(victim.refused(NetMsg::Revive()), "");
        TestHero::wait(4);
        unit(hero).setPos(unit(victim).getPos() + Vector3(0, 0, 1));
    }
    // Has each found a guild, and the guilds become allies. Gives the id of their union.
    static uint64_t unite(TestHero& one, TestHero& other) {
        for (TestHero* const each : {&one, &other}) {
            each->theirs().team.gold = 500;
            foundGuild(*each, each == &one ? "Owls" : "Cats");
        }
        NetMsg::GuildUnionRequest request;
        request.targetGuildId = guilds.of(one.server).of(other.team->Id())->Id();
        NetMsg::GuildUnionComplete yes;
        yes.unionUid = one.ask(request).guildUnion->unionUid;
        other.ask(yes);
        return yes.unionUid;
    }
    inline static int32_t runs = 100;

    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Trickster", "Crusader", 30};
};

} // namespace game
