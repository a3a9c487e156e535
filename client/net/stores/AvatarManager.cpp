/*
 * Caches the cards of other characters by team id and merges requests for the same character into
 * one message. Get answers from avatars and, when the card is unknown or expired, adds the caller
 * to requests; OnResult takes that entry out, stores the card and calls those who waited. Other
 * server messages change the cached card in place and recalculate its hash, because request sends
 * that hash along. OnLogIn has to run after a new sign-in: what a lost connection left unanswered
 * stays in requests until then.
 */
#include "client/net/stores/AvatarManager.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "client/net/GameClient.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "core/time/TimeUtil.h"
#include "messages/character/Profile.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

using NetMsg::GetAvatarGuild;

namespace {

constexpr int32_t TimeOut = 10000; // milliseconds

struct Waiting {
    Ref<Object> ctxObj;
    AvatarManager::Callback callback;
};

std::unordered_map<uint64_t, AvatarManager::Card> avatars;   // null for who no longer exists
std::unordered_map<uint64_t, std::vector<Waiting>> requests; // that are on their way
std::unordered_map<uint64_t, std::vector<Ref<IPhotoView>>> updatableUIs;

// Null means either that nothing is known or that the character no longer exists. The pointer is
// borrowed from the cache, so do not keep it beyond a call that may replace or remove the card.
AvatarGuildSchema* knownCard(uint64_t teamId) {
    const auto known = avatars.find(teamId);
    return known == avatars.end() ? nullptr : known->second.get();
}

void SetExpiration(AvatarGuildSchema* card, uint32_t expirationPeriod) {
    if (card) card->expiration = TimeUtil::GetCurrentUSec() + expirationPeriod;
}

void DoSet(uint64_t teamId, const AvatarManager::Card& card, uint32_t expirationPeriod) {
    if (!AvatarManager::caching) return;
    SetExpiration(card.get(), expirationPeriod);
    avatars[teamId] = card;
}

void OnResult(const GetAvatarGuild::Result& result) {
    // The entry is still in requests while the event runs, so a listener that calls Get for an
    // expired card joins the waiting list instead of sending a second message. Until DoSet below,
    // the cache still holds the old card.
    AvatarManager::arrived(result.teamId, result.avatar);
    // Taking the entry out of the map first lets the callbacks call Get without disturbing the
    // list that is being walked.
    const auto waiting = requests.extract(result.teamId);
    if (waiting.empty() || waiting.mapped().empty()) return;
    DoSet(result.teamId, result.avatar, AvatarManager::periodOfCachingInSec);
    for (const Waiting& each : waiting.mapped()) {
        if (each.ctxObj) each.callback(result.teamId, result.avatar);
    }
}
struct Listener : Object {
    void onResult(const GetAvatarGuild::Result& result) { OnResult(result); }
};

void request(uint64_t teamId, const AvatarManager::Card& known) {
    GetAvatarGuild message;
    message.teamId = teamId;
    message.hash = known ? known->hash : 0;
    const auto answered = [](const GetAvatarGuild::Result& result) {
        // Usually the filter for this message has handled it already.
        if (requests.contains(result.teamId)) OnResult(result);
    };
    const int32_t signIn = GameClient::Instance ? GameClient::Instance->authKey : 0;
    // After a new sign-in or a lost connection the entry must stay, or OnLogIn would have nothing
    // to repeat. Otherwise those who wait are dropped without a call, and the old card gets a new
    // period, so that the next Get does not ask again at once.
    const auto failed = [=](const ReqError&) {
        const GameClient* const client = GameClient::Instance;
        if (!client || !client->IsConnected(false) || client->authKey != signIn) return; // OnLogIn asks again
        requests.erase(teamId);
        SetExpiration(known.get(), AvatarManager::periodOfCachingInSec); // an old card is better than none
    };
    NetMsgExtension::Request(message, answered, failed, TimeOut);
}

} // namespace

// --- Asking ---

bool AvatarManager::Get(uint64_t teamId, Object* ctxObj, const Callback& callback) {
    if (teamId == Session::teamId()) {
        if (callback) callback(teamId, Session::instance() ? Session::instance()->getAvatarGuild() : nullptr);
        return true;
    }
    const auto known = avatars.find(teamId);
    const bool isKnown = known != avatars.end();
    // This copies the pointer, because the callback may remove the card from the cache, which
    // would make the iterator invalid.
    const Card card = isKnown ? known->second : nullptr;
    if (isKnown && callback) callback(teamId, card);
    if (isKnown && (!card || TimeUtil::isNotReach(card->expiration))) return true;

    // Of two callers in a row, the first creates the entry and sends the message, the second only
    // joins the list. A callback with a null ctxObj gets a cached card above, but is passed over
    // when the answer comes.
    const auto [asked, isNew] = requests.try_emplace(teamId);
    if (callback) asked->second.push_back({ctxObj, callback});
    if (isNew) request(teamId, card);
    return isKnown;
}

