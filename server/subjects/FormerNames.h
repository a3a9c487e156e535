#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>

#include "core/containers/Maybe.h"
#include "core/text/BadWordMain.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "sync/ISyncObject.h"
#include "sync/ISynchronizer.h"

namespace game {

// Names that players have changed for others. They stay theirs for as long as those of deleted characters.
// Otherwise somebody else would take one at once, and friends who know nothing of it would write to him.
struct FormerNames {
    struct Row : ISyncObjectNullable {
        Text name;
        uint64_t teamId = 0;
        int64_t until = 0; // seconds since 1970
        void sync(ISynchronizer& s) override {
            s.sync("name", name);
            s.sync("teamId", teamId);
            s.sync("until", until);
        }
    };
    List<std::shared_ptr<Row>> rows; // the oldest first

    void add(const TeamInfo& team) {
        constexpr std::ptrdiff_t most = 3; // of each character, or somebody would collect them
        const int64_t now = TimeUtil::GetCurrentUSec();
        auto& all = rows.edit();
        std::erase_if(all, [&](const auto& row) { return row->until <= now; });
        const auto isHis = [&](const auto& row) { return row->teamId == team.Id(); };
        if (std::ranges::count_if(all, isHis) >= most) all.erase(std::ranges::find_if(all, isHis));
        const auto row = all.emplace_back(std::make_shared<Row>());
        row->name = team.Name();
        row->teamId = team.Id();
        row->until = now + Data::LoadedTable<GameParameters>().chrDeleteWaitTime;
    }
    void sync(ISynchronizer& s) { s.sync("rows", rows); }
};
inline const SharedState<FormerNames> formerNames("formernames");

// Whether another player was called so a short time ago.
inline bool isFormerNameOfAnother(const Player& player, const std::string& name) {
    const std::string looks = BadWordMain::looksOf(name);
    return std::ranges::any_of(formerNames.seenBy(player).rows, [&](const auto& row) {
        const std::string& former = row->name.get();
        if (!equalsIgnoreCase(former, name) && BadWordMain::looksOf(former) != looks) return false;
        const auto owner = player.server.accounts.ownerOf(row->teamId);
        return row->until > TimeUtil::GetCurrentUSec() && owner && owner != player.account;
    });
}

// Null when nobody was, or that long ago.
inline std::shared_ptr<TeamInfo> whoWasCalled(GameServer& server, const std::string& name) {
    const auto& rows = formerNames.seenBy(server).rows;
    const auto found =
        std::ranges::find_if(rows, [&](const auto& row) { return equalsIgnoreCase(row->name.get(), name); });
    return found == rows.end() ? nullptr : server.accounts.character((*found)->teamId);
}

} // namespace game
