#include "tools/Client/Guest.h"

#include <gmock/gmock.h>

#include "client/ui/messages/TestSelectWindow.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

// A field that he is led right into asks a new guest for his server, and he would wait for ever.
TEST(Guest, SaysThatNobodyIsThereToChoose) {
    TestClient client;
    const Guest& guest = *SceneObject::create("guest")->add<Guest>();
    client.frames(2);
    EXPECT_EQ(guest.error(), "");
    TestSelectWindow::Show<int32_t>("", {{"1", 1}}, [](const int32_t&) {});
    client.frames(2);
    EXPECT_THAT(guest.error(), testing::HasSubstr("start once without it"));
}

} // namespace
} // namespace game
