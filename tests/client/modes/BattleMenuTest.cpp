/*
 * Checks which contents open a battle window, how such a window takes the place of others and
 * closes, and what it tells about hours and tickets. Most cases call BattleMenu::Open and then
 * read the result back from the main menu through GetBattleWindow, so both have to agree.
 * EntryWindow is a small window whose content and field the tests change before they invalidate
 * it. Drawing needs frames, so the client is advanced before drawn texts are read. The last test
 * looks at which parts of the main menu stay visible in several battle types.
 */
#include "client/modes/BattleMenu.h"

#include <utility>

#include "client/app/modules/ModuleManager.h"
#include "client/collections/sets/CollectionWindow.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/ui/time/UITimeUpdater.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/buttons/ContentsButton.h"
#include "data/field/FieldInfoTable.h"
#include "data/quests/ContentsUnlockTable.h"
#include "records/tickets/TicketSchema.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/client/Told.h"

namespace game {

// A window as any mode has one.
class EntryWindow : public BattleWindow {
public:
    Ref<Label> tmp_time, tmp_tickets;
    Ref<Button> Btn_Enter;
    // Content and field are open to change, so one window can stand for many entrances: set them,
    // then call Invalidate().
    ContentType content = ContentType::Battle_DailyDungeon;
    std::string field = "GoblinVault";
    // Counts the calls of DoInvalidate, from which a test measures how often the window redraws by
    // itself.
    int drawn = 0;

