// What the server's replies change in the character's field guide.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/net/stores/MailStock.h"
#include "client/news/NotifierManager.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/collections/FieldGuideTable.h"
#include "data/framework/Data.h"
#include "messages/travel/FieldGuide.h"
#include "messages/travel/FieldGuideCheats.h"
#include "state/collections/GuideProgress.h"

namespace game {
namespace {

using namespace NetMsg;

// One body serves both requests, since each names an entry by its id and brings its reward in the
// same fields of the reply.
template <class Request>
void taken(TeamInfo& mine, const Request& asked, const typename Request::Result& reply) {
    // A reward sent by mail is not applied here as well; the mail status is asked for instead, so
    // that the player learns of the mail.
    if (reply.rewardMailSent) {
        MailStock::refreshMailStatus();
    } else {
        Session::instance()->applyReward(reply.reward.get(), {.showGetItem = false});
    }
    // An id that the table doesn't know leaves the progress as it was, but the badges are still
    // told.
    if (const FieldGuideData* const entry = Data::FieldGuideTable()->Get(asked.id))
        GuideProgress::take(mine, *entry);
    NotifierManager::Notify(NotifyType::Fieldguide); // the window may be closed by now
}

void cleared(TeamInfo& mine, const CheatFieldGuideClear&, const CheatFieldGuideClear::Result& reply) {
    // A reply without guide info changes nothing.
    if (!reply.fieldGuideInfo) return;
    Logger::Log(format("Clear mission id - {0}", reply.fieldGuideInfo->subId));
    mine.fieldGuideInfo.ClearMission(mine.Id(), reply.fieldGuideInfo->subId, {});
}

const Replies fieldGuide(taken<FieldGuide_SubmitCompleted>, taken<FieldGuide_GetSpecialReward>, cleared);

} // namespace
} // namespace game
