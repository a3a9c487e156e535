#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "core/containers/Maybe.h"
#include "core/generic/Event.h"

namespace game {

class AvatarGuildSchema;
class Object;

// Shows a player's photo for as long as it is subscribed.
class IPhotoView {
public:
    virtual void Set(const AvatarGuildSchema* card) = 0;

protected:
    ~IPhotoView() = default;
};

// The public cards of other characters, by team id. They are asked for when they are wanted, and kept.
//
// Whatever shows one is an AvatarWidget, which asks by itself: avatar->Set(teamId). This is for all else.
class AvatarManager {
public:
    static constexpr uint32_t periodOfCachingInSec = 300; // then the server is asked again
    static constexpr uint32_t forEver = 100'000'000;      // seconds: for cards of which it knows nothing

    using Card = std::shared_ptr<AvatarGuildSchema>;
    // The card is null for a character that no longer exists.
    using Callback = std::function<void(uint64_t teamId, const Card& card)>;

    // Hands over the card: at once if there is one, and again when the server has sent a newer one; never
    // once ctxObj is gone. False when nothing is known yet.
    static bool Get(uint64_t teamId, Object* ctxObj, const Callback& callback);
    // Calls back for the first of them alone: for what happens because of a card, such as a notice.
    static void once(uint64_t teamId, Object* ctxObj, Callback callback);
    // Calls back once with the character's name, unless it no longer exists.
    static void withName(uint64_t teamId, Object* ctxObj, std::function<void(const Text& name)> callback);
    static int32_t GetLevel(uint64_t teamId); // 0 while nothing is known

    // The server has sent a card, null for nobody, or says whether he is online: all that shows the character
    // draws it anew.
    inline static Event<uint64_t, const Card&> arrived;

    // --- What other messages tell: it changes the cards that are known ---

    // The message has brought the whole card, which is good for so many seconds.
    static void UpdateAvatar(const Card& card, uint32_t expirationPeriod = periodOfCachingInSec);
    static void UpdateLevel(uint64_t teamId, int32_t level); // it never sinks
    static void SetOnline(uint64_t teamId, bool online);
    // Call it when a character has a new name: a card with another one is asked for again.
    static void followName(uint64_t teamId, const Text& name);
    static void UpdateGuild(uint64_t teamId, uint64_t guildId, const Text& name, uint64_t mark); // 0: none
    static void OnUpdatePhotoUrl(uint64_t teamId, uint64_t photoUid);
    static void Remove(uint64_t teamId); // it is asked for again

    // --- Who follows a character's photo ---

    static void subscribe(uint64_t teamId, IPhotoView* view);
    static void unsubscribe(uint64_t teamId, const IPhotoView* view);

    static void Init();                // it hears the present connection
    static void OnLogIn();             // all is asked again that is old, or not answered yet
    static void StaticInit();          // forgets all cards
    inline static bool caching = true; // without it no card is kept
};

} // namespace game
