#include "client/net/stores/MailStock.h"

#include <algorithm>
#include <limits>

#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/news/NotifierManager.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/UnderWay.h"
#include "core/time/TimeUtil.h"
#include "messages/chat/Mailbox.h"

namespace game {

constinit Event<> MailStock::onMailListChanged;
constinit Event<> MailStock::onNewMail;

constexpr int32_t patienceMs = 30'000; // for a page of the list

// Mails that the player has deleted, until the server confirms it. A page that is on its way may still
// contain them.
static std::vector<uint64_t> deleting;

class MailStock::NetHandler final : public Object {
public:
    void OnMsg(const NetMsg::Mail_NewMail::Result& newMail) {
        Toast::ShowMsg(Toast::Key("mail.newmail"));
        OnNewMail(newMail.mailTimeSec, totalCount_ + 1);
    }
};

void MailStock::init() {
    static NetHandler netHandler;
    if (GameClient* client = GameClient::Instance) {
        client->SubscribePacket(&netHandler, &NetHandler::OnMsg, true);
    }
    waitServerNotify = false;
}

void MailStock::ClearMails() {
    mails_.clear();
    deleting.clear();
    waitServerNotify = false;
    needRefresh = true;
    onMailListChanged(); // a mailbox may be open
}

// --- The mails ---

MailStock::Mails MailStock::getMails(MailCategoryType category) {
    Mails selected;
    for (const auto& mail : mails_) {
        if (category == MailCategoryType::Max || mail->categoryType() == category) selected.push_back(mail);
    }
    return selected;
}

uint32_t MailStock::lastestMailTime() {
    return ClientSaveData::LastestMailTime.get();
}

void MailStock::SetLastestMailTime(uint32_t time) {
    ClientSaveData::LastestMailTime.set(time);
}

void MailStock::removeMail(uint64_t mailUid) {
    std::erase_if(mails_, [&](const auto& mail) { return mail->Id == mailUid; });
}

// --- What is asked of the server ---

void MailStock::refreshMailStatus() {
    NetMsgExtension::Request(NetMsg::Mail_GetStatus(), [](const NetMsg::Mail_GetStatus::Result& status) {
        OnNewMail(status.lastTime, status.totalCount);
    });
}

static uint32_t newest() {
    return MailStock::mails().empty() ? 0 : MailStock::mails().front()->createSec;
}

// Pages are found by time, and several mails may share the second of the oldest one that is there, so the
// next page begins with that second again.
void MailStock::refreshMails(bool fromStart) {
    if (waitServerNotify) return;
    needRefresh = false;
    constexpr uint32_t margin = 600; // for clocks that differ
    if (fromStart || mails_.empty()) return ask(TimeUtil::GetCurrentUSec() + margin, false, newest());
    ask(mails_.back()->createSec + 1, true, 0);
}

static uint32_t oldestOf(const List<std::shared_ptr<MailSchema>>& page) {
    uint32_t oldest = page.empty() ? 0 : std::numeric_limits<uint32_t>::max();
    for (const auto& mail : page) oldest = std::min(oldest, mail ? mail->createSec : oldest);
    return oldest;
}

void MailStock::ask(uint32_t startTime, bool goesOnBelow, uint32_t known) {
    waitServerNotify = true;
    NetMsg::Mail_GetList list;
    list.count = VersionCheckModule::serverstatus().mailSetting.countPerRequest;
    list.startTime = startTime;
    NetMsgExtension::Request(
        list,
        [=](const NetMsg::Mail_GetList::Result& page) {
            waitServerNotify = false;
            // Two first pages may be under way, with more mails between them than one holds.
            const uint32_t reached = known == 0 && !goesOnBelow ? newest() : known;
            const bool isNews = std::ranges::any_of(page.mails, isNew);
            addMails(page.mails);
            // Fewer than were announced: letters also grow old, and make room for others.
            if (page.mails.empty()) totalCount_ = static_cast<int32_t>(mails_.size());
            const uint32_t oldest = oldestOf(page.mails);
            const bool isCut =
                oldest == reached && std::ssize(page.mails) >= list.count; // within that second
            if (goesOnBelow && !isNews && !page.mails.empty()) {
                ask(startTime - 1, false, reached);
            } else if (isNews && reached != 0 && (oldest > reached || isCut)) {
                ask(oldest + 1, true, reached);
            }
            NotifierManager::Notify(NotifyType::Mail);
        },
        [](const ReqError&) { waitServerNotify = false; }, patienceMs);
}

static List<uint64_t> idsOf(const List<std::shared_ptr<MailSchema>>& mails) {
    std::vector<uint64_t> ids;
    for (const auto& mail : mails) ids.push_back(mail->Id);
    return ids;
}

void MailStock::Delete(const Mails& mails, std::function<void()> callback) {
    NetMsg::Mail_Delete request;
    request.mailUids = idsOf(mails);
    deleting.insert(deleting.end(), request.mailUids.begin(), request.mailUids.end());
    const auto answered = [ids = request.mailUids] {
        std::erase_if(deleting, [&](uint64_t each) { return std::ranges::count(ids, each) > 0; });
    };
    NetMsgExtension::RequestWithLock(
        request,
        [=](const NetMsg::Mail_Delete::Result&) {
            answered();
            if (callback) callback();
        },
        [=](const ReqError&) { answered(); });
    totalCount_ = std::max(0, totalCount_ - static_cast<int32_t>(mails.size()));
    for (const uint64_t id : request.mailUids) removeMail(id);
    NotifierManager::Notify(NotifyType::Mail);
}

// Whether the letter is no longer there. Else its reward had no room.
static bool isGone(ApplyRewardResult letter) {
    return letter == ApplyRewardResult::Success || letter == ApplyRewardResult::NotExist;
}

// The toast that tells how it went. That a letter was missing is only told of a single one.
static const char* toastOf(const NetMsg::Mail_ReceiveReward::Result& result) {
    std::vector<ApplyRewardResult> letters;
    for (const auto& each : result.results) {
        if (each) letters.push_back(each->result);
    }
    if (!std::ranges::all_of(letters, isGone)) return "receivemail.inventoryfull";
    const bool nothing = letters.empty() || letters == std::vector{ApplyRewardResult::NotExist};
    return nothing ? "receivemail.notexist" : "receivemail.success";
}

void MailStock::receive(const List<std::shared_ptr<MailSchema>>& mailsToReceive,
                        std::function<void()> callback,
                        std::function<void(const RewardInfo*)> callbackReward) {
    if (mustWait<NetMsg::Mail_ReceiveReward>()) return;
    const UnderWay<NetMsg::Mail_ReceiveReward> mark; // the answer has to be handled in any case
    NetMsg::Mail_ReceiveReward request;
    if (mailsToReceive.present()) request.mailUids = idsOf(mailsToReceive);
    const auto answered = [=](const NetMsg::Mail_ReceiveReward::Result& result) {
        mark.end();
        if (Session* session = Session::instance()) session->applyReward(result.reward.get());
        if (callbackReward) callbackReward(result.reward.get());

        for (const auto& each : result.results) {
            if (!each || !isGone(each->result)) continue;
            totalCount_ = std::max(0, totalCount_ - 1);
            removeMail(each->mailUid);
        }
        NotifierManager::Notify(NotifyType::Mail); // the mailbox may be closed by now
        Toast::ShowMsg(Toast::Key(toastOf(result)));
        if (callback) callback();
    };
    NetMsgExtension::RequestWithLock(request, answered);
    NotifierManager::Notify(NotifyType::Mail);
}

// --- What the server says ---

void MailStock::OnNewMail(uint32_t mailTime, int32_t cnt) {
    totalCount_ = cnt;
    if (mailTime == 0 || mailTime > lastestMailTime()) SetLastestMailTime(mailTime);
    waitServerNotify = false;
    needRefresh = true;
    onNewMail();
    NotifierManager::Notify(NotifyType::Mail);
}

bool MailStock::isNew(const std::shared_ptr<MailSchema>& mail) {
    return mail && std::ranges::count(deleting, mail->Id) == 0 &&
           std::ranges::none_of(mails_, [&](const auto& known) { return known->Id == mail->Id; });
}

void MailStock::addMails(const List<std::shared_ptr<MailSchema>>& mails) {
    for (const auto& mail : mails) {
        if (isNew(mail)) mails_.push_back(mail);
    }
    std::erase_if(mails_,
                  [now = TimeUtil::GetCurrentUSec()](const auto& mail) { return mail->IsExpired(now); });
    std::ranges::stable_sort(mails_, std::ranges::greater(), &MailSchema::createSec);
    totalCount_ = std::max(totalCount_, static_cast<int32_t>(mails_.size()));
    onMailListChanged();
}

} // namespace game
