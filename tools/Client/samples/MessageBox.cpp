/*
 * Opens two message boxes from one window: selling asks a question and shows the answer as a
 * toast, while throwing away shows a message whose answer nobody reads.
 */
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/templates/Authored.h"
#include "tools/Client/Sample.h"

namespace game {

// Asks before it does something.
class SellWindow : public WidgetWindow {
public:
    Ref<Label> message;
    Ref<Button> Btn_Sell, Btn_Throw;

    void onCreate() override {
        message->setText("An old sword, hardly sharp.");
        GUIHelper::AddButtonHandler(Btn_Sell, [] {
            // Captures nothing, so the answer may come when this handler is over and the window is
            // closed.
            const auto answered = [](MessageWindowResultType answer) { Toast::ShowMsg(toText(answer)); };
            MessageWindow::ShowYesOtherNo("sample.sell", answered, "Ask for more");
        });
        GUIHelper::AddButtonHandler(Btn_Throw, [] { MessageWindow::ShowOk("sample.throw"); });
    }
    COMPONENT
};
AUTHORED(SellWindow, WidgetWindow, message, Btn_Sell, Btn_Throw)

static const Sample sample("Message box", [] { WindowManager::open<SellWindow>(true); });

} // namespace game
