#pragma once

#include <cstdint>
#include <functional>
#include <memory>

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
    static void StaticInit(); // forgets all cards
};

} // namespace game
