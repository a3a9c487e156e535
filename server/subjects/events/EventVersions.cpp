#include "server/subjects/events/EventVersions.h"

#include <algorithm>

#include "core/json/JsonSerialize.h"
#include "core/time/TimeUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "engine/loop/FrameLoop.h"
#include "records/events/EventDataSchema.h"
#include "server/State.h"
#include "server/subjects/events/EventFile.h"
#include "sync/ISynchronizer.h"

namespace game {
namespace {

// A file with one first day, or what was known of it. One that was removed has no type.
struct EventVersion : EventFile {
    uint32_t since = 0; // USec of the server's start that found it so; 0 when it has known no other one
    JSON_MEMBERS_AFTER(EventFile, since)

    bool isJoinedBy(const EventDataSchema& row) const { // else it was another one by then
        return row.startTime == 0 || (since <= row.startTime && hasBegun(row.startTime));
    }
};
using Versions = std::vector<EventVersion>;

struct Files {
    Versions now;
    Versions former; // what had their numbers before, the latest last
};
const SharedState<Files> eventFiles("eventfiles");

// What had their numbers before, and all files as they are. Some players have not fetched the rewards from
// before yet.
struct KnownEvents {
    List<std::string> paths, files; // the files in JSON, the latest last
    void sync(ISynchronizer& s) {
        s.sync("paths", paths);
        s.sync("files", files);
    }
};
const SharedState<KnownEvents> knownEvents("eventversions");

// Whether the event goes on with this file. It may have another name by now, or other texts, but not both:
// somebody has made another event of it. Without its first day it stays, unless it brings something else.
bool goesOnAs(const EventFile& file, const EventFile& former) {
    const auto gifts = [](const EventFile& each) { return JsonSerialize::serializeToJson(each.rewards); };
    const bool isIts = former.path == file.path || former.title == file.title;
    const bool stays = file.from.get() < former.from.get() && gifts(file) == gifts(former);
    return isIts && (stays || file.from == former.from);
}

// All that an earlier start of the server knew. When a file was removed, its event was wrong, and nobody
// shall have anything more of it.
Versions readKnown(const KnownEvents& saved) {
    Versions known;
    const auto read = [&](const std::string& path, const std::string& json) {
        known.push_back(*JsonSerialize::parseJson<EventVersion>(json));
        known.back().path = path;
        if (!FileSystemDataProvider::hasFile("cab_table", path)) known.back().type = EventDataType::None;
    };
    for (std::size_t i = 0; i < saved.files->size(); ++i) // a later server may have known other kinds
        FrameLoop::guarded("a former event", [&] { read(saved.paths[i], saved.files[i]); });
    return known;
}

// Finds out since when each file is as it is. Those with which an event goes on take the former one's place.
void follow(Versions& files, Versions& former) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    for (EventVersion& file : files) {
        const auto last = std::ranges::find(former.rbegin(), former.rend(), file.number, &EventFile::number);
        if (last == former.rend()) continue;
        const bool goesOn = goesOnAs(file, *last);
        file.since = goesOn ? std::min(last->since, now) : now; // the clock may have been wrong
        if (!goesOn) continue;
        if (last->hasBegun(now)) file.from = last->from; // the days of its runs stay
        former.erase(std::prev(last.base()));
    }
}

void remember(KnownEvents& saved, const Versions& versions) {
    for (const EventVersion& each : versions) {
        saved.paths.edit().push_back(each.path);
        saved.files.edit().push_back(JsonSerialize::serializeToJson(each));
    }
}

void read(GameServer& server, Files& files) {
    constexpr std::size_t most = 100;
    for (const EventFile& file : EventFile::readAll()) files.now.push_back({file});
    KnownEvents& saved = knownEvents.of(server);
    files.former = readKnown(saved);
    follow(files.now, files.former);
    if (files.former.size() > most) files.former.erase(files.former.begin(), files.former.end() - most);
    saved = {};
    remember(saved, files.former);
    remember(saved, files.now);
}

const EventVersion* presentOf(GameServer& server, uint64_t eventId) { // null when it has gone
    const Versions& files = eventFiles.of(server).now;
    const auto file = std::ranges::find(files, static_cast<int32_t>(eventId % 1000), &EventFile::number);
    return file == files.end() ? nullptr : &*file;
}

} // namespace

LiveEvents::Events EventVersions::runsOn(GameServer& server, int32_t gameDay) {
    Files& files = eventFiles.of(server);
    if (files.now.empty()) read(server, files);
    LiveEvents::Events events;
    for (const EventFile& file : files.now) {
        if (file.isOn(gameDay)) events.push_back(file.runOn(gameDay));
    }
    return events;
}

bool EventVersions::isIn(GameServer& server, const EventDataInfo& event, const EventDataSchema& row) {
    const EventVersion* const file =
        event.eventId == row.eventId() ? presentOf(server, row.eventId()) : nullptr;
    return file && file->isJoinedBy(row) && (row.startTime == 0 || row.startTime >= event.startTime);
}

const EventFile* EventVersions::fileOf(GameServer& server, const EventDataSchema& row) {
    const EventVersion* const file = presentOf(server, row.eventId());
    if (!file || file->isJoinedBy(row)) return file;
    const EventFile* then = nullptr;
    for (const EventVersion& each : eventFiles.of(server).former) {
        if (each.number == file->number && each.isJoinedBy(row)) then = &each;
    }
    return then;
}

bool EventVersions::mayGoOn(GameServer& server, EventDataSchema& row) {
    constexpr uint32_t longest = 90 * TimeUtil::Const_SecPerDay;
    const uint32_t now = TimeUtil::GetCurrentUSec();
    if (const EventFile* const file = presentOf(server, row.eventId()))
        return isIn(server, *file->runOn(TimeUtil::getGameDay()), row) &&
               !file->runOf(row.eventId())->isDeleteAble_StartPack_Reward(row); // he may buy another one
    if (row.startTime == 0) row.startTime = now; // of a pass, which did not say it in former days
    return now <= row.startTime + longest;
}

} // namespace game
