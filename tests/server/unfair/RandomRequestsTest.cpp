// Whatever a client says, the server goes on. Other seeds and the sanitizers find more:
// --gtest_shuffle --gtest_repeat=20
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <map>
#include <random>
#include <set>

#include "battle/commands/PlayerCmds.h"
#include "battle/world/NavPath.h"
#include "core/generic/Type.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/rewards/CashPurchaseInfo.h"
#include "data/store/StoreTable.h"
#include "messages/battle/Areas.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/EnterBattle.h"
#include "messages/exchange/ExchangeOffers.h"
#include "messages/exchange/ExchangeSearch.h"
#include "messages/inventory/Warehouse.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/store/Market.h"
#include "sync/SynchronizerMem.h"
#include "sync/registry/SerializerList.h"
#include "tests/support/Filler.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/steps/FoundGuild.h"

namespace game {
namespace {

// Ann sends requests of random content and Bob stands by to show that the server still works. The
// constructor hands the filler ids, item numbers and texts that exist, since values made up at
// random would hardly get past the first lookup. forAll makes and fills the requests, ask sends
// them as Ann's and counts them, and order does the same for battle commands.
class RandomRequests : public testing::Test {
protected:
    // All members are built before this body runs, so it may use the players and the filler. The
    // path goes to the game alone; the empty default is for tests that keep nothing on disk.
    explicit RandomRequests(const std::filesystem::path& accounts = {}) : game(accounts) {
        ann.theirs().team.gold = 1'000'000;
        foundGuild(ann, "Owls");
        ann.ask(NetMsg::EnterBattleState());
        // Ann owns 50 of each thing whose number the filler knows, so a request that names one of
        // them can get as far as really using it up.
        for (const char* const thing :
             {"WolfPelt", "HealingPotion", "RaidStone", "StarterBox", "SlotTicket"}) {
            filler.numbers.push_back(itemNumber(thing));
            ann.theirs().inventory.addMaterial(filler.numbers.back(), 50);
        }
        // Both teams are named, so that Ann's requests also point at somebody else's character.
        for (const TestPlayer* const each : {&ann, &bob}) filler.ids.push_back(each->team->Id());
        for (const auto& item : *ann.theirs().inventory.equips) filler.ids.push_back(item->Id);
        for (const auto& event : LiveEvents::all(game.server)) filler.ids.push_back(event->eventId);
        for (const auto& offer : Market::of(game.server).offers) filler.ids.push_back(offer->row->Id);
        filler.ids.push_back(guilds.of(game.server).find("Owls")->Id());
        for (const StoreData* const each : Data::StoreTable()->GetAll()) filler.texts.push_back(each->id);
        for (const FieldData* const each : Data::FieldTable()->GetAll()) filler.texts.push_back(each->id);
        // The map sorts the kinds by their id. One seed then fills the same kinds in the same
        // order, whatever order the table itself has.
        for (const auto& [id, kind] : SerializerList::NetMsgSet().idxTbl) kinds.emplace(id, kind);
    }
    // The request goes in by the wire like one that came over Ann's connection. Only those that
    // host returns true for are counted, and the tests use that number to see that enough was
    // really tried.
    void ask(NetMsgBase& request) {
        request.session = &ann.there().connection;
        asked += game.server.wire.host(request) ? 1 : 0;
    }
    // Makes each request that the server answers.
    void forAll(const std::function<void(NetMsgBase&)>& use) {
        for (const auto& [id, kind] : kinds) {
            const auto made = kind.Create();
            auto* const request = dynamic_cast<NetMsgBase*>(made.get());
            // The filler comes last on purpose: it runs only for requests that pass the other
            // checks, so skipped kinds draw no random values. A kind that is no NetMsgBase gives a
            // null pointer here and is passed over.
            if (request && !request->IsLobbyMsg() && Answers::find(*request) && filler.fillIn(*made))
                use(*request);
        }
    }
    void askAll() {
        forAll([this](NetMsgBase& request) { ask(request); });
    }
    // What clients send as bytes.
    void order(Cmd& cmd) {
        if (!filler.fillIn(cmd)) return;
        // This has to follow fillIn, which may have written any id here. With her own id the
        // command is for Ann's unit.
        cmd.monsterUid = ann.team->Id();
        NetMsg::NetMsg_CmdReq request(cmd);
        ask(request);
    }
    void expectOthersPlayOn() {
        // The current client is one global for all players, so it is set to Bob's before he asks.
        // An empty text means that he was not refused.
        GameClient::Instance = &bob.client;
        EXPECT_EQ(bob.refused(NetMsg::EnterBattleState()), "");
    }

