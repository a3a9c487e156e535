// What the operators tell all players.
#include "messages/party/Notices.h"

#include <limits>

#include "core/text/Format.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/operators/Operators.h"

namespace game {
namespace {

using namespace NetMsg;

struct Words {
    const char *english, *korean;
};

// Clients take their part of a title, but show the text as it comes.
std::shared_ptr<NoticeInfoScheme> notice(const Player& player, uint64_t uid, NoticeType type,
                                         const Words& title, const Words& text) {
    auto notice = std::make_shared<NoticeInfoScheme>();
    notice->uid = uid;
    notice->type = type;
    notice->title = format("<en>{0}<ko>{1}", title.english, title.korean);
    notice->contents = player.language == LanguageType::Korean ? text.korean : text.english;
    notice->endTime = std::numeric_limits<uint32_t>::max();
    notice->viewOrder = -static_cast<int32_t>(uid);
    return notice;
}

void getNoticeList(Player& player, const GetNoticeList&, GetNoticeList::Result& reply) {
    auto& list = reply.infolist.edit();
    for (const auto& each : Operators::notices(player.server)) list.push_back(each);
    if (player.team->level() < 2) return; // the first quest comes first: a window of notices would cover it
    list.push_back(
        notice(player, 1, NoticeType::Notice, {"Welcome to the valley", "골짜기에 잘 오셨습니다"},
               {"The village is safe: rest there and listen to what its people need.\n\nThe wolves on "
                "the meadow are a good first hunt. Visit the goblins behind it with a friend.\n\nA present "
                "awaits all who are new: type the coupon WELCOME in the "
                "settings, under Account.",
                "마을은 안전합니다. 쉬면서 마을 사람들의 부탁을 들어 보세요.\n\n"
                "첫 사냥감으로는 초원의 늑대가 좋습니다. 그 너머 고블린 야영지는 친구와 함께 가세요.\n\n"
                "새로 오신 분께 드리는 선물: 설정의 계정에서 쿠폰 WELCOME을 입력하세요."}));
    list.push_back(notice(player, 2, NoticeType::Notice,
                          {"Quests that play themselves", "자동으로 이어지는 퀘스트"},
                          {"Tap a quest at the left of the screen, and your hero sets out by himself.",
                           "화면 왼쪽의 퀘스트를 누르면 영웅이 스스로 진행합니다."}));
    list.push_back(
        notice(player, 3, NoticeType::Event, {"Gold for hunters", "사냥꾼의 골드"},
               {"The store gives 500 gold for ten wolf pelts, three times a week. Tap here to see it.",
                "상점에서 늑대 가죽 10장을 500골드로 바꿔 드립니다. 일주일에 세 번, 눌러서 확인하세요."}));
    list.back()->eventAction = NoticeEventAction::Store_Gold;
}

const Answers notices(getNoticeList);

} // namespace
} // namespace game
