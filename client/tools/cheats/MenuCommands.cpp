/*
 * Builds menu rows that act on the game. Each constructor packs its arguments into a lambda, which
 * runs only once the row is chosen. Rows that need a number pass through MenuCommandPoints, which
 * shows the number pad and hands the number to the action it was given. The work then ends in a
 * console line, a request to the server, a setting of the widgets' queue or, for locks, a window
 * whose answer becomes a console line.
 */
#include "client/tools/cheats/MenuCommands.h"

#include "client/net/NetMsgExtension.h"
#include "client/news/ContentsLockManager.h"
#include "client/tools/console/Console.h"
#include "client/widgets/UIInvalidationQueue.h"
#include "core/text/Format.h"
#include "messages/inventory/ItemCheats.h"

namespace game {

MenuCommandConsole::MenuCommandConsole(std::string name, std::string line)
    : MenuCommand(std::move(name), [line = std::move(line)] { Console::ExecCommand(line); }) {}

MenuCommandPoints::MenuCommandPoints(std::string name, std::function<void(int64_t)> action)
    : MenuCommand(std::move(name), [action = std::move(action)] { Console::ShowNumPad(action, 1); }) {}

MenuCommandConsoleNum::MenuCommandConsoleNum(std::string name, std::string line,
                                             std::function<void(int64_t)> action)
    : MenuCommandPoints(std::move(name),
                        [line = std::move(line), action = std::move(action)](int64_t number) {
                            // With 12 entered, a line "x {0}" runs as "x 12".
                            Console::ExecCommand(replaceAll(line, "{0}", toText(number)));
                            // The default action is an empty std::function, and calling one
                            // throws, hence the test.
                            if (action) action(number);
                        }) {}

MenuCommandCheatPoints::MenuCommandCheatPoints(std::string name, RewardType type, Platform platform)
    : MenuCommandPoints(std::move(name), [=](int64_t number) {
          NetMsg::CheatPoint request;
          request.type = type;
          request.count = number;
          request.platform = platform;
          NetMsgExtension::Request(request);
      }) {}

MenuCommandCollectionWindows::MenuCommandCollectionWindows(std::string name)
    : MenuCommandPoints(std::move(name), [](int64_t number) {
          UIInvalidationQueue::SetAllowableTime(static_cast<int32_t>(number));
      }) {}

// The server takes an empty sub-type for the whole content, but may name it "0" in its list. What the present
// field closes is left out: it is not for all, and nobody has set it.
static void askForLock(ContentLockType type, const std::string& subType) {
    // This may be null; the window then opens with the toggle off and the slider at the value of
    // None.
    const auto* const locks = ContentsLockManager::Instance.get();
    const bool isNamedZero = subType.empty() && locks && !locks->ContainsLockInfo(type, "");
    const std::string key = isNamedZero ? "0" : subType;
    const auto state = locks ? locks->storedLock(type, key) : ContentLocks::LockType::None;
    const auto config = std::make_shared<TestConfigWindow::Config>();
    config->AddToggle("ContainsLockInfo", locks && locks->ContainsLockInfo(type, key));
    config->AddSlider("LockType", 0, 2, static_cast<int32_t>(state));
    // The lambda copies type and subType, since it may be called after this function has returned
    // and its reference has ended.
    Console::ShowConfigWindow(config, [=](TestConfigWindow::Config& chosen) {
        const auto lockType = ContentLocks::LockType{chosen.GetSlider("LockType")};
        // The line carries the sub-type as it was given, not the key: for a whole content it stays
        // empty even when the state was read under "0".
        Console::ExecCommand(format("server contentlock {0};{1};{2};{3}", type, subType,
                                    chosen.GetToggle("ContainsLockInfo"), lockType));
    });
}

MenuCommandContentsLock::MenuCommandContentsLock(std::string name, ContentLockType type, std::string subType)
    : MenuCommand(std::move(name), [type, subType = std::move(subType)] { askForLock(type, subType); }) {}

} // namespace game
