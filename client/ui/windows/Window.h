#pragma once

// What the source file of a window works with.
#include "client/assets/text/LocalStringMgr.h"
#include "client/net/session/Session.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/time/UITimeUpdater.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Ask.h"
#include "client/ui/windows/Parts.h"
#include "core/generic/EnumUtil.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "engine/look/Look.h"
#include "engine/templates/Authored.h"

namespace game {

// The player's character: there is one whenever a window is drawn. Throws at the title screen and where he
// chooses a character.
TeamInfo& mine();

// A text of the game. The key may be a number or a member of an enumeration: textOf("jobnames", job).
inline std::string textOf(std::string_view category, const FormatArg& key,
                          std::initializer_list<FormatArg> args = {}) {
    return LocalStringMgr::getFormat(category, toText(key), args);
}

// --- Buttons ---

// What a click does from now on. So a list may set it for its rows at each refresh, where AddButtonHandler
// would add one more.
void onClick(SceneObject* object, std::function<void()> action, const std::string& sound = "btn");
inline void onClick(Component* control, std::function<void()> action, const std::string& sound = "btn") {
    if (control) onClick(control->object(), std::move(action), sound);
}

// Shows a button, or hides it. A click needs all of the checks; the first that fails says why:
//
//     offer(Btn_Upgrade, !skill.isMax(),
//           need(mine().level() >= 10, "quest.lowlevel", {10}), needGold(price));
template <std::derived_from<ButtonHandler::IChecker>... Checks>
void offer(Button* button, bool shown, Checks... checks) {
    GUIHelper::SetActiveAndInteractable(
        button, shown, ButtonHandler::Checkers{std::make_shared<Checks>(std::move(checks))...});
}
// With a text of "toasts" for whoever lacks it.
inline ButtonHandler::Checker need(bool holds, const std::string& toast, std::vector<FormatArg> args = {}) {
    return ButtonHandler::Checker(holds, Toast::KeyWithParam(toast, std::move(args)));
}
// Offers the way to the store and, where that sells none, says that gold is lacking.
inline ButtonHandler::Checker needGold(int64_t price) {
    return ButtonHandler::Checker(RewardType::Gold, price, Toast::Key("InsufficientGold"),
                                  ButtonHandler::OnGoToShop_Gold);
}

// A click opens a window, unless the operators have closed its content.
template <class Window>
void opens(Component* button, ContentLockType lock = ContentLockType::None, bool clearWindowStack = false) {
    onClick(button, [=] {
        const bool locked = lock != ContentLockType::None && ContentLocks::get().isLock(lock, true);
        if (!locked) WindowManager::open<Window>(clearWindowStack);
    });
}

} // namespace game
