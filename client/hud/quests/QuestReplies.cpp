// What the server's replies change in the character's quests.
#include "client/net/Replies.h"
#include "messages/quests/QuestLog.h"
#include "state/TeamInfo.h"
#include "state/quests/QuestProgress.h"

namespace game {
namespace {

using namespace NetMsg;

// The scrolls are passed along with the quests, as for a refreshed daily quest. Without info both
// stay as they are.
void accepted(TeamInfo& mine, const AcceptQuest&, const AcceptQuest::Result& reply) {
    if (reply.info) QuestProgress::accept(mine.quest, mine.scrollQuest, reply.info);
}
void refreshed(TeamInfo& mine, const RefreshDailyQuestList&, const RefreshDailyQuestList::Result& reply) {
    if (reply.info) QuestProgress::accept(mine.quest, mine.scrollQuest, reply.info);
}
// The id is taken from the request, as the result is not read.
void dropped(TeamInfo& mine, const DropQuest& asked, const DropQuest::Result&) {
    mine.quest.removeQuest(asked.questId);
}
void cheated(TeamInfo& mine, const CheatQuest&, const CheatQuest::Result& reply) {
    // Without a list in the reply the quests are kept; with one, it is handed over whole.
    if (reply.quests.present()) mine.quest.setQuestList(reply.quests.get());
}

const Replies quests(accepted, refreshed, dropped, cheated);

} // namespace
} // namespace game
