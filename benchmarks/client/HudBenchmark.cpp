// What the interface around a battle costs while nothing happens.
#include <benchmark/benchmark.h>

#include "battle/monsters/Monster.h"
#include "battle/monsters/MonsterGenerator.h"
#include "battle/params/FieldBattleParam.h"
#include "battle/params/GlobalMobaBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/huds/ChatBalloon.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/hud/MainUI.h"
#include "client/modes/competitions/ArenaWindow.h"
#include "client/modes/competitions/GlobalMobaUI.h"
#include "client/modes/competitions/ObserverWindows.h"
#include "client/modes/competitions/ShowDownSingleWindow.h"
#include "client/modes/dungeons/BossDungeonWindow.h"
#include "client/modes/dungeons/DailyDungeonWindow.h"
#include "client/modes/dungeons/DungeonUIs.h"
#include "client/modes/dungeons/ExpDungeonWindow.h"
#include "client/modes/dungeons/NormalDungeonWindow.h"
#include "client/modes/dungeons/ResourceDungeonWindow.h"
#include "client/modes/watching/ObserverPlayerWidget.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/shortcuts/ShortcutSlotDataSource_TeamInfo.h"
#include "client/social/chat/ChatClient.h"
#include "client/social/chat/ChatWindowMini.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/WindowManager.h"
#include "client/widgets/timers/DungeonTicketTimerWidget.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "messages/chat/Chat.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestItems.h"
#include "tests/support/battle/SeenBattle.h"

