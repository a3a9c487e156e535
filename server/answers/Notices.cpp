// What the operators tell all players.
#include "messages/system/Notices.h"

#include <limits>

#include "data/framework/Data.h"
#include "data/texts/LanguageTable.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/Greetings.h"
#include "server/subjects/operators/Operators.h"

namespace game {
namespace {

using namespace NetMsg;

void getNoticeList(Player& player, const GetNoticeList&, GetNoticeList::Result& reply) {
    auto& list = reply.infolist.edit();
    for (const auto& each : Operators::notices(player.server)) list.push_back(each);
    if (player.team->level() < 2) return; // the first quest comes first: a window of notices would cover it
    const bool isKnown = Data::LoadedTable<LanguageTable>().Get(player.language); // others read English
    const LanguageType language = isKnown ? player.language : LanguageType::English;
    uint64_t uid = 0;
    for (const Greetings::Notice& each : Greetings::read().notices) {
        const auto notice = std::make_shared<NoticeInfoScheme>();
        notice->uid = ++uid;
        notice->type = each.type;
        notice->title = each.title; // of which clients take their part, but they show the text as it comes
        notice->contents = LanguageTable::ParseLocalizedString(each.text.get(), language);
        notice->eventAction = each.action;
        notice->endTime = std::numeric_limits<uint32_t>::max();
        notice->viewOrder = -static_cast<int32_t>(uid);
        list.push_back(notice);
    }
}

const Answers notices(getNoticeList);

} // namespace
} // namespace game
