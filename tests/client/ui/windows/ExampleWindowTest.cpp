#include <gtest/gtest.h>

#include "client/platform/AppHelper.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "engine/templates/Authored.h"
#include "tests/support/TestClient.h"

// The window that CONTRIBUTING.md shows.
namespace game {
namespace {

class QuitWindow : public WidgetWindow {
public:
    Ref<Button> Btn_Quit, Btn_Close;
    Ref<Label> message;
    float countDownTime = 3;

    void onCreate() override {
        GUIHelper::AddButtonHandler(Btn_Close, [this] { Close(); }); // with its sound
        GUIHelper::AddButtonHandler(Btn_Quit,
                                    [this] { start(EngineHelper::delayed(countDownTime, AppHelper::Quit)); });
    }
    void DoInvalidate() override { message->setText(getParam<std::string>()); }
    COMPONENT
};
AUTHORED(QuitWindow, WidgetWindow, Btn_Quit, Btn_Close, message, countDownTime)

std::string projectFile(const char* path) {
    return FileUtil::readText(sampleDataDir().parent_path() / path);
}
// The guide's block of code that begins so.
std::string block(std::string_view begin) {
    const std::string guide = projectFile("CONTRIBUTING.md");
    const std::size_t from = guide.find(format("\n{0}", begin)) + 1;
    return guide.substr(from, guide.find("```", from) - from);
}

TEST(QuitWindow, ClosesWithItsButton) {
    TestClient client;
    auto* window = WindowManager::open<QuitWindow>();
    client.frames(1);
    client.click(window->Btn_Close); // fails when something lies over it
    EXPECT_FALSE(window->isActive());
}

TEST(QuitWindow, HasTheLookOfItsTemplate) {
    TestClient client;
    AppHelper::isApplicationQuit = false; // whatever another test has ended
    Templates::addFile("Ui/Windows/QuitWindow", block("# templates/Ui/Windows/QuitWindow.txt"));
    auto* window = WindowManager::open<QuitWindow>(false, std::string("Leave the game?"));
    client.frames(1);
    EXPECT_EQ(window->message->text, "Leave the game?");
    EXPECT_EQ(window->countDownTime, 5);
    EXPECT_EQ(Rect::of(*window->object()).size(), Vector2(420, 200));
    client.click(window->Btn_Quit);
    client.frames(5 * 30 - 2);
    EXPECT_FALSE(AppHelper::isApplicationQuit);
    client.frames(3);
    EXPECT_TRUE(std::exchange(AppHelper::isApplicationQuit, false));
    Application::goOn();
    client.click(window->Btn_Close);
    EXPECT_FALSE(window->isActive());
}

// Each line of the guide's code stands here, whatever its breaks and comments.
TEST(QuitWindow, IsThatOfTheGuide) {
    const auto joined = [](std::string_view text) {
        std::string code(text.substr(0, text.find("//")));
        std::erase_if(code, [](char c) { return c == ' ' || c == '\n'; });
        return code;
    };
    const std::string source = projectFile("tests/client/ui/windows/ExampleWindowTest.cpp");
    std::string here;
    for (const auto line : split(source, '\n')) here += joined(line);
    for (const char* begin : {"class QuitWindow", "TEST(QuitWindow"}) {
        const std::string code = block(begin);
        for (const auto line : split(code, '\n'))
            EXPECT_NE(here.find(joined(line)), std::string::npos) << line;
    }
}

} // namespace
} // namespace game
