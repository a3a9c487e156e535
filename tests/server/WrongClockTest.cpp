#include "messages/character/Shortcuts.h"
#include "messages/chat/Mailbox.h"
#include "messages/guild/GuildMembership.h"
#include "messages/pets/PetSearches.h"
#include "messages/pets/Pets.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

using namespace NetMsg;

// His pet would have been away for as long as the clock was ahead, and his letters with it.
TEST(WrongClock, KeepsNobodyWaitingOnceItIsRight) {
    constexpr int64_t hours = 9 * 3600;
    constexpr uint64_t account = 7;
    TestEngine engine;
    TestGame game;
    SendSearchPet search;
    ChangeSkillPreset preset;
    GuildRequestJoin guild;
    guild.guildId = 1; // which lets all in
    skipSeconds(hours);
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
    }
    skipSeconds(-hours);
    TestPlayer ann(game, "Ann", "Crusader", 30, account);
    Mail_GetList list;
    list.startTime = TimeUtil::GetCurrentUSec() + 600;
    list.count = 15;
    EXPECT_EQ(ann.ask(list).mails.size(), 1u);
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
