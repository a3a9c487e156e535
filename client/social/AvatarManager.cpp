/*
 * Answers requests for a character's card from a cache and asks the server when the card is
 * missing or too old. Get calls back with what is known, queues the caller and sends at most one
 * request per character at a time; onResult stores the reply and serves the queue. The player's
 * own card comes from the session and never enters the cache. Both maps are shared by all callers
 * and last until StaticInit.
 */
#include "client/social/AvatarManager.h"

#include <unordered_map>
#include <vector>

#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "core/time/TimeUtil.h"
#include "messages/character/Profile.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

namespace {

constexpr int32_t TimeOut = 10000; // milliseconds

struct Waiting {
    Ref<Object> ctxObj;
    AvatarManager::Callback callback;
};

std::unordered_map<uint64_t, std::shared_ptr<AvatarGuildSchema>> avatars; // null for who no longer exists
std::unordered_map<uint64_t, std::vector<Waiting>> requests;              // that are on their way

void keep(const std::shared_ptr<AvatarGuildSchema>& card) {
    if (card) card->expiration = TimeUtil::GetCurrentUSec() + AvatarManager::periodOfCachingInSec;
}

void onResult(const NetMsg::GetAvatarGuild::Result& result) {
    // Taken out of the map before any callback runs, so a callback that calls Get again cannot
    // change the list being walked.
    const auto waiting = requests.extract(result.teamId);
    // A reply nobody waits for, such as one that arrives after StaticInit, is dropped.
    if (waiting.empty()) return;
    keep(result.avatar);
    // Stored before the callbacks, so they already find the new card. A null is stored too, and
    // Get then answers null without asking again.
    avatars[result.teamId] = result.avatar;
    for (const Waiting& each : waiting.mapped()) {
        if (each.ctxObj) each.callback(result.teamId, result.avatar);
    }
}

void request(uint64_t teamId, const std::shared_ptr<AvatarGuildSchema>& known) {
    NetMsg::GetAvatarGuild message;
    message.teamId = teamId;
    // The hash tells the server which version is held here; 0 stands for none.
    message.hash = known ? known->hash : 0;
    const auto failed = [teamId, known](const ReqError&) {
        // Those who wait are dropped without a call. With no card known, the next Get sends a new
        // request.
        requests.erase(teamId);
        keep(known); // an old card is better than none
    };
    NetMsgExtension::Request(message, onResult, failed, TimeOut);
}

} // namespace

bool AvatarManager::Get(uint64_t teamId, Object* ctxObj, const Callback& callback) {
    if (teamId == Session::teamId()) {
        callback(teamId, Session::instance() ? Session::instance()->getAvatarGuild() : nullptr);
        return true;
    }
    const auto known = avatars.find(teamId);
    const bool isKnown = known != avatars.end();
    const auto card = isKnown ? known->second : nullptr;
    // An expired card is handed over as well; the caller then gets the newer one through the
    // queue.
    if (isKnown) callback(teamId, card);
    if (isKnown && (!card || TimeUtil::isNotReach(card->expiration))) return true;

    const bool isAsked = requests.contains(teamId);
    requests[teamId].push_back({ctxObj, callback});
    // Later callers join the queue of the request that is already on its way.
    if (!isAsked) request(teamId, card);
    return isKnown;
}

void AvatarManager::withName(uint64_t teamId, Object* ctxObj,
                             std::function<void(const Text& name)> callback) {
    const auto told = std::make_shared<bool>(false); // an old card is followed by a newer one
    Get(teamId, ctxObj, [=](uint64_t, const std::shared_ptr<AvatarGuildSchema>& card) {
        // A null card does not count as told, so a later one can still deliver the name.
        if (card && !std::exchange(*told, true)) callback(card->teamName);
    });
}

static AvatarGuildSchema* knownCard(uint64_t teamId) {
    const auto known = avatars.find(teamId);
    return known == avatars.end() ? nullptr : known->second.get();
}

void AvatarManager::SetOnline(uint64_t teamId, bool online) {
    AvatarGuildSchema* const card = knownCard(teamId);
    if (!card) return;
    card->online = online;
    // The hash goes out with the next request, so it has to follow the changed content.
    card->RecalcHash();
}

void AvatarManager::OnUpdatePhotoUrl(uint64_t teamId, uint64_t photoUid) {
    if (AvatarGuildSchema* const card = knownCard(teamId)) card->photoUid = photoUid;
}

void AvatarManager::StaticInit() {
    avatars.clear();
    requests.clear();
}

} // namespace game
