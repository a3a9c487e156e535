/*
 * Plays news into a running field and checks which popups open, what they say and when they stay
 * away. News comes in through heroNews, through calls on the MainUI, through
 * DataStore::CastleStateChanged or straight through a popup's own Show, and the result is read
 * from the widgets. Several popups remember what they showed last or stay open across steps, so
 * the order of steps within a test matters, and helpers close a popup before asking for it again.
 */
#include "client/widgets/popups/TimedPopUp.h"

#include <gtest/gtest.h>

#include "battle/abilities/MonsterAbilityContext.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/hud/popups/news/BattlePowerUpPopUp.h"
#include "client/hud/popups/news/BossWarningPopUp.h"
#include "client/hud/popups/news/EnterFieldPopUp.h"
#include "client/hud/popups/news/LevelUpPopUp.h"
#include "client/hud/popups/news/QuestNews.h"
#include "client/hud/popups/news/ResultNews.h"
#include "client/hud/popups/news/RewardPopUp.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/net/session/BattlePowerUpHelper.h"
#include "client/net/session/HeroNews.h"
#include "client/net/session/Session.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/strengthening/ItemStrengthenResultEff.h"
#include "client/widgets/popups/BattleWavePopup.h"
#include "core/generic/EventLink.h"
#include "data/framework/Data.h"
#include "data/items/ItemSlotType.h"
#include "data/quests/QuestTable.h"
#include "engine/device/Screen.h"
#include "messages/castle/CastleBattle.h"
#include "messages/global/GlobalField.h"
#include "state/quests/QuestInfo.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

// One played field for each test, with shortcuts to its MainUI and popups. The references point
// into play, so play has to be declared before them.
class News : public testing::Test {
protected:
    PlayedField play{"Village"};
    MainUI& ui = play.ui();
    PopUps& popUps = *ui.popups;

    // Starts each test with the field's popup closed, so that a popup found open later comes from
    // the test itself.
    void SetUp() override { popUps.enterField.Close(); }
};

// The level is written with a separator for thousands, and the popup is gone after 100 frames
// without any call to close it. A harvest result shows its failed part exactly when the harvest
// did not succeed.
TEST_F(News, GoByThemselves) {
    heroNews.level(1234);
    EXPECT_EQ(popUps.levelUp->tmp_level->text, "1,234");
    play.client.frames(100);
    EXPECT_FALSE(popUps.levelUp.isActive());
    for (const bool succeeded : {true, false}) {
        ui.showHarvestResult(succeeded, nullptr);
        EXPECT_EQ(popUps.harvestResult->failed->activeSelf(), !succeeded);
    }
}

// His experience would stay at 0 % without a word.
TEST_F(News, TellWhichLevelIsTheLast) {
    const std::string last = "This is the highest level. You need no more experience.";
    heroNews.level(Data::GetMaxLevel() - 1);
    // Gives a toast time to appear, since the check that follows would pass too easily right after
    // the call.
    play.client.frames(2);
    EXPECT_NE(toast(), last);
    heroNews.level(Data::GetMaxLevel());
    EXPECT_TRUE(play.client.soon([&] { return toast() == last; }));
}

TEST_F(News, NameAFieldOnceForItsMap) {
    EnterFieldPopUp& popUp = *popUps.enterField.get();
    // Closes the popup first, so that isActive tells about this one Show and not about an earlier
    // one.
    const auto shows = [&](const std::string& field) {
        popUp.DoClose();
        popUp.Show(field);
        return popUp.isActive();
    };
    // Sets the remembered field, whatever it was before. Only the field shown last is remembered:
    // WolfMeadow is refused twice in a row but told again once OgreDen has come between.
    shows("OgreDen");
    EXPECT_TRUE(shows("WolfMeadow"));
    EXPECT_EQ(popUp.tmp_fieldName->text, "Wolf Meadow");
    EXPECT_FALSE(shows("WolfMeadow"));
    EXPECT_TRUE(shows("OgreDen"));
    EXPECT_TRUE(shows("WolfMeadow"));
    // The popup is still open from the step before, so this shows that hiding the main menu takes
    // it away.
    ui.hideMainMenu();
    play.client.frames(2);
    EXPECT_FALSE(popUp.isActive()) << "not over other windows";
}

