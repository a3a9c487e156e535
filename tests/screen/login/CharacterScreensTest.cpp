/*
 * Shows the screens for choosing and for creating a character, each reached by sending a test
 * client to its scene. The list of characters is prepared and fetched before the select scene is
 * entered. From then on the tests click through the windows, with frames after each click so that
 * the picture shows its result.
 */
#include "client/login/characters/CreateWindow.h"
#include "client/login/characters/SelectWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "core/time/TimeUtil.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/login/TestCharacters.h"

namespace game {
namespace {

TEST(CharacterScreens, Select) {
    TestCharacters client(
        {{"Annika", "Crusader", 12}, {"Bertram", "DarkWizard", 7}, {"Cleo", "ShadowArrow"}});
    // The time is set before the team list is fetched, so Bertram arrives in the list as a
    // character marked for deletion.
    client.theirs("Bertram").team.deletedTime = TimeUtil::GetCurrentUSec();
    client.run<LogInProcess_GetTeamList>();
    TestWindow window(client);
    if (!window) GTEST_SKIP() << "no display";
    client.go(SceneType::SelectScene);
    client.frames(20);
    window.lookUprightToo("characters-select");
    auto* const select = WindowManager::get<SelectWindow>(false);
    // The first slot is chosen before the button for deletion is pressed, which acts on the chosen
    // character.
    client.click(select->slotGrid->Objs()[0]);
    client.frames(60);
    client.click(select->Btn_Delete);
    client.frames(2);
    window.lookUprightToo("characters-delete");
}

TEST(CharacterScreens, Create) {
    TestCharacters client({});
    TestWindow window(client);
    if (!window) GTEST_SKIP() << "no display";
    client.go(SceneType::CreateScene);
    auto* const create = WindowManager::get<CreateWindow>(false);
    // Waits until the video plays, so that the picture does not catch an empty frame. A failure is
    // noted, but the test goes on.
    EXPECT_TRUE(client.soon([&] { return create->videoClip->videoPlayer->isPlaying(); }));
    client.frames(20);
    window.lookUprightToo("characters-create");
    client.click(create->chrs->Objs()[1]);
    client.frames(2);
    client.click(create->preview->previewGrid->Objs()[1]);
    client.frames(20);
    window.lookUprightToo("characters-create-look");
    client.click(create->desc->skills->Objs()[0]);
    client.frames(2);
    window.lookUprightToo("characters-create-skill");
    client.click(create->Btn_ShowNamePopup);
    client.frames(2);
    window.lookUprightToo("characters-name");
}

} // namespace
} // namespace game
