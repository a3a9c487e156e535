/*
 * Follows quests from the list beside the hero to the popup of the reward and into the quest book,
 * with a picture at each stop. The quests are put straight into the team's log, and QuestManager
 * is then told to spread the change. The book is opened by category, so the daily quests and the
 * scrolls are pictured without clicking through tabs.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/hud/quests/QuestDetailWindow.h"
#include "client/hud/quests/QuestList.h"
#include "client/hud/quests/QuestWidgetList.h"
#include "client/hud/quests/QuestWindow.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "data/texts/QuestDescTable.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(Quests, StandBesideTheHeroAndInTheirBook) {
    PlayedField play("WolfMeadow");
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    auto* const starter = SceneObject::create("starter")->add<Component>();
    starter->start(ModuleManager::AddModule<ContentsUnlockStore>());
    TestTexts::load<QuestDescTable>();
    // A reference, not a copy: what is added here lands in the team that the UI reads.
    QuestTotalInfo& log = play.player.team->quest;
    // Quest 101 goes in with 0 and quest 131 with 3 as the second value, so the list holds two
    // quests in different states.
    for (const int32_t id : {101, 131}) log.AddQuest(id, id == 131 ? 3 : 0, 0);
    QuestManager::instance().fireQuestChanged();
    play.client.frames(5);
    // Index 1 is the second entry of the list, so the quests must be in it by now, which is why
    // frames pass after the change is fired.
    play.client.click(play.ui().mainMenuWindow()->questlist->grid->Objs()[1]);
    play.client.frames(30);
    window.lookUprightToo("quests");
    QuestManager::instance().DeactivateQuest();
    play.ui().showQuestPopUp(log.mainQuest(), QuestPopUp::PopUpType::ReceiveReward);
    play.client.frames(30);
    window.lookUprightToo("quest-reward");
    play.ui().popups->quest.Close();

    auto* const book = WindowManager::open<QuestWindow>(true, QuestCategory::Daily);
    play.client.frames(2);
    window.lookUprightToo("quest-book");
    play.client.click(book->questList->list->getFirst()->get<QuestListItem>()->questWidget->object());
    play.client.frames(2);
    window.lookUprightToo("quest-book-daily");
    // The scroll is added before the book is opened at its category, so that the page has an entry
    // to show.
    play.player.team->scrollQuest.Add(111, 2);
    WindowManager::open<QuestWindow>(true, QuestCategory::Scroll);
    play.client.frames(2);
    window.lookUprightToo("quest-book-scrolls");
}

} // namespace
} // namespace game
