// A newcomer taps the quest of his story, takes what it brings, and stands up again when he has fallen. That
// must be enough for every class.
#include "client/app/options/OptionManager.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/hud/popups/deaths/DieHelpPopUp.h"
#include "client/net/session/CurrentBattle.h"
#include "engine/loop/FrameLoop.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

class FirstHour : public testing::TestWithParam<const char*> {
protected:
    PlayedField play{"Village", GetParam()};
    const QuestTotalInfo& log = play.player.team->quest;
    int deaths = 0;

    // Presses what a player would press: called once a second.
    void tap() {
        if (play.hero().IsDead()) {
            HudPart<DieHelpPopUp>& help = play.ui().popups->dieHelp;
            if (!help.isActive()) return;
            ++deaths;
            play.client.click(help->btnStartRevive);
            play.client.until([&] { return !play.hero().IsDead(); }, 5);
        } else if (play.ui().dialog()->isPlaying()) {
            play.ui().dialog()->Stop(true, false);
        } else if (!QuestManager::instance().activeQuest()) {
            QuestManager::instance().activateQuest(log.mainQuest(), false);
        }
    }
};

TEST_P(FirstHour, LeadsPastTheOgre) {
    constexpr int32_t ogre = 6;
    OptionManager::options.autoQuestProgress.set(1);
    double next = 0;
    const auto isPast = [&] {
        if (CurrentBattle::hero() && FrameLoop::time() >= next) {
            tap();
            next = FrameLoop::time() + 1;
        }
        return log.mainQuestId() > ogre;
    };
    EXPECT_TRUE(play.client.until(isPast, 15 * 60)) << log.mainQuestId();
    EXPECT_LE(deaths, 3);
    EXPECT_GE(play.player.team->level(), 7);
}

// As in the fields behind it. He has the skill and the potions that each character begins with: of a higher
// level he would know all skills, and could heal himself.
TEST(Newcomers, CanHuntByThemselvesWhereTheGameBegins) {
    constexpr float minutes = 10;
    PlayedField play("WolfMeadow", "Crusader");
    play.fight();
    EXPECT_FALSE(play.client.until([&] { return play.there().IsDead(); }, minutes * 60));
    EXPECT_GE(play.player.theirs().level(), 4);
}

INSTANTIATE_TEST_SUITE_P(Classes, FirstHour, testing::Values("Crusader", "ShadowArrow", "DarkWizard"));

} // namespace
} // namespace game