    // The order of these members matters: the engine is there before the game and the game before
    // the players who refer to it, and they go in the reverse order.
    TestEngine engine;
    TestGame game;
    TestPlayer bob{game, "Bob", "Crusader", 30}, ann{game, "Ann", "Crusader", 30};
    // Without --gtest_shuffle the seed is 0, so a plain run repeats itself exactly. With it, each
    // repetition gets another seed.
    Filler filler{static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed())};
    std::map<int32_t, ISerializerDef> kinds; // in the same order each time
    int asked = 0;
};

TEST_F(RandomRequests, EndNoServer) {
    for (int round = 0; round < 20; ++round) {
        askAll();
        TestEngine::frames(1);
    }
    // Twenty rounds must bring more than 50 served requests each on average. Otherwise a filler
    // that fills nothing would let the test pass without trying anything.
    EXPECT_GT(asked, 1000);
    expectOthersPlayOn();
}

// Otherwise the player has paid for nothing, or has something for nothing, and nobody tells him.
TEST_F(RandomRequests, TakeAndGiveNothingWhenTheyAreRefused) {
    // Five parts of each of the two players are saved as bytes, ten pieces in all. Comparing bytes
    // notices a change in whatever is saved, without a list of fields to keep up to date.
    const auto belongings = [&] {
        std::vector<std::vector<uint8_t>> all;
        for (const TestPlayer* const each : {&ann, &bob}) {
            const TeamInfo& team = each->theirs();
            for (const auto& bytes :
                 {SynchronizerMem::Save(team.team), SynchronizerMem::Save(team.cash),
                  SynchronizerMem::Save(team.inventory), SynchronizerMem::Save(team.tempInventory),
                  SynchronizerMem::Save(team.warehouse)})
                all.push_back(bytes);
        }
        return all;
    };
    int refused = 0;
    for (int round = 0; round < 20; ++round) {
        forAll([&](NetMsgBase& request) {
            // Taken anew for each request, because those that succeed before it may well change
            // what the players have.
            const auto before = belongings();
            request.session = &ann.there().connection;
            // The answer is called directly and not by the wire, so that its exception arrives
            // here and tells a refusal from a success.
            try {
                (*Answers::find(request))(ann.there(), request);
            } catch (const std::exception& e) {
                ++refused;
                EXPECT_TRUE(belongings() == before) << Type::named(typeid(request)).name << ": " << e.what();
            }
            ann.there().dropWaiting();
        });
    }
    // Only refusals are compared, so there have to be plenty of them for the test to mean
    // something.
    EXPECT_GT(refused, 1000);
}

// What two players have together, wherever it is.
struct Belongings {
    // A multiset keeps an id that occurs twice, which is just what a doubled sword looks like. A
    // set would hide it.
    std::multiset<uint64_t> swords; // by their ids
    int64_t tusks = 0, crystals = 0;

