#include "server/subjects/social/Mailbox.h"

#include <algorithm>
#include <utility>

#include "core/ids/Uid.h"
#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "engine/loop/FrameLoop.h"
#include "messages/chat/Mailbox.h"
#include "records/events/EventDataSchema.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/LongRest.h"
#include "server/subjects/operators/LoggedItems.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoHelper.h"
#include "state/rewards/RewardInfoUtil.h"
#include "sync/SynchronizerMem.h"

namespace game {

static constexpr uint32_t month = 30 * TimeUtil::Const_SecPerDay;

std::shared_ptr<MailSchema> Mailbox::write(uint64_t teamId, MailType type, Text title, Text msg) {
    auto mail = std::make_shared<MailSchema>(Uid::genUnique(), teamId);
    mail->type = static_cast<int32_t>(type);
    mail->title = std::move(title);
    mail->msg = std::move(msg);
    mail->createSec = TimeUtil::GetCurrentUSec();
    mail->expireSec = mail->createSec + month;
    return mail;
}

std::string Mailbox::asValue(std::string written) {
    if (written.size() > 1 && written[1] == '/') written.replace(1, 1, "\u2215");
    return replaceAll(replaceAll(written, ";", "\u037E"), "&", "\uFF06");
}

void Mailbox::enclose(MailSchema& mail, const RewardInfo& reward) {
    const auto packed = SynchronizerMem::Clone(reward);
    packed->prepareToSendMail();
    mail.reward = JsonSerialize::serializeToJson(*packed);
}

bool Mailbox::holdsThings(const MailSchema& mail) {
    return !mail.reward.empty() || !mail.chestid.empty();
}

// Gives rented things in it their whole time, from now on. Else a mount for a week would be gone before he
// sees it.
static void beginRents(MailSchema& mail, uint32_t now) {
    const auto held =
        mail.reward.empty() ? nullptr : JsonSerialize::deserializeFromJson<RewardInfo>(mail.reward);
    if (!held || now <= mail.createSec) return;
    bool isAny = false;
    const auto begin = [&](const auto& things) {
        for (const auto& thing : things) {
            if (!thing || !IPeriodItemUtil::hasPeriod(*thing)) continue; // null in a damaged text
            thing->periodEndTime = IPeriodItemUtil::endAfter(int64_t{thing->periodEndTime} - mail.createSec);
            isAny = true;
        }
    };
    begin(*held->items);
    begin(*held->pets);
    begin(*held->vehicles);
    if (isAny) mail.reward = JsonSerialize::serializeToJson(*held);
}

void Mailbox::beginMonths() {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    for (const auto& mail : mails) {
        if (mail->expireSec != 0) continue;
        mail->expireSec = now + month;
        beginRents(*mail, now);
    }
}

// For the log. What a box holds is drawn when it is opened.
static std::string contentOf(MailSchema& mail, const TeamInfo& team) {
    const auto held = mail.ParseReward(team);
    return held ? LoggedItems::namesIn(*held) : mail.chestid.get();
}

void Mailbox::forgetExpired(GameServer& server, uint64_t teamId, uint32_t now) {
    const uint32_t back = endOfLongRest(server);
    bool isAnyLost = false;
    std::erase_if(mailboxes.of(server, teamId).mails.edit(), [&](const auto& mail) {
        // From before the rest, in which nobody could empty it.
        if (mail->expireSec != 0 && mail->createSec < back)
            mail->expireSec = std::max(mail->expireSec, back + month);
        if (!mail->IsExpired(now)) return false;
        const auto team = holdsThings(*mail) ? server.accounts.character(teamId) : nullptr;
        if (!team) return true;
        Logger::Info(format("{0} has not emptied a letter in time, and it is gone: {1} of {2} with {3}",
                            team->Name(), MailType{mail->type},
                            TimeUtil::FromUSecToLocal(mail->createSec).text("yyyy-MM-dd HH:mm"),
                            contentOf(*mail, *team)));
        return isAnyLost = true;
    });
    if (isAnyLost)
        send(server, write(teamId, MailType::Notice,
                           "<en>You had not emptied a letter for a month. It is gone"
                           "<ko>한 달 동안 받지 않은 우편이 사라졌습니다"));
}

static constexpr std::ptrdiff_t full = 200; // then nobody can write to him

static std::ptrdiff_t countMails(GameServer& server, uint64_t teamId) {
    const auto stays = [now = TimeUtil::GetCurrentUSec()](const auto& mail) { return !mail->IsExpired(now); };
    return std::ranges::count_if(mailboxes.of(server, teamId).mails, stays);
}

bool Mailbox::hasRoom(GameServer& server, uint64_t teamId) {
    return countMails(server, teamId) < full;
}
void Mailbox::needRoom(GameServer& server, uint64_t teamId) {
    require(hasRoom(server, teamId), "mail.full");
}

// Whether it is a letter of a player. All others come from the game.
static bool isWritten(const MailSchema& mail) {
    const MailType type{mail.type};
    return type == MailType::Normal || type == MailType::GuildMessage;
}
// Whether it is a message of the game without contents. For letters of players there are other rules.
static bool isNews(const MailSchema& mail) {
    return !Mailbox::holdsThings(mail) && !isWritten(mail);
}

// Makes room for news, as old ones say less. False when there are none.
static bool dropOldestNews(std::vector<std::shared_ptr<MailSchema>>& mails) {
    const auto oldest = std::ranges::min_element(
        mails, {}, [](const auto& each) { return std::pair(!isNews(*each), each->createSec); });
    if (!isNews(**oldest)) return false;
    mails.erase(oldest);
    return true;
}

void Mailbox::send(GameServer& server, const std::shared_ptr<MailSchema>& mail) {
    auto& mails = mailboxes.of(server, mail->teamId).mails.edit();
    forgetExpired(server, mail->teamId, mail->createSec);
    if (isNews(*mail)) { // some come again and again: the last one tells as much as all
        std::erase_if(mails, [&](const auto& each) {
            return isNews(*each) && each->type == mail->type && each->title == mail->title &&
                   each->msg == mail->msg;
        });
        if (!hasRoom(server, mail->teamId) && !dropOldestNews(mails)) return;
    }
    // When the mailbox is full, the oldest mail is removed, if possible one of the same kind. Only a program
    // gets so many, when it goes on for weeks with a full bag.
    constexpr std::size_t most = 1000;
    const auto worth = [&](const auto& each) {
        return std::pair(each->type != mail->type || each->title != mail->title, each->createSec);
    };
    if (mails.size() >= most) mails.erase(std::ranges::min_element(mails, {}, worth));
    // Each mail gets a second of its own, after all others, because clients find pages and new mails by this
    // time. They do not ask for mails that are more than ten minutes in the future.
    const uint32_t last = mail->createSec + 599;
    for (const auto& each : mails) {
        if (each->createSec >= mail->createSec && each->createSec < last)
            mail->createSec = each->createSec + 1;
    }
    mails.push_back(mail);
    Player* const player = server.findPlayer(mail->teamId);
    if (!player && !isWritten(*mail)) mail->expireSec = 0; // see beginMonths
    if (!player) return;
    NetMsg::Mail_NewMail::Result notice;
    notice.mailTimeSec = mail->createSec;
    player->push(notice);
}

// Crystals from one source become one sum.
static void addUp(List<CashPurchaseInfo>& crystals) {
    std::vector<CashPurchaseInfo> sums;
    for (const CashPurchaseInfo& each : crystals) {
        const auto same = std::ranges::find_if(sums, [&](const auto& sum) {
            return sum.platform == each.platform && sum.storeId == each.storeId;
        });
        same == sums.end() ? sums.push_back(each) : void(same->crystal += each.crystal);
    }
    crystals = sums;
}

void Mailbox::send(GameServer& server, const std::shared_ptr<MailSchema>& mail, const RewardInfo& things) {
    constexpr int32_t most = 10; // half of a newcomer's bag: he takes all that is in a letter, or nothing
    auto& mails = mailboxes.of(server, mail->teamId).mails.edit();
    const auto last = std::find_if(mails.rbegin(), mails.rend(), [&](const auto& each) {
        return !each->IsExpired(mail->createSec) && each->type == mail->type && each->title == mail->title &&
               each->msg == mail->msg && each->questId == mail->questId;
    });
    const bool isHalfFull = countMails(server, mail->teamId) >= full / 2;
    const auto team = isHalfFull && last != mails.rend() ? server.accounts.character(mail->teamId) : nullptr;
    // A copy, as the letter may stay, and would remember what it read.
    const auto former = team ? SynchronizerMem::Clone(**last) : nullptr;
    if (former && former->expireSec == 0) beginRents(*former, mail->createSec); // see beginMonths
    const auto held = former ? former->ParseReward(*team) : nullptr;
    const auto both = SynchronizerMem::Clone(things);
    if (held) {
        both->Merge(held.get());
        both->prepareToReceiveMail(); // mails have equal things as one, which need a place each in the bag
        addUp(both->cashPurchaseds);
    }
    const bool isOne = held && RewardInfoHelper::isKnown(*held) && RewardInfoUtil::Count(both.get()) <= most;
    if (isOne) mails.erase(std::prev(last.base()));
    enclose(*mail, isOne ? *both : things);
    send(server, mail);
}

// --- What players read in the game ---

namespace {

// Mails whose players may have read the same already.
struct UnsureMail {
    std::shared_ptr<MailSchema> mail;
    uint64_t connection = 0;
    double at = 0; // FrameLoop::realTime
};
const SharedState<std::vector<UnsureMail>> unsureMails("unsuremails");

void sendUnheard(GameServer& server) {
    constexpr double moment = 5; // seconds
    if (unsureMails.seenBy(server).empty()) return;
    auto& unsure = unsureMails.of(server);
    for (const UnsureMail& each : std::exchange(unsure, {})) {
        const Player* const player = server.findPlayer(each.mail->teamId);
        if (!player || player->connection.id() != each.connection) {
            if (server.accounts.isThere(each.mail->teamId)) Mailbox::send(server, each.mail);
        } else if (player->connection.since <= each.at + moment) {
            unsure.push_back(each); // he has not been heard since
        }
    }
}
const Chore sending(sendUnheard, Chore::onceInSecond);

} // namespace

void Mailbox::sendToAbsent(GameServer& server, const std::shared_ptr<MailSchema>& mail) {
    const Player* const player = server.findPlayer(mail->teamId);
    if (!player) return send(server, mail);
    unsureMails.of(server).push_back({mail, player->connection.id(), FrameLoop::realTime()});
}

} // namespace game
