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

    // A new mail to a character. It is kept for a month. For what the game sends while he is away, that
    // begins when he next looks. He may be away for longer: a present would be lost, and nobody would tell
    // him where his guild is. All letters have a new month when the server was off for weeks.
    static std::shared_ptr<MailSchema> write(uint64_t teamId, MailType type, Text title = "", Text msg = "");
    // A player's text in the form of a mail's values, so that it reads as he wrote it: in these ";" divides,
    // "&" begins signs and markup, and a letter with "/" the name of a thing.
    static std::string asValue(std::string written);
    // Puts the reward, which is not empty, into the mail. Its rows then belong to the mail.
    static void enclose(MailSchema& mail, const RewardInfo& reward);
    static bool holdsThings(const MailSchema& mail);
    void beginMonths(); // call it when its player looks into it
    // Removes what has been there for too long. If any still held something, its player finds a letter that
    // says so, and the log names what it was.
    static void forgetExpired(GameServer& server, uint64_t teamId, uint32_t now);
    static bool hasRoom(GameServer& server, uint64_t teamId);
    // Refuses a player who sends something to a character whose mailbox is full, or that does not exist.
    static void needRoom(GameServer& server, uint64_t teamId);
    // Puts the mail into the mailbox, and tells the player of that character. Refuses the request when there
    // is no such character.
    static void send(GameServer& server, const std::shared_ptr<MailSchema>& mail);
    // The same with things in it, which may come again and again. Once the mailbox is half full, those of the
    // last mail that is like this one come with them, and that one goes: else coin after coin would fill it.
    static void send(GameServer& server, const std::shared_ptr<MailSchema>& mail, const RewardInfo& things);
    // Sends what its player is also told in the game, at once when he is away. Else he gets the mail only if
    // he loses his line before that has surely reached him.
    static void sendToAbsent(GameServer& server, const std::shared_ptr<MailSchema>& mail);
};
inline const CharacterState<Mailbox> mailboxes("mails");

} // namespace game
