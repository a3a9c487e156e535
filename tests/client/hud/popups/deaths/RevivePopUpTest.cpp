/*
 * Lets the hero die and checks every way back that the popups offer. A test takes the life on both
 * sides and shows a popup; its button, its countdown or a request from elsewhere then asks the
 * server, and the hero rises when the answer has taken effect. The popups must close on a revival
 * whoever asked for it, and must not ask twice while an answer is due. Others tests settle what
 * lies in front when windows, lessons or rewards are open too, and what revival costs. The last
 * one leads out of a quest's dungeon.
 */
#include "client/hud/popups/deaths/RevivePopUp.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/hud/popups/deaths/DieHelpPopUp.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/bag/CostumeWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/HeroNews.h"
#include "client/ui/messages/MessageWindow.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "engine/ui/Pointer.h"
#include "messages/battle/Deaths.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

using NetMsg::Revive;

class Revival : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    DieHelpPopUp& popUp = *play.ui().popups->dieHelp.get();

    void SetUp() override { play.keepPeace(); }
    void fall() {
        // The client's hero and the server's must both be dead: the client offers the popup, and
        // the server revives nobody who is alive for it.
        for (Monster* const each : {&play.hero(), &play.there()}) each->setCurHp(0);
        play.ui().showDeath(DeathPopUp::DieHelp, play.hero());
        play.client.frames(1);
    }
    // Waits for the client's hero, so it covers the whole way from the request to his rising.
    bool lives(float seconds = 4) {
        return play.client.until([this] { return !play.hero().IsDead(); }, seconds);
    }
};

TEST_F(Revival, EndsWhoeverHasAskedForIt) {
    // Counts the sources that play the sound of death right now. Being told twice must not start a
    // second one, and it has to stop when he rises.
    const auto laments = [] {
        const auto sources = SoundPlayer::Instance->object()->allInTree<AudioSource>();
        return std::ranges::count_if(sources, [](const AudioSource* each) {
            return each->playing() && each->played()->name() == "field_char_die_ambiance";
        });
    };
    fall();
    fall(); // he is told twice
    EXPECT_EQ(laments(), 1);
    EXPECT_TRUE(popUp.btnStartRevive->object()->active() && popUp.btnImmediateRevive->object()->active());
    EXPECT_FALSE(popUp.btnReviveInField->object()->active());
    // The message names another monster, so the popup has to compare the uid before it closes.
    Revive::StartNotify other;
    other.monsterUid = play.hero().getUid() + 1;
    popUp.OnMsg(other);
    EXPECT_TRUE(popUp.isActive()) << "somebody else has risen";
    // This goes past the popup's buttons, and the popup must close all the same.
    NetMsgExtension::Request(Revive());
    EXPECT_TRUE(lives());
    EXPECT_FALSE(popUp.isActive());
    EXPECT_EQ(laments(), 0);
    // Both sides have to agree about the battle again after the revival.
    EXPECT_EQ(play.difference(), "");
}

// The marks of lessons would lie over the buttons.
TEST_F(Revival, ComesBeforeLessons) {
    play.ui().start(ModuleManager::AddModule<TutorialMgr>());
    // Two lessons are started so that one could follow when the other is hidden; the death must
    // leave neither on the screen.
    play.client.frames(2);
    for (const auto lesson : {TutorialInfoType::Info_12, TutorialInfoType::Info_08})
        TutorialMgr::ForceShowTutorial(play.ui().mainMenuWindow()->object(), lesson);
    ASSERT_TRUE(TutorialMgr::isShowTutorial());
    fall();
    EXPECT_FALSE(TutorialMgr::isShowTutorial());
    EXPECT_FALSE(TutorialMgr::judgeTutorialPassed(TutorialInfoType::Info_12)) << "it comes again";
    TutorialMgr::ForceShowTutorial(play.ui().mainMenuWindow()->object(), TutorialInfoType::Info_12);
    EXPECT_FALSE(TutorialMgr::isShowTutorial()) << "a window behind it may be shown again meanwhile";
    play.client.click(popUp.btnStartRevive);
    EXPECT_TRUE(lives());
}

// The reward would cover the choice.
TEST_F(Revival, ComesBeforeTheRewardOfAQuest) {
    // The popup has been opened and closed once before the reward appears. Opening it again must
    // still bring it in front of something that came later.
    fall();
    play.client.click(popUp.btnStartRevive);
    ASSERT_TRUE(lives());
    const auto quest = play.player.team->quest.mainQuest();
    play.ui().showQuestPopUp(quest, QuestPopUp::PopUpType::ReceiveReward);
    ASSERT_TRUE(play.client.until([this] { return play.ui().popups->quest.isActive(); }, 5));
    fall();
    play.client.click(popUp.btnStartRevive);
    EXPECT_TRUE(lives());
    EXPECT_TRUE(play.ui().popups->quest.isActive()) << "it is still his";
}