TEST_F(News, TellOfWavesOnlyWhereThereAreSeveral) {
    BattleWavePopup& popUp = *popUps.battleWave.get();
    // Wave 0 and a battle of a single wave are not told. Neither is 10 of 12, so being a later
    // wave of several is not enough by itself; 2 of 3 is told.
    const std::tuple<int32_t, int32_t, bool> cases[] = {
        {0, 3, false}, {1, 1, false}, {10, 12, false}, {2, 3, true}};
    for (const auto& [wave, all, isTold] : cases) {
        popUp.DoClose();
        popUp.ShowWave(wave, all);
        EXPECT_EQ(popUp.isActive(), isTold) << wave << " of " << all;
    }
}

TEST_F(News, WarnOfABossWithOneSound) {
    std::string heard;
    // The callback writes to heard, which is declared first and therefore outlives the link.
    const EventLink hearing(SoundPlayer::sfxWanted, [&](const std::string& sound) { heard += sound + " "; });
    // The second warning arrives while the first is still open and makes no further sound. Once
    // the popup has been closed, the same boss is heard again.
    for (int i = 0; i < 2; ++i) heroNews.bossComes(RaceType("Ogre"), true);
    EXPECT_EQ(heard, "boss_warning ");
    EXPECT_EQ(popUps.fieldBossWarning->fmt->text, "Ogre appears!");
    popUps.fieldBossWarning.Close();
    heroNews.bossComes(RaceType("Ogre"), true);
    EXPECT_EQ(heard, "boss_warning boss_warning ");
}

TEST_F(News, LeaveTheResultOfAStrengtheningInSight) {
    const auto sword = addItem("WornSword_A", 900);
    auto* const result = WindowManager::open<ItemStrengthenResultEff>();
    result->Play(ItemStrengthenResult::Success, 0, sword, itemType("FineWhetstone"));
    MonsterAbilityContext before(10), now(10);
    now.setAbility(MonsterAbilityType::PhysicalAttack, 5);
    popUps.battlePowerUp->Show(before, now);
    // Checks upright and wide screens, since the layout may differ. The frames after resizing let
    // it settle, and then the largest y of the battle power popup must stay under the smallest y
    // of the result, so the two do not overlap.
    for (const auto& [width, height] : {std::pair(720, 1280), std::pair(1280, 720)}) {
        Screen::resize(width, height);
        play.client.frames(5);
        EXPECT_LT(popUps.battlePowerUp->object()->get<Rect>()->max().y,
                  result->resultRoot->get<Rect>()->min().y)
            << width;
    }
}

// The change is that of the abilities: what only looks different says nothing.
TEST_F(News, TellWhatMakesStronger) {
    // Changes the weapon while a BattlePowerUpHelper is alive, so that the helper spans the state
    // before and after. A null name only takes the weapon off.
    const auto wear = [&](const char* name, bool isCosmetic) {
        const BattlePowerUpHelper helper(isCosmetic);
        TeamInfo& team = *play.player.team;
        team.inventory.unequip(ItemSlotType::Equip_Weapon);
        if (name)
            team.inventory.equip(addItem(name, 900 + team.inventory.items.size()),
                                 ItemSlotType::Equip_Weapon);
    };
    BattlePowerUpPopUp& popUp = *popUps.battlePowerUp.get();
    wear("WornSword_A", true);
    // One sword replaces another of the same type, so the abilities come out the same and nothing
    // is told, although this change is not cosmetic.
    wear("WornSword_A", false);
    EXPECT_FALSE(popUp.isActive());
    // Has to be read before the sword is taken off, as the loss is worked out from it below.
    const int32_t armed = play.player.team->getBattlePower();
    wear(nullptr, false);
    EXPECT_TRUE(popUp.isActive() && popUp.down->activeSelf() && !popUp.up->activeSelf());
    // A loss is written as a positive amount; the down arrow alone tells its direction.
    EXPECT_EQ(popUp.tmp_battlePowerInc->text, format("{0:n0}", armed - play.player.team->getBattlePower()));
    wear("WornSword_A", false);
    EXPECT_TRUE(popUp.up->activeSelf() && !popUp.down->activeSelf());
    EXPECT_EQ(popUp.abilityGrid->Objs().size(), 2u) << "physical attack, chance of a critical blow";

    // An ability differs here but the battle power does not: the popup still opens, shows neither
    // arrow and writes 0.
    MonsterAbilityContext before(10), now(10);
    now.setAbility(MonsterAbilityType::PhysicalAttack, 5);
    popUp.Show(before, now);
    EXPECT_TRUE(!popUp.up->activeSelf() && !popUp.down->activeSelf());
    EXPECT_TRUE(popUp.tmp_battlePowerInc->object()->active() && popUp.tmp_battlePowerInc->text == "0");

    play.client.frames(20);
    int sold = 0;
    // Opens a question while the popup is still up. The click on its confirm button must reach it,
    // while a click on the popup itself closes the popup.
    ItemSplitWidget::Ask(play.player.team->inventory.stackables.front(), 1, 1,
                         [&](int32_t count) { sold = count; });
    play.client.frames(20);
    play.client.click(WindowManager::get<ItemSplitWidget>(false)->Btn_Confirm);
    EXPECT_TRUE(sold == 1 && popUp.isActive()) << "it hides no question";
    play.client.click(popUp.object());
    EXPECT_FALSE(popUp.isActive());
}

