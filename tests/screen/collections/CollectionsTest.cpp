/*
 * Opens the windows for collections and stones on a player whose belongings are written straight
 * into the records, and takes pictures of their states. The tests check little by themselves: a
 * null pointer would stop them, but what is right or wrong shows in the pictures. Each test leads
 * one window through several states, so the order of clicks and closings matters, as every picture
 * builds on the state that the step before has left.
 */
#include "client/collections/sets/CollectionAutoCompleteWidget.h"
#include "client/collections/sets/CollectionBuffListWidget.h"
#include "client/collections/sets/CollectionImprintWidget.h"
#include "client/collections/sets/CollectionListWidget.h"
#include "client/collections/sets/CollectionWindow.h"
#include "client/collections/stones/BrekStoneCompletedCountWidget.h"
#include "client/collections/stones/BrekStoneDetailWidget.h"
#include "client/collections/stones/BrekStoneWindow.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CollectionTable.h"
#include "records/team/pets/PetSchema.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class Collections : public PlayedScreen {
protected:
    // The pictures depend on these amounts: three owls and a fox, two bows and two swords (901 and
    // 903 are odd and become bows, 902 and 904 swords), and collections that are partly filled or
    // completed. A change here changes the pictures of several tests.
    void prepare() override {
        for (uint64_t id = 1; id <= 3; ++id) mine().addPet(std::make_shared<PetSchema>(id, 0, "Owl"));
        mine().addPet(std::make_shared<PetSchema>(4, 0, "Fox"));
        for (uint64_t id = 901; id <= 904; ++id) addItem(id % 2 ? "WornBow_B" : "WornSword_C", id);
        addItem("Lantern", 905);
        addMaterial("WolfPelt", 18);
        addMaterial("IronOre", 4);
        mine().setCollectionImprinteds(2, {12, 30, 0});
        mine().setCollectionImprinteds(4, {1});
        mine().addCollectionsCompleted(10, 0);
        mine().addCollectionsCompleted(3, TimeUtil::GetCurrentUSec() + 86400 * 12);
        mine().team.gold = 12345;
    }
};

TEST_F(Collections, ShowWhatIsMissing) {
    auto* const collections = WindowManager::open<CollectionWindow>(false, CollectionType::Item);
    look("collections");
    play.client.click(collections->list->includeCompleted);
    look("collections-complete");
    // A second click on the same toggle undoes the first, so that the next pictures start from the
    // list as it was.
    play.client.click(collections->list->includeCompleted);
    // Collection 2 already has counts from prepare(), so its imprint starts from a partly filled
    // state.
    const CollectionData& trophies = *Data::CollectionTable()->Get(2);
    collections->detail->Set(&trophies);
    collections->detail->OnImprint(trophies, 0);
    look("collections-many");
    // One Close leaves the window itself in use, for its detail is set again just below. After the
    // second imprint two are called, before the window opens anew with another type.
    collections->Close();
    const CollectionData& weapons = *Data::CollectionTable()->Get(1);
    collections->detail->Set(&weapons);
    collections->detail->OnImprint(weapons, 0);
    look("collections-one");
    collections->Close();
    collections->Close();
    WindowManager::open<CollectionWindow>(false, CollectionType::Period);
    play.client.frames(3);
    // This still goes through the pointer from the first opening, so it relies on the window
    // object outliving its closing and being used again.
    play.client.click(collections->list->btnPeriodFilter);
    look("collections-kinds");
}

TEST_F(Collections, TakeAllAtOnce) {
    auto* const collections = WindowManager::open<CollectionWindow>(false, CollectionType::Pet);
    look("collections-pets");
    play.client.click(collections->Btn_AutoComplete);
    look("collections-all");
}

TEST_F(Collections, TellWhatTheyBring) {
    auto* const collections = WindowManager::open<CollectionWindow>(false, CollectionType::Item);
    play.client.frames(3);
    play.client.click(collections->Btn_ShowBuffList);
    look("collections-bonuses");
    const auto& bonuses = static_cast<CollectionBuffListWidget&>(*collections->buffDetailList);
    Input::movePointer(Rect::of(*bonuses.grid->Objs().front()).center());
    // The pointer stays down until the picture is taken, because the tooltip is wanted while the
    // press lasts. The wait ends as soon as the tooltip is active.
    Input::press(Key::pointer);
    play.client.until([&] { return bonuses.tooltip->object()->activeSelf(); }, 2);
    look("collections-sources");
    Input::release(Key::pointer);
    play.client.frames(3);
    collections->Close();
    play.client.frames(3);
    play.client.click(collections->Btn_Filter);
    look("collections-filter");
    collections->Close();
    WindowManager::open<CollectionWindow>(false, CollectionType::Period);
    play.client.frames(3);
    play.client.click(collections->list->btnPeriodFilter);
    // The element is searched by its filter type and not by its place, so the order of the filters
    // may change without harm to the test.
    for (auto* const each : collections->list->objPeriodFilter->allInTree<CollectionPeriodFilterElement>())
        if (each->filterType == CollectionPeriodFilterElement::FilterType::includeCompleted)
            play.client.click(each->selectTab);
    play.client.click(collections->list->btnPeriodFilterExit);
    look("collections-time");
}

TEST_F(Collections, StonesHaveLevels) {
    addMaterial("GoblinEar", 12);
    addMaterial("HealingHerb", 3);
    addMaterial("State_Keeper", 2);
    mine().collection.AddCollected(1000001, 4, 0);
    mine().collection.AddCollected(1000002, 2, 0);
    mine().collection.AddCollected(1000003, 1, 0);
    mine().collection.AddCollected(1000007, 2, TimeUtil::GetCurrentUSec() + 86400 * 3);
    auto* const stones = WindowManager::open<BrekStoneWindow>();
    look("stones");
    // Of the four stones, 1000007 alone was added with a time other than 0, which is why the
    // picture of times shows this one.
    stones->detail->Set(Data::BrekStoneTable()->Get(1000007));
    play.client.click(stones->detail->useStatKeeper);
    look("stones-time");
    play.client.click(stones->Btn_ShowCompletedCount);
    look("stones-milestones");
    stones->completedCount->Close();
    play.client.frames(3);
    play.client.click(stones->Btn_ShowBuffList);
    look("stones-bonuses");
}

} // namespace
} // namespace game