    void onCreate() override {
        BattleWindow::onCreate();
        // The handler does nothing, so a toast after a click comes from the check of the content
        // and not from here.
        onClick(Btn_Enter, [] {});
    }
    void DoInvalidate() override {
        ++drawn;
        InvalidateContentStatus(content, field, tmp_time, tmp_tickets, {Btn_Enter});
    }
    COMPONENT
};
AUTHORED(EntryWindow, BattleWindow, tmp_title, Btn_Rule, within(RuleObj, tmp_rule), tmp_time, tmp_tickets,
         Btn_Enter)

namespace {

class BattleMenuTest : public testing::Test {
protected:
    // GoogleTest builds the fixture anew for each test, so each one starts with its own
    // PlayedBattle.
    PlayedBattle play;
};

TEST_F(BattleMenuTest, LeadsOnlyWhereThereIsAWindow) {
    const std::pair<const char*, bool> fields[] = {
        {"", false}, {"Nowhere", false}, {"WolfMeadow", false}, {"DuelRing", false}, {"OgreHall", false}};
    for (const auto& [field, opens] : fields) EXPECT_EQ(BattleMenu::Open(std::string(field)), opens) << field;
    EXPECT_FALSE(BattleMenu::Open(ContentType::Battle_Field, ""));
    BattleMenu& menu = *play.ui().mainMenuWindow()->battleMenu.get();
    auto& dating = *menu.Btn_DAILY->object()->get<ContentsButton>();
    // The old type is kept to be put back after the click, and onCreate runs again so that the
    // menu sees the changed one.
    const ContentType daily = std::exchange(dating.contentType, ContentType::Battle_DatingDungeon);
    menu.onCreate();
    // The click reports success although no battle window appears, so the two results must be
    // checked apart.
    EXPECT_TRUE(dating.InvokeButtonClick());
    EXPECT_FALSE(play.ui().mainMenuWindow()->GetBattleWindow()) << "one is invited there";
    dating.contentType = daily;
    EXPECT_TRUE(BattleMenu::Open(ContentType::Battle_ExpDungeon, "TrainingGroundMaster"));
    play.client.frames(2);
    EXPECT_EQ(dynamic_cast<BattleWindow*>(play.ui().mainMenuWindow()->GetBattleWindow())->tmp_title->text,
              "Masters' Ground");
    // Another battle window is still up here. GetBattleWindow has to give the new entrance at
    // once, without a frame in between.
    EXPECT_TRUE(BattleMenu::Open("DeepMine")) << "as from the things that it brings";
    EXPECT_EQ(dynamic_cast<BattleWindow*>(play.ui().mainMenuWindow()->GetBattleWindow())->tmp_title->text,
              "Deep Mine");
    // From within a dungeon the same kind of content is refused with false, and a toast tells why.
    play.enter(BattleType::ExpDungeon);
    EXPECT_FALSE(BattleMenu::Open(BattleType::ExpDungeon, ""));
    EXPECT_EQ(toast(), "You can do that only from an open field.");
}

TEST_F(BattleMenuTest, WhatIsLockedLeavesThePlayerInHisWindow) {
    play.ui().start(ModuleManager::AddModule<ContentsUnlockStore>());
    // Instance is set only some time after the module is added, and the locks below need the
    // store.
    ASSERT_TRUE(play.client.soon([] { return ContentsUnlockStore::Instance != nullptr; }));
    WindowManager::open<CollectionWindow>(); // where one sees what comes from there
    play.client.frames(2);
    mine().team.level = 0; // these are open from the first one on
    // The silent refusal has to come before the one with a toast, as a toast already shown would
    // spoil the check for none.
    EXPECT_FALSE(BattleMenu::Open(ContentType::Battle_Field, "")) << "it has no button";
    EXPECT_FALSE(Toast::isShown());
    EXPECT_FALSE(BattleMenu::Open(ContentType::Battle_ExpDungeon, ""));
    EXPECT_TRUE(Toast::isShown());
    // These frames give a late closing time to happen, so the check proves that a refusal leaves
    // the collection open.
    play.client.frames(2);
    EXPECT_TRUE(WindowManager::isOpened<CollectionWindow>());
}

// From the things that come from there.
TEST_F(BattleMenuTest, AnEntranceIsSeenAlsoFromTheBag) {
    for (const char* const over : {"CharacterWindow", "ItemIdentifyWindow"}) {
        WindowManager::open(over, false);
        play.client.frames(2);
        EXPECT_TRUE(BattleMenu::Open(ContentType::Battle_NormalDungeon, "DeepMine"));
        play.client.frames(2);
        auto* const entrance = dynamic_cast<BattleWindow*>(play.ui().mainMenuWindow()->GetBattleWindow());
        // Stops the test before the missing window would be used on the next lines.
        ASSERT_TRUE(entrance);
        play.client.click(entrance->Btn_Rule); // which fails when something lies over it
        EXPECT_FALSE(WindowManager::get(over, false)->isActive()) << over;
        // Without this the entrance of the first round would still be open when the second window
        // is tested.
        entrance->Close();
    }
}

// The sign that closes it tells the main menu, which then shows its chat again.
TEST_F(BattleMenuTest, ItsWindowsCloseByTheirSign) {
    BattleMenu::Open<EntryWindow>();
    MainMenuWindow& bar = *play.ui().mainMenuWindow();
    auto& window = *dynamic_cast<EntryWindow*>(bar.GetBattleWindow());
    play.client.frames(2);
    play.client.click(window.Btn_Rule);
    EXPECT_TRUE(window.RuleObj->active());
    SceneObject* const sign = window.object()->child("Btn_Close");
    // With the rules open the sign only hides them. The second click closes the window, and the
    // main menu then no longer has a battle window.
    play.client.click(sign->get<Component>());
    EXPECT_TRUE(window.isActive() && !window.RuleObj->active()) << "first its rules";
    play.client.click(sign->get<Component>());
    EXPECT_FALSE(window.isActive() || bar.GetBattleWindow());
}

// The last one that a content lacks is told: tickets count more than hours.
TEST_F(BattleMenuTest, TellsWhetherAContentIsOpen) {
    // Adds a field with a single period around the present time. For "Rift" it runs from now -
    // 3600 to now + 3600, so it is open; for "GoblinVault" it starts at now + 3600, so it is still
    // closed.
    const auto open = [](const char* field, int32_t from, int32_t to) { // hours from now
        auto row = std::make_unique<FieldInfoData>();
        row->id = field;
        const auto [now, day] = TimeUtil::getSecsOfDay();
        row->periods.edit().push_back(
            std::make_shared<PeriodOfDay>(0, day, now + from * 3600, now + to * 3600));
        changeable(*Data::FieldInfoTable()).Add(std::move(row));
    };
    open("Rift", -1, 1);
    open("GoblinVault", 1, 2);
    BattleMenu::Open<EntryWindow>();
    auto& window = *dynamic_cast<EntryWindow*>(play.ui().mainMenuWindow()->GetBattleWindow());
    using enum ContentType;
    // Used tickets stay used, so the cases that spend them come last. GoblinVault is closed in
    // both daily cases, but once the tickets are gone the refusal speaks of them instead. The same
    // closed field does not keep anybody from the boss dungeon.
    const struct {
        ContentType content;
        const char* field;
        bool usesAll;
        const char *tickets, *refusal;
    } cases[] = {{Battle_ResourceDungeon, "Rift", false, "30m", ""},
                 {Battle_DailyDungeon, "GoblinVault", false, "2/2", "It is not open now."},
                 {Battle_BossDungeon, "GoblinVault", false, "2/2", ""},
                 {Battle_DailyDungeon, "GoblinVault", true, "0/2", "You have no ticket left for today."},
                 {Battle_ResourceDungeon, "Rift", true, "0s", "You have no time left for today."}};
    for (const auto& [content, field, usesAll, tickets, refusal] : cases) {
        // 1800 seconds are exactly the 30m of the timed content. For the counted one the same
        // number is far more than its two tickets, and the window still shows 0/2.
        if (usesAll) mine().UseSimpleTicket(content, TimeUtil::getGameDay(), 1800);
        window.content = content;
        window.field = field;
        window.Invalidate();
        play.client.frames(2);
        EXPECT_EQ(window.tmp_tickets->text, tickets) << field;
        // Removes a toast of the round before, so the one read below belongs to this click.
        Toast::SkipToast();
        play.client.click(window.Btn_Enter);
        EXPECT_EQ(Toast::isShown() ? toast() : "", refusal) << field;
    }
    // The window still has the content of the last case, so this is the row of
    // Battle_ResourceDungeon.
    auto& row = changeable(*Data::GetTable<ContentsUnlockTable>()->Get(window.content));
    const TicketType tickets = std::exchange(row.ticketType, TicketType::None);
    // A mark set by hand: if the redraw wrote any number of tickets, it would be gone.
    window.tmp_tickets->setText("free");
    window.Invalidate();
    play.client.frames(2);
    EXPECT_EQ(window.tmp_tickets->text, "free") << "nobody counts them";
    row.ticketType = tickets;
    // Three seconds should bring three redraws. One more or less is allowed, as the wait can begin
    // anywhere within a second.
    const int before = window.drawn;
    play.client.wait(3);
    EXPECT_NEAR(window.drawn - before, 3, 1) << "once a second";

    window.field = "OldMine"; // always open
    window.Invalidate();
    play.client.frames(2);
    // until() gives false when its condition never came true, so the "-" must outlast the redraws
    // of three seconds.
    EXPECT_FALSE(play.client.until([&] { return window.tmp_time->text != "-"; }, 3)) << window.tmp_time->text;
}

TEST(MainMenu, IsNotThereWhilePlayersFightEachOther) {
    PlayedBattle play;
    const MainMenuWindow& bar = *play.ui().mainMenuWindow();
    // Gives three flags in a fixed order: buttons with their tab, events, offer. The offer is
    // judged by the parent of its button.
    const auto shown = [&] {
        return std::vector<bool>{bar.btnGrid->activeSelf() && bar.tabMainMenu->object()->activeSelf(),
                                 bar.eventButtons.object()->activeSelf(),
                                 bar.Btn_SpecialOffer->object()->parent()->activeSelf()};
    };
    EXPECT_EQ(shown(), std::vector(3, true));
    play.enter(BattleType::Arena);
    // The brackets around the braces keep the macro from taking each comma as a new argument.
    EXPECT_EQ(shown(), (std::vector{false, true, true})) << "games and offers stay";
    // Comes after the arena on purpose: what was hidden there has to return.
    play.enter(BattleType::NormalDungeon);
    EXPECT_EQ(shown(), std::vector(3, true));
    play.enter(BattleType::WorldBoss);
    EXPECT_EQ(shown(), (std::vector{true, true, false})) << "an offer would stand alone amid the fight";
    play.enter(BattleType::TutorialDungeon);
    EXPECT_EQ(shown(), std::vector(3, false)) << "he learns to walk";
    // The alerts follow a rule of their own: they stay active in the tutorial, where the three
    // parts above are hidden.
    EXPECT_TRUE(bar.equipItemAlerts.isActive());
    for (const BattleType each : {BattleType::Arena, BattleType::Moba}) {
        play.enter(each);
        EXPECT_FALSE(bar.equipItemAlerts.isActive()) << "his hero there is ready-made";
    }
}

} // namespace
} // namespace game
