/*
 * Checks which guide comes after quests, rewards and other events, and what is remembered of it.
 * GameGuideMgr picks a guide and shows it in the pop-up of the main UI; once closed, its key goes
 * into a preference that a new manager reads when it starts. The fixture can replace the manager
 * to play a device with a given memory. Its shown() reads a guide and closes it too, so calling it
 * moves things on. Later tests leave a guide open and look at when it hides to make room.
 */
#include "client/hud/guides/GameGuideMgr.h"

#include <gtest/gtest.h>

#include "battle/params/BattleParam.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/guild/home/GuildBasicWidget.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/hud/MainMenuWindow.h"
#include "client/hud/guides/GameGuidePopUp.h"
#include "client/net/stores/DataStore.h"
#include "client/social/chat/ChatWindowMini.h"
#include "client/social/chat/EmotionWidget.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/device/Preferences.h"
#include "engine/device/Screen.h"
#include "state/quests/QuestInfo.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class GameGuideTest : public testing::Test {
protected:
    PlayedField play{"Village"};
    GameGuideMgr* mgr = nullptr;
    // This refers to the place that holds the pop-up and not to the pop-up itself, so it stays
    // good when that is destroyed and made again.
    HudPart<GameGuidePopUp>& guide = play.ui().popups->gameGuide;

    GameGuideTest() {
        restart("");
        play.ui().popups->enterField.Close();
    }
    ~GameGuideTest() override { stop(); }

    void stop() {
        // The manager is kept across scenes and Instance is static, so neither would go away with
        // the field. Both are cleared before another manager is made.
        if (mgr) mgr->object()->destroyNow();
        GameGuideMgr::Instance = nullptr;
    }
    // Starts the guides anew, on a device that remembers this.
    void restart(const std::string& read) {
        stop();
        // The keys must be stored before DoInit() runs, because the new manager takes them from
        // there.
        Preferences::set("GameGuideTypeKeys", read);
        mgr = SceneObject::create("guides")->add<GameGuideMgr>();
        mgr->object()->keepAcrossScenes();
        GameGuideMgr::Instance = mgr;
        mgr->start(mgr->DoInit({}));
    }
    static std::string read() { return Preferences::text("GameGuideTypeKeys"); }

    // The guide that is shown; then the player closes it.
    std::string shown() {
        if (!guide.isActive()) return "";
        const std::string text = guide->textDesc->text;
        play.client.click(guide->closeBtn);
        // The text begins with its title in bold. In "<b>Gathering</b>" the closing tag is found
        // at 12, so 12 - 3 = 9 letters are taken from position 3. The click before may already
        // have brought up the next guide, which is why the text was copied first.
        return text.substr(3, text.find("</b>") - 3);
    }
    std::string after(int32_t questId, int32_t taskIdx = 0) {
        QuestInfo quest;
        quest.questId = questId;
        quest.taskIdx = taskIdx;
        mgr->judgeGameGuide_Quest(&quest);
        return shown();
    }
    // A level of 0 stands for a reward with experience but no new level. It goes through the
    // session, so the way from there to the guides is tried as well.
    std::string afterLevel(int32_t newLevel) {
        RewardInfo reward;
        reward.exp.edit().isLevelUp = newLevel > 0;
        reward.exp.edit().newLevel = newLevel;
        reward.exp.edit().gainExp = 10;
        Session::onApplyReward(reward);
        return shown();
    }
};

TEST_F(GameGuideTest, RemembersOnlyGuides) {
    // Nothing explains daily quests, so closing that type must leave no key behind.
    mgr->processClose(GameGuideType::DailyQuest, false);
    EXPECT_EQ(read(), "");
}

TEST_F(GameGuideTest, ComesOnceForEachFeature) {
    EXPECT_EQ(after(1), "");
    EXPECT_EQ(after(4, 1), "Weapons");
    EXPECT_EQ(shown(), "Strengthening") << "one brings the next";
    // Both guides of this step have been read by now, so the same step brings nothing.
    EXPECT_EQ(after(4, 1), "");
    EXPECT_EQ(after(4, 2), "Gathering");
    EXPECT_EQ(read(), "Weapons;ItemStrength;Collect");
    EXPECT_EQ(after(200), "");
    EXPECT_EQ(after(301), "The endless tower") << "the first of three";
    // Unknown, empty and repeated keys are dropped and the rest keep their order. With InfTower
    // and Arena read, the third guide of quest 301 is left, and its key is added at the end.
    restart("Collect;Nonsense;Collect;Weapons;InfTower;;Arena");
    EXPECT_EQ(after(301), "Dungeons");
    EXPECT_EQ(read(), "Collect;Weapons;InfTower;Arena;NormalDungeon");
}

