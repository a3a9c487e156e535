/*
 * Makes lines of chat from server records, guild news and error keys. The factories fill in the
 * fields and end in Create(ChatLog), which sets a missing time and prepares the text, so type,
 * sender and isSystemMsg must be set before it is called. News and errors that have nothing to
 * show give null instead.
 */
#include "client/social/chat/ChatLog.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/net/session/Session.h"
#include "client/texts/GuildDescTool.h"
#include "client/ui/text/TextLinkHandler.h"
#include "client/ui/toasts/Toast.h"
#include "core/text/ChatText.h"
#include "core/time/TimeUtil.h"
#include "data/characters/looks/EmotionTable.h"
#include "data/framework/Data.h"
#include "records/guild/GuildChatItem.h"
#include "records/guild/GuildNewsSchema.h"

namespace game {

// An empty or unknown key is no animation, and the line keeps its text.
static bool isAnimation(const Text& emotion) {
    const EmotionData* const data = emotion.empty() ? nullptr : Data::EmotionTable()->Get(emotion.get());
    return data && data->type == EmotionData::Type::Ani;
}

ChatLog::Ptr ChatLog::Create(ChatLog line) {
    if (line.receiveTime == 0) line.receiveTime = TimeUtil::GetCurrentUSec();
    if (isAnimation(line.emotion)) {
        // Replaces any text that came with the animation.
        line.msg = LocalStringMgr::getString("emotionmsg", line.emotion.get());
    } else {
        const bool isSaid = line.senderId != 0 && !line.isSystemMsg;
        // Cleaned before convertLink, since afterwards it would meet the markup of the new links.
        // Lines of the game itself keep their markup.
        const std::string text = isSaid ? ChatText::clean(line.msg.get()) : line.msg.get();
        line.msg = TextLinkHandlerHelper::convertLink(text, line.senderName.get());
    }
    return std::make_shared<ChatLog>(std::move(line));
}

static ChatLog lineOf(const GuildChatItem& item, ChatType type) {
    ChatLog line;
    line.type = type;
    line.receiveTime = item.sendTime();
    // The msg of an emotion item is left out; such a line gets a text only if Create finds an
    // animation.
    if (!item.isEmotion()) line.msg = item.msg;
    line.emotion = item.emotion();
    line.senderId = item.senderId;
    line.senderName = item.senderName;
    return line;
}
ChatLog::Ptr ChatLog::Create(const GuildChatItem& item) {
    return Create(lineOf(item, ChatType::Guild));
}
ChatLog::Ptr ChatLog::Create(const GuildUnionChatItem& item) {
    return Create(lineOf(item, ChatType::GuildUnion));
}

ChatLog::Ptr ChatLog::Create(const GuildNewsSchema& news) {
    // A range over the order of the enum: a type put between these two counts as union news, one
    // outside does not.
    const bool isOfUnions = news.type >= GuildNewsType::Union_Request &&
                            news.type <= GuildNewsType::Union_Auto_Cancel_Receive_TargetFull;
    if (!isOfUnions) return nullptr;
    ChatLog line;
    line.type = ChatType::Guild;
    line.receiveTime = GuildChatItem::timeOf(news.Id);
    line.msg = GuildDescTool::buildUnionType(news.type, news.strArg);
    line.isSystemMsg = true;
    return Create(std::move(line));
}

Text ChatLog::textOfError(const std::string& serverErrorMsg) {
    // The toasts are asked first, so their text wins where both tables have the key.
    const Text text = LocalStringMgr::getString("toasts", serverErrorMsg, true);
    return text.empty() ? LocalStringMgr::getString("errormsgs", serverErrorMsg, true) : text;
}
ChatLog::Ptr ChatLog::Error(ChatType type, const std::string& serverErrorMsg) {
    const Text text = textOfError(serverErrorMsg);
    if (text.empty()) return nullptr;
    // Shown here, whether or not the caller keeps the line.
    Toast::ShowMsg(text.get());
    ChatLog line;
    line.type = type;
    line.msg = text;
    line.isSystemMsg = true;
    return Create(std::move(line));
}

bool ChatLog::IsMyMsg() const {
    // The test for 0 keeps lines of the game from counting as his, even if teamId() is 0.
    return senderId != 0 && !isSystemMsg && senderId == Session::teamId();
}

} // namespace game
