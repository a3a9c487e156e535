/*
 * Plays a field frame by frame and checks what is said over the hero, a monster or a character who
 * greets. The balloon tests make somebody speak and then look through shown(), which searches the
 * UI tree and gives null while no balloon is up. The other tests look up a table row, or count the
 * calls that a trigger makes on its handler. Durations are counted in frames, thirty to a second.
 */
#include "client/battle/huds/ChatBalloon.h"

#include <gtest/gtest.h>

#include "client/app/options/OptionManager.h"
#include "client/battle/huds/CombatantChatBalloonTrigger.h"
#include "client/battle/huds/NpcChatBalloonTrigger.h"
#include "client/battle/view/Combatant.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/looks/EmotionTable.h"
#include "data/texts/CombatantChatBalloonTable.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

struct Smith : Component, NpcChatBalloonTrigger::IHandler {
    int greetings = 0;
    std::vector<NpcChatType> heard;
    void onStay() override { ++greetings; }
    void onQuestProcess(NpcChatType type) override { heard.push_back(type); }
};

class ChatBalloonTest : public testing::Test {
protected:
    PlayedField play{"GoblinCamp"};
    TestTexts texts;
    Combatant& hero = *play.world().getHero();

    void SetUp() override { play.keepPeace(); }
    ChatBalloon* shown() const { return play.ui().chatBaloonRoot()->getInTree<ChatBalloon>(); }
};

TEST_F(ChatBalloonTest, ShowsWordsForAWhile) {
    hero.SetChat("");
    EXPECT_FALSE(shown());
    hero.SetChat("Hello!");
    play.client.frames(2);
    ASSERT_TRUE(shown());
    // The reference is used again after the balloon has vanished, so hiding it must not destroy
    // the object.
    ChatBalloon& balloon = *shown();
    const float oneLine = Rect::of(*balloon.bg->object()).size().y;
    hero.SetChat("Shall we go and look for the wolves that have eaten the sheep of the village?");
    EXPECT_EQ(shown(), &balloon);
    const Vector2 size = Rect::of(*balloon.bg->object()).size();
    EXPECT_EQ(size.x, 250);
    EXPECT_GT(size.y, oneLine + 20);
    // Counted from the second text, the balloon is still up after 270 frames and gone by 310, so
    // it lasts between nine and about ten and a third seconds.
    play.client.frames(30 * 9);
    EXPECT_TRUE(shown());
    play.client.frames(40);
    EXPECT_FALSE(shown());
    hero.SetChat("Hello!");
    balloon.Invalidate();
    EXPECT_FALSE(shown()) << "the player reads another language now";
}

TEST_F(ChatBalloonTest, ShowsPicturesInTurn) {
    EmotionData smile;
    smile.type = EmotionData::Type::Emoticon;
    smile.path = {TexturePath("icons/hp"), TexturePath("icons/mp")};
    smile.timePerFrame = 0.5f;
    smile.w = smile.h = 40;
    hero.showEmotion(smile);
    ASSERT_TRUE(shown());
    const ChatBalloon& balloon = *shown();
    EXPECT_FALSE(balloon.bg->object()->activeSelf());
    const Sign first = balloon.img->sign;
    // Half a second is 15 frames: after 17 the second picture is on, and after 33 the two have run
    // out and the first is back.
    play.client.frames(17);
    EXPECT_FALSE(balloon.img->sign == first);
    play.client.frames(16);
    EXPECT_TRUE(balloon.img->sign == first);
}

