/*
 * Shows the one message window and hands the player's answer to whoever asked. The Show functions
 * turn a key or a ready text into a message and pass it with the wanted buttons to show(), which
 * replaces an earlier window and stores the callback and the time. The buttons lead to answer(),
 * which notes when the question came up, destroys the window and then calls back. The confirm
 * functions lie on top: they skip the window when no question is wanted, or let a coroutine wait
 * for the result.
 */
#include "client/ui/messages/MessageWindow.h"

#include <limits>

#include "client/assets/text/LocalStringMgr.h"
#include "client/assets/text/WithComma.h"
#include "client/platform/BatterySaver.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/lists/GridHelper.h"
#include "client/ui/messages/Unasked.h"
#include "core/generic/EnumUtil.h"
#include "engine/loop/FrameLoop.h"

namespace game {

// layoutBtns and otherBtnText may be missing from a template, so they are tested before use.
AUTHORED(MessageWindow, PopupWindow, optional(layoutBtns), titleText, msgText, rewardGrid, Btn_Ok, Btn_Yes,
         Btn_Other, optional(otherBtnText), Btn_No, price, Btn_Price, Btn_Close)

void MessageWindow::onCreate() {
    BatterySaver::hideWithGame(*this);
    GUIHelper::AddButtonHandler(Btn_Ok, [this] { OnOk(); });
    GUIHelper::AddButtonHandler(Btn_Yes, [this] { OnYes(); });
    GUIHelper::AddButtonHandler(Btn_No, [this] { OnNo(); });
    GUIHelper::AddButtonHandler(Btn_Close, [this] { OnNo(); });
    GUIHelper::AddButtonHandler(Btn_Price, [this] { OnYes(); });
    GUIHelper::AddButtonHandler(Btn_Other, [this] { OnOther(); });
    // Of these three, each kind of window shows exactly one.
    object()->add<EnterKey>()->buttons = {Btn_Ok, Btn_Yes, Btn_Price};
}

static struct {
    uint64_t frame;
    double askedAt;
} lastAnswer{};

// A question shown at 12.5 and answered in frame 300 gives 12.5 for the rest of that frame, and
// infinity from frame 301 on.
double MessageWindow::askedAt() {
    return lastAnswer.frame == FrameLoop::frame() ? lastAnswer.askedAt
                                                  : std::numeric_limits<double>::infinity();
}

void MessageWindow::answer(MessageWindowResultType result) {
    pauseQuestions();
    // Has to be noted before the callback runs, as that is where askedAt() is of use.
    lastAnswer = {FrameLoop::frame(), shownAt_};
    Destroy();
    // The callback is taken out of the member first, so a second call of answer() finds none. It
    // runs last and may itself open another window.
    if (const auto callback = std::exchange(callback_, nullptr)) callback(result); // a second finger is late
}

// --- Showing it ---

MessageWindow* MessageWindow::show(const std::string& text, MessageWindowCallback callback,
                                   std::initializer_list<Ref<Button> MessageWindow::*> buttons) {
    MessageWindow* wnd = open("ui/MessageWindow", wnd_);
    if (!wnd) return nullptr;
    // Btn_Close is not in this list and stays as the template has it.
    for (const auto& each : {wnd->Btn_Ok, wnd->Btn_Yes, wnd->Btn_No, wnd->Btn_Other, wnd->Btn_Price})
        each->object()->setActive(false);
    // Member pointers let callers name the buttons before the window exists.
    for (const auto button : buttons) (wnd->*button)->object()->setActive(true);
    // Without this, a price that nobody has set could stand in windows without Btn_Price.
    wnd->price->object()->setActive(wnd->Btn_Price->object()->activeSelf());
    wnd->msgText->setText(text);
    wnd->callback_ = std::move(callback);
    wnd->shownAt_ = FrameLoop::realTime();
    return wnd;
}

static std::string textOf(const std::string& msg, const MessageWindow::Args& msgargs) {
    return LocalStringMgr::getFormat("messagewindow", msg, msgargs);
}

MessageWindow* MessageWindow::ShowOk(const std::string& key, MessageWindowCallback callback,
                                     const Args& msgargs) {
    return ShowOk("messagewindow", key, std::move(callback), msgargs);
}

MessageWindow* MessageWindow::ShowOk(const std::string& category, const std::string& key,
                                     MessageWindowCallback callback, const Args& msgargs) {
    // Only in this category is a missing text replaced, and msgargs then go unused. Elsewhere the
    // key goes to getFormat() as it is.
    const bool unknown = category == "errormsgs" && !LocalStringMgr::hasString(category, key);
    return ShowOkMsg(unknown ? LocalStringMgr::getString(category, "UnknownError")
                             : LocalStringMgr::getFormat(category, key, msgargs),
                     std::move(callback));
}

MessageWindow* MessageWindow::ShowOkMsg(const std::string& msg, MessageWindowCallback callback) {
    return show(msg, std::move(callback), {&MessageWindow::Btn_Ok});
}

MessageWindow* MessageWindow::ShowYesNo(const std::string& msg, MessageWindowCallback callback,
                                        const Args& msgargs) {
    return show(textOf(msg, msgargs), std::move(callback), {&MessageWindow::Btn_Yes, &MessageWindow::Btn_No});
}

MessageWindow* MessageWindow::ShowYesOtherNo(const std::string& msg, MessageWindowCallback callback,
                                             const std::string& textOtherBtn, const Args& msgargs) {
    auto* wnd = show(textOf(msg, msgargs), std::move(callback),
                     {&MessageWindow::Btn_Yes, &MessageWindow::Btn_Other, &MessageWindow::Btn_No});
    if (!wnd) return nullptr;
    Label* caption = wnd->otherBtnText;
    // Without a label bound for it, the caption goes to one found in the button's tree.
    GUIHelper::setText(caption ? caption : wnd->Btn_Other->object()->getInTree<Label>(), textOtherBtn);
    // The other kinds of window leave this as it was loaded.
    if (wnd->layoutBtns) wnd->layoutBtns->setEnabled(true);
    return wnd;
}

// Has no Btn_No, unlike the one for StorePriceInfo: here No comes from closing the window.
MessageWindow* MessageWindow::ShowPriceYesNo(const PriceInfo& price, const std::string& msg,
                                             MessageWindowCallback callback, const Args& msgargs) {
    auto* wnd = show(textOf(msg, msgargs), std::move(callback), {&MessageWindow::Btn_Price});
    if (wnd) wnd->price->Set(price, 1);
    return wnd;
}

MessageWindow* MessageWindow::ShowPriceYesNo(const StorePriceInfo& price, const std::string& msg,
                                             MessageWindowCallback callback, const Args& msgargs) {
    auto* wnd =
        show(textOf(msg, msgargs), std::move(callback), {&MessageWindow::Btn_Price, &MessageWindow::Btn_No});
    if (wnd) wnd->price->Set(price, 1);
    return wnd;
}

void MessageWindow::addPointText(SceneObject& grid, const PointElem& point, int32_t) {
    const std::string name = LocalStringMgr::getString("pointnames", toText(point.type));
    SceneObject* text = SceneObject::create("point", &grid);
    // 1500 points with the name Gold read "Gold x1,500".
    text->need<Label>().setText(WithComma::ConvertWithPrefix(name + " x", point.point));
}

void MessageWindow::SetRewards(const List<PointElem>& points, int32_t pointType) {
    // An absent list leaves the grid alone, while an empty one clears it.
    if (points.absent()) return;
    GridHelper::ClearGrid(*rewardGrid);
    // addPoint can be replaced but must hold something: calling an empty std::function throws.
    for (const PointElem& each : points) addPoint(*rewardGrid->object(), each, pointType);
}

// --- Asking only where it is wanted ---

void MessageWindow::ShowConfirmWindowIf(bool showConfirm, const std::string& msg,
                                        std::function<void()> actionOnYes, const Args& msgargs) {
    // Serves both ways, asked or not, and drops answers other than Yes.
    const auto answered = [actionOnYes = std::move(actionOnYes)](MessageWindowResultType answer) {
        if (answer == MessageWindowResultType::Yes && actionOnYes) actionOnYes();
    };
    if (!showConfirm) return answered(MessageWindowResultType::Yes);
    ShowYesNo(msg, answered, msgargs);
}

// The callback gets No and Other too, not just Yes. Without a question it runs before this
// returns, and an empty one is skipped because calling it would throw.
void MessageWindow::ShowConfirmOtherWindowIf(bool showConfirm, const std::string& msg,
                                             const std::string& otherBtn, MessageWindowCallback actionOnYes,
                                             const Args& msgargs) {
    if (showConfirm) {
        ShowYesOtherNo(msg, std::move(actionOnYes), otherBtn, msgargs);
    } else if (actionOnYes) {
        actionOnYes(MessageWindowResultType::Yes);
    }
}

// The arguments are taken by value because references could dangle while the coroutine is
// suspended.
Task<MessageWindowResultType> MessageWindow::ShowConfirmWindowIfAsync(bool showConfirm, std::string msg,
                                                                      Args msgargs) {
    if (!showConfirm) co_return MessageWindowResultType::Yes;
    // Shared, since the callback kept in the window and the waiting coroutine both need it, and
    // either may go first.
    const auto result = std::make_shared<MessageWindowResultType>(MessageWindowResultType::No);
    const MessageWindowCallback answered = [result](MessageWindowResultType answer) { *result = answer; };
    const Ref<MessageWindow> wnd = ShowYesNo(msg, answered, msgargs);
    // A window that failed to load is over from the start, so the No from above stands.
    const auto over = [wnd] { return !wnd || !wnd->isActive(); };
    co_await until(over);
    co_return *result;
}

} // namespace game
