#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"

namespace game {

class Account;
class GameServer;
class NoticeInfoScheme;
class Player;

// What the operators say while the server runs: the file operators.json in its folder. It counts as soon as
// it is saved, and as long as it says so. All may be left out:
//
//     {
//       "closedTo": "newcomers",
//       "notices": [{"text": "<en>We restart at 22:00.<ko>22시에 재시작합니다.", "everyMinutes": 10}],
//       "letters": [{"number": 1, "title": "Sorry", "text": "For the broken bridge.",
//                    "gifts": [{"thing": "Gold", "count": 500}, {"thing": "HerbTea", "count": 3}]}],
//       "barred": [{"name": "Trickster", "until": "2026-02-01 12:00"}],
//       "silenced": [{"name": "Shouter"}],
//       "masters": [{"name": "Ann", "account": 7}]
//     }
//
// The server may be closed to "newcomers", who make a character, or to "all" who are not in it yet. A notice
// crosses all screens now and then, or once. Who is named plays or chats no more with any character of his
// account, for ever or until that time of the server's clock. Game masters, who may cheat, are never kept
// out. The log has the number of their account when they come.
//
// Notices and letters may be in several languages, as the first one here: each player reads his own.
//
// A letter comes once to each account that has a character by then, also to who plays later as long as it is
// in the file, or with "to" and a name to that character alone. Who has had its number has no other one. All
// letters wait while the log names a key in the file that nobody knows, or that stands there twice: only the
// last "barred" counts.
namespace Operators {

struct Ban {
    bool isSet = false;
    uint32_t until = 0; // USec, 0 for ever
};
Ban fromGame(GameServer& server, const Account& account);
Ban fromChat(GameServer& server, const Account& account);
std::vector<uint64_t> barredCharacters(GameServer& server); // now: they have no rank
void needVoice(const Player& player); // for all that others read: refuses the request of one who may not chat
// Whether somebody of that name is barred or silenced, also when nobody plays him any more or his name was
// misspelt. Whoever took it would be that one.
bool bansName(GameServer& server, const Text& name);
bool keepOut(GameServer& server, Account& account);           // whoever he is, he has to wait
const char* whyKeptOut(GameServer& server, Account& account); // a key of "errormsgs"; null when he may come
bool keepFromBeginning(GameServer& server, Account& account); // with another character

std::vector<std::shared_ptr<NoticeInfoScheme>> notices(GameServer& server);

} // namespace Operators
} // namespace game
