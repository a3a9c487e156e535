// The mailboxes of characters, and what they send each other.
#include <algorithm>
#include <map>
#include <optional>
#include <set>

#include "core/definitions/TextLength.h"
#include "core/random/MersenneTwister.h"
#include "core/text/BadWordMain.h"
#include "core/text/ChatText.h"
#include "core/text/Utf16.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/rewards/RewardTable.h"
#include "messages/chat/Mailbox.h"
#include "messages/chat/SendMail.h"
#include "messages/inventory/OpenBox.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/SentThings.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/operators/Operators.h"
#include "server/subjects/social/Friends.h"
#include "server/subjects/social/Mailbox.h"
#include "state/rewards/RewardInfoCreator.h"
#include "state/rewards/RewardInfoHelper.h"
#include "sync/SynchronizerMem.h"

namespace game {
namespace {

using namespace NetMsg;

using Mails = std::vector<std::shared_ptr<MailSchema>>;

// The mails of a character, the newest first.
Mails& mailsOf(GameServer& server, uint64_t teamId) {
    Mailbox::forgetExpired(server, teamId, TimeUtil::GetCurrentUSec());
    Mails& mails = mailboxes.of(server, teamId).mails.edit();
    std::ranges::stable_sort(mails, std::ranges::greater(), &MailSchema::createSec);
    return mails;
}
Mails& mailsOf(const Player& player) {
    mailboxes.of(player).beginMonths();
    return mailsOf(player.server, player.team->Id());
}

// --- The list ---

void getStatus(Player& player, const Mail_GetStatus&, Mail_GetStatus::Result& reply) {
    const Mails& mails = mailsOf(player);
    reply.totalCount = static_cast<int32_t>(mails.size());
    reply.lastTime = mails.empty() ? 0 : mails.front()->createSec;
}

void getList(Player& player, const Mail_GetList& request, Mail_GetList::Result& reply) {
    constexpr int32_t most = 15;
    constexpr std::size_t mostBytes = 50'000; // a packet holds 65535, and some letters are full of things
    std::size_t bytes = 0;
    Mails& page = reply.mails.edit();
    for (const auto& mail : mailsOf(player)) {
        if (mail->createSec >= request.startTime) continue;
        bytes += mail->title->size() + mail->msg->size() + mail->reward->size();
        const bool isFull = !page.empty() && bytes > mostBytes; // clients ask for the next ones
        if (isFull || std::ssize(page) >= std::clamp(request.count, 0, most)) break;
        page.push_back(mail);
    }
}

void deleteMails(Player& player, const Mail_Delete& request, Mail_Delete::Result&) {
    const std::set<uint64_t> ids(request.mailUids.begin(),
                                 request.mailUids.end()); // a packet holds thousands
    std::erase_if(mailsOf(player), [&](const auto& mail) { return ids.contains(mail->Id); });
}

// --- What is in them ---

std::shared_ptr<RewardInfo> draw(const TeamInfo& team,
                                 const Text& chest) { // null when there is no such chest
    const RewardData* const contents = chest.empty() ? nullptr : Data::RewardTable()->Get(chest.get());
    if (!contents) return nullptr;
    return RewardInfoCreator::createRewardInfo(MersenneTwister::instance, team, -1,
                                               RewardInfoCreator::BonusInfo::Null, contents, 0);
}

// The contents of a mail; null for none. The contents of a chest are drawn once and then stored in the mail,
// so they stay the same if the bag is full.
std::shared_ptr<RewardInfo> takeOut(const Player& player, MailSchema& mail) {
    if (mail.reward.empty()) {
        const auto drawn = draw(*player.team, mail.chestid);
        if (!drawn) return nullptr;
        Mailbox::enclose(mail, *drawn);
        mail.chestid = "";
    }
    const auto held = mail.ParseReward(*player.team);
    if (!held) return nullptr;
    const auto reward = SynchronizerMem::Clone(*held);
    reward->prepareToReceiveMail();
    RewardInfoHelper::renewExp(*reward, *player.team);
    return reward;
}

// Takes all that is in a mail, or nothing of it, and then the mail stays.
ApplyRewardResult receive(Player& player, Mails& mails, uint64_t id, RewardInfo& sum) {
    const auto mail = std::ranges::find(mails, id, &MailSchema::Id);
    const auto reward = mail == mails.end() ? nullptr : takeOut(player, **mail);
    // What no table names would be lost in the bag, or become a stack that is none. It stays in the mail.
    if (!reward || !RewardInfoHelper::isKnown(*reward)) return ApplyRewardResult::NotExist;
    const ApplyRewardResult result = player.team->checkApplyReward(reward.get(), false);
    if (result != ApplyRewardResult::Success) return result;
    player.server.accounts.saveBeforeReplies();
    mails.erase(mail);
    player.reward(reward.get());
    sum.Merge(reward.get());
    return result;
}

// Takes the contents of the named mails, or of all. In that case mails without contents are left out. There
// may be more mails than one request can take: the rest waits for the next time.
void receiveReward(Player& player, const Mail_ReceiveReward& request, Mail_ReceiveReward::Result& reply) {
    constexpr std::size_t mostAtOnce = 200;
    List<uint64_t> ids = request.mailUids;
    Mails& mails = mailsOf(player);
    if (ids.absent()) {
        for (const auto& mail : mails) {
            if (Mailbox::holdsThings(*mail)) ids.edit().push_back(mail->Id);
        }
    }
    if (ids.size() > mostAtOnce) ids.edit().resize(mostAtOnce);
    reply.reward = std::make_shared<RewardInfo>();
    for (const uint64_t id : ids) {
        const ApplyRewardResult result = receive(player, mails, id, *reply.reward);
        if (request.mailUids.absent() && result == ApplyRewardResult::NotExist) continue;
        const auto element = std::make_shared<Mail_ReceiveReward::ResultElem>();
        element->mailUid = id;
        element->result = result;
        reply.results.edit().push_back(element);
    }
}

// --- To others ---

std::string asValue(Player& player, const Text& written, int32_t most) {
    Operators::needVoice(player);
    const std::string text = ChatText::plain(written.get());
    require(!text.empty(), "mail.empty");
    require(utf16Length(text) <= most, "chat.toolong");
    return Mailbox::asValue(player.server.badWords().checkAndConverter(text));
}

// The names of those who have written to a character stand behind their texts, where nobody else can write
// them.
constexpr std::string_view beforeName = ";—;T/";

// Which stranger has written most of the letters there, by his signature, and how many. Nobody as long as
// they are few: half of a mailbox is for other things. Else ten players would fill it, and his friends could
// neither write nor send presents. What a guild's leader writes to its members is no letter of a stranger.
std::pair<std::string, std::ptrdiff_t> busiestStranger(GameServer& server, uint64_t receiver) {
    constexpr std::ptrdiff_t many = 100;
    std::map<std::string, std::ptrdiff_t> counts;
    std::ptrdiff_t letters = 0;
    for (const auto& mail : mailsOf(server, receiver)) {
        const std::string& text = mail->msg.get();
        const std::size_t name = text.rfind(beforeName);
        if (name == text.npos || mail->type == static_cast<int32_t>(MailType::GuildMessage)) continue;
        ++letters;
        ++counts[text.substr(name)];
    }
    if (letters < many) return {};
    for (const auto& each : friends.of(server, receiver).list) {
        const auto dear = each->type == FriendType::Friend ? server.accounts.character(each->id) : nullptr;
        if (!dear) continue;
        const auto written = counts.extract(std::string(beforeName) + dear->Name().get());
        if (written) letters -= written.mapped();
    }
    if (letters < many) return {};
    return *std::ranges::max_element(counts, {}, [](const auto& each) { return each.second; });
}

// What a player writes to one character, or to several.
struct Letter {
    Letter(Player& player, const Text& writtenTitle, const Text& text)
        : sender(player.team->Id()),
          title(asValue(player, writtenTitle, TextLength::MailTitle)),
          signature(std::string(beforeName) + player.team->Name().get()),
          msg(asValue(player, text, TextLength::MailText) + signature) {}

