#include "client/ui/windows/Ask.h"

#include "client/net/LostLine.h"
#include "client/net/session/Session.h"
#include "client/ui/lock/CustomRaycaster.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "engine/loop/FrameLoop.h"
#include "engine/ui/Presses.h"

namespace game {

void internal::tellToWait() {
    if (!CustomRaycaster::IsLocked()) Toast::ShowMsg(hint("waitsforanswer"));
}

double internal::now() {
    return FrameLoop::realTime();
}

bool internal::isLate(const Asker& asker) {
    const bool hasWaited = CustomRaycaster::IsLocked();
    if (!hasWaited && !asker.isSeen()) Toast::ShowMsg(hint("answeredlate"));
    return !hasWaited;
}

// He presses again and again, and cannot have seen it yet. No press is a new wish until he pauses.
static bool isTooSoonToSee(double lateAnswerAt) {
    constexpr double reaction = 1;                           // seconds
    static struct { double lateAnswerAt, at; } last{-1, -1}; // of those presses
    const double now = internal::now();
    const double since = last.lateAnswerAt == lateAnswerAt ? last.at : lateAnswerAt;
    if (!Presses::areRead() || now - since >= reaction) return false;
    last = {lateAnswerAt, now};
    return true;
}
bool internal::isUnaware(double lateAnswerAt) {
    if (lateAnswerAt <= MessageWindow::askedAt() && !isTooSoonToSee(lateAnswerAt)) return false;
    Toast::ShowMsg(hint("answeredlate"));
    return true;
}

internal::Waiting internal::waitAnew(std::vector<std::weak_ptr<Ref<Component>>>& all, Component* who) {
    std::erase_if(all, [who](const auto& each) {
        const Waiting earlier = each.lock();
        if (earlier && *earlier == who) *earlier = nullptr;
        return !earlier || !*earlier;
    });
    const auto waiting = std::make_shared<Ref<Component>>(who);
    all.push_back(waiting);
    return waiting;
}

// Asks again once the server speaks again, or the player is back after a lost connection. His character is a
// new object then.
static Routine askOnReturn(internal::Waiting waiting, std::function<void()> ask) {
    const TeamInfo* const lost = Session::getTeamInfo();
    co_await until([] { return !isLineSilent(); });
    co_await until([lost, isBack = !isLineLost()] {
        const TeamInfo* const now = Session::getTeamInfo();
        return isBack || (now && now != lost);
    });
    if (*waiting) ask();
}

bool internal::asksWhenBack(const Waiting& waiting, std::function<void()> ask) {
    Component* const who = *waiting;
    if (!who || !isLineLost() || !Session::getTeamInfo()) return false;
    who->startForLife(askOnReturn(waiting, std::move(ask)));
    return true;
}

} // namespace game