TEST_F(News, TellTheEndOfAChapterOnce) {
    const auto story = Data::QuestTable()->getQuestsByChapter(1, QuestCategory::Main);
    // With a single quest, front and back would be the same row and the expectations below would
    // contradict each other.
    ASSERT_GT(story.size(), 1u);
    // Closes both popups, then reports the quest as standing at the given task. The return value
    // tells whether the end of the chapter was announced by this call.
    const auto begin = [&](const QuestData& row, std::size_t task) {
        popUps.questTaskStart.Close();
        popUps.questChapterComplete.Close();
        ui.showQuestStartPopUp(QuestInfo(QuestInfo(row), static_cast<int32_t>(task)));
        play.client.frames(3);
        return popUps.questChapterComplete.isActive();
    };
    // The last task of the first quest opens neither popup. The first task of the last quest opens
    // the start popup, and only the last task of the last quest ends the chapter.
    EXPECT_FALSE(begin(*story.front(), story.front()->tasks.size() - 1));
    EXPECT_FALSE(popUps.questTaskStart.isActive()) << "a reward is no news yet";
    EXPECT_FALSE(begin(*story.back(), 0));
    EXPECT_TRUE(popUps.questTaskStart.isActive());
    EXPECT_TRUE(begin(*story.back(), story.back()->tasks.size() - 1));
}

TEST_F(News, TellOfCastlesAndOtherServers) {
    using Phase = CastleInfo::Phase;
    DataStore::Castle castle;
    castle.castleId = "OldCastle";
    // The start of a battle is no result, so the widget is not even loaded. The step from Battle
    // back to Bid is what brings the message.
    DataStore::CastleStateChanged(Phase::Bid, Phase::Battle, castle);
    EXPECT_FALSE(ui.castleBattleResultNotifyWidget.IsLoaded());
    DataStore::CastleStateChanged(Phase::Battle, Phase::Bid, castle);
    // Only castleId is set, so the place of the holder's name reads "-".
    EXPECT_EQ(ui.castleBattleResultNotifyWidget->msg->text, "- now holds Old Castle");
    ui.castleBattleResultNotifyWidget->DoClose();

    ClientSaveData::SelectedGameServerIdx.set(1);
    NetMsg::GlobalField_BossKilledNotify notify;
    notify.bossType = "Ogre";
    notify.killerName = "Robin";
    // The player is on server 1. The win of server 2 comes first, so that an open widget cannot be
    // left over from the player's own server.
    for (const int32_t winner : {2, 1}) {
        notify.winnerServer = winner;
        heroNews.globalBossKilled(notify);
        EXPECT_EQ(ui.globalFieldResultNotifyWidget->isActive(), winner == 1);
    }
    EXPECT_NE(ui.globalFieldResultNotifyWidget->msg->text.find("Robin"), std::string::npos);
}

} // namespace
} // namespace game
