#pragma once

#include <array>
#include <string>
#include <string_view>

#include "client/ui/tabs/ITabData.h"
#include "data/locks/ContentLockType.h"
#include "data/quests/ContentType.h"

namespace game {

// A mode in which players meet in rooms of their own: a tab of the window with these rooms.
class BattleTypeTabData : public ITabData {
public:
    ContentType contentType;
    ContentLockType lockType;
    bool vsMode; // two sides, else all against all
    int32_t maxUserPerTeam;
    std::string_view name;        // a key of "fieldnames"
    std::string_view waitingRoom; // its template is CompetitionWaitingWidget_ and this

    static const std::array<BattleTypeTabData, 5> Datas;
    static const BattleTypeTabData* find(ContentType type);  // null for other contents
    static std::string GetContentTypeText(ContentType type); // empty for these

    BattleTypeTabData(ContentType type, ContentLockType lock, bool vs, int32_t users, std::string_view name,
                      std::string_view room)
        : contentType(type),
          lockType(lock),
          vsMode(vs),
          maxUserPerTeam(users),
          name(name),
          waitingRoom(room) {}
    std::string getText() const override { return GetContentTypeText(contentType); }
    bool isSame(const ITabData& other) const override; // copies do
};

} // namespace game
