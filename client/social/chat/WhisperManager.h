#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/app/storage/HeroDependency.h"
#include "client/social/chat/ChatClient.h"

namespace game {

// The player's whispers, by the character with whom he has them. With whom is saved for each of his
// characters, what was said is not.
class WhisperManager final : public ClientSaveData::IHandle {
public:
    struct WhisperContainer {
        uint64_t teamId = 0;
        ChatClient::Logs chatLogs; // oldest first

        std::shared_ptr<ChatLog> seen; // the last line that the player has seen there

        explicit WhisperContainer(uint64_t teamId) : teamId(teamId) {}
        bool hasNews() const { return !chatLogs.empty() && chatLogs.back() != seen; }
        void see() { seen = chatLogs.empty() ? nullptr : chatLogs.back(); }
        uint32_t GetLastChatReceiveTime() const; // USec, 0 without a line
    };

    static WhisperManager& instance();

    // Another character plays: those with whom it had whispers are there again. Nothing for the same one.
    void init(uint64_t teamId);
    void clear(); // forgets them all, but not what is saved

    // All conversations, in the order in which they began.
    const std::vector<std::shared_ptr<WhisperContainer>>& Whispers() const { return whispers_; }
    std::vector<uint64_t> TeamIds() const;
    bool ExistUser(uint64_t id) const { return Get(id) != nullptr; }
    std::shared_ptr<WhisperContainer> Get(uint64_t id) const; // or null
    void Remove(uint64_t user);                               // for good
    uint32_t LastReceiveTime() const;                         // USec, of the newest line of all

    // A whisper that came or went.
    void AddChat(const std::shared_ptr<ChatLog>& log);
    // What the game tells there; an empty text only begins the conversation. There is none with 0.
    void AddChat(uint64_t id, const Text& name, const std::string& msg);
    void AddError(uint64_t targetId, const Text& targetName, const std::string& serverErrorMsg);
    // Something new is there that no ChatClient has told, or all of them with that one are gone.
    Event<uint64_t> onUpdateChanged;

    std::string serialize() const override; // "12,34"
    void deserialize(std::string_view text) override;

private:
    void makeRoom();
    WhisperContainer& open(uint64_t id);
    void saveCurrentUsers() const;

    uint64_t teamId_ = 0; // whose they are
    std::vector<std::shared_ptr<WhisperContainer>> whispers_;
};

} // namespace game