TEST_F(Revival, GivesWayToWhatThePlayerOpensMeanwhile) {
    auto* const bag = WindowManager::open<CostumeWindow>();
    play.client.frames(1);
    fall();
    // Asks whether a press at the button's place would arrive there. The popup covers a bag that
    // was open before the death, but a bag that is opened afterwards covers the popup.
    EXPECT_TRUE(Pointer::reaches(*popUp.btnStartRevive->object())) << "he has to hear of it";
    bag->Close();
    play.client.frames(2);
    WindowManager::open<CostumeWindow>();
    play.client.frames(2);
    EXPECT_FALSE(Pointer::reaches(*popUp.btnStartRevive->object()));
    bag->Close();
    play.client.frames(2);
    play.client.click(popUp.btnStartRevive);
    EXPECT_TRUE(lives());
}

TEST_F(Revival, ComesAsSoonWhereFramesTakeLong) {
    fall();
    popUp.SetRemainTime(5);
    // Seven long frames make 5.6 seconds, just past the 5 that are set, while six would make 4.8.
    // The countdown must go by time and not by frames, and it must ask exactly once.
    for (int frame = 0; frame < 7; ++frame) FrameLoop::step(0.8f);
    play.client.frames(2);
    EXPECT_EQ(play.game.server.wire.all<Revive>().size(), 1u);
}

// Refused, or never answered.
TEST_F(Revival, CanBeAskedForAgain) {
    int32_t asked = 0;
    play.game.server.wire.answer<Revive>([&](const Revive& ask) -> std::shared_ptr<NetMsgResult> {
        // The first request is refused. The later ones are accepted, but nobody is revived, as if
        // the rest of the answer were lost.
        return ++asked == 1 ? refusal(&ask, "revive.notdead") : std::make_shared<Revive::Result>(&ask);
    });
    fall();
    play.client.click(popUp.btnStartRevive);
    EXPECT_TRUE(TestPlayer::soon([&] { return asked == 1; }));
    play.client.frames(5);
    play.client.click(popUp.btnStartRevive);
    EXPECT_TRUE(TestPlayer::soon([&] { return asked == 2; })) << "the refusal has freed the button";
    play.client.frames(30);
    // One second after the accepted request the popup is still waiting, and a further call must
    // send nothing.
    popUp.OnRevive();
    play.client.frames(30);
    EXPECT_EQ(asked, 2) << "one at a time";
    // By now 180 frames have passed since the second request, which is 6 seconds. The popup has
    // given up waiting and may ask again.
    play.client.frames(120);
    popUp.OnRevive();
    EXPECT_TRUE(TestPlayer::soon([&] { return asked == 3; })) << "nobody has revived him";
    EXPECT_TRUE(popUp.isActive());
}

TEST_F(Revival, HappensByItselfWhereNobodyChooses) {
    int32_t asked = 0;
    play.game.server.wire.answer<Revive>([&](const Revive& ask) {
        ++asked;
        return refusal(&ask, "revive.notdead");
    });
    // The plain popup is shown here instead of the one that fall() opens, so the life is taken by
    // hand.
    for (Monster* const each : {&play.hero(), &play.there()}) each->setCurHp(0);
    play.ui().showDeath(DeathPopUp::Die, play.hero());
    EXPECT_EQ(play.ui().popups->die->formatter->text, "You are back in 5 s");
    // 135 frames are 4.5 seconds, too early for the countdown of 5. Another 30 make 5.5, and the
    // request must be out.
    play.client.frames(135);
    EXPECT_EQ(asked, 0);
    play.client.frames(30);
    EXPECT_TRUE(TestPlayer::soon([&] { return asked == 1; }));
    // After the refusal a full countdown runs again, and 170 frames are a little more than 5
    // seconds.
    play.client.frames(170);
    EXPECT_TRUE(TestPlayer::soon([&] { return asked == 2; })) << "it has begun to count again";
}

TEST_F(Revival, TakesNoTimeThatIsNotShown) {
    DiePopUp& plain = *play.ui().popups->die.get();
    // Without a label for the time there is no countdown. 170 frames would be enough for one, yet
    // nothing may be asked and the popup stays.
    plain.formatter = nullptr;
    for (Monster* const each : {&play.hero(), &play.there()}) each->setCurHp(0);
    play.ui().showDeath(DeathPopUp::Die, play.hero());
    play.client.frames(170);
    EXPECT_TRUE(plain.isActive());
    EXPECT_TRUE(play.game.server.wire.all<Revive>().empty());
}

