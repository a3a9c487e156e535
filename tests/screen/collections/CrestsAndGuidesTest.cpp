/*
 * Fills crests and guide progress through the player's records and takes pictures of the windows
 * that show them. Tabs are changed through tap(), which finds them by their position in the bar,
 * so a new order of tabs would put the wrong page under a picture's name.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/collections/crests/CrestSlotsWidget.h"
#include "client/collections/crests/CrestWindow.h"
#include "client/collections/encyclopedia/EncyclopediaWindow.h"
#include "client/collections/fieldguide/FieldGuideWindow.h"
#include "client/inventory/sources/AcquirableInfoManager.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/Window.h"
#include "server/subjects/FieldGuide.h"
#include "state/collections/GuideProgress.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class CrestsAndGuides : public PlayedScreen {
protected:
    void prepare() override { mine().team.gold = 12345; }
    // Two frames pass first, so that a bar just opened or changed is ready for the click. An index
    // beyond the last tab throws in at() and fails the test.
    void tap(const TabMenuGroupWidget& bar, std::size_t i) {
        play.client.frames(2);
        play.client.click(bar.object()->allInTree<TabMenu>(false).at(i));
    }
};

TEST_F(CrestsAndGuides, CrestsStandOnTheirBoard) {
    auto* const crests = WindowManager::open<CrestWindow>();
    look("crests-none");
    addMaterial("CrestJewel_01", 40);
    // Spreads the values 1 to 6 over the board: slot 0 gets 1, slot 5 gets 35 % 6 + 1 = 6, and
    // slot 6 starts again with 1.
    for (int32_t slot = 0; slot < 25; ++slot) mine().collection.SetCrestBuff(slot, slot * 7 % 6 + 1);
    // With five slots to a row these are the second row and the diagonal from 0 to 24, which share
    // slot 6. The diagonal has only even slots and so gets 4 throughout, while the row alternates
    // between 1 and 4.
    for (const int32_t slot : {5, 6, 7, 8, 9, 0, 12, 18, 24})
        mine().collection.SetCrestBuff(slot, slot % 2 ? 1 : 4);
    // The records changed behind the back of an open window, so it has to be told to show them
    // afresh.
    WindowManager::Invalidate();
    look("crests");
    play.client.click(crests->list->Tab_LockOn);
    play.client.frames(2);
    for (const std::size_t slot : {6, 7, 12}) play.client.click(crests->list->grid->Objs()[slot]);
    play.client.click(crests->Tab_JewelBuff);
    look("crests-lines");
}

TEST_F(CrestsAndGuides, TheFieldGuideTellsWhatIsMissing) {
    for (const auto& [target, number] :
         {std::pair("Wolf", 10), {"Boar", 3}, {"GoblinArcher", 2}, {"Ogre", 1}})
        GuideProgress::count(mine(), FieldGuideType::Hunt, target, number);
    auto* const guide = WindowManager::open<FieldGuideWindow>();
    look("fieldguide");
    tap(*guide->tabs, 1);
    look("fieldguide-finds");
}

TEST_F(CrestsAndGuides, TheEncyclopediaShowsAllKinds) {
    auto* const book = WindowManager::open<EncyclopediaWindow>();
    look("encyclopedia-pets");
    tap(*book->tabs, 1);
    look("encyclopedia-vehicles");
    tap(*book->tabs, 2);
    look("encyclopedia-costumes");
    tap(*book->tabs, 3);
    look("encyclopedia-places");
    book->OnSubFilterChanged("Equip_Weapon");
    look("encyclopedia-gear");
    tap(*book->tabs, 4);
    look("encyclopedia-supplies");
    ModuleManager::instance().start(ModuleManager::AddModule<AcquirableInfoManager>());
    book->ShowAcquirablesItem(itemType("GoblinEar"));
    look("encyclopedia-sources");
}

} // namespace
} // namespace game