TEST_F(GameGuideTest, ComesWithRewards) {
    EXPECT_EQ(afterLevel(4), "");
    EXPECT_EQ(afterLevel(0), "") << "the hero has level 1";
    restart("Skills");
    EXPECT_EQ(afterLevel(5), "Crafting");
    EXPECT_EQ(afterLevel(7), "Guilds");
    RewardInfo reward;
    // An empty pointer will do, as it is enough for the list of pets not to be empty.
    reward.pets.edit().push_back(nullptr);
    reward.items.edit().push_back(makeItem("RedCape"));
    mgr->judgeGameGuide_Reward(&reward);
    EXPECT_EQ(shown(), "Costumes") << "one at a time";
    // The pets were not queued behind the costumes. They come because the same reward is judged
    // again, with costumes now read.
    mgr->judgeGameGuide_Reward(&reward);
    EXPECT_EQ(shown(), "Pets");
}

TEST_F(GameGuideTest, ComesToWhoeverJoinsAGuild) {
    play.player.client.addReceiveFilter(&DataStore::init());
    GuildWindow& guilds = *GuildWindow::open();
    play.client.frames(10);
    guilds.showGuildByName("Wanderers");
    play.client.frames(10);
    play.client.click(guilds.info->page<GuildBasicWidget>()->Btn_Join);
    play.client.frames(10);
    WindowManager::open<MainMenuWindow>(true);
    // The guide belongs to the main screen, so the player goes back there first. Under another
    // window it stays active and is merely hidden, and it returns with the main screen.
    EXPECT_TRUE(play.client.until([this] { return guide.isActive(); }, 5));
    WindowManager::open<GuildWindow>();
    play.client.frames(2);
    EXPECT_FALSE(guide->object()->active()) << "it would look out from under the window";
    WindowManager::open<MainMenuWindow>(true);
    play.client.frames(2);
    EXPECT_EQ(shown(), "The guild's store");
}

TEST_F(GameGuideTest, CountsAsReadUnlessItMayComeAgain) {
    // With true as second argument closing leaves no key, so the guide can come twice.
    for (int i = 0; i < 2; ++i) {
        GameGuideMgr::judge(GameGuideType::FieldBoss, true);
        EXPECT_EQ(shown(), "Field bosses");
    }
    mgr->DevMode = true;
    // The first round is closed in DevMode and not remembered, so the second can show the guide
    // again without it. That one is remembered, and from then on even true does not bring it back.
    for (int i = 0; i < 2; ++i) {
        GameGuideMgr::judge(GameGuideType::FieldBoss);
        EXPECT_EQ(shown(), "Field bosses");
        mgr->DevMode = false;
    }
    GameGuideMgr::judge(GameGuideType::FieldBoss, true);
    EXPECT_EQ(shown(), "");
    GameGuideMgr::judge(GameGuideType::DailyQuest);
    EXPECT_EQ(shown(), "") << "nobody explains that";
}

// No field of the sample game has that name, so all of them get it.
struct ByTheWater {
    const int naming = FieldBattleSceneParam::begun.add(
        [](const FieldBattleSceneParam& field) { field.battleParam()->fieldId = "forest2"; });
    // The list of listeners is static, so ours would go on renaming the fields of later tests.
    ~ByTheWater() { FieldBattleSceneParam::begun.remove(naming); }
};
// Bases are made in the order written here and destroyed in reverse, so the renaming is in place
// before the first field begins and lasts until the last one is gone.
class FishingGuideTest : ByTheWater, public GameGuideTest {};

TEST_F(FishingGuideTest, ComesWithTheFieldOnce) {
    play.travel("WolfMeadow");
    EXPECT_EQ(shown(), "Fishing");
    EXPECT_EQ(read(), "Fishing");
    // The village bears the renamed id too, so it is the key just stored that keeps the guide
    // away.
    play.travel("Village");
    EXPECT_EQ(shown(), "");
}

