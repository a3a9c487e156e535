/*
 * Puts a string, a list of chat lines or a whisper conversation into a label. The other overloads
 * end in the string one, which sets the text first and then fits the height, because the height is
 * measured from the new text.
 */
#include "client/social/SimpleTextWidget.h"

#include "client/net/session/Session.h"
#include "client/social/chat/ChatLog.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/text/Format.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(SimpleTextWidget, Component, text, maxHeight, minHeight)

void SimpleTextWidget::Set(const std::string& msg) {
    text->setText(msg);
    resetHeight();
}

void SimpleTextWidget::Set(const std::vector<std::shared_ptr<ChatLog>>& logs) {
    std::string lines;
    for (const auto& each : logs) {
        // Sender id 0 turns a line yellow, but only while the session has a team id other than 0.
        const bool isOfTheGame = each->senderId == 0 && Session::teamId() != 0;
        lines += format(isOfTheGame ? "<color=yellow>{0}</color>\n" : "{0}\n", each->msg);
    }
    // The last newline goes, else the label would measure an empty line at the end.
    if (!lines.empty()) lines.pop_back();
    Set(lines);
}

void SimpleTextWidget::Set(const WhisperManager::WhisperContainer* cont) {
    cont ? Set(cont->chatLogs) : Set("");
}

void SimpleTextWidget::resetHeight() {
    if (maxHeight < minHeight) return;
    const float wanted = text->preferredHeight();
    Rect& rect = Rect::of(*object());
    if (maxHeight > 0 && wanted > maxHeight) {
        GUIHelper::setSize(&rect, rect.size().x, maxHeight);
    } else if (minHeight > 0 && wanted < minHeight) {
        GUIHelper::setSize(&rect, rect.size().x, minHeight);
    }
}

} // namespace game
