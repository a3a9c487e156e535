/*
 * Enters real battles and checks what a dungeon's interface does with things that live partly
 * outside it: the ticket timer, the part for the quests and the part for the party. The interface
 * is taken from the scene of the running battle, so a battle has to be entered first. The two
 * tests about parts then prepare an anchor or a party widget and call init once more, and what
 * they check is the outcome of that later call.
 */
#include "client/battle/scenes/DungeonUI.h"

#include "client/modes/dungeons/NormalDungeonBattleSceneParam.h"
#include "client/net/stores/IPartyWidget.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/widgets/timers/DungeonTicketTimerWidget.h"
#include "engine/ui/Rect.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

// Whoever leaves pays for no more time, unless the server keeps him.
TEST(DungeonUI, PaysAgainWhenNobodyMayLeave) {
    PlayedBattle play(BattleType::NormalDungeon);
    ASSERT_TRUE(play.fights());
    DungeonUI& ui = *play.scene().getUI();
    // Made here under the interface's own object, so that there is a timer to watch.
    ui.ticketTimer = Templates::make<DungeonTicketTimerWidget>("", ui.object());
    // Has to be in place before the Yes below, whose request it refuses.
    play.game.server.wire.answer<NetMsg::WarpToField>(
        [](const NetMsg::WarpToField& ask) { return refusal(&ask, "field.notfound"); });
    play.client.click(play.ui().mainMenuWindow()->Btn_Exit);
    play.client.frames(2);
    // The exit button only asks; the timer counts as exiting from the Yes on.
    EXPECT_FALSE(ui.ticketTimer->isExiting);
    play.client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_TRUE(ui.ticketTimer->isExiting);
    EXPECT_TRUE(play.client.until([&] { return !ui.ticketTimer->isExiting; }, 5));
}

// What lies in the main menu still goes with its battle. Who watches has no quests.
TEST(DungeonUI, LendsThePartBelowTheQuests) {
    PlayedBattle play(BattleType::NormalDungeon);
    DungeonUI& ui = *play.scene().getUI();
    SceneObject* const below = play.ui().mainMenuWindow()->underQuestList;
    // The order matters: the last round must leave the part in the main menu, outside the
    // interface's object, or the destruction below would take it along as a mere child.
    for (const bool watches : {true, false}) {
        // A new part for each round, since init may have moved the former one to another parent.
        const Ref<Rect> part = ui.questWidgetAnchor = SceneObject::create("part", ui.object())->add<Rect>();
        ui.isForObserver = watches;
        ui.init(play.world().simul());
        EXPECT_EQ(part->object()->parent(), watches ? ui.object() : below);
    }
    const Ref<Rect> part = ui.questWidgetAnchor;
    ui.object()->destroy();
    play.client.frames(1);
    // A Ref turns false once its object is destroyed, so this shows that the part went although
    // its parent in the main menu stayed.
    EXPECT_FALSE(part);
}

// The part for the party stands there, too, as long as the interface has no place for parties.
TEST(DungeonUI, LendsThePartAmongTheParties) {
    struct Parties : Object, IPartyWidget {
        // Takes the place of the present party widget and remembers it in one step; the destructor
        // puts it back.
        const Ref<IPartyWidget> before = std::exchange(instance, this);
        Rect* shown = nullptr;

        ~Parties() override { instance = before; }
        void Set(uint64_t, const Members&, const Members&) override {}
        void SelectDungeonTab() override {}
        void SetDungeonWidget(Rect& part) override { shown = &part; }
        void ShowPartyExp(uint64_t, int64_t, float) override {}
        void AddInvitationNotify(const NetMsg::PartyInvite::Notify&) override {}
        void RemoveInvitationNotify(uint64_t) override {}
    };
    PlayedBattle play(BattleType::WorldBoss);
    DungeonUI& ui = *play.scene().getUI();
    const Parties parties;
    // Parties must stand in as the instance before this call, because init hands the part to
    // whichever widget is there.
    ui.init(play.world().simul());
    EXPECT_EQ(parties.shown, ui.partyWidgetAnchor);
}

} // namespace
} // namespace game
