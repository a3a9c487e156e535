#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "client/net/LostLine.h"
#include "client/net/NetMsgExtension.h"
#include "client/ui/windows/Asker.h"
#include "client/ui/windows/WindowManager.h"

// How a window asks the server. What the reply makes of the character has happened before the callback
// (Replies.h), which runs only while the window is there. An error shows its text by itself. To lose the
// connection is one, too.
namespace game {

namespace internal {

// Alive while a request of that class is under way: its callbacks hold it.
template <class Message>
inline std::weak_ptr<void> underWay;

// Who waits for an answer; none once that is too old.
using Waiting = std::shared_ptr<Ref<Component>>;
template <class Message>
inline std::vector<std::weak_ptr<Ref<Component>>> waiting;
Waiting waitAnew(std::vector<std::weak_ptr<Ref<Component>>>& all, Component* who);
void tellToWait();

// When the last answer came without which the player had gone on (FrameLoop::realTime).
template <class Message>
inline double lateAnswerAt = -1;
double now();
// Whether he has gone on without the answer that is here now. If he would see nothing of it, and do the same
// again, he reads that it has come.
bool isLate(const Asker& asker);
// Whether he has pressed something just now without knowing of a late answer: it has come since the question
// that he answers, or he taps again and again. He reads so.
bool isUnaware(double lateAnswerAt);

// False while the player is in line. Else `ask` runs once he is back, if `waiting` still waits by then.
bool asksWhenBack(const Waiting& waiting, std::function<void()> ask);

} // namespace internal

// Whether `ask` would not send a request of that class, as an earlier one has no answer yet, or has got it
// without the player's knowing. He reads so. For who closes his window with the request, as if it was done:
//
//     if (mustWait<CompetitionCreate>()) return;
//     ask(this, request);
//     Close();
template <class Message>
bool mustWait() {
    if (internal::underWay<Message>.expired()) return internal::isUnaware(internal::lateAnswerAt<Message>);
    internal::tellToWait();
    return true;
}

// Asks for a change:
//
//     UnequipItem request;
//     request.slotType = slot;
//     ask(this, request);
//     ask(this, request, [this](const UnequipItem::Result&) { Close(); });
//
// Players can touch nothing meanwhile, and a second request of the class is not sent. Then all open windows
// are drawn anew, and the callback runs. It may return a GlobalRoutine: until that has ended, they still can
// touch nothing.
//
// After 5 seconds without an answer they go on. An answer that comes later finds the window only if it has
// not been opened anew since, nor shows another thing (Asker::turnAway). Else it counts for the character
// alone, and to the window it is as if none had come. For what has to happen in any case the WindowManager
// asks.
template <class Message, class Then>
void ask(Component* who, const Message& request, Then then, ErrorCallback refused = {}) {
    using Result = typename Message::Result;
    using Work = std::invoke_result_t<Then&, const Result&>;
    if (mustWait<Message>()) {
        // As long as an earlier one is under way, its callbacks are to come.
        if (refused && internal::underWay<Message>.expired()) refused({ReqError::Type::Exception});
        return;
    }
    const auto token = std::make_shared<bool>();
    internal::underWay<Message> = token;
    const Asker asker(who);
    const auto failed = [refused, asker](const ReqError& error) {
        internal::underWay<Message>.reset();
        if (refused && asker.isThere()) refused(error);
    };
    const auto answered = [token, then, failed, asker](const Result& reply) {
        internal::underWay<Message>.reset();
        WindowManager::Invalidate();
        if (internal::isLate(asker)) internal::lateAnswerAt<Message> = internal::now();
        if (asker.isThere() && !asker.hasTurnedAway()) return then(reply);
        failed({ReqError::Type::TimeOut});
        return Work();
    };
    NetMsgExtension::RequestWithLock(request, answered, failed, answerTimeout);
}
template <class Message>
void ask(Component* who, const Message& request) {
    ask(who, request, [](const typename Message::Result&) {});
}

// Asks for something to show. Players go on meanwhile, and of several requests of a class only the last one's
// answer comes. When the line goes before it, the same is asked again once the player is back.
template <class Message>
void fetch(Component* who, const Message& request,
           std::type_identity_t<std::function<void(const typename Message::Result&)>> then,
           ErrorCallback refused = {}) {
    const internal::Waiting waiting = internal::waitAnew(internal::waiting<Message>, who);
    const auto again = [=] { fetch(who, request, then, refused); };
    if (internal::asksWhenBack(waiting, again)) return;
    const auto answered = [=](const typename Message::Result& reply) {
        if (*waiting) then(reply);
    };
    const auto failed = [=](const ReqError& error) {
        if (!internal::asksWhenBack(waiting, again) && refused && *waiting) refused(error);
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<Message>(answered), failed, answerTimeout);
}

} // namespace game
