// Marriages, adoptions and the family tree.
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/family/FamilyLeaveWindow.h"
#include "client/social/family/FamilyWindow.h"
#include "client/social/family/ProposeRequestWindow.h"
#include "client/social/family/ProposeResponseWidget.h"
#include "client/ui/windows/Window.h"
#include "messages/family/FamilyAdoptions.h"
#include "messages/family/FamilyProposals.h"
#include "server/subjects/social/Families.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Neighbour.h"

namespace game {
namespace {

// Families are made in two steps: relate() writes relations straight into the server's list, and
// load() then brings them to the player. A test that changes relations must call load() before it
// looks, or the screens still show the earlier state.
class FamilyScreens : public PlayedScreen {
protected:
    void prepare() override {
        mine().team.gold = 12'345;
        // The proposal window is asked for the first ring in its grid, so the player must own
        // some.
        for (const char* each : {"Wedding_Ring01", "Wedding_Ring02"}) addMaterial(each, 2);
    }
    uint64_t own() const { return play.player.team->Id(); }
    // Adds one relation to the server's list and tells nobody. Children carry ring 0, all other
    // types the ring Wedding_Ring02. For a child, head is one parent, other is the child and
    // spouse the second parent; for couples spouse stays 0.
    void relate(uint64_t head, uint64_t other, FamilyMemberType type, FamilyState state,
                uint64_t spouse = 0) {
        const auto relation = std::make_shared<FamilySchema>(
            head, other, state, type, type == FamilyMemberType::CHILD ? 0 : ring, TimeUtil::GetCurrentUSec());
        relation->spouseId = spouse;
        families.of(play.game.server).relations.edit().push_back(relation);
    }
    // Runs the beginning of family life for the player again, then gives the client ten frames to
    // take in the result.
    void load() {
        FamilyLife::begin(play.player.there());
        play.client.frames(10);
    }

    const int32_t ring = itemNumber("Wedding_Ring02");
    // The neighbours are made from play, which belongs to the base class and so is built before
    // them and outlives them.
    Neighbour mira{play, "Mira", 10}, zoe{play, "Zoe", 10}, cid{play, "Cid", 10};
    Neighbour wilhelmina{play, "하늘을나는사냥꾼대장님들", 10}; // as wide as a name may be
};

TEST_F(FamilyScreens, StandInATree) {
    using enum FamilyMemberType;
    using enum FamilyState;
    WindowManager::open<FamilyWindow>();
    look("family-alone");
    // Three generations come out of four relations: Wilhelmina and Cid, their child the player
    // with Mira, and Zoe as the child of these two. The window is already open and has to follow
    // when they are loaded.
    relate(own(), mira.id(), FATHER, ACCEPTED);
    relate(own(), zoe.id(), CHILD, ACCEPTED, mira.id());
    relate(wilhelmina.id(), cid.id(), MOTHER, ACCEPTED);
    relate(wilhelmina.id(), own(), CHILD, ACCEPTED, cid.id());
    load();
    look("family-tree");
    WindowManager::get<FamilyWindow>(false)->Close();
    ChatWindow::Show(0, {}, ChatWindow::MenuCategory::UserList, UserListTab::Family);
    look("family-list");
}

TEST_F(FamilyScreens, ArePutTogether) {
    using enum FamilyMemberType;
    using enum FamilyState;
    using enum ProposeResponseWidget::WindowType;
    auto* const proposal = WindowManager::open<ProposeRequestWindow>();
    proposal->Set(mira.id(), "Mira");
    look("family-rings");
    play.client.click(proposal->grid->getFirst());
    look("family-proposal");
    play.client.click(proposal->sellBtn);
    look("family-notes");
    proposal->Close();
    // Mira and Zoe ask the player, while the player asks Wilhelmina, so there are requests in both
    // directions. Zoe's request is for an adoption and names Cid as spouse.
    relate(mira.id(), own(), MOTHER, REQUESTED);
    relate(own(), wilhelmina.id(), FATHER, REQUESTED);
    relate(zoe.id(), own(), CHILD, REQUESTED, cid.id());
    load();
    ChatWindow::Show(0, {}, ChatWindow::MenuCategory::UserList, UserListTab::Propose);
    look("family-proposals");
    ChatWindow::Show(0, {}, ChatWindow::MenuCategory::UserList, UserListTab::Child);
    look("family-adoptions");
    // The widget is shown three times in a row, with another type each time and without closing it
    // in between.
    ProposeResponseWidget::Show(Arrived, "Mira", mira.id())->noticeWidget->Set("Wilhelmina", true);
    look("family-arrived");
    ProposeResponseWidget::Show(Completed, "Mira", own());
    look("family-sent");
    ProposeResponseWidget::Show(ArrivedAdopt, "Zoe", zoe.id());
    look("family-offer");
    ProposeResponseWidget::CloseWnd();
    // The open requests go first, so that the marriage is the only relation left when the family
    // is loaded again.
    families.of(play.game.server).relations.edit().clear();
    relate(own(), mira.id(), FATHER, ACCEPTED);
    load();
    ProposeResponseWidget::Show(Success, "Mira", mira.id());
    look("family-married");
}

TEST_F(FamilyScreens, ComeApart) {
    // The elder's window offers a divorce, which needs a marriage to end.
    relate(own(), mira.id(), FamilyMemberType::FATHER, FamilyState::ACCEPTED);
    load();
    // The table of dialogues is loaded before the elder is clicked, since his click starts one.
    TestTexts::load<DialogTable>();
    LobbyNpc& elder = *play.world().npcs().findNpc("Village.Elder");
    elder.setting->shopDialogId = "FamilyShop"; // as the village's scene has it
    elder.onClick();
    // The window opens some time after the click. The test stops here if it does not, because the
    // next lines use it without a check.
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<FamilyLeaveWindow>(); }, 30));
    look("family-elder");
    play.client.click(WindowManager::get<FamilyLeaveWindow>(false)->btn_applyDivorce);
    look("family-divorce");
}

} // namespace
} // namespace game