namespace game {
namespace {

// Runs `measured` while a hero stands still.
template <class Action>
void withHero(benchmark::State& state, const Action& measured, const char* fieldId = "WolfMeadow",
              std::shared_ptr<BattleParam> param = std::make_shared<FieldBattleParam>()) {
    // Sets up what the interface needs, in this order: the data, the session with a team, then a
    // battle and the view of it. The data comes first and stays to the end, since the field is a
    // reference into its table.
    const SampleData data;
    Folders::program = sampleDataDir().parent_path();
    Session::init().teamInfo = std::make_shared<TeamInfo>();
    const FieldData& field = *Data::FieldTable()->Get(fieldId);
    {
        // The block ends the life of the battle and of its view before the session is released
        // below.
        BattleSimulation battle(std::move(param), field);
        SeenBattle seen(1, battle);
        MainUI& ui = *Templates::make<MainUI>("UI/MainUI", nullptr);
        IMainUI::instance = &ui;
        ui.setFieldData(field);
        ui.setWorld(seen.view, battle, false);
        const auto info = MonsterGenerator::generateAI(0, RaceType("Crusader"), 3, true);
        info->Id = 1;
        const auto hero = battle.world().createMonster(info, 0, {32, 0, 24}, 0, nullptr);
        battle.world().addEntity(hero);
        ui.setHero(*hero);
        // Ten frames pass before anything is measured, so that the work of the first ones does not
        // count.
        for (int i = 0; i < 10; ++i) FrameLoop::step(1 / 60.0f);
        if (!ui.isMainWndOpened() || !ui.heroController()) state.SkipWithError("there is no interface");
        measured();
        // The interface goes first, then the view, and last the battle that both of them look at.
        ui.clear();
        ui.object()->destroyNow();
        seen.view.Release(false);
        battle.destroy();
    }
    CloseBtn::Clear();
    Session::release();
    Scenes::clear();
    FrameLoop::step(0);
}

// What he says stands over his head.
struct Speaker : Component, IChatHandler {
    // The balloon is made together with the speaker, so MainUI::instance must be set by then.
    // withChat adds the speaker from inside withHero, where that holds.
    ChatBalloon& balloon =
        *Templates::make<ChatBalloon>("Ui/ChatBalloon", MainUI::instance->chatBaloonRoot());
    void OnChat(const std::shared_ptr<ChatLog>& log) override { balloon.Show(log->msg.get()); }
};

// With somebody who speaks. His line stands over his head and among the last lines beside the battle.
template <class Action>
void withChat(benchmark::State& state, const Action& measured) {
    withHero(state, [&] {
        // The box and the speaker both subscribe to one client, so each line is handled twice:
        // once in the list and once over the head.
        ChatClient& chat = *MainUI::instance->object()->add<ChatClient>();
        ChatWindowMini& box = *MainUI::instance->mainMenuWindow()->chatMini.made();
        chat.subscribe(&box);
        chat.subscribe(MainUI::instance->object()->add<Speaker>());
        NetMsg::ChatPublic::Result said;
        said.senderId = 1;
        said.senderName = "Robin";
        int32_t count = 0;
        // The counter makes each line differ from the one before, so that a repeated text cannot
        // spare any work. The first one asks to hunt 1 wolves, the next one 2.
        const auto say = [&] {
            said.msg =
                "Shall we hunt " + toText(++count) + " wolves with <chr>Ann</chr>? Meet me at the gate.";
            chat.OnMsg(said);
        };
        measured(say, box);
        // Looked at after the measured part: text in the box and a balloon in the scene show that
        // both listeners have done their work.
        if (box.tmp_msgs->text.empty() || !Scenes::find<ChatBalloon>())
            state.SkipWithError("nobody has read it");
    });
}
void BM_ChatLine(benchmark::State& state) {
    withChat(state, [&](const auto& say, ChatWindowMini& box) {
        for (auto _ : state) say();
        // Draws the box once after the loop, since withChat then expects text in it. The loop
        // measures the taking in of lines, not this drawing.
        box.DoInvalidate();
    });
}
BENCHMARK(BM_ChatLine)->Unit(benchmark::kMicrosecond);

// Shows a hundred lines of chat, all in one frame.
void BM_HundredChatLines(benchmark::State& state) {
    withChat(state, [&](const auto& say, ChatWindowMini& box) {
        for (auto _ : state) {
            // One round is 100 lines and a single drawing of the box, so the time must be divided
            // by 100 to compare it with BM_ChatLine.
            for (int i = 0; i < 100; ++i) say();
            box.DoInvalidate();
            benchmark::DoNotOptimize(box.tmp_msgs->preferredHeight());
        }
    });
}
BENCHMARK(BM_HundredChatLines)->Unit(benchmark::kMicrosecond);

// Adds one fighter to the battle. Number 3 is generated with 103 and stands on side 1 at x = 23;
// even numbers stand on side 0 with the hero. Starting at 100 keeps clear of the hero's id 1. The
// pointer returned does not own the unit, so it lasts only while the world keeps it.
Monster* addPlayer(BattleSimulation& battle, int32_t number) {
    const auto info = MonsterGenerator::generatePC(100 + number, RaceType("Crusader"), 3, true);
    const auto unit = battle.world().createMonster(info, number % 2, {20.0f + number, 0, 10}, 0, nullptr);
    battle.world().addEntity(unit);
    return unit.get();
}

void BM_IdleHud(benchmark::State& state) { // a whole frame
    withHero(state, [&] {
        for (auto _ : state) FrameLoop::step(1 / 60.0f);
    });
}
BENCHMARK(BM_IdleHud)->Unit(benchmark::kMicrosecond);

// What the server tells some of them.
void inform(BattleWindow&) {}
// An exact match is preferred to the overload for BattleWindow, which does nothing and takes the
// five dungeon windows by their base class.
void inform(ArenaWindow& window) {
    NetMsg::Arena_GetInfo::Result info;
    info.myRanking = 1;
    info.lastRank = std::make_shared<RankSchema>(1);
    info.lastRank->ranking = 1;
    window.SetInfo(info);
}
void inform(ShowDownSingleWindow& window) {
    NetMsg::ShowDownSingle_GetInfo::Result info;
    // The rating is added for the same week that the answer names as its season, so that the
    // window has points for the season it shows.
    info.season = TimeUtil::getGameWeek();
    info.myRanking = 1;
    Session::getTeamInfo()->showDownSingle.AddRating(info.season, 10);
    window.SetInfo(info);
}

// An entry window of a battle mode, which may be drawn anew each second.
template <class Window>
void BM_EntryWindow(benchmark::State& state) {
    withHero(state, [&] {
        // The race is set before the window is made, shown and told its data. One more frame
        // passes before the loop, so the first drawing is not measured, only the repeated ones.
        Session::getTeamInfo()->team.raceType = "Crusader";
        auto& window = *WindowManager::get<Window>(true);
        MainUI::instance->mainMenuWindow()->ShowBattleWindow(window);
        inform(window);
        FrameLoop::step(1 / 60.0f);
        for (auto _ : state) window.DoInvalidate();
    });
}
BENCHMARK(BM_EntryWindow<ExpDungeonWindow>)->Unit(benchmark::kMicrosecond);
BENCHMARK(BM_EntryWindow<NormalDungeonWindow>)->Unit(benchmark::kMicrosecond);
BENCHMARK(BM_EntryWindow<BossDungeonWindow>)->Unit(benchmark::kMicrosecond);
BENCHMARK(BM_EntryWindow<DailyDungeonWindow>)->Unit(benchmark::kMicrosecond);
BENCHMARK(BM_EntryWindow<ResourceDungeonWindow>)->Unit(benchmark::kMicrosecond);
BENCHMARK(BM_EntryWindow<ArenaWindow>)->Unit(benchmark::kMicrosecond);
BENCHMARK(BM_EntryWindow<ShowDownSingleWindow>)->Unit(benchmark::kMicrosecond);

// What a battle shows besides the usual interface: a frame of it, with time that is paid by tickets.
void BM_BattleDisplay(benchmark::State& state) {
    withHero(state, [&] {
        auto& ui = *Templates::make<ExpDungeonUI>("Ui/DungeonUI/ExpDungeonUI", nullptr);
        ui.ticketTimer = Templates::make<DungeonTicketTimerWidget>("", ui.object());
        ui.init(WorldProxy::instance()->simul());
        for (auto _ : state) {
            // Calls the two steps of the display itself instead of a whole frame, so the rest of
            // the interface does not count.
            ui.onFrame();
            ui.onLateFrame();
        }
        ui.object()->destroyNow();
    });
}
BENCHMARK(BM_BattleDisplay)->Unit(benchmark::kMicrosecond);

// The one that shows most: ten players and their guilds' levels, in a frame in which all have moved.
void BM_ArenaDisplay(benchmark::State& state) {
    auto param = std::make_shared<GlobalMobaBattleParam>();
    param->teamExps = {25, 10};
    const auto measured = [&] {
        auto& ui = *Templates::make<GlobalMobaUI>("Ui/DungeonUI/GlobalMobaUI", nullptr);
        BattleSimulation& battle = WorldProxy::instance()->simul();
        ui.init(battle);
        // With no interval to wait for, the minimap does its work in every round and not just in
        // some.
        ui.minimap->UpdateInterval = 0;
        for (int32_t i = 0; i < 10; ++i) ui.onEntityAdded(*addPlayer(battle, i));
        for (auto _ : state) {
            ui.onFrame();
            ui.onLateFrame();
            ui.minimap->onFrame();
        }
        ui.object()->destroyNow();
    };
    withHero(state, measured, "HighTowers", param);
}
BENCHMARK(BM_ArenaDisplay)->Unit(benchmark::kMicrosecond);

// What those who watch see of as many, all of whom are hit.
void BM_WatchedPlayers(benchmark::State& state) {
    withHero(state, [&] {
        auto& window = *Templates::make<ObserverWindow_ShowDownSingle>(
            "Ui/Windows/ObserverWindow_ShowDownSingle", nullptr);
        for (int32_t i = 0; i < 10; ++i)
            window.players.emplace_back(addPlayer(WorldProxy::instance()->simul(), i));
        // Drawn before the search below, so that the tiles of the ten players are there to be
        // found.
        window.DoInvalidate();
        const auto tiles = window.object()->allInTree<ObserverPlayerWidget>();
        if (tiles.size() < 10) state.SkipWithError("there are no players");
        float hp = 1000;
        for (auto _ : state) {
            // Each round changes the value, so every tile has something new to show. It falls from
            // 999 to 2 and then starts again at 1000, so nobody reaches 0 and dies.
            hp = hp > 2 ? hp - 1 : 1000;
            for (const UnitLink& each : window.players) each->setCurHp(hp);
            for (ObserverPlayerWidget* const each : tiles) each->onFrame();
        }
        window.object()->destroyNow();
    });
}
BENCHMARK(BM_WatchedPlayers)->Unit(benchmark::kMicrosecond);

// Whether he needs any of what fills his quick slots.
void BM_AutoPotionPass(benchmark::State& state) {
    withHero(state, [&] {
        const auto mine = std::make_shared<TeamInfo>();
        for (const ItemType type : {itemType("SmallHealingPotion"), itemType("SmallManaPotion")})
            mine->inventory.addMaterial(static_cast<int32_t>(type), 100);
        // Healing potions go into the even slots and mana potions into the odd ones, nine of each,
        // so a pass has 18 slots to look at.
        for (int32_t slot = 0; slot < 18; ++slot) {
            const ItemType type = itemType(slot % 2 == 0 ? "SmallHealingPotion" : "SmallManaPotion");
            mine->addShortcutSlot(ShortcutSlotIdx{slot}, static_cast<int32_t>(type), true);
        }
        ShortcutSlotDataMgr::init(std::make_shared<ShortcutSlotDataSource_TeamInfo>(mine));
        auto& slots = *SceneObject::create("slots")->add<ShortcutSlotDataMgr>();
        if (!CurrentBattle::hero()) state.SkipWithError("there is no hero");
        FrameLoop::step(1); // so that every second call is a pass
        for (auto _ : state) {
            // Two calls make a round, so that each round holds one pass and one call between
            // passes. A single call would mix the two kinds.
            slots.checkAutoUse();
            slots.checkAutoUse();
        }
        // The source was set through a static call and holds this benchmark's team, so it is taken
        // out before the next benchmark runs.
        ShortcutSlotDataMgr::init(nullptr);
    });
}
BENCHMARK(BM_AutoPotionPass)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
