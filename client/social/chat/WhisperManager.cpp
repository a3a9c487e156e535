/*
 * Keeps one conversation per partner, in the order in which they began. Both kinds of incoming
 * line, whispers and what the game itself tells, pass through open, which finds the partner's
 * conversation or makes room, appends a new one and saves the list. Only the partners' ids are
 * saved, under the character given to init. Until init has set that character, and after clear,
 * saving does nothing.
 */
#include "client/social/chat/WhisperManager.h"

#include <algorithm>

#include "client/assets/text/LocalStringMgr.h"
#include "client/net/session/Session.h"
#include "client/net/stores/FriendList.h"
#include "client/news/NotifierManager.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"

namespace game {

namespace HeroDependency = ClientSaveData::HeroDependency;

// Counts a new whisper only once.
static const Notifier WhisperNotifier(NotifyType::Whisper, [](const TeamInfo&) {
    // Lives as long as the program, so each check compares with the one before. With 0 stored and
    // a newest line at 50, the first check yields true and stores 50, and the next yields false. A
    // newest time of 0 means that there are no lines, and never counts.
    static uint32_t checkTime = 0;
    const uint32_t last = WhisperManager::instance().LastReceiveTime();
    return std::exchange(checkTime, last) != last && last != 0;
});

uint32_t WhisperManager::WhisperContainer::GetLastChatReceiveTime() const {
    return chatLogs.empty() ? 0 : chatLogs.back()->receiveTime;
}

WhisperManager& WhisperManager::instance() {
    static WhisperManager instance;
    return instance;
}

void WhisperManager::init(uint64_t teamId) {
    // The exchange stores the new id and yields the old one. For the same character the return
    // keeps the lines, which could not be loaded again. The list must be empty before deserialize,
    // which only appends.
    if (std::exchange(teamId_, teamId) == teamId) return;
    whispers_.clear();
    deserialize(HeroDependency::Get<WhisperManager>(teamId));
}

void WhisperManager::clear() {
    whispers_.clear();
    // Besides stopping any saving, the 0 makes a later init with the same character load its list
    // again instead of returning early.
    teamId_ = 0;
}

// --- With whom ---

std::vector<uint64_t> WhisperManager::TeamIds() const {
    std::vector<uint64_t> ids;
    for (const auto& each : whispers_) ids.push_back(each->teamId);
    return ids;
}

std::shared_ptr<WhisperManager::WhisperContainer> WhisperManager::Get(uint64_t id) const {
    // A linear search, short enough as makeRoom limits the list. The caller shares ownership, so a
    // conversation that it holds outlives its removal from the list.
    const auto found = std::ranges::find(whispers_, id, [](const auto& each) { return each->teamId; });
    return found == whispers_.end() ? nullptr : *found;
}

// Ends a conversation when there are too many: a program may have any number of strangers whisper, and each
// would have to be left by hand. The first stranger goes whom the player has not answered. What was said
// before the game began is not known: such conversations stay.
void WhisperManager::makeRoom() {
    constexpr std::size_t most = 100;
    // Runs before the new one is appended: with 99 nothing goes, with 100 one goes and the
    // newcomer makes it 100 again.
    if (whispers_.size() < most) return;
    const auto isUnanswered = [](const auto& each) {
        const bool isFriend = Session::instance()->friendList->IsFriend(each->teamId) == FriendType::Friend;
        return !isFriend && !each->chatLogs.empty() &&
               std::ranges::none_of(each->chatLogs, [](const auto& line) { return line->IsMyMsg(); });
    };
    const auto first = std::ranges::find_if(whispers_, isUnanswered);
    // If nobody qualifies, the oldest conversation goes, even one with a friend. The list cannot
    // be empty here, so begin is valid.
    whispers_.erase(first == whispers_.end() ? whispers_.begin() : first);
}

// The list holds shared pointers, so the returned reference stays valid when the vector grows, but
// not once the conversation is removed and nobody else holds it. The one save after the append
// also records what makeRoom has dropped.
WhisperManager::WhisperContainer& WhisperManager::open(uint64_t id) {
    if (const auto known = Get(id)) return *known;
    makeRoom();
    whispers_.push_back(std::make_shared<WhisperContainer>(id));
    saveCurrentUsers();
    return *whispers_.back();
}

void WhisperManager::Remove(uint64_t user) {
    // An unknown user causes neither a save nor an event. Otherwise the conversation is already
    // gone from the list and from what is saved when the listeners hear of it.
    if (std::erase_if(whispers_, [=](const auto& each) { return each->teamId == user; }) == 0) return;
    saveCurrentUsers();
    onUpdateChanged(user);
}

uint32_t WhisperManager::LastReceiveTime() const {
    uint32_t last = 0;
    // All conversations are compared, as the list is ordered by when they began and the last one
    // need not hold the newest line.
    for (const auto& each : whispers_) last = std::max(last, each->GetLastChatReceiveTime());
    return last;
}

// --- What they say ---

void WhisperManager::AddChat(const std::shared_ptr<ChatLog>& log) {
    // The partner is whoever is not the player. For player 12, a line from 12 to 34 and one from
    // 34 to 12 both belong to 34.
    const uint64_t partner = log->senderId == Session::teamId() ? log->receiver : log->senderId;
    if (partner == 0) return; // the game itself, which nobody can answer
    WhisperContainer& whispers = open(partner);
    // A log with neither text nor emotion still opens the conversation, but adds no line to it.
    if (!log->msg.empty() || !log->emotion.empty()) ChatClient::AddMsg(whispers.chatLogs, log);
}

void WhisperManager::AddChat(uint64_t id, const Text&, const std::string& msg) {
    if (id == 0) return;
    WhisperContainer& whispers = open(id);
    if (!msg.empty()) {
        ChatLog line;
        line.type = ChatType::Whisper;
        line.msg = msg;
        ChatClient::AddMsg(whispers.chatLogs, ChatLog::Create(std::move(line)));
    }
    // Raised even when the text was empty, since the conversation may have just begun.
    onUpdateChanged(id);
}

void WhisperManager::AddError(uint64_t targetId, const Text& targetName, const std::string& serverErrorMsg) {
    const Text text = ChatLog::textOfError(serverErrorMsg);
    // An error without a text does not even open a conversation.
    if (!text.empty()) AddChat(targetId, targetName, text.get());
}

// --- What is saved ---

void WhisperManager::saveCurrentUsers() const {
    if (teamId_ != 0) HeroDependency::Set<WhisperManager>(teamId_, *this);
}

std::string WhisperManager::serialize() const {
    std::string saved;
    // The comma goes before each id but the first: 12 and 34 give "12", then "12,34".
    for (const uint64_t id : TeamIds()) saved += (saved.empty() ? "" : ",") + toText(id);
    return saved;
}

void WhisperManager::deserialize(std::string_view text) {
    for (const std::string_view piece : split(text, ',')) {
        uint64_t id = 0;
        // Skips what is no number, 0, and ids already there: "12,x,0,12,34" gives 12 and 34.
        // Appending directly instead of through open avoids saving a half-read list over the full
        // one.
        if (tryParse(piece, id) && id != 0 && !Get(id)) {
            whispers_.push_back(std::make_shared<WhisperContainer>(id));
        }
    }
}

} // namespace game
