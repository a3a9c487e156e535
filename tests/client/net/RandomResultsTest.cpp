// Whatever a server says, the client goes on. Other seeds and the sanitizers find more:
// --gtest_shuffle --gtest_repeat=20
#include <algorithm>
#include <filesystem>
#include <map>

#include "client/net/Replies.h"
#include "core/generic/Type.h"
#include "data/field/FieldTable.h"
#include "data/store/StoreTable.h"
#include "server/GameServer.h"
#include "sync/registry/SerializerList.h"
#include "tests/support/Filler.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// Feeds the client results whose fields are drawn by a seeded Filler, in three ways: unasked,
// applied directly to the team, and as replies to what open windows request.
class RandomResults : public testing::Test {
protected:
    // Read before the constructor body changes the directory, so the destructor can go back to it.
    const std::filesystem::path before = std::filesystem::current_path();
    const LogCapture log; // it has a lot to say
    PlayedField play{"WolfMeadow", "Crusader", 30};
    // GoogleTest reports seed 0 unless it shuffles, so plain runs start from the same seed. To
    // repeat a shuffled failure, pass its seed with --gtest_random_seed.
    Filler filler{static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed())};
    std::map<std::string, ISerializerDef> kinds; // by name: in the same order each time

    RandomResults() {
        LocalStringMgr::onMissing = nullptr; // what a server names need not be there
        // The full type name is the key, which lets the tests find a request's reply by adding
        // "::Result" to its name.
        for (const auto& [id, kind] : SerializerList::NetMsgSet().idxTbl)
            kinds.emplace(Type::named(kind.type).fullName, kind);
        // The filler gets numbers, ids and texts that exist in the game, so that messages can name
        // things the client knows and get further than a failed lookup.
        for (const char* const thing : {"WolfPelt", "HealingPotion", "RaidStone", "StarterBox", "SlotTicket"})
            filler.numbers.push_back(itemNumber(thing));
        for (const auto& [uid, view] : play.world().combatants()) filler.ids.push_back(uid);
        for (const StoreData* const each : Data::StoreTable()->GetAll()) filler.texts.push_back(each->id);
        for (const FieldData* const each : Data::FieldTable()->GetAll()) filler.texts.push_back(each->id);
        std::filesystem::current_path(play.client.device.folder.path); // where drawn rewards are noted
    }
    // The body runs before members are destroyed, so the process has left play's folder by the
    // time play goes.
    ~RandomResults() override { std::filesystem::current_path(before); }

    // Makes a message of this kind, fills it and hands it to the client. Kinds that are no result,
    // or that the filler cannot fill, are passed over.
    void say(const ISerializerDef& kind, const NetMsgBase* request = nullptr) {
        const auto made = kind.Create();
        const auto* const result = dynamic_cast<const NetMsgResult*>(made.get());
        if (!result || !filler.fillIn(*made)) return;
        auto* const reply = dynamic_cast<NetMsgResponse*>(made.get());
        // Set after fillIn, so that the request's number stands and not a drawn one.
        if (reply && request) reply->reqPacketIdx = request->packetIdx;
        FrameLoop::guarded("a message", [&] { play.player.client.OnMsg(*result); });
    }
};

TEST_F(RandomResults, NobodyAskedForEndNoClient) {
    for (const auto& [name, kind] : kinds) {
        say(kind);
        // A frame after each message runs the work it has left for later, before the next one
        // arrives.
        play.client.frames(1);
    }
}

TEST_F(RandomResults, ThatChangeTheCharacterEndNoClient) {
    int changes = 0;
    for (const auto& [name, kind] : kinds) {
        const auto result = kinds.find(name + "::Result");
        // typeid looks at the made object, so it gives the actual result type and not the base
        // type that Create() returns.
        if (result == kinds.end() || !Replies::knows(typeid(*result->second.Create()))) continue;
        const auto asked = kind.Create();
        // The twenty replies go to the same team, so later ones meet whatever earlier ones have
        // changed.
        for (int32_t time = 0; time < 20; ++time) {
            const auto reply = result->second.Create();
            if (!filler.fillIn(*reply)) continue;
            FrameLoop::guarded("a reply", [&] {
                Replies::apply(*play.player.team, dynamic_cast<const NetMsgBase&>(*asked),
                               dynamic_cast<const NetMsgResult&>(*reply));
            });
        }
        ++changes;
    }
    // Without this, the test would also pass if the name lookup found nothing and the loop skipped
    // each kind.
    EXPECT_GT(changes, 0);
}

// This asks for all that windows ask for, and presses what the player can press there.
TEST_F(RandomResults, OfWindowsEndNoClient) {
    int answered = 0;
    // Answers from inside the hook with a drawn result. The count also rises for requests without
    // a Result kind.
    play.game.server.wire.host = [&](const NetMsgBase& request) {
        const auto kind = kinds.find(Type::named(typeid(request)).fullName + "::Result");
        if (kind != kinds.end()) say(kind->second, &request);
        return ++answered > 0;
    };
    for (const char* const window :
         {"AchievementWindow", "ArenaWindow", "CollectionWindow", "CompetitionWindow", "ExchangeWindow",
          "FamilyWindow", "GuildWindow", "ItemRestoreWindow", "MailWindow", "RankWindow",
          "ResourceDungeonWindow", "StoreWindow"}) {
        WindowManager::open(window, true);
        play.client.frames(5);
        // The buttons are collected first, because a click may create or destroy some while the
        // scene is being walked.
        std::vector<Ref<Button>> buttons;
        for (Button* const each : Scenes::all<Button>()) buttons.push_back(each);
        for (const auto& button : buttons) {
            // Checked just before the click: an earlier button may have destroyed, hidden or
            // disabled this one.
            if (!button || !button->object()->active() || !button->interactable) continue;
            button->clicked();
            play.client.frames(1);
        }
    }
    EXPECT_GT(answered, 20);
}

} // namespace
} // namespace game
