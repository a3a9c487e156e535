/*
 * Plays a game master at his console with keys and typed lines, and reads back its rows. While the
 * object lives, its console is the one that Console knows and the session counts as a manager's.
 * The destructor undoes both, in the reverse order.
 */
#include "tests/support/client/TestConsole.h"

#include "client/app/helpers/LoadUI.h"
#include "client/tools/console/ConsoleInput.h"
#include "engine/ui/Label.h"

namespace game {

TestConsole::TestConsole() : console(*LoadUI<Console>("misc/Console")) {
    Console::SetInstance(&console);
    Session::SetManager(true);
}
TestConsole::~TestConsole() {
    Session::SetManager(false);
    Console::SetInstance(nullptr);
}

void TestConsole::press(Key key) {
    Input::press(key);
    TestEngine::frames(1);
    Input::release(key);
    TestEngine::frames(1);
}

void TestConsole::type(const std::string& line) {
    if (!Console::IsActive()) Console::Show(true);
    console.input->edit();
    Input::type(line);
    press(Key::enter);
}

std::vector<std::string> TestConsole::log() const {
    SceneObject* const row = SceneObject::create("row");
    // A reference to the label of one row that is used again and again: each push_back copies what
    // the latest Set wrote there.
    const auto& text = row->need<Label>().text;
    std::vector<std::string> lines;
    for (int32_t i = 0; i < console.count(); ++i) {
        console.Set(i, *row, true);
        lines.push_back(text);
    }
    row->destroyNow();
    return lines;
}

} // namespace game
