/*
 * Plays the return of lost swords and pets, from the tap on an event button down to the server's
 * inventory. A test puts things into the server's LostThings before it opens the window, since the
 * list is expected right after opening. It then taps a line and the confirm button and compares
 * texts, lines and what client and server hold. The window pointer is null until open() has run,
 * so lines() and the tabs can be read only after it.
 */
#include "client/events/bringback/BringBackConfirmWindow.h"
#include "client/events/bringback/BringBackWindow.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"
#include "data/events/BringBackTable.h"
#include "data/framework/Data.h"
#include "messages/pets/Pets.h"
#include "server/Answers.h"
#include "server/subjects/LostThings.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/PlayedEvents.h"

namespace game {
namespace {

class BringBackTest : public PlayedEvents {
protected:
    BringBackWindow* window = nullptr;

    // The kind picks the list: 1 leads to the equipment tabs, 2 to the pets.
    void open(int32_t kind) {
        tap(button(EventDataType::BringBack, kind));
        window = WindowManager::get<BringBackWindow>(false);
        ASSERT_TRUE(window && window->isActive());
    }
    // The grid may hold inactive cells as well, so these are left out and index 0 is the first
    // line on show. Fetch the lines anew after a page or the list has changed.
    std::vector<BringBackListItem*> lines() const {
        std::vector<BringBackListItem*> all;
        for (SceneObject* const each : window->grid->Objs())
            if (each->active()) all.push_back(each->get<BringBackListItem>());
        return all;
    }
    static std::vector<std::string> tabsOf(const TabMenuGroupWidget& tabs) {
        std::vector<std::string> all;
        for (SceneObject* const each : tabs.object()->children())
            if (each->activeSelf()) all.push_back(each->get<TabMenu>()->getText());
        return all;
    }
    void tapTab(const TabMenuGroupWidget& tabs, std::size_t at) {
        play.client.click(tabs.object()->children()[at]->get<TabMenu>());
    }
};

TEST_F(BringBackTest, ASwordThatWasDestroyedComesBack) {
    const auto sword = makeItem("WornSword_A", 71);
    // The level marks this sword, so that it can be told from another of its type at the end.
    sword->strengthen = 5;
    LostThings::keep(play.player.there(), *sword);
    open(1);
    EXPECT_EQ(tabsOf(*window->mainTabs), (std::vector<std::string>{"Equipment", "Fancy jewellery"}));
    EXPECT_EQ(window->remainCount->text, "0 / 3");
    ASSERT_EQ(lines().size(), 1u);
    EXPECT_FALSE(window->grid->nothing->active());
    tap(lines()[0]->Btn_BringBack);
    EXPECT_EQ(GUIHelper::RemoveTagOfText(window->confirm->label->text), "Worn sword") << "its tile tells +5";
    tap(window->confirm->Btn_Confirm);
    EXPECT_EQ(window->remainCount->text, "1 / 3");
    EXPECT_EQ(lines().size(), 0u);
    EXPECT_TRUE(window->grid->nothing->active()) << "it says so";
    const auto isIt = [](const auto& item) {
        return item->type == itemNumber("WornSword_A") && item->strengthen == 5;
    };
    // Exactly one on both sides: the sword is neither missing nor doubled, and client and server
    // agree.
    for (const TeamInfo* const each : bothSides(play.player))
        EXPECT_EQ(std::ranges::count_if(each->inventory.items, isIt), 1);
}

TEST_F(BringBackTest, GivesBackAFewPetsOnly) {
    // Twelve pets, of which the second page shows two, so a page holds ten.
    for (uint64_t id = 81; id <= 92; ++id)
        LostThings::keep(play.player.there(), PetSchema(id, 0, id == 81 ? "Fox" : "Owl"));
    open(2);
    EXPECT_EQ(tabsOf(*window->mainTabs), std::vector<std::string>{"Pets"});
    tap(window->Btn_NextPage);
    EXPECT_EQ(window->page->text, "2");
    ASSERT_EQ(lines().size(), 2u);
    // There is no third page, which a toast says.
    tap(window->Btn_NextPage);
    EXPECT_EQ(toast(), textOf("BringBackWindow", "emptynomore"));
    // Both lines of page 2 go, ten pets remain, and the window has to step back to page 1 by
    // itself.
    for (int32_t i = 0; i < 2; ++i) {
        tap(lines()[0]->Btn_BringBack);
        tap(window->confirm->Btn_Confirm);
    }
    EXPECT_EQ(window->page->text, "1") << "the second one is empty";
    tap(lines()[0]->Btn_BringBack);
    tap(window->confirm->Btn_Confirm);
    EXPECT_EQ(theirs().petList.size(), 3u);
    EXPECT_EQ(mine().petList.size(), 3u);
    tap(lines()[0]->Btn_BringBack);
    EXPECT_EQ(toast(), textOf("toasts", "bringback.noticket"));

    // Sent past the window, to show that the server keeps the limit of three by itself.
    NetMsg::BringBack_Execute more;
    more.listKey = std::make_shared<NetMsg::BringBackListKey>(window->getParam<uint64_t>(),
                                                              NetMsg::BringBackSubType::Pet, 0, 0);
    more.uid = 90;
    EXPECT_EQ(play.player.refused(more), "event.usedup");
}

// The tables that players have name no grade for pets, also when the server is their own.
TEST_F(BringBackTest, PetsComeBackByPlayersTables) {
    // A table made afresh has the value that stands when the loaded file names none.
    changeable(Data::LoadedTable<BringBackTable>()).PetGradeLimit = BringBackTable().PetGradeLimit;
    LostThings::keep(play.player.there(), PetSchema(81, 0, "Owl"));
    open(2);
    EXPECT_EQ(lines().size(), 1u);
    EXPECT_EQ(window->petDesc->grade->text.find("RS"), std::string::npos) << "no pet has that grade";
}

TEST_F(BringBackTest, WhatWasRentedIsOverWithItsTime) {
    for (const int32_t left : {-10, 3600}) {
        PetSchema owl(static_cast<uint64_t>(4000 + left), 0, "Owl");
        // Despite its name the clock counts seconds here: one owl ran out ten seconds ago, the
        // other has an hour left. In 32-bit unsigned sums, adding the cast -10 takes ten away.
        owl.periodEndTime = TimeUtil::GetCurrentUSec() + static_cast<uint32_t>(left);
        LostThings::keep(play.player.there(), owl);
    }
    open(2);
    EXPECT_EQ(lines().size(), 1u);
}

// The page of the tab before comes late.
TEST_F(BringBackTest, ShowsOnlyWhatBelongsToTheChosenTab) {
    LostThings::keep(play.player.there(), *makeItem("WornSword_A", 71));
    open(1);
    ASSERT_EQ(lines().size(), 1u);
    // No wait between the taps, so that answers for earlier tabs may still come in after the last
    // tap. A sword from one of them would show as a line.
    tapTab(*window->subTabs, 1);
    tapTab(*window->subTabs, 0);
    tapTab(*window->subTabs, 4);
    wait();
    EXPECT_EQ(lines().size(), 0u);
    EXPECT_FALSE(window->refreshing->active());
}

TEST_F(BringBackTest, ClosesWhenTheServerDoesNotAnswerIt) {
    open(2);
    EXPECT_EQ(toast(), textOf("BringBackWindow", "emptytoast"));
    // Set only after opening, because the first list has to come normally. The request for the
    // next page is the one refused.
    play.game.server.wire.answer<NetMsg::BringBack_GetList>(
        [](const NetMsg::BringBack_GetList& ask) { return refusal(&ask, "event.over"); });
    tap(window->Btn_NextPage);
    EXPECT_FALSE(window->isActive());
}

} // namespace
} // namespace game