    void add(const std::shared_ptr<ItemSchema>& item) {
        if (item && item->type == itemNumber("FineSword_A")) swords.insert(item->Id);
    }
    // Adds to what is there already, so that one object can sum up both teams and their offers.
    // Bag and warehouse count together: moving a tusk between them changes nothing.
    void add(const TeamInfo& team) {
        const int32_t tusk = itemNumber("OgreTusk");
        team.inventory.foreachAllItems([this](const auto& item) { add(item); });
        team.warehouse.foreachAllItems([this](const auto& item) { add(item); });
        tusks += team.inventory.countMaterial(tusk) + team.warehouse.countMaterial(tusk);
        crystals += team.GetTotalCrystal();
    }
    // Goods on the market belong to neither bag, yet they are not lost. Of 20 tusks with 2 on
    // offer, 18 come from the bag and 2 from here. Tusks count only while the offer is in state
    // REGISTER; an item counts for as long as the offer holds it.
    void add(const Market::Offer& offer) {
        add(offer.item);
        const bool isThere = offer.row->state == static_cast<uint8_t>(ExchangeState::REGISTER);
        if (isThere && offer.row->itemType == itemNumber("OgreTusk")) tusks += offer.row->count;
    }
};

// Both name the same few things, in any order and faster than anybody could.
TEST_F(RandomRequests, DoubleAndLoseNothingThatChangesHands) {
    using namespace NetMsg;
    for (const TestPlayer* const each : {&ann, &bob}) {
        TeamInfo& team = each->theirs();
        team.team.gold = 1'000'000;
        team.addCrystal({Platform::Character, {}, 100'000});
        team.inventory.addMaterial(itemNumber("OgreTusk"), 20);
        for (uint64_t i = 1; i <= 3; ++i) team.inventory.addItem(makeItem("FineSword_A", team.Id() + i));
    }
    // Counting also renews the filler's ids: all swords found, then the offers of these two. As it
    // runs after each request, the next one names things that exist at that moment.
    const auto count = [&] {
        Belongings all;
        for (const TestPlayer* const each : {&ann, &bob}) all.add(each->theirs());
        filler.ids.assign(all.swords.begin(), all.swords.end());
        for (const auto& offer : Market::of(game.server).offers) {
            // The market may hold offers of others, which are no part of the sum.
            if (offer->row->teamId != ann.team->Id() && offer->row->teamId != bob.team->Id()) continue;
            all.add(*offer);
            filler.ids.push_back(offer->row->Id);
        }
        return all;
    };
    // With so few values, both players often name the same thing and ask for more than there is,
    // or for nothing.
    filler.numbers = {0, 1, 1, 2, 50, itemNumber("OgreTusk")};
    const Belongings before = count();
    const auto offer = std::make_shared<Exchange_Register>(); // of tusks, which chance would hardly name
    offer->itemType = itemType("OgreTusk");
    offer->count = 2;
    offer->price = 50;
    const std::vector<std::shared_ptr<NetMsgBase>> others{
        std::make_shared<Exchange_Register>(), std::make_shared<Exchange_Buy>(),
        std::make_shared<Exchange_Cancel>(),   std::make_shared<Exchange_Withdraw>(),
        std::make_shared<WarehouseItem>(),     std::make_shared<WarehouseMaterial>()};
    std::mt19937 random(static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed()));
    for (int round = 0; round < 3000; ++round) {
        // Rounds 0, 7, 14 and so on up to 2996 send the ready-made offer, 429 of 3000.
        const bool isOffer = round % 7 == 0;
        if (isOffer) skipSeconds(61); // what was offered can be bought
        NetMsgBase& request = isOffer ? *offer : *others[random() % others.size()];
        // The ready-made offer must not be filled, or its tusks would be overwritten by chance
        // values.
        if (!isOffer && !filler.fillIn(request)) continue;
        request.session = &(random() % 2 ? ann : bob).there().connection;
        game.server.wire.host(request);
        const Belongings now = count();
        // Checked after each request and with ASSERT, so the run stops at the very request that
        // broke the sum. Swords and tusks must stay exactly the same; crystals may get fewer but
        // never more.
        ASSERT_EQ(now.swords, before.swords);
        ASSERT_EQ(now.tusks, before.tusks);
        ASSERT_LE(now.crystals, before.crystals);
    }
    // If no trade ever came about, the checks above would hold for nothing. Fewer crystals than at
    // the start show that some did.
    EXPECT_LT(count().crystals, before.crystals) << "they have traded";
}

TEST_F(RandomRequests, EndNoBattle) {
    const LogCapture log(Logger::levelError);
    const std::vector<uint64_t> known = filler.ids;
    // Fields that are no open field get a number of their own each, counted up from above 2^40, so
    // no two of them share a room.
    uint64_t room = uint64_t{1} << 40;
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        if (ann.there().battle) ann.there().battle->leave(ann.there());
        ann.there().goTo(field->id, {}, field->isField() ? 0 : ++room);
        for (int second = 0; second < 15; ++second) {
            NetMsg::EnterBattleState enter;
            NetMsg::StartArea ready;
            // A random request may have taken Ann out of the battle, so she enters again whenever
            // she has none.
            if (!ann.there().battle) ask(enter);
            ask(ready);
            TestEngine::frames(30);
            if (!ann.there().battle) continue;
            // The ids begin again from the known ones each second, since the entities of a world
            // come and go and those of the last field are of no use here.
            filler.ids = known;
            for (Entity& each : ann.there().battle->world().getEntities())
                filler.ids.push_back(each.getUid());
            for (int i = 0; i < 5; ++i) {
                MoveToTargetCmd walk;
                OperateCmd work;
                ResetPosCmd stop;
                for (Cmd* const each : std::initializer_list<Cmd*>{&walk, &work, &stop}) order(*each);
            }
            // After seconds 4, 9 and 14, so three times in each field, all other requests come in
            // the middle of the fight.
            if (second % 5 == 4) askAll();
        }
    }
    for (const std::string& line : log.lines())
        EXPECT_TRUE(line.starts_with("TryParse failed")) << line; // what clients read of closed contents
    expectOthersPlayOn();
}

// A base class, not a member: bases are built in order, so the folder exists before RandomRequests
// gets its path and is removed only after the game has ended.
struct Disk {
    const TempFolder folder;
};
class RandomRequestsOnDisk : Disk, public RandomRequests {
protected:
    RandomRequestsOnDisk() : RandomRequests(folder.path) {}

    // The character as the next server finds it after an end at this moment.
    std::vector<uint8_t> saved(const TestPlayer& player) const {
        // The copy is taken while the first server still runs, as if it had ended right now. The
        // next server works on the copy and leaves the first one's files alone. The folder is
        // declared before that server and so outlives it.
        const TempFolder copy;
        std::filesystem::copy(folder.path, copy.path, std::filesystem::copy_options::recursive);
        GameServer next(0, copy.path);
        return SynchronizerMem::Save(*next.accounts.character(player.team->Id()));
    }
};

// Nobody has anything twice, or loses it, when the server is killed.
TEST_F(RandomRequestsOnDisk, AreKeptWheneverTheServerEnds) {
    for (int round = 0; round < 10; ++round) {
        askAll();
        TestEngine::frames(1);
        // After a single frame the files must hold what the memory holds, for Bob too, whom Ann's
        // requests may have touched.
        for (const TestPlayer* const each : {&ann, &bob})
            EXPECT_EQ(saved(*each), SynchronizerMem::Save(each->theirs())) << round;
    }
}

} // namespace
} // namespace game
