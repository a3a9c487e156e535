// Whatever a client says, the server goes on. Other seeds and the sanitizers find more:
// --gtest_shuffle --gtest_repeat=20
#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "messages/battle/EnterBattle.h"
#include "messages/guild/GuildManagement.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/LiveEvents.h"
#include "server/subjects/Market.h"
#include "server/subjects/guilds/Guilds.h"
#include "sync/registry/SerializerList.h"
#include "tests/support/Filler.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

// Ann sends random requests of many kinds straight to the server, and Bob then shows that it still
// works. The filler first gets numbers, ids and texts that exist on this server, so that requests
// can name real things and get further than a failed lookup.
TEST(RandomRequests, EndNoServer) {
    TestEngine engine;
    TestGame game;
    TestPlayer bob(game, "Bob", "Crusader", 30), ann(game, "Ann", "Crusader", 30);
    // Without --gtest_shuffle gtest gives the seed 0 here, so a plain run starts from the same one
    // each time.
    Filler filler(static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed()));
    ann.theirs().team.gold = 1'000'000;
    NetMsg::GuildCreate founding;
    founding.name = "Owls";
    founding.mark = 1;
    ann.ask(founding);
    ann.ask(NetMsg::EnterBattleState());
    for (const char* const thing : {"WolfPelt", "HealingPotion", "RaidStone", "StarterBox", "SlotTicket"}) {
        // Ann owns 50 of each thing whose number goes to the filler, so a request may also use
        // some up.
        filler.numbers.push_back(static_cast<int32_t>(itemType(thing)));
        ann.theirs().inventory.addMaterial(filler.numbers.back(), 50);
    }
    for (const TestPlayer* const each : {&ann, &bob}) filler.ids.push_back(each->team->Id());
    for (const auto& item : *ann.theirs().inventory.equips) filler.ids.push_back(item->Id);
    for (const auto& event : LiveEvents::all(game.server)) filler.ids.push_back(event->eventId);
    for (const auto& offer : Market::of(game.server).offers) filler.ids.push_back(offer->row->Id);
    filler.ids.push_back(guilds.of(game.server).find("Owls")->Id());
    for (const StoreData* const each : Data::StoreTable()->GetAll()) filler.texts.push_back(each->id);
    for (const FieldData* const each : Data::FieldTable()->GetAll()) filler.texts.push_back(each->id);

    std::map<int32_t, ISerializerDef> all; // in the same order each time
    for (const auto& [id, kind] : SerializerList::NetMsgSet().idxTbl) all.emplace(id, kind);
    int asked = 0;
    for (int round = 0; round < 20; ++round) {
        for (const auto& [id, kind] : all) {
            const auto made = kind.Create();
            auto* const request = dynamic_cast<NetMsgBase*>(made.get());
            // Left out are kinds that are no requests, those for the lobby, and those that the
            // server has no answer for.
            if (!request || request->IsLobbyMsg() || !Answers::find(*request)) continue;
            if (!filler.fillIn(*made)) continue;
            // No client sends this request, so the session that tells who asks has to be set here.
            request->session = &ann.there().connection;
            asked += game.server.wire.host(*request) ? 1 : 0;
        }
        TestEngine::frames(1);
    }
    // Otherwise the test would also pass if the loop skipped everything. Over 20 rounds this
    // demands more than 50 hosted requests a round on average.
    EXPECT_GT(asked, 1000);
    // The instance is global, so Bob's client has to take its place before he asks.
    GameClient::Instance = &bob.client;
    EXPECT_EQ(bob.refused(NetMsg::EnterBattleState()), "") << "the others play on";
}

} // namespace
} // namespace game