TEST_F(ChatBalloonTest, MonstersMutterAndCryOut) {
    Combatant& goblin = *play.nearest("GoblinArcher");
    auto& row = changeable(*TestTexts::load<CombatantChatBalloonTable>()->Get("GoblinArcher"));
    // A rate of 1 makes both remarks certain, and the single idle message left below makes the
    // text predictable.
    row.idleProb = row.dieProb = Amount::Rate(1);
    row.idleMsgs.resize(1);
    row.idleInterval = 2;
    // Initialised again only after the row has been altered, so that whatever is read here is the
    // altered row.
    goblin.init(*goblin.monster(), false);
    play.walkTo(goblin.getPos() + Vector3(-3, 0, 0));
    EXPECT_TRUE(play.client.until([&] { return shown(); }, 4));
    EXPECT_EQ(shown()->tmp_text->text, "Do you smell food?");
    shown()->Invalidate();
    // The value 1 silences monsters and 0 lets them speak. It is put back before the death, whose
    // cry would otherwise not be seen.
    OptionManager::options.monsterChatBalloon.set(1);
    EXPECT_FALSE(play.client.until([&] { return shown(); }, 4));
    OptionManager::options.monsterChatBalloon.set(0);
    goblin.dead(nullptr, false, false);
    EXPECT_TRUE(shown());
    row.dieMsgs.clear();
    EXPECT_FALSE(row.hasDieProperty());
    auto& speech = *goblin.object()->get<CombatantChatBalloonTrigger>();
    EXPECT_TRUE(speech.data());
    // Wolf has no row in the table. AddTo then empties the trigger that the goblin already has,
    // which is why the old reference shows the change.
    const_cast<MonsterInfo&>(*goblin.monster()->getInfo()).raceType = RaceType("Wolf");
    CombatantChatBalloonTrigger::AddTo(goblin);
    EXPECT_FALSE(speech.data()) << "he has become one that is mute";
}

TEST_F(ChatBalloonTest, KindredRacesSayTheSame) {
    TestTexts::load<CombatantChatBalloonTable>();
    const std::pair<const char*, const char*> cases[] = {
        {"Ogre", "Ogre"}, {"Ogre_Old@Den", "Ogre"}, {"Ogre@Den", "Ogre"}, {"_Ogre", ""}, {"Wolf", ""}};
    for (const auto& [race, speaker] : cases) {
        // A race without a row gives null, so the id is read only when something was found.
        const CombatantChatData* const found = CombatantChatBalloonTrigger::findChat(race);
        EXPECT_EQ(found ? found->id : "", speaker) << race;
    }
}

TEST_F(ChatBalloonTest, NpcsGreetWhoeverComesNear) {
    auto* const smith = SceneObject::create("smith")->add<Smith>();
    // He is 50 above the hero but only 4 away on the ground, and is greeted all the same: height
    // does not count.
    smith->object()->setPosition(play.hero().getPos() + Vector3(0, 50, 4));
    NpcChatBalloonTrigger::AddTo(*smith->object(), *smith, true).fireQuestAccept();
    EXPECT_EQ(smith->heard, std::vector{NpcChatType::QuestAccept});
    play.client.frames(3);
    smith->object()->setPosition({1000, 0, 0}); // he has walked on already
    play.client.frames(20);
    EXPECT_EQ(smith->greetings, 1);
    // The two frames far away let the trigger notice that he has left before the next visit
    // begins.
    const auto visit = [&] {
        smith->object()->setPosition(play.hero().getPos());
        play.client.frames(20);
        smith->object()->setPosition({1000, 0, 0});
        play.client.frames(2);
    };
    visit();
    EXPECT_EQ(smith->greetings, 1) << "too soon";
    play.client.frames(30 * 5);
    visit(); // he leaves: from now on he may be greeted again
    visit();
    EXPECT_EQ(smith->greetings, 2);
    smith->object()->setActive(false); // the hero is in a dungeon
    play.client.frames(30 * 6);
    smith->object()->setActive(true);
    visit();
    visit();
    EXPECT_EQ(smith->greetings, 3);
    play.client.frames(30 * 6);
    visit();
    // Coming, leaving and returning within nine frames must add one greeting, not two: the count
    // goes from 3 to 4.
    for (const float away : {0.0F, 1000.0F, 0.0F}) { // he comes back at once
        smith->object()->setPosition(play.hero().getPos() + Vector3(away, 0, 0));
        play.client.frames(3);
    }
    play.client.frames(30);
    EXPECT_EQ(smith->greetings, 4);
}

} // namespace
} // namespace game
