/*
 * Checks how long a locked request keeps the interface locked while its callback plays a routine.
 * PetWindow sends LockPet through RequestWithLock in two forms, and a loopback server answers it.
 * Its routine writes to a log when it begins and when it ends, so the tests can compare its
 * progress with CustomRaycaster::IsLocked().
 */
#include "client/net/NetMsgExtension.h"

#include <gtest/gtest.h>

#include "client/ui/lock/CustomRaycaster.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "messages/pets/Pets.h"
#include "server/LoopbackServer.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using NetMsg::LockPet;

// Locks a pet, with a picture that moves for a second.
class PetWindow : public Component {
public:
    std::string log;

    void lockPet() {
        NetMsgExtension::RequestWithLock(LockPet(),
                                         [self = Ref(this)](const LockPet::Result&) -> GlobalRoutine {
                                             // The reply can come after the window is gone; self
                                             // is then empty and there is no routine to run.
                                             if (!self) return {};
                                             return GlobalRoutine::Get(self, self->showLock());
                                         });
    }
    void lockPetQuickly() {
        // This form returns the bare Routine instead of a GlobalRoutine, and the lock does not
        // wait for its end.
        NetMsgExtension::RequestWithLock(LockPet(), this,
                                         [this](const LockPet::Result&) { return showLock(); });
    }

private:
    Routine showLock() {
        log += "closes ";
        co_await seconds(1);
        log += "closed";
    }
};

class RequestWithLockTest : public testing::Test {
protected:
    // Members are built from the top, so the engine is there before the window's object and
    // outlives it.
    TestEngine engine;
    LoopbackServer server;
    GameClient& client = GameClient::CreateTestGameClient();
    PetWindow* window = SceneObject::create("window")->add<PetWindow>();

    RequestWithLockTest() {
        GameClient::Instance = &client;
        client.Connect(false, server.address());
        EXPECT_TRUE(engine.soon([this] { return client.IsConnected(false); }));
        server.answer<LockPet>(
            [](const LockPet& request) { return std::make_shared<LockPet::Result>(&request); });
    }
    static bool locked() { return CustomRaycaster::IsLocked(); }
};

TEST_F(RequestWithLockTest, KeepsTheLockUntilTheRoutineEnds) {
    window->lockPet();
    ASSERT_TRUE(engine.soon([&] { return window->log == "closes "; }));
    // 0.9 s falls short of the routine's one second, and 0.2 s more makes 1.1 s, just past it.
    engine.wait(0.9f);
    EXPECT_TRUE(locked());
    engine.wait(0.2f);
    EXPECT_EQ(window->log, "closes closed");
    EXPECT_FALSE(locked());

    // showLock appends, so without this the log could never equal "closes " again.
    window->log = "";
    window->lockPet();
    ASSERT_TRUE(engine.soon([&] { return window->log == "closes "; }));
    EXPECT_TRUE(locked());
    // The routine's second is not over, so only switching the window off can free the lock here.
    window->object()->setActive(false); // the back key works during a lock
    engine.frames(1);
    EXPECT_FALSE(locked());
}

TEST_F(RequestWithLockTest, LetsWorkGoOnWithoutTheLock) {
    window->lockPetQuickly();
    // The lock is set within the call, before a frame has run.
    EXPECT_TRUE(locked());
    ASSERT_TRUE(engine.soon([&] { return window->log == "closes "; }));
    EXPECT_FALSE(locked());
    EXPECT_TRUE(engine.until([&] { return window->log == "closes closed"; }, 2));
}

} // namespace
} // namespace game