TEST_F(Revival, OnTheSpotCostsCrystals) {
    // Adds to both sides, because the client checks the price and the server takes it.
    const auto crystals = [&](int32_t count) {
        for (TeamInfo* const team : bothSides(play.player)) {
            team->addCrystal({Platform::Character, "", count});
        }
    };
    const auto agree = [&] {
        play.client.frames(2);
        play.client.click(Scenes::find<MessageWindow>()->Btn_Yes);
        play.client.frames(2);
    };
    // Revival on the spot costs 30. With 29 the yes leads to another message; one more crystal
    // makes it enough and leaves 0 on both sides.
    crystals(29);
    fall();
    const Vector3 grave = play.hero().getPos();
    play.client.click(popUp.btnImmediateRevive);
    agree();
    EXPECT_TRUE(MessageWindow::isMessageWindowActive()) << "one is missing";
    MessageWindow::CloseWnd();
    crystals(1);
    play.client.click(popUp.btnImmediateRevive);
    agree();
    EXPECT_TRUE(lives());
    // He rises where he fell, not at the start of the field.
    EXPECT_LT(Vector3::Distance(play.hero().getPos(), grave), 0.1f);
    EXPECT_EQ(play.player.team->GetTotalCrystal(), 0);
    EXPECT_EQ(play.player.theirs().GetTotalCrystal(), 0);
}

// After a lost line the character may be alive again: then there is nothing to ask.
TEST_F(Revival, LeavesNoQuestionAboutItsPrice) {
    fall();
    // This opens the question and leaves it unanswered. The revival that comes from elsewhere must
    // close it together with the popup.
    play.client.click(popUp.btnImmediateRevive);
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    NetMsgExtension::Request(Revive());
    EXPECT_TRUE(lives());
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
}

TEST_F(Revival, ComesBackBehindAWindowOnlyForTheDead) {
    fall();
    // The popup makes room for the window and comes back when that closes. What is passed in
    // happens while it is hidden.
    const auto openAndClose = [&](const std::function<void()>& meanwhile) {
        auto* const window = WindowManager::open<CostumeWindow>();
        popUp.ShowWindowAndReopenOnClosed(window);
        EXPECT_FALSE(popUp.isActive());
        meanwhile();
        window->Close();
        play.client.frames(2);
    };
    openAndClose([] {});
    EXPECT_TRUE(popUp.isActive());
    openAndClose([&] {
        NetMsgExtension::Request(Revive());
        // The window must close in the short time between the server's answer and the rising, so
        // the test waits for exactly that state.
        EXPECT_TRUE(play.client.soon([&] { return play.hero().isReviving(); }));
    });
    EXPECT_FALSE(popUp.isActive()) << "he is about to rise";
    EXPECT_TRUE(lives());
}

TEST_F(Revival, NobodyIsAskedWhoIsAboutToRise) {
    for (Monster* const each : {&play.hero(), &play.there()}) each->setCurHp(0);
    // Takes the normal way of a death, in which the question comes up after a delay, instead of
    // showing a popup directly.
    BattleController::instance()->sceneParam->onMonsterDie(play.hero(), 0);
    play.client.wait(1);
    NetMsgExtension::Request(Revive()); // which takes longer than the question waits
    // The revival is asked for before the question is due, so no popup may appear in the 2 seconds
    // in which he rises.
    EXPECT_FALSE(play.client.until([&] { return play.ui().isDeathShown(); }, 2));
    EXPECT_FALSE(play.hero().IsDead());
}

// The hero leaves, or goes where he can live on the monsters. A death by a player is no reason for that.
TEST(RevivalInAQuestsDungeon, LeadsOut) {
    PlayedBattle play(BattleType::QuestDungeon);
    const std::string dungeon = CurrentBattle::getFieldId();
    changeable(*Data::SpawnInfoTable()->find(dungeon, RaceType("Wolf"))).groupId = 16; // far above him

    DieQuestDungeonPopUp& popUp = *play.ui().popups->questDungeonDie.get();
    const auto isOffered = [](const Button* way) { return way->object()->active(); };
    for (const bool byPlayer : {true, false}) {
        // Marks a new death, so that what the popup remembers about the one before no longer
        // holds.
        heroNews.dies();
        play.hero().killedByPlayer = byPlayer;
        // The popup is shown twice for the same death. The first showing clears killedByPlayer, so
        // the second must still know who the killer was.
        for (const char* const when : {"at once", "after a look into the store"}) {
            play.ui().showDeath(DeathPopUp::QuestDungeonDie, play.hero());
            EXPECT_EQ(isOffered(popUp.btnReviveRecommendedField), !byPlayer) << when;
            EXPECT_FALSE(play.hero().killedByPlayer) << "the next death is another one";
        }
    }
    // The loop ends with a death by monsters, and these checks look at that popup: the ways out
    // are offered, the two for staying are not.
    EXPECT_TRUE(isOffered(popUp.btnReviveInField));
    EXPECT_FALSE(isOffered(popUp.btnStartRevive) || isOffered(popUp.btnImmediateRevive));
    EXPECT_TRUE(popUp.PC_dead->object()->active() && !popUp.NPC_dead->object()->active());
    play.client.frames(10);
    play.client.click(popUp.btnReviveInField);
    EXPECT_FALSE(popUp.isActive());
    play.arrive("Village");
}

} // namespace
} // namespace game
