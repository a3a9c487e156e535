#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "records/mail/MailSchema.h"
#include "server/State.h"
#include "sync/ISynchronizer.h"

namespace game {

// The mails of a character, also while nobody plays it.
struct Mailbox {
    List<std::shared_ptr<MailSchema>> mails;
    void sync(ISynchronizer& s) { s.sync("mails", mails); }

    // A mail to a character. It stays for a month.
    static std::shared_ptr<MailSchema> write(uint64_t teamId, MailType type, Text title = "", Text msg = "");
    // What somebody has written, as a value of its texts, which reads the same: there ";" divides, "&" begins
    // signs, also those of markup, and a letter and "/" the name of a thing.
    static std::string asValue(std::string written);
    // Puts that into it. The rows of the reward, which is not empty, become the mail's.
    static void enclose(MailSchema& mail, const RewardInfo& reward);
    static bool hasRoom(GameServer& server, uint64_t teamId);
    // Refuses a player who sends something to a character whose mailbox is full, or that does not exist.
    static void needRoom(GameServer& server, uint64_t teamId);
    // It lies in the mailbox, and who plays that character hears of it. Refuses the request when there is no
    // such character.
    static void send(GameServer& server, const std::shared_ptr<MailSchema>& mail);
};
inline const CharacterState<Mailbox> mailboxes("mails");

} // namespace game