    // Why that character cannot have it, as a key of "errormsgs"; null when he can.
    const char* refusedBy(GameServer& server, const TeamInfo& receiver, MailType type) const {
        if (receiver.blockUserInfo.isBlock(sender)) return "mail.notwanted";
        return roomIn(server, receiver.Id(), type) ? nullptr : "mail.full";
    }
    // Removes the guild leaders' oldest letter when there are too many, as not all members clear their
    // mailboxes: his own, or that of any. Ten of them could fill one, and friends could not write.
    void replaceOldest(GameServer& server, uint64_t receiver) const {
        constexpr std::ptrdiff_t mostOfAll = 40;
        Mails& mails = mailsOf(server, receiver);
        const auto isTheirs = [](const auto& each) {
            return each->type == static_cast<int32_t>(MailType::GuildMessage);
        };
        const bool areHisTooMany = countHis(mails) >= mostOfOne;
        if (!areHisTooMany && std::ranges::count_if(mails, isTheirs) < mostOfAll) return;
        const auto oldest = std::find_if(mails.rbegin(), mails.rend(), [&](const auto& each) {
            return isTheirs(each) && (!areHisTooMany || isHis(*each));
        });
        if (oldest != mails.rend()) mails.erase(std::prev(oldest.base()));
    }
    uint64_t send(GameServer& server, uint64_t receiver, MailType type) const { // gives the mail's id
        const auto busiest = roomIn(server, receiver, type);
        Mails& mails = mailsOf(server, receiver);
        const auto oldest = std::find_if(mails.rbegin(), mails.rend(), [&](const auto& each) {
            return busiest && !busiest->empty() && each->msg->ends_with(*busiest);
        });
        if (oldest != mails.rend()) mails.erase(std::prev(oldest.base()));
        const auto mail = Mailbox::write(receiver, type, title, msg);
        Mailbox::send(server, mail);
        return mail->Id;
    }