// The guide would lie on the first friend.
TEST_F(GameGuideTest, LeavesRoomForTheListOfFriends) {
    guide->Show(GameGuideType::ItemCraft, false);
    play.client.frames(2);
    ASSERT_TRUE(guide->object()->active());
    TabMenu* const friends = play.ui().mainMenuWindow()->tabSocial;
    play.client.click(friends);
    play.client.frames(2);
    EXPECT_FALSE(guide->object()->active());
    // The same tab closes the list again, and the guide comes back without being asked for.
    play.client.click(friends);
    play.client.frames(2);
    EXPECT_TRUE(guide->object()->active());
}

// Upright the things that he gets rise through its place.
TEST_F(GameGuideTest, WaitsForWhatThePlayerGets) {
    Screen::resize(720, 1280);
    guide->Show(GameGuideType::ItemCraft, false);
    play.client.frames(2);
    ASSERT_TRUE(guide->object()->active());
    play.ui().popUpMessage(TexturePath("ui/x/Gift"), "Gift");
    play.client.frames(3);
    EXPECT_FALSE(guide->object()->active());
    // The guide returns by itself once the message has gone.
    EXPECT_TRUE(play.client.until([this] { return guide->object()->active(); }, 10));
}

// Whatever ends a guide, the next one comes.
TEST_F(GameGuideTest, TurnsItsPages) {
    after(2), shown(); // weapons and what follows them
    const auto begin = [&] {
        QuestInfo quest;
        quest.questId = 5;
        mgr->judgeGameGuide_Quest(&quest);
    };
    begin();
    EXPECT_FALSE(guide->prevPage->object()->activeSelf());
    play.client.click(guide->object());
    EXPECT_TRUE(guide->textDesc->text.starts_with("What you gather"));
    // The same quest judged again must not throw the reader back to the first page.
    begin();
    EXPECT_TRUE(guide->textDesc->text.starts_with("What you gather"));
    play.client.click(guide->prevPage);
    EXPECT_TRUE(guide->textDesc->text.starts_with("<b>Gathering"));
    // From the first page one click leads to the second, and another one past the end. That closes
    // the guide and counts as reading it, just as the close button does.
    play.client.click(guide->object());
    play.client.click(guide->object());
    EXPECT_FALSE(guide.isActive());
    EXPECT_TRUE(read().ends_with("Collect"));
    GameGuideMgr::judge(GameGuideType::Party);
    EXPECT_TRUE(guide.isActive());

    const auto& ui = play.ui();
    // The party guide was open and is destroyed without being closed. The manager must neither
    // count it as read nor believe that it is still on the screen.
    ui.popups->gameGuide->object()->destroyNow(); // he has left the game
    GameGuideMgr::judge(GameGuideType::Party);
    EXPECT_EQ(shown(), "Parties");
}

// On an upright phone it would lie over them: who taps one of them would turn its page.
TEST(GameGuidePopUp, MakesRoomForEmotionsAndLinesToSay) {
    PlayedField play("Village");
    Screen::resize(720, 1280);
    GameGuidePopUp& guide = *play.ui().popups->gameGuide.get();
    guide.Show(GameGuideType::ItemCraft, false);
    const ChatWindowMini& chat = *play.ui().mainMenuWindow()->chatMini.made();
    for (SceneObject* const opener :
         {chat.Btn_OpenMacro->object(), chat.emotionWidget->Tab_Emoticon->object()}) {
        // The first click opens the panel and the second closes it, so the guide is to be seen
        // exactly when the panel is not.
        for (const bool isOpen : {true, false}) {
            play.client.click(opener);
            play.client.frames(2);
            EXPECT_EQ(guide.object()->active(), !isOpen);
        }
    }
    Screen::resize(1280, 720);
}

TEST(GameGuidePopUp, WaitsInDungeonsAndContests) {
    PlayedBattle play(BattleType::Arena);
    GameGuidePopUp& guide = *play.ui().popups->gameGuide.get();
    guide.Show(GameGuideType::ItemCraft, false);
    play.client.frames(2);
    EXPECT_FALSE(guide.object()->active()) << "it would lie on the clock";
}

} // namespace
} // namespace game
