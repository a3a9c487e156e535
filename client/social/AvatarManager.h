#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "core/containers/Maybe.h"

namespace game {

class AvatarGuildSchema;
class Object;

// The public cards of other characters, by team id. They are asked for when they are wanted, and kept.
class AvatarManager {
public:
    static constexpr uint32_t periodOfCachingInSec = 300; // then the server is asked again

    // The card is null for a character that no longer exists.
    using Callback = std::function<void(uint64_t teamId, const std::shared_ptr<AvatarGuildSchema>& card)>;

    // Hands over the card: at once if there is one, and again when the server has sent a newer one; never
    // once ctxObj is gone. False when nothing is known yet.
    static bool Get(uint64_t teamId, Object* ctxObj, const Callback& callback);
    // Calls back once with the character's name, unless it no longer exists.
    static void withName(uint64_t teamId, Object* ctxObj, std::function<void(const Text& name)> callback);

    // --- What the server tells of them: it changes the cards that are known ---

    static void SetOnline(uint64_t teamId, bool online);
    static void OnUpdatePhotoUrl(uint64_t teamId, uint64_t photoUid);

    static void StaticInit(); // forgets all cards
};

} // namespace game
