/*
 * Brings up what can pop up over a battle, alone and together, and pictures it, so that one can
 * see whether the parts cover each other. The tests call the UI, the popups or heroNews directly
 * instead of playing until the events happen. The fixture gives them a quiet field with the
 * greeting already closed. Between steps a test hides or stops what it showed, save where the
 * crowd is the point. Whether guide texts fit is checked in code, in two languages and two screen
 * shapes.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/view/Combatant.h"
#include "client/events/GlobalDropStatusUI.h"
#include "client/events/buttons/MainUIEventButtonGrid.h"
#include "client/hud/guides/GameGuidePopUp.h"
#include "client/hud/menu/PkDeathWidget.h"
#include "client/hud/popups/deaths/DieHelpPopUp.h"
#include "client/hud/popups/news/EnterFieldPopUp.h"
#include "client/hud/popups/news/ResultNews.h"
#include "client/hud/targets/BossTargetHud.h"
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"
#include "client/inventory/bag/TempInventoryWidget.h"
#include "client/modes/dungeons/DungeonUIs.h"
#include "client/net/session/HeroNews.h"
#include "client/net/session/Session.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/news/IngamePushManager.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/channels/ChannelWidget.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "data/texts/DialogTable.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/rewards/RewardInfo.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// The window and the ui reference both hang on play, which therefore has to be declared before
// them. The hero starts at level 5, which the reward test takes up when it tells of a rise from 5
// to 6.
class PopUpLooks : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader", 5};
    TestWindow window{play.client};
    MainUI& ui = play.ui();

    void SetUp() override {
        if (!window) GTEST_SKIP() << "no display";
        ui.start(ModuleManager::AddModule<ContentsUnlockStore>());
        // The store is started and then handed the team as at a login, so that it knows the hero
        // before a test asks for unlocked contents.
        ContentsUnlockStore::Instance->OnLogIn(*play.player.team);
        play.keepPeace();
        // The greeting on entering the field would otherwise stand in the first pictures. The test
        // that wants it shows it again itself.
        ui.popups->enterField.Close();
    }
    // Lets the popup settle for some frames, twenty unless told otherwise, and takes one picture.
    // Tests that want the upright screen too count the frames themselves and call lookUprightToo.
    void look(const char* name, int32_t frames = 20) {
        play.client.frames(frames);
        window.look(name);
    }
};

TEST_F(PopUpLooks, AskWhereTheFallenHeroLivesAgain) {
    ui.showDeath(DeathPopUp::DieHelp, play.hero());
    play.client.frames(20);
    window.lookUprightToo("death");
    // This button is switched on by hand so that the popup is pictured with it, whatever the field
    // would offer. The remaining time is set to 5 for the same picture.
    ui.popups->dieHelp->btnReviveRecommendedField->object()->setActive(true);
    ui.popups->dieHelp->SetRemainTime(5);
    look("death-all");
    ui.hideDeath();
    // The popup wants a monster to tell of. The nearest wolf does here, so nobody has to die for
    // it.
    ui.showDeath(DeathPopUp::QuestDungeonDie, *play.nearest("Wolf")->monster());
    look("death-quest");
    ui.hideDeath();
    ui.showDeath(DeathPopUp::Die, play.hero());
    play.client.frames(20);
    window.lookUprightToo("death-back");
}

TEST_F(PopUpLooks, TellWhatTheHeroGot) {
    // The same reward serves twice: applied to the session it makes the running news, and further
    // down it fills the reward popup.
    RewardInfo reward;
    reward.exp =
        GainExpInfo{.prevLevel = 5, .newExp = 9000, .newLevel = 6, .gainExp = 5000, .isLevelUp = true};
    reward.items.edit() = {makeItem("FineSword_A"), makeItem("HuntersBelt")};
    reward.materials.edit() = {std::make_shared<MaterialSchema>(0, itemNumber("WolfPelt"), 6),
                               std::make_shared<MaterialSchema>(0, itemNumber("HealingHerb"), 2)};
    heroNews.contentsOpen({ContentType::Battle_Arena});
    play.client.frames(50);
    Session::instance()->applyReward(&reward);
    play.client.frames(60);
    window.lookUprightToo("news-got");
    // The dialog is played by the name of its entry, so the table has to be loaded before Play
    // looks for it.
    TestTexts::load<DialogTable>();
    ui.dialog()->Play({"OgreAhead"}, nullptr, true);
    play.client.frames(3);
    window.look("news-got-and-told");
    ui.dialog()->ClearAndStop();
    // The popup gets a shared copy, as the reward itself lives on the stack of this test.
    ui.showRewardPopUp(std::make_shared<RewardInfo>(reward));
    heroNews.bossComes(RaceType("Ogre"), true);
    look("news-reward");
}

TEST_F(PopUpLooks, ShowTheWay) {
    // The target field is another than the one played, so the way is long enough to be told. The
    // test at the end of the crowd of popups uses the same move.
    ui.heroController()->Behave(std::make_shared<MoveToBehaviour>("Village", Vector3(0, 0, 0), 1, false));
    play.client.frames(35);
    window.lookUprightToo("news-way");
}

TEST_F(PopUpLooks, TellWhatHappens) {
    // The invitation is told in the name of somebody else, so just the name and the race are
    // filled in.
    AvatarGuildSchema friendly;
    friendly.teamName = "Robin";
    friendly.raceType = RaceType("DarkWizard");
    ui.showDungeonRoomInvite("OldMine", 1, 0, friendly);
    ui.showQuestStartPopUp(*Session::getTeamInfo()->quest.mainQuest());
    heroNews.jobLevel(JobType::Mining, 4);
    // A harvest that failed has nothing to show, hence the null in place of a result.
    ui.showHarvestResult(false, nullptr);
    look("news-happening");
}

// All that one moment can bring, beside all buttons that there are and the clock of a dungeon.
TEST_F(PopUpLooks, EverythingHasItsPlace) {
    MainMenuWindow& bar = *ui.mainMenuWindow();
    Monster& boss = *play.nearest("Boar")->monster();
    ui.bossTargetHud()->Set(&boss);
    ui.setMainTarget(play.nearest("Wolf")->monster());
    // The list names its type because the members are of different classes, and some are held by
    // handles that need get(). As bare Component pointers they can be switched on in one loop,
    // whether or not the game would show them now.
    for (Component* const each : std::initializer_list<Component*>{
             bar.Btn_BattleStatus, bar.Btn_EventAchievement, bar.Btn_EventPremiumPass, bar.Btn_StarterPack,
             bar.Btn_SpecialOffer, bar.Btn_tempInven.get(), bar.pkDeathWidget.get(),
             bar.globalDropStatus.get()})
        each->object()->setActive(true);
    for (SceneObject* const each : bar.eventButtons->object()->children()) each->setActive(true);
    // The dungeon's UI is made by hand under its usual root, so its clock takes its place without
    // a dungeon being entered. The wave is filled in as 1 of 2.
    auto* const dungeon = Templates::make<ExpDungeonUI>("Ui/DungeonUI/ExpDungeonUI", ui.dungeonUIRoot());
    GUIHelper::setFormat(dungeon->tmp_wave, 1, 2);
    play.client.frames(5);
    window.lookUprightToo("together-buttons");

    ui.heroController()->Behave(std::make_shared<MoveToBehaviour>("Village", Vector3(0, 0, 0), 1, false));
    play.client.frames(60); // it tells of long ways only
    ui.popups->warpFieldPopUp->Show("Village", "", false, false, false, {});
    ui.popups->gameGuide->Show(GameGuideType::ItemStrength, false);
    ui.showQuestStartPopUp(*Session::getTeamInfo()->quest.mainQuest());
    // The arrow goes to the popup itself, while SetUp closes it with a dot, which acts on the
    // handle around it.
    ui.popups->enterField->Show("GoblinCamp");
    heroNews.level(6);
    heroNews.contentsOpen({ContentType::Battle_Arena, ContentType::SkillSlot_02});
    IngamePushManager::Push(PushType::Guild_Ban);
    play.client.frames(30);
    window.lookUprightToo("together-news");
}

// Shows every guide in each language on a wide and on a tall screen, and expects that no text had
// to be cut. A failure prints the width, which tells the two shapes apart, and the text.
TEST_F(PopUpLooks, TellEachGuideInFull) {
    GameGuidePopUp& guide = *ui.popups->gameGuide.get();
    for (const auto language : {LanguageType::English, LanguageType::Korean}) {
        // The texts of this language are loaded for one turn of the loop, before any guide is
        // shown with them.
        const TestTexts texts(language);
        // The first pair is spelled out so that the compiler can take the type of the list from
        // it; the second may then stay in bare braces.
        for (const auto& [width, height] : {std::pair(1280, 720), {720, 1280}}) {
            Screen::resize(width, height);
            for (const GameGuideType type : EnumUtil<GameGuideType>::GetValues()) {
                guide.Show(type, false);
                // The lines are laid out anew after a change of text or size, so the check waits
                // for two frames.
                play.client.frames(2);
                EXPECT_FALSE(guide.textDesc->lines().shortened) << width << ": " << guide.textDesc->text;
            }
        }
    }
}

TEST_F(PopUpLooks, SpeechLeavesTheTargetInSight) {
    TestTexts::load<DialogTable>();
    // Both are up at once: the target's bar is set first, then the talk at the right top comes
    // beside it.
    ui.bossTargetHud()->Set(play.nearest("Boar")->monster());
    ui.playRightTopDialog({"WolvesAhead"}, nullptr);
    play.client.frames(5);
    window.lookUprightToo("target-and-talk");
}

// Events run for days: whatever opens meanwhile leaves their buttons free.
TEST_F(PopUpLooks, LeaveEventsInSight) {
    TestTexts::load<DialogTable>();
    ChannelWidget& channels = *ui.mainMenuWindow()->channelWidget.get();
    const SceneObject& events = *ui.mainMenuWindow()->eventButtons->object();
    // The buttons are switched on by hand, as no event need be running. They stay on through all
    // the pictures below, each of which adds one other thing to the screen.
    for (SceneObject* const each : events.children()) each->setActive(true);
    play.client.click(channels.channelOpen);
    EXPECT_TRUE(play.client.soon([&] { return channels.IsOpened(); }));
    play.client.frames(2);
    window.lookUprightToo("events-channels");
    // The channel list is closed before the dialog comes, so that each picture shows the event
    // buttons beside one thing alone.
    channels.OnCloseChannelChange();
    ui.dialog()->Play({"OgreAhead"}, nullptr, true);
    play.client.click(ui.dialog()->bg);
    window.lookUprightToo("events-balloon");
    ui.dialog()->ClearAndStop();
    ui.showDeath(DeathPopUp::DieHelp, play.hero());
    play.client.frames(20);
    window.lookUprightToo("events-death");
    ui.hideDeath();
    ui.popups->beginnerTutorialPopUp->Show(TutorialInfoType::Info_E_Strengthen, nullptr);
    play.client.frames(15);
    window.lookUprightToo("events-tutorial");
}

} // namespace
} // namespace game
