// What the operators tell all players.
#include "messages/party/Notices.h"

#include <limits>

#include "server/Answers.h"

namespace game {
namespace {

using namespace NetMsg;

std::shared_ptr<NoticeInfoScheme> notice(uint64_t uid, NoticeType type, const char* title,
                                         const char* contents) {
    auto notice = std::make_shared<NoticeInfoScheme>();
    notice->uid = uid;
    notice->type = type;
    notice->title = title;
    notice->contents = contents;
    notice->endTime = std::numeric_limits<uint32_t>::max();
    notice->viewOrder = -static_cast<int32_t>(uid);
    return notice;
}

void getNoticeList(Player&, const GetNoticeList&, GetNoticeList::Result& reply) {
    auto& list = reply.infolist.edit();
    list.push_back(notice(1, NoticeType::Notice, "<en>Welcome to the valley<ko>골짜기에 오신 것을 환영합니다",
                          "The village is safe: rest there, repair your things and listen to what its people "
                          "need.\n\nThe wolves on the meadow are a good first hunt. Beyond the farm you had "
                          "better not walk alone."));
    list.push_back(notice(2, NoticeType::Notice, "<en>Quests that play on<ko>자동으로 이어지는 퀘스트",
                          "Tap a quest beside the battle, and your hero sees to it himself."));
    list.push_back(notice(3, NoticeType::Event, "<en>Gold for hunters<ko>사냥꾼의 골드",
                          "The store has a purse for all who hunt this week. Tap here to see it."));
    list.back()->eventAction = NoticeEventAction::Store_Gold;
}

const Answers notices(getNoticeList);

} // namespace
} // namespace game