void AvatarManager::once(uint64_t teamId, Object* ctxObj, Callback callback) {
    // The flag is shared because the waiting list holds a copy of the lambda. With an expired card
    // the call made at once sets it, and the call made for the answer finds it set and does
    // nothing.
    const auto told = std::make_shared<bool>(false); // an old card is followed by a newer one
    Get(teamId, ctxObj, [told, callback = std::move(callback)](uint64_t id, const Card& card) {
        if (!std::exchange(*told, true)) callback(id, card);
    });
}

void AvatarManager::withName(uint64_t teamId, Object* ctxObj,
                             std::function<void(const Text& name)> callback) {
    const uint64_t whose = Session::teamId(); // another hero may be played by then
    once(teamId, ctxObj, [=, callback = std::move(callback)](uint64_t, const Card& card) {
        if (card && Session::teamId() == whose) callback(card->teamName);
    });
}

int32_t AvatarManager::GetLevel(uint64_t teamId) {
    const AvatarGuildSchema* const card = knownCard(teamId);
    return card ? card->level : 0;
}

// --- What the server sends ---

void AvatarManager::UpdateAvatar(const Card& card, uint32_t expirationPeriod) {
    if (card) DoSet(card->teamId, card, expirationPeriod);
}

void AvatarManager::UpdateLevel(uint64_t teamId, int32_t level) {
    AvatarGuildSchema* const card = knownCard(teamId);
    if (!card) return;
    card->level = std::max(card->level, level);
    card->RecalcHash();
}

void AvatarManager::SetOnline(uint64_t teamId, bool online) {
    const auto known = avatars.find(teamId);
    const Card card = known == avatars.end() ? nullptr : known->second;
    if (!card || std::exchange(card->online, online) == online) return;
    card->RecalcHash();
    arrived(teamId, card);
}

void AvatarManager::followName(uint64_t teamId, const Text& name) {
    const AvatarGuildSchema* const card = knownCard(teamId);
    if (!card || name.empty() || card->teamName == name) return;
    // Without the removal Get would be content with the old card for as long as it has not
    // expired.
    Remove(teamId);
    Get(teamId, nullptr, {});
}

void AvatarManager::UpdateGuild(uint64_t teamId, uint64_t guildId, const Text& name, uint64_t mark) {
    AvatarGuildSchema* const card = knownCard(teamId);
    if (!card) return;
    card->guildId = guildId;
    card->guildName = name;
    card->guildMark = mark;
    card->RecalcHash();
}

void AvatarManager::Remove(uint64_t teamId) {
    avatars.erase(teamId);
}

// --- Photos ---

void AvatarManager::subscribe(uint64_t teamId, IPhotoView* view) {
    auto& views = updatableUIs[teamId];
    // Subscribing twice leaves one entry, and views that are gone are cleared out on the way.
    std::erase_if(views, [=](const auto& each) { return !each || each == view; });
    views.emplace_back(view);
}

void AvatarManager::unsubscribe(uint64_t teamId, const IPhotoView* view) {
    const auto views = updatableUIs.find(teamId);
    if (views == updatableUIs.end()) return;
    std::erase_if(views->second, [=](const auto& each) { return !each || each == view; });
    if (views->second.empty()) updatableUIs.erase(views);
}

void AvatarManager::OnUpdatePhotoUrl(uint64_t teamId, uint64_t photoUid) {
    const auto known = avatars.find(teamId);
    const bool isOwn = teamId == Session::teamId() && Session::instance();
    if (!isOwn && (known == avatars.end() || !known->second)) return;
    const Card card = isOwn ? Session::instance()->getAvatarGuild() : known->second;
    if (!card) return;
    card->photoUid = photoUid;
    card->RecalcHash();
    const auto views = updatableUIs.find(teamId);
    if (views == updatableUIs.end()) return;
    for (const auto& each : std::vector(views->second)) { // each leaves the list and joins it again
        if (each) each->Set(card.get());
    }
}

// --- Its life ---

void AvatarManager::Init() {
    static Listener listener;
    if (GameClient::Instance) GameClient::Instance->SubscribePacket(&listener, &Listener::onResult, true);
}

void AvatarManager::OnLogIn() {
    for (const auto& [teamId, card] : avatars) { // nobody has told who came and went meanwhile
        // A card kept for forEver has nearly 100,000,000 left, above the limit of 50,000,000, and
        // is left alone; one kept for 300 falls below it. With expiration 0 the next Get still
        // hands over the old card, but asks again.
        const bool canBeAskedFor = card && TimeUtil::GetRemainUSec(card->expiration) < forEver / 2;
        if (canBeAskedFor) card->expiration = 0;
    }
    // The map is emptied before the loop, so that Get finds no entry, sends a new message and does
    // not insert into the map being walked.
    for (const auto& [teamId, waiting] : std::exchange(requests, {})) {
        for (const Waiting& each : waiting) {
            if (each.ctxObj) Get(teamId, each.ctxObj, each.callback);
        }
    }
}

void AvatarManager::StaticInit() {
    caching = true;
    avatars.clear();
    requests.clear();
    updatableUIs.clear();
}

} // namespace game
