#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/view/Combatant.h"
#include "client/hud/popups/deaths/DieHelpPopUp.h"
#include "client/hud/popups/news/ResultNews.h"
#include "client/net/session/HeroNews.h"
#include "client/net/session/Session.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/rewards/RewardInfo.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class PopUpLooks : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader", 5};
    TestWindow window{play.client};
    MainUI& ui = play.ui();

    void SetUp() override {
        if (!window) GTEST_SKIP() << "no display";
        play.keepPeace();
    }
    void look(const char* name, int32_t frames = 20) {
        play.client.frames(frames);
        window.look(name);
    }
};

TEST_F(PopUpLooks, AskWhereTheFallenHeroLivesAgain) {
    ui.showDeath(DeathPopUp::DieHelp, play.hero());
    play.client.frames(20);
    window.lookUprightToo("death");
    ui.popups->dieHelp->btnReviveRecommendedField->object()->setActive(true);
    ui.popups->dieHelp->SetRemainTime(5);
    look("death-all");
    ui.hideDeath();
    ui.showDeath(DeathPopUp::QuestDungeonDie, *play.nearest("Wolf")->monster());
    look("death-quest");
    ui.hideDeath();
    ui.showDeath(DeathPopUp::Die, play.hero());
    look("death-back");
}

TEST_F(PopUpLooks, TellWhatTheHeroGot) {
    RewardInfo reward;
    reward.exp =
        GainExpInfo{.prevLevel = 5, .newExp = 9000, .newLevel = 6, .gainExp = 5000, .isLevelUp = true};
    reward.items.edit() = {makeItem("FineSword_A"), makeItem("HuntersBelt")};
    reward.materials.edit() = {
        std::make_shared<MaterialSchema>(0, static_cast<int32_t>(itemType("WolfPelt")), 6),
        std::make_shared<MaterialSchema>(0, static_cast<int32_t>(itemType("HealingHerb")), 2)};
    Session::instance()->applyReward(&reward);
    play.client.frames(60);
    window.lookUprightToo("news-got");
    ui.showRewardPopUp(std::make_shared<RewardInfo>(reward));
    heroNews.bossComes(RaceType("Ogre"), true);
    look("news-reward");
}

TEST_F(PopUpLooks, ShowTheWay) {
    ui.heroController()->Behave(std::make_shared<MoveToBehaviour>("Village", Vector3(0, 0, 0), 1, false));
    play.client.frames(35);
    window.lookUprightToo("news-way");
}

TEST_F(PopUpLooks, TellWhatHappens) {
    AvatarGuildSchema friendly;
    friendly.teamName = "Robin";
    friendly.raceType = RaceType("DarkWizard");
    ui.showDungeonRoomInvite("OldMine", 1, 0, friendly);
    ui.showQuestStartPopUp(*Session::getTeamInfo()->quest.mainQuest());
    heroNews.jobLevel(JobType::Mining, 4);
    ui.showHarvestResult(false, nullptr);
    look("news-happening");
}

} // namespace
} // namespace game
