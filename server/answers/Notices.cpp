// What the operators tell all players.
#include "messages/system/Notices.h"

#include <limits>

#include "data/framework/Data.h"
#include "data/texts/LanguageTable.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/Greetings.h"
#include "server/subjects/operators/Operators.h"
#include "sync/codec/Hash.h"

namespace game {
namespace {

using namespace NetMsg;

// Clients remember by the number which notices were read, so one with another text has another number. It is
// above those of announcements.
uint64_t numberOf(const Greetings::Notice& notice) {
    const std::string text = notice.title.get() + notice.text.get();
    const std::span bytes(reinterpret_cast<const uint8_t*>(text.data()), text.size());
    const uint32_t sum = Hash::CRC32::Crc(Hash::CRC32::Table(), bytes, 0, static_cast<int32_t>(bytes.size()));
    return (uint64_t{sum} << 32) + 1;
}

void getNoticeList(Player& player, const GetNoticeList&, GetNoticeList::Result& reply) {
    auto& list = reply.infolist.edit();
    for (const auto& each : Operators::notices(player.server)) list.push_back(each);
    if (player.team->level() < 2) return; // the first quest comes first: a window of notices would cover it
    const bool isKnown = Data::LoadedTable<LanguageTable>().Get(player.language); // others read English
    const LanguageType language = isKnown ? player.language : LanguageType::English;
    int32_t place = 0;
    for (const Greetings::Notice& each : Greetings::read().notices) {
        const auto notice = std::make_shared<NoticeInfoScheme>();
        notice->uid = numberOf(each);
        notice->type = each.type;
        notice->title = each.title; // of which clients take their part, but they show the text as it comes
        notice->contents = LanguageTable::ParseLocalizedString(each.text.get(), language);
        notice->eventAction = each.action;
        notice->endTime = std::numeric_limits<uint32_t>::max();
        notice->viewOrder = --place;
        list.push_back(notice);
    }
}

const Answers notices(getNoticeList);

} // namespace
} // namespace game
