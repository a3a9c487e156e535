/*
 * Passes chat lines and emotions on to the speaker's figure in the battle, which it finds through
 * worldProxy_ by team id; until init has set that, and for players who are not there, it does
 * nothing.
 */
#include "client/social/chat/ChatUIHandler.h"

#include "client/battle/view/Combatant.h"
#include "client/social/chat/ChatClient.h"
#include "data/characters/looks/EmotionTable.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ChatUIHandler, Component)

void ChatUIHandler::init(WorldProxy& worldProxy) {
    worldProxy_ = &worldProxy;
    if (ChatClient::Instance) ChatClient::Instance->subscribe(this);
}

void ChatUIHandler::OnChat(const std::shared_ptr<ChatLog>& log) {
    if (!worldProxy_ || log->senderId == 0 || log->isSystemMsg) return;
    Combatant* const speaker = worldProxy_->findPlayerByTeamId(log->senderId);
    if (!speaker) return;
    const bool isOwnWhisper = log->type == ChatType::Whisper && log->IsMyMsg();
    if (isOwnWhisper) { // as if he who hears it stood there
        // The receiver is only looked up to learn whether he is present; the bubble belongs to the
        // speaker.
        if (worldProxy_->findPlayerByTeamId(log->receiver)) speaker->SetChat(log->msg.get());
        return;
    }
    if (!log->msg.empty()) speaker->SetChat(log->msg.get());
    OnEmotion(log->senderId, log->emotion);
}

void ChatUIHandler::OnEmotion(uint64_t teamId, const Text& emotionId) {
    const EmotionData* const emotion =
        emotionId.empty() ? nullptr : Data::EmotionTable()->Get(emotionId.get());
    // Without an emotion the player is not looked up at all, so a plain line with an empty id ends
    // here.
    Combatant* const player = emotion && worldProxy_ ? worldProxy_->findPlayerByTeamId(teamId) : nullptr;
    if (player) player->showEmotion(*emotion);
}

} // namespace game
