#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/ui/messages/PopupWindow.h"
#include "client/ui/messages/PriceLabel.h"
#include "core/generic/Enum.h"
#include "core/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/LineGroup.h"

namespace game {

GAME_ENUM(MessageWindowResultType, Yes, No, Cancel, Ok, Other)
using MessageWindowCallback = std::function<void(MessageWindowResultType)>;

// Tells or asks the player something. Texts are named by their keys in the category "messagewindow";
// `msgargs` fill their places.
//
//     MessageWindow::ShowYesNo("leaveparty", [](MessageWindowResultType answer) {
//         if (answer == MessageWindowResultType::Yes) leaveParty();
//     });
//
// One that goes without an answer, because of the back key or of another one, calls nobody. These operations
// give none when the window cannot be loaded.
class MessageWindow : public PopupWindow {
public:
    using Args = std::vector<FormatArg>;

    Ref<GridLayout> rewardGrid;
    Ref<HorizontalGroup> layoutBtns; // arranges three buttons
    Ref<Button> Btn_Ok, Btn_Yes, Btn_No, Btn_Other, Btn_Close, Btn_Price;
    Ref<Label> titleText, msgText, otherBtnText;
    Ref<PriceLabel> price;

    static MessageWindow* ShowOk(const std::string& key, MessageWindowCallback callback = {},
                                 const Args& msgargs = {});
    // An error without a text of its own shows as an unknown one.
    static MessageWindow* ShowOk(const std::string& category, const std::string& key,
                                 MessageWindowCallback callback = {}, const Args& msgargs = {});
    static MessageWindow* ShowNotice(const std::string& key) { return ShowOk(key); }
    // With a ready text.
    static MessageWindow* ShowOkMsg(const std::string& msg, MessageWindowCallback callback = {});
    static MessageWindow* ShowYesNo(const std::string& msg, MessageWindowCallback callback,
                                    const Args& msgargs = {});
    // The third button has a ready text.
    static MessageWindow* ShowYesOtherNo(const std::string& msg, MessageWindowCallback callback,
                                         const std::string& textOtherBtn, const Args& msgargs = {});
    // Yes is a button with the price.
    static MessageWindow* ShowPriceYesNo(const PriceInfo& price, const std::string& msg,
                                         MessageWindowCallback callback, const Args& msgargs = {});
    static MessageWindow* ShowPriceYesNo(const StorePriceInfo& price, const std::string& msg,
                                         MessageWindowCallback callback, const Args& msgargs = {});

    // Without `showConfirm` the answer is Yes at once.
    static void ShowConfirmWindowIf(bool showConfirm, const std::string& msg,
                                    std::function<void()> actionOnYes, const Args& msgargs = {});
    static void ShowConfirmOtherWindowIf(bool showConfirm, const std::string& msg,
                                         const std::string& otherBtn, MessageWindowCallback actionOnYes,
                                         const Args& msgargs = {});
    // No also for one that goes without an answer.
    static Task<MessageWindowResultType> ShowConfirmWindowIfAsync(bool showConfirm, std::string msg,
                                                                  Args msgargs = {});

    static bool isMessageWindowActive() { return wnd_ && wnd_->isActive(); }
    static MessageWindow* GetMessageWindow() { return wnd_; } // or none
    static MessageWindow* GetActiveMessageWindow() { return wnd_; }
    static void CloseWnd() { dismiss(wnd_); } // without an answer
    // When the question came up that the player has answered in this frame (FrameLoop::realTime). Infinity
    // without one.
    static double askedAt();

    // Shows points below the text, in place of earlier ones.
    void SetRewards(const List<PointElem>& points, int32_t pointType = 0);
    static void addPointText(SceneObject& grid, const PointElem& point, int32_t pointType);
    // Adds what shows one of them to the grid: a plain text unless somebody sets a widget, which may have
    // several looks.
    inline static std::function<void(SceneObject& grid, const PointElem& point, int32_t pointType)> addPoint =
        addPointText;

    void OnOk() { answer(MessageWindowResultType::Ok); }
    void OnYes() { answer(MessageWindowResultType::Yes); }
    void OnNo() { answer(MessageWindowResultType::No); }
    void OnOther() { answer(MessageWindowResultType::Other); }

    void OnCloseClicked() override { OnNo(); }
    void onCreate() override;
    COMPONENT

private:
    // With these buttons and the one that closes it.
    static MessageWindow* show(const std::string& text, MessageWindowCallback callback,
                               std::initializer_list<Ref<Button> MessageWindow::*> buttons);
    void answer(MessageWindowResultType result);

    inline static Ref<MessageWindow> wnd_;
    MessageWindowCallback callback_;
    double shownAt_ = 0;
};

} // namespace game
