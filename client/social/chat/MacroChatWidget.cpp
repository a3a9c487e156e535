/*
 * Lists the player's macros, says the one that is tapped, and changes them through the editor.
 * Cells and editor callbacks carry an index into the shared data, which each handler checks before
 * use. Every change is saved at once, and when an edit or a deletion is done the editor is hidden
 * and the list drawn again.
 */
#include "client/social/chat/MacroChatWidget.h"

#include "client/assets/text/BadWordChecker.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/social/chat/ChatClient.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/chat/MacroChatEditor.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(MacroChatWidget, Component, rows<MacroChatItem>(itemGrid), Btn_Close, editorWidget)
AUTHORED(MacroChatItem, Component, msgObj, tmp_msg, Btn_Edit, Btn_Add)

MacroChatData& MacroChatWidget::data() {
    // One list shared by the whole program, empty until ensureLoaded has run.
    static MacroChatData data;
    return data;
}

void MacroChatWidget::onCreate() {
    onClick(Btn_Close, [this] { Hide(); });
    InnerPanel::on(this, [this] { Hide(); });
    // One cell more than there are macros, for adding: three macros give four cells. At
    // MaxMacroCount the extra cell is cut off, and with it the way to add.
    const auto count = [] { return static_cast<int32_t>(std::min(data().macros.size() + 1, MaxMacroCount)); };
    itemGrid->SetData3(count, [this](int32_t row, SceneObject& cell, bool) {
        const auto idx = static_cast<std::size_t>(row);
        const bool isAdd = idx >= data().macros.size();
        const std::string msg = isAdd ? std::string() : data().macros[idx];
        MacroChatItem& item = *cell.get<MacroChatItem>();
        EngineHelper::setActive(item.msgObj, !isAdd);
        EngineHelper::setActive(item.Btn_Edit, !isAdd);
        EngineHelper::setActive(item.Btn_Add, isAdd);
        item.tmp_msg->setText(msg);
        onClick(item.msgObj, [=, this] { onSendMacro(idx); });
        onClick(item.Btn_Edit, [=, this] { onStartEditMacroData(idx); });
        onClick(item.Btn_Add, [this] { OnAdd(); });
    });
}

// Loading comes first, as the character or language may have changed since the last time. The
// object is made active before refresh, which does nothing unless the panel is open.
void MacroChatWidget::Show() {
    data().ensureLoaded();
    editorWidget->Hide();
    object()->setActive(true);
    refresh();
    TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_04);
    TutorialMgr::registerDynamicTransform(TutorialInfoType::Info_04, 1, [self = Ref(this)]() -> Rect* {
        // The widget may be gone or have no cells when this is asked, and then there is no target.
        const auto rows = self ? self->itemGrid->Objs() : std::vector<SceneObject*>();
        return rows.empty() ? nullptr : &Rect::of(*rows.back()->get<MacroChatItem>()->Btn_Edit->object());
    });
}

void MacroChatWidget::refresh() {
    if (isOpen()) itemGrid->Refresh(true);
}

// Says it on the selected channel or, while the chat is closed, to all in the field.
void MacroChatWidget::onSendMacro(std::size_t idx) const {
    // The text is read at the tap, not when the cell was drawn; an index past the end gives an
    // empty text, which is not sent.
    const std::string msg = idx < data().macros.size() ? data().macros[idx] : "";
    if (msg.empty()) return;
    if (ChatWindow::isFullOpened()) return ChatWindow::SendChat(msg);
    if (ChatClient::Instance) ChatClient::Instance->sendChat(ChatType::Public, msg);
}

// --- Changing them ---

void MacroChatWidget::OnAdd() {
    data().macros.push_back(textOf("chatmacros", "add"));
    // The new line is stored with its first text before the editor opens, so it exists even if the
    // player changes nothing.
    data().saveCurrent();
    onStartEditMacroData(data().macros.size() - 1);
}

void MacroChatWidget::onStartEditMacroData(std::size_t idx) {
    if (idx >= data().macros.size()) return;
    editorWidget->Set(
        data().macros[idx], [=, this](const std::string& msg) { onCompleteMacroData(idx, msg); },
        [=, this] { onDeleteMacroData(idx); });
    if (Modal* const modal = Modal::instance()) modal->Show(*editorWidget->object(), object(), {}, true);
}

void MacroChatWidget::onCompleteMacroData(std::size_t idx, const std::string& msg) {
    const auto* const words = BadWordChecker::Instance.get();
    if (idx >= data().macros.size() || !BadWordChecker::checkSupportLanguage(msg)) return;
    // Without a checker the text is stored as written.
    data().macros[idx] = words ? words->checkAndConverter(msg) : msg;
    data().saveCurrent();
    editorWidget->Hide();
    refresh();
}

void MacroChatWidget::onDeleteMacroData(std::size_t idx) {
    if (idx >= data().macros.size()) return;
    // Later lines move down by one: deleting index 1 of three puts the line of index 2 there. The
    // editor has dropped its change callback by now, so hiding it cannot write the old text over
    // that line, and refresh gives the cells their new indices.
    data().macros.erase(data().macros.begin() + static_cast<std::ptrdiff_t>(idx));
    data().saveCurrent();
    editorWidget->Hide();
    refresh();
}

} // namespace game
