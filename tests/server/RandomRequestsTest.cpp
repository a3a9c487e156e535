// Whatever a client says, the server goes on. Other seeds and the sanitizers find more:
// --gtest_shuffle --gtest_repeat=20
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <random>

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
#include "sync/ValueSynchronizer.h"
#include "sync/registry/SerializerList.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

// Fills a message with what hurts: limits, absent records, the same thing again, and what is there.
class Filler final : public ValueSynchronizer<Filler> {
public:
    explicit Filler(unsigned seed) : random_(seed) {}

    std::vector<uint64_t> ids{0, 1, 2, 100, UINT64_MAX, uint64_t{1} << 63};
    std::vector<int32_t> numbers{0, 1, 1, 1, 2, 3, 10, 100, -1, INT32_MAX, INT32_MIN};
    std::vector<std::string> texts{"", "\xff\xc3<size=900>", std::string(3000, 'a')};

    bool reading() const override { return true; }
    using ValueSynchronizer::sync;
    void checkVersion(int32_t) override {}
    void syncteamid(const char*, uint64_t& value) override { fill(value); }
    void syncbytes(const char*, List<uint8_t>& value) override { fill(value); }
    void sync(const char*, ByteSegment&, bool) override {}
    template <class T>
    [[gnu::used]] void transfer(const char*, T& value) {
        fill(value);
    }

private:
    static constexpr int deepest = 4;

    std::size_t below(std::size_t count) { return random_() % count; }
    template <class T>
    const T& oneOf(const std::vector<T>& all) {
        return all[below(all.size())];
    }

    template <class T>
    void fill(T& value) {
        if constexpr (std::is_floating_point_v<T>) {
            value = below(20) == 0 ? NAN : static_cast<T>(oneOf(numbers));
        } else if constexpr (std::is_same_v<T, uint64_t>) {
            value = oneOf(ids);
        } else if constexpr (std::is_arithmetic_v<T>) {
            value = static_cast<T>(oneOf(numbers));
        } else if constexpr (std::is_assignable_v<T&, std::string>) {
            value = oneOf(texts);
        } // all else is as it is made
    }
    template <class T>
    void fill(List<T>& value) {
        value.reset();
        for (std::size_t count = below(4); count > 0; --count) {
            T element{};
            fill(element);
            value.edit().insert(value.edit().end(), 1 + below(2), element);
        }
    }
    void syncEnumValue(const char*, int32_t& value, EnumNames) override {
        value = below(2) ? oneOf(numbers) : static_cast<int32_t>(below(12));
    }
    void syncEnumValues(const char*, List<int32_t>& value, EnumNames) override { fill(value); }
    void syncObject(const char*, ObjectField& value) override {
        if (below(5) == 0 || depth_ == deepest) return;
        ++depth_;
        value.create(*this);
        --depth_;
    }
    void syncObjects(const char*, ObjectList& value) override {
        value.reset(below(6) != 0);
        if (!value.present() || depth_ == deepest) return;
        ++depth_;
        for (std::size_t count = below(4); count > 0; --count)
            below(6) ? value.addFrom(*this) : value.addAbsent();
        --depth_;
    }
    void syncObjects(const char*, ObjectMap<int32_t>& value) override { value.reset(below(2) != 0); }
    void syncObjects(const char*, ObjectMap<std::string>& value) override { value.reset(below(2) != 0); }
    void syncInPlace(const char*, ObjectField& value) override { value.visit(*this); }
    void syncInPlace(const char* key, ObjectList& value) override { syncObjects(key, value); }
    void syncNullObjects(const char* key, ObjectList& value, int32_t) override { syncObjects(key, value); }

    std::mt19937 random_;
    int depth_ = 0;
};

TEST(RandomRequests, EndNoServer) {
    TestEngine engine;
    TestGame game;
    TestPlayer bob(game, "Bob", "Crusader", 30), ann(game, "Ann", "Crusader", 30);
    Filler filler(static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed()));
    ann.theirs().team.gold = 1'000'000;
    NetMsg::GuildCreate founding;
    founding.name = "Owls";
    founding.mark = 1;
    ann.ask(founding);
    ann.ask(NetMsg::EnterBattleState());
    for (const char* const thing : {"WolfPelt", "HealingPotion", "RaidStone", "StarterBox", "SlotTicket"}) {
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
            if (!request || request->IsLobbyMsg() || !Answers::find(*request)) continue;
            made->sync(filler);
            request->session = &ann.there().connection;
            asked += game.server.wire.host(*request) ? 1 : 0;
        }
        TestEngine::frames(1);
    }
    EXPECT_GT(asked, 1000);
    GameClient::Instance = &bob.client;
    EXPECT_EQ(bob.refused(NetMsg::EnterBattleState()), "") << "the others play on";
}

} // namespace
} // namespace game
