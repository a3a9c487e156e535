/*
 * Keeps a limited list of reports, the oldest first, and notes which rows have to be saved. New
 * reports and those in the earlier form both come in through add(), which puts ids into changed_,
 * and changedParts() hands these over and empties the set. readPart() notes nothing, as its rows
 * are saved already.
 */
#include "server/subjects/operators/BadPlayers.h"

#include <algorithm>
#include <utility>

#include "core/ids/Uid.h"

namespace game {

void BadPlayers::add(std::shared_ptr<Report> report) {
    constexpr std::ptrdiff_t most = 1000, mostOfOne = 20;
    const auto drop = [this](auto which) {
        // Noted before the erase, after which the iterator is no longer valid.
        changed_.insert((*which)->id);
        reports.erase(which);
    };
    // Else one reporter could drown what others have reported about him.
    const auto isOwn = [by = report->reporterId](const auto& each) { return each->reporterId == by; };
    // The search finds his oldest one, so his 21st report pushes out his first. This comes before
    // the limit for all, which then often has nothing left to drop.
    if (std::ranges::count_if(reports, isOwn) >= mostOfOne) drop(std::ranges::find_if(reports, isOwn));
    if (std::ssize(reports) >= most) { // a program writes those of beginners without end
        const auto ofBeginner = std::ranges::find_if(reports, &Report::isOfBeginner);
        drop(ofBeginner == reports.end() ? reports.begin() : ofBeginner);
    }
    report->id = Uid::genUnique();
    changed_.insert(report->id);
    reports.push_back(std::move(report));
}

// Earlier servers saved all of them in one row, and without ids.
void BadPlayers::sync(ISynchronizer& s) {
    struct Earlier : ISyncObjectNullable {
        uint64_t reporterId = 0, badUserId = 0;
        uint32_t time = 0;
        Text desc;
        void sync(ISynchronizer& s) override {
            s.sync("reporterId", reporterId);
            s.sync("badUserId", badUserId);
            s.sync("time", time);
            s.sync("desc", desc);
        }
    };
    List<std::shared_ptr<Earlier>> earlier;
    s.sync("reports", earlier);
    for (const auto& each : earlier) {
        if (!each) continue;
        const auto report = std::make_shared<Report>();
        report->reporterId = each->reporterId;
        report->badUserId = each->badUserId;
        report->time = each->time;
        report->desc = each->desc;
        // Gives it an id and marks it as changed, so that it gets its own row. Of 30 by one
        // reporter, at most the last 20 stay.
        add(report);
    }
}

std::map<uint64_t, ISyncObject*> BadPlayers::parts() {
    std::map<uint64_t, ISyncObject*> parts;
    for (const auto& report : reports) parts[report->id] = report.get();
    return parts;
}
std::map<uint64_t, ISyncObject*> BadPlayers::changedParts() {
    std::map<uint64_t, ISyncObject*> parts;
    // Each change is handed over once: a caller who does not save the result loses track of it.
    for (const uint64_t id : std::exchange(changed_, {})) parts[id] = nullptr; // it may be dropped
    for (const auto& report : reports) {
        const auto part = parts.find(report->id);
        if (part != parts.end()) part->second = report.get();
    }
    return parts;
}

void BadPlayers::readPart(ISynchronizer& s) {
    const auto report = std::make_shared<Report>();
    report->sync(s);
    reports.push_back(report);
}

} // namespace game
