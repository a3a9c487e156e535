/*
 * Plays a character while the clock is a day ahead, then puts the clock right and signs the same
 * account in to the same game. In between he sends out a pet, changes his preset, joins and leaves
 * a guild, gets a cooldown and finishes a quest of the day. Each of these notes a time that lies
 * in the future afterwards, and none of them may hold him up then.
 */
#include "battle/monsters/Monster.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "messages/battle/EnterBattle.h"
#include "messages/character/Shortcuts.h"
#include "messages/chat/Mailbox.h"
#include "messages/guild/GuildMembership.h"
#include "messages/pets/PetSearches.h"
#include "messages/pets/Pets.h"
#include "server/Player.h"
#include "server/subjects/events/SpecialQuests.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

using namespace NetMsg;

// His pet would have been away for as long as the clock was ahead, and his letters with it.
TEST(WrongClock, KeepsNobodyWaitingOnceItIsRight) {
    constexpr int64_t ahead = TimeUtil::Const_SecPerDay;
    constexpr uint64_t account = 7;
    TestEngine engine;
    TestGame game;
    SendSearchPet search;
    ChangeSkillPreset preset;
    GuildRequestJoin guild;
    guild.guildId = 1; // which lets all in
    const QuestData& ofDay = *Data::QuestTable()->Get(121);
    skipSeconds(ahead);
    {
        TestPlayer ann(game, "Ann", "Crusader", 30, account);
        ann.bringPet("Owl");
        ann.ask(ChangePet());
        search.petIds.edit().push_back(501);
        ann.ask(search);
        preset.skillPresetNumber = 1;
        ann.ask(preset);
        ann.ask(guild);
        ann.ask(GuildLeave());
        ann.ask(EnterBattleState());
        ann.there().unit()->addCooltime(10, 30, false);
        SpecialQuests::finish(ann.there(), ofDay);
        // Finishing takes the quest from those of the day ahead. It must be offered again once the
        // clock is back.
        EXPECT_FALSE(SpecialQuests::isOfToday(ann.there(), ofDay));
        ann.there().connection.Close();
        TestEngine::frames(2);
    }
    skipSeconds(-ahead);
    TestPlayer ann(game, "Ann", "Crusader", 30, account);
    ann.ask(EnterBattleState());
    EXPECT_FALSE(ann.there().unit()->getCooltime(10));
    EXPECT_TRUE(SpecialQuests::isOfToday(ann.there(), ofDay));
    Mail_GetList list;
    list.startTime = TimeUtil::GetCurrentUSec() + 600;
    list.count = 15;
    EXPECT_EQ(ann.ask(list).mails.size(), 1u);
    // Half an hour on the right clock must be enough for the pet's return. An empty refusal means
    // that the request was accepted.
    skipSeconds(1800);
    RecvSearchPet back;
    back.petId = 501;
    EXPECT_EQ(ann.refused(back), "");
    preset.skillPresetNumber = 0;
    EXPECT_EQ(ann.refused(preset), "");
    EXPECT_EQ(ann.refused(guild), "");
}

} // namespace
} // namespace game
