/*
 * Tests how several pets or mounts of one grade are combined into a better one, from the taps in
 * the widget to the server's verdict. Companions are brought before the window is opened, then
 * tiles are tapped or filled in automatically, and the records of both sides are compared. The
 * chance is written into the game parameters, so that a test can make success certain or
 * impossible. Some tests replace the server's answer to see what the client makes of it, and one
 * skips the widget and sends unfair requests directly.
 */
#include "client/skills/pets/PetCombineWidget.h"

#include <gmock/gmock.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/skills/pets/PetWindow.h"
#include "client/skills/pets/VehicleWindow.h"
#include "client/store/results/StoreResultWindow.h"
#include "client/ui/tabs/ItemTabs.h"
#include "client/ui/windows/Window.h"
#include "core/generic/EventLink.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/PetTable.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/client/PlayedCompanions.h"

namespace game {
namespace {

using testing::ElementsAre;

// Three of grade C become one of grade B.
class PetCombineWidgetTest : public PlayedCompanions {
protected:
    static GameParameters& parameters() { return changeable(*Data::GameParameters()); }
    // Success is certain unless a test sets another chance, and it should do so before it opens
    // the widget, which shows the chance.
    void SetUp() override { setChance(1); }
    // Writes one chance into the first rule for pets and the first for vehicles, so both lists
    // must have an entry when a test begins. 1 means success, 0 failure, and 0.5 is shown as 50%.
    static void setChance(float chance) {
        parameters().petCombineInfos[0].prob = parameters().vehicleCombineInfos[0].prob = chance;
    }
    // The ids run from 1 to count, so the numbers in the expectations can be read directly:
    // bringOwls(3) gives 1, 2 and 3.
    void bringOwls(uint64_t count) {
        for (uint64_t id = 1; id <= count; ++id) bringPet("Owl", id);
    }
    // Goes through the window's own button, as a player would, and then looks for the widget in
    // the window's tree.
    PetCombineWidget& openPets() {
        click(WindowManager::open<PetWindow>()->Btn_Combine);
        return *WindowManager::get<PetWindow>(false)->object()->getInTree<PetCombineWidget>(true);
    }
    // Reads the tiles anew at each tap, so place counts in the list as it stands at that moment. A
    // place beyond the end fails in here and clicks nothing, but the calling test goes on.
    void tapPlace(const SmartGrid& grid, std::size_t place) {
        const auto tiles = rowsOf<ItemIconWidget>(grid);
        ASSERT_LT(place, tiles.size());
        click(tiles[place]);
    }
    // Keeps the order of the grid, which matters because the expectations compare position by
    // position.
    static std::vector<uint64_t> offered(const ItemSelectGrid& grid) {
        std::vector<uint64_t> ids;
        for (const auto& each : grid.GetSelectableItems()) ids.push_back(each->Id);
        return ids;
    }
    // A pet's record has only its type, so the grade is looked up in the pet table.
    static uint64_t countOf(GradeType grade, const TeamInfo& team) {
        return std::ranges::count_if(team.petList, [=](const auto& each) {
            return Data::PetTable()->Get(each->type)->grade == grade;
        });
    }
};

TEST_F(PetCombineWidgetTest, ThreePetsBecomeABetterOne) {
    bringOwls(8);
    bringPet("Fox", 9);
    // Three owls are made unfit, each for its own reason: 1 is the selected pet, 2 is locked and 3
    // has an end to its time. With the fox being of another grade, 4 to 8 remain.
    for (TeamInfo* each : bothSides(player)) {
        each->team.selectedPetId = 1;
        TeamInfo::lockPet(*each->findPet(2), true);
        each->findPet(3)->periodEndTime = TimeUtil::GetCurrentUSec() + 5000;
    }
    PetCombineWidget& fusion = openPets();
    EXPECT_EQ(fusion.gradeTabs->GetDatas().size(), 1u) << "only grades that have a rule";
    EXPECT_THAT(offered(*fusion.selectGrid), ElementsAre(4, 5, 6, 7, 8));
    // One pet is fewer than the rule needs, so the click must bring the toast and leave the choice
    // as it is.
    tapPlace(*fusion.selectGrid->listGrid, 0);
    click(fusion.btn_combine);
    EXPECT_EQ(toast(), textOf("toasts", "petcombine.needmaterial"));
    // The offered ids are 4, 5, 6, 7, 8, so places 4, 1 and 2 are the pets 8, 5 and 6. Together
    // with the 4 tapped before, the chosen order is 4, 8, 5, 6.
    for (const std::size_t place : {4, 1, 2}) tapPlace(*fusion.selectGrid->listGrid, place);
    EXPECT_THAT(idsOf<PetBtn>(*fusion.selecteds), ElementsAre(4, 8, 5, 6));
    EXPECT_EQ(fusion.probDist->text, "100%");
    click(fusion.btn_combine);
    EXPECT_FALSE(fusion.isActive()) << "the result first";
    EXPECT_TRUE(WindowManager::isOpened<StoreResultWindow>(false));
    for (const TeamInfo* each : bothSides(player)) {
        // The fox that was there from the start and the new one.
        EXPECT_EQ(countOf(GradeType::B, *each), 2u);
        EXPECT_FALSE(each->findPet(4) || each->findPet(8) || each->findPet(5));
        // Four were chosen and a combination takes three, in the order of choosing: 4, 8 and 5 are
        // used up and 6 is left.
        EXPECT_TRUE(each->findPet(6)) << "one too many";
    }
    click(WindowManager::get<StoreResultWindow>(false)->Btn_Close);
    EXPECT_TRUE(fusion.isActive());
    EXPECT_THAT(idsOf<PetBtn>(*fusion.selecteds), ElementsAre(6)) << "it is chosen again";
}

TEST_F(PetCombineWidgetTest, ScrollsMakeItLikelier) {
    setChance(0.5f);
    bringOwls(6);
    giveStack("FusionScroll", 1);
    PetCombineWidget& fusion = openPets();
    EXPECT_EQ(fusion.probDist->text, "50%");
    tapPlace(*fusion.boostScrollGrid, 0);
    EXPECT_EQ(fusion.probDist->text, "62%");
    // All six owls are chosen, which makes two combinations, and each needs its own scroll. He has
    // one, hence "1 / 2" and the warning colour.
    click(fusion.Btn_AutoSelect);
    EXPECT_EQ(fusion.boostNum->text, "1 / 2");
    EXPECT_EQ(fusion.boostNum->color, fusion.insufficientColor);
    click(fusion.btn_combine);
    EXPECT_EQ(toast(), textOf("errormsgs", "insufficient_combineboostitem"));
    // Tapping a chosen pet takes it out again. Five are left, enough for one combination, and the
    // one scroll now suffices.
    tap(*fusion.selecteds, 6);
    click(fusion.btn_combine);
    // At this chance the result is open, so no fixed number is expected, only that both sides
    // agree. The scroll is spent either way.
    EXPECT_EQ(mine().petList.size(), player.theirs().petList.size());
    EXPECT_EQ(mine().inventory.countMaterial(itemNumber("FusionScroll")), 0);
    EXPECT_TRUE(agrees());
}

TEST_F(PetCombineWidgetTest, CombiningAgainNeedsTheSame) {
    bringOwls(8);
    PetCombineWidget& fusion = openPets();
    for (const std::size_t place : {0, 1, 2}) tapPlace(*fusion.selectGrid->listGrid, place);
    click(fusion.btn_combine);
    auto* const result = WindowManager::get<StoreResultWindow>(false);
    StoreRecombineWidget& more = *result->recombinePanel;
    // Three of the eight are gone, and the remaining five are enough for one more combination.
    // After that two are left, which is enough for none.
    EXPECT_EQ(fusion.GetCombineableCount(), 1);
    EXPECT_TRUE(client.until([&] { return result->bottomPanelObj->activeSelf(); }, 5));
    click(more.Btn_Confirm);
    EXPECT_EQ(fusion.GetCombineableCount(), 0);
    EXPECT_EQ(countOf(GradeType::B, player.theirs()), 2u);
    // Counts the requests that have reached the server, so a request sent without enough pets
    // would show up even if it were refused.
    const auto asked = [this] { return game.server.wire.all<NetMsg::CombinePet>().size(); };
    EXPECT_EQ(asked(), 2u);
    // Called directly, without the button, so the method itself has to notice that two pets are
    // too few.
    fusion.DoRecombine();
    // Gives a stray request the time to arrive before the count is read again.
    client.wait(0.5f);
    EXPECT_EQ(asked(), 2u);
    EXPECT_EQ(toast(), textOf("toasts", "petcombine.needmaterial"));
}

// The window comes back after the results, however many there are.
TEST_F(PetCombineWidgetTest, ComesBackAfterCombiningAgain) {
    bringOwls(8);
    PetCombineWidget& fusion = openPets();
    for (const std::size_t place : {0, 1, 2}) tapPlace(*fusion.selectGrid->listGrid, place);
    click(fusion.btn_combine);
    auto* const result = WindowManager::get<StoreResultWindow>(false);
    EXPECT_TRUE(client.until([&] { return result->bottomPanelObj->activeSelf(); }, 5));
    click(result->recombinePanel->Btn_Confirm);
    // The second combination must not bring the widget back over its results. It returns when the
    // results are closed.
    EXPECT_FALSE(fusion.isActive());
    click(result->Btn_Close);
    EXPECT_TRUE(fusion.isActive());
}

TEST_F(PetCombineWidgetTest, ServicesHearHowManyPetsHaveCome) {
    bringOwls(3);
    // The reply holds two pets for a single try, which the rule would not give. That way tries and
    // successes differ and cannot be mistaken for each other.
    game.server.wire.answer<NetMsg::CombinePet>([](const NetMsg::CombinePet& ask) {
        const auto reply = std::make_shared<NetMsg::CombinePet::Result>(&ask);
        reply->reward = std::make_shared<RewardInfo>();
        for (const uint64_t id : {21, 22})
            reply->reward->pets.edit().push_back(std::make_shared<PetSchema>(id, 0, "Fox"));
        return reply;
    });
    std::vector<int32_t> told;
    // The listener writes into told, so it is declared after it and is destroyed first.
    const EventLink hearing(AdModuleMgr::eventCombinePet,
                            [&](int32_t grade, int32_t tries, int32_t successes) {
                                told = {grade, tries, successes};
                            });
    PetCombineWidget& fusion = openPets();
    click(fusion.Btn_AutoSelect);
    click(fusion.btn_combine);
    // One try from three owls, and two successes, counted from the pets in the reply.
    EXPECT_THAT(told, ElementsAre(1, 1, 2));
}

TEST_F(PetCombineWidgetTest, AGradeWithoutARuleOffersNothing) {
    bringOwls(3);
    PetCombineWidget& fusion = openPets();
    // The order of the rounds matters: the first sets the requirement of the existing rule to 0,
    // the second removes the rules altogether, after which there is no entry left to change.
    for (const int32_t required : {0, 3}) { // a rule that needs none is none
        if (required == 3)
            parameters().petCombineInfos.clear();
        else
            parameters().petCombineInfos[0].reqNum = 0;
        // The methods are called directly, so each must cope by itself with a grade that has no
        // usable rule, whatever state the buttons are in.
        fusion.SelectGrade(GradeType::C);
        fusion.onAutoSelect();
        fusion.onCombine();
        fusion.DoRecombine();
        client.frames(3);
        EXPECT_EQ(fusion.GetCombineableCount(), 0);
        EXPECT_EQ(fusion.selectGrid->GetSelectedCount(), 0);
    }
    fusion.Set({});
    // Covers both rounds and the last Set: nothing may have been sent at any time.
    EXPECT_TRUE(game.server.wire.all<NetMsg::CombinePet>().empty());
}

TEST_F(PetCombineWidgetTest, ScrollsComeBackWhenTheyAreUnlocked) {
    // Stands in for the real locks and closes only the boost for pets. It exists before the widget
    // is opened, so the first look already finds the scrolls locked.
    struct Locks : ContentLocks {
        bool closed = true;
        bool isLock(ContentLockType type, bool) override {
            return closed && type == ContentLockType::PetCombineBoost;
        }
    } locks;
    PetCombineWidget& fusion = openPets();
    EXPECT_FALSE(fusion.boostObj->activeSelf());
    locks.closed = false;
    // The flag is a plain bool and tells nobody of its change, so the widget has to ask again when
    // it is set.
    fusion.Set({});
    EXPECT_TRUE(fusion.boostObj->activeSelf());
}

TEST_F(PetCombineWidgetTest, MountsCombineTheSameWay) {
    // With no chance at all the three ponies are lost on both sides, and one Horseshoe is what he
    // gets instead.
    setChance(0);
    for (uint64_t id = 1; id <= 3; ++id) bringVehicle("Pony", id);
    auto* const window = WindowManager::open<VehicleWindow>();
    click(window->Btn_Combine);
    auto* const fusion = window->object()->getInTree<VehicleCombineWidget>(true);
    click(fusion->Btn_AutoSelect);
    click(fusion->btn_combine);
    EXPECT_TRUE(mine().vehicleList.empty() && player.theirs().vehicleList.empty());
    EXPECT_EQ(mine().inventory.countMaterial(itemNumber("Horseshoe")), 1) << "for comfort";
    EXPECT_TRUE(agrees());
}

TEST_F(PetCombineWidgetTest, TheServerKeepsTheRules) {
    bringOwls(4);
    bringPet("Fox", 9);
    // Set on the server alone, since the requests below go past the client's own checks and only
    // the server's judgement counts.
    player.theirs().team.selectedPetId = 4;
    // Sends the request as it is and returns the reason for the refusal. Without a scroll the
    // field is left at its default.
    const auto refused = [this](List<uint64_t> ids, const char* scroll = nullptr) {
        NetMsg::CombinePet unfair;
        unfair.materialPets = std::move(ids);
        if (scroll) unfair.boostItemScroll = itemType(scroll);
        return player.refused(unfair);
    };
    // The same pet named three times must not pass for three, although pet 1 does exist.
    EXPECT_EQ(refused({1, 1, 1}), "companion.notfound");
    EXPECT_EQ(refused({}), "companion.notfound");
    EXPECT_EQ(refused({1, 2}), "companion.cannotcombine") << "too few";
    EXPECT_EQ(refused({1, 2, 4}), "companion.cannotcombine") << "he has it with him";
    EXPECT_EQ(refused({1, 2, 9}), "companion.cannotcombine") << "another grade";
    // These three owls would do by themselves, so the scroll is the only reason to refuse.
    EXPECT_EQ(refused({1, 2, 3}, "FusionScroll"), "companion.cannotcombine") << "he has none";
    EXPECT_EQ(refused({1, 2, 3}, "PetCookie"), "companion.cannotcombine") << "no scroll";
    // Done last, because pet 3 is part of the lists above, and there its search would be a second
    // reason for the same answer.
    player.theirs().findPet(3)->searchEndTime = TimeUtil::GetCurrentUSec() + 600;
    EXPECT_EQ(refused({1, 2, 3}), "companion.cannotcombine") << "it is away, with what it finds";
    // Four owls and the fox: no refused request has used anything up.
    EXPECT_EQ(player.theirs().petList.size(), 5u);
}

// The server has taken it, whatever the client thought that there was.
TEST_F(PetCombineWidgetTest, AWrongCountOfScrollsCostsNoPet) {
    const LogCapture log(Logger::levelError);
    bringOwls(3);
    giveStack("FusionScroll", 1);
    PetCombineWidget& fusion = openPets();
    click(fusion.Btn_AutoSelect);
    game.server.wire.answer<NetMsg::CombinePet>([](const NetMsg::CombinePet& ask) {
        const auto reply = std::make_shared<NetMsg::CombinePet::Result>(&ask);
        // The reply takes two scrolls while the client knows of one, so the removal cannot be
        // carried out as told.
        reply->removedMat = std::make_shared<MaterialSchema>(0, itemNumber("FusionScroll"), 2);
        reply->reward = std::make_shared<RewardInfo>();
        reply->reward->pets.edit().push_back(std::make_shared<PetSchema>(77, 0, "Fox"));
        return reply;
    });
    click(fusion.btn_combine);
    EXPECT_TRUE(mine().findPet(77));
    // The three owls are gone and the new pet is there, so the rest of the reply was still
    // applied. The mismatch leaves exactly one line in the log.
    EXPECT_EQ(mine().petList.size(), 1u);
    EXPECT_EQ(log.lines().size(), 1u);
}

} // namespace
} // namespace game
