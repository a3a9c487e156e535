/*
 * Pictures three kinds of notices over one played field: gains of experience and gold, the notice
 * window, and the box that asks for a pet's name. The modules for notices and screen effects are
 * started first, as the later steps draw on them. Each step puts away what it opened before the
 * next begins, apart from the last.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/hud/notices/NoticeEventWindow.h"
#include "client/net/session/HeroNews.h"
#include "client/widgets/input/InputBoxWidget.h"
#include "client/widgets/touches/ScreenEffectMgr.h"
#include "records/team/pets/PetSchema.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(Notices, TellTheNewsOverTheBattle) {
    PlayedField play("Village", "Crusader", 2);
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    ModuleManager::instance().start(ModuleManager::AddModule<NoticeDataManager>());
    ModuleManager::instance().start(ModuleManager::AddModule<ScreenEffectMgr>());
    heroNews.exp(1500, 1.5f);
    heroNews.points(RewardType::Gold, 320);
    Input::movePointer({500, 300});
    // The pointer stays pressed while the picture is taken, so that it catches the touch as well
    // as the gains; it is released only afterwards.
    Input::press(Key::pointer);
    play.client.frames(5);
    window.look("gains");
    Input::release(Key::pointer);

    NoticeEventWindow::open(NoticeEventWindow::NoticeDataType::Notice, *play.ui().mainMenuWindow());
    // The window is not there at once after open, so the test polls until get finds one.
    play.client.soon([] { return WindowManager::get<NoticeEventWindow>(false) != nullptr; });
    play.client.frames(3);
    window.lookUprightToo("notices");
    WindowManager::get<NoticeEventWindow>(false)->Close();

    auto* const box =
        Templates::make<InputBoxWidget>("Ui/Widgets/InputBoxWidget", WindowManager::instance()->object());
    PetSchema pet;
    pet.type = "Owl";
    box->Show(pet, nullptr, nullptr);
    play.client.frames(2);
    window.look("pet-name");
}

} // namespace
} // namespace game