    const uint64_t sender;
    const std::string title, signature, msg;

private:
    static constexpr std::ptrdiff_t mostOfOne = 20;
    // Whose oldest letter makes room for this one, by his signature: empty for nobody's. Null without room.
    std::optional<std::string> roomIn(GameServer& server, uint64_t receiver, MailType type) const {
        const std::ptrdiff_t own = countHis(mailsOf(server, receiver));
        const auto [busiest, most] = busiestStranger(server, receiver);
        const bool isStranger = type != MailType::GuildMessage && !friends.of(server, receiver).has(sender);
        if (own >= mostOfOne) return {};
        if ((most == 0 || !isStranger) && Mailbox::hasRoom(server, receiver)) return std::string();
        return own < most ? std::optional(busiest) : std::nullopt;
    }
    bool isHis(const MailSchema& mail) const { return mail.msg.get().ends_with(signature); }
    std::ptrdiff_t countHis(const Mails& mails) const {
        return std::ranges::count_if(mails, [this](const auto& each) { return isHis(*each); });
    }
};

// The ids of letters that beginners have written to this character. Only the newest ones stay, because a
// program can make any number of beginners.
struct FromBeginners {
    List<uint64_t> mails;
    void sync(ISynchronizer& s) { s.sync("mails", mails); }
};
const CharacterState<FromBeginners> fromBeginners("lettersofbeginners");

void addFromBeginner(GameServer& server, uint64_t receiver, uint64_t id) {
    constexpr std::size_t most = 20;
    Mails& mails = mailsOf(server, receiver);
    auto& ids = fromBeginners.of(server, receiver).mails.edit();
    std::erase_if(ids, [&](uint64_t each) { return std::ranges::count(mails, each, &MailSchema::Id) == 0; });
    ids.push_back(id);
    if (ids.size() <= most) return;
    std::erase_if(mails, [&](const auto& mail) { return mail->Id == ids.front(); });
    ids.erase(ids.begin());
}

const CharacterState<Pace> letterPace("letterpace"); // they are kept for a month
// A seller of gold writes to all whose names he finds.
const CharacterState<Pace> strangersPace("letterstostrangers");

void sendMsg(Player& player, const Mail_SendMsg& request, Mail_SendMsg::Result& reply) {
    const auto receiver = player.server.accounts.character(request.receiverName);
    if (!receiver || receiver->team.deletedTime != 0) {
        reply.error = Mail_SendMsg::Error::NoReceiver;
        return;
    }
    const Letter letter(player, request.title, request.msg);
    const char* const refused = letter.refusedBy(player.server, *receiver, MailType::Normal);
    require(!refused, refused);
    keepPace(player, letterPace);
    const bool isStranger = !friends.of(player).has(receiver->Id());
    require(!isStranger || strangersPace.of(player).allows(30, 3600), "request.toooften");
    const uint64_t id = letter.send(player.server, receiver->Id(), MailType::Normal);
    if (isBeginner(*player.team)) addFromBeginner(player.server, receiver->Id(), id);
}

const CharacterState<Pace> guildLetterPace("guildletterpace"); // each looks into all their mailboxes

// Sends a mail to all members but the sender. Whoever cannot have it goes without.
void sendGuild(Player& player, const Mail_SendGuild& request, Mail_SendGuild::Result& reply) {
    GameServer& server = player.server;
    if (!guilds.seenBy(server).of(player.team->Id())) {
        reply.error = Mail_SendGuild::Error::NoGuild;
        return;
    }
    const Guild& guild = GuildLife::need(player, GuildRights::lead);
    const Letter letter(player, request.title, request.msg);
    keepPace(player, guildLetterPace);
    for (const auto& member : guild.members) {
        const bool isOther = member->isMember(GuildMemberType::Member) && member->teamId != letter.sender;
        const auto receiver = isOther ? server.accounts.character(member->teamId) : nullptr;
        if (!receiver || receiver->blockUserInfo.isBlock(letter.sender)) continue;
        letter.replaceOldest(server, receiver->Id());
        if (!letter.refusedBy(server, *receiver, MailType::GuildMessage))
            letter.send(server, receiver->Id(), MailType::GuildMessage);
    }
}

// What is in a parcel goes to another character of the account.
void sendBox(Player& player, const OpenSendMailBox& request, OpenSendMailBox::Result& reply) {
    const auto type = static_cast<int32_t>(request.itemType);
    const ItemData* const box = Data::GetItemData(request.itemType);
    Inventory& bag = player.team->inventory;
    const bool isParcel = box && box->kindType == ItemKindType::SendMailBox;
    require(isParcel && bag.hasMaterial(type, 1), "item.cannotuse");
    const auto receiver = std::ranges::find(player.account->teams, request.receiverId,
                                            [](const auto& team) { return team->Id(); });
    require(receiver != player.account->teams.end() && (*receiver)->team.deletedTime == 0,
            "character.notfound");
    reply.reward = draw(**receiver, box->rewardId);
    require(reply.reward != nullptr, "item.cannotuse");
    const auto mail = Mailbox::write(request.receiverId, MailType::OpenSendMailBox);
    Mailbox::enclose(*mail, *reply.reward);
    player.server.accounts.saveBeforeReplies();
    bag.takeMaterial(type, 1);
    ++sentParcels.of(player).counts[type];
    reply.canSendMore = bag.hasMaterial(type, 1);
    Mailbox::send(player.server, mail);
}

const Answers mails(getStatus, getList, deleteMails, receiveReward, sendMsg, sendGuild, sendBox);

} // namespace
} // namespace game
