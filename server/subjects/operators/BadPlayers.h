#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <vector>

#include "core/containers/Maybe.h"
#include "server/State.h"
#include "sync/ISyncObject.h"
#include "sync/ISynchronizer.h"

namespace game {

// What players have reported of each other, for whoever keeps order. Each report has a row of its own: all of
// them are megabytes, and programs report somebody in each frame.
struct BadPlayers {
    struct Report : ISyncObjectNullable {
        uint64_t id = 0, reporterId = 0, badUserId = 0;
        uint32_t time = 0;         // USec
        bool isOfBeginner = false; // was one then: to look for hundreds of reporters takes long
        Text desc;
        void sync(ISynchronizer& s) override {
            s.sync("id", id);
            s.sync("reporterId", reporterId);
            s.sync("badUserId", badUserId);
            s.sync("time", time);
            s.sync("isOfBeginner", isOfBeginner);
            s.sync("desc", desc);
        }
    };
    std::vector<std::shared_ptr<Report>> reports; // the last one is the newest

    // Adds it with an id, and drops others when there are too many: of the same reporter, then of beginners.
    void add(std::shared_ptr<Report> report);

    void sync(ISynchronizer& s); // what earlier servers have saved
    std::map<uint64_t, ISyncObject*> parts();
    std::map<uint64_t, ISyncObject*> changedParts();
    void readPart(ISynchronizer& s);

private:
    std::set<uint64_t> changed_; // added or dropped since they were saved, by their ids
};
inline const SharedState<BadPlayers> badPlayers("badplayers");

} // namespace game
