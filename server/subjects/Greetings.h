#pragma once

#include <string>
#include <vector>

#include "core/json/JsonMembers.h"
#include "records/notices/NoticeInfoScheme.h"

namespace game {

// What the game tells each of its players: sampledata/cab_table/Greetings.json. Titles and texts are in all
// languages: "<en>Welcome<ko>환영합니다".
class Greetings {
public:
    struct Notice {
        NoticeType type = NoticeType::Notice;
        Text title, text;
        NoticeEventAction action = NoticeEventAction::None; // where a tap leads
        JSON_MEMBERS(type, title, text, action)
    };

    // The first one in a new character's mailbox.
    Text letterTitle = "<en>Welcome<ko>환영합니다", letter = "<en>For your first days.<ko>첫날에 쓰세요.";
    std::vector<Notice> notices;
    JSON_MEMBERS(letterTitle, letter, notices)

    static Greetings read(); // no notices when the file is missing, or wrong, which is logged

    static constexpr const char* file = "Greetings.json"; // see ServerFile
    static Greetings full();
    std::string faults() const { return {}; }
};

} // namespace game
