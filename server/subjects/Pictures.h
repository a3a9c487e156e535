#pragma once

#include <algorithm>
#include <cstdint>
#include <random>

#include "core/containers/Maybe.h"
#include "records/guild/GuildSchema.h"
#include "server/State.h"
#include "sync/ISyncObject.h"
#include "sync/ISynchronizer.h"

namespace game {

// A picture that a player has sent, or is about to.
class SentPicture : public ISyncObjectNullable {
public:
    uint64_t uid = 0;
    uint64_t owner = 0;
    List<uint8_t> file; // a PNG; empty until it has come

    void sync(ISynchronizer& s) override {
        s.sync("uid", uid);
        s.sync("owner", owner);
        s.syncbytes("file", file);
    }
};

// The pictures that players show of themselves and of their guilds. Each is sent under a number that its
// owner has got before, and that is none of a mark which comes with the game. Nobody can guess it: who sends
// a picture is the one who has got its number.
class Pictures {
public:
    // The number of the next one. Of his others there stay the one that he shows and the last that has come.
    uint64_t reserve(uint64_t owner, uint64_t shown) {
        auto& all = sent_.edit();
        uint64_t last = 0;
        for (const auto& each : all) {
            if (has(owner, each->uid)) last = each->uid;
        }
        std::erase_if(all, [=](const auto& each) {
            return each->owner == owner && each->uid != shown && each->uid != last;
        });
        all.push_back(std::make_shared<SentPicture>());
        all.back()->uid = newUid();
        all.back()->owner = owner;
        return all.back()->uid;
    }
    SentPicture* find(uint64_t uid) const { // null for none
        const auto found = std::ranges::find(sent_, uid, &SentPicture::uid);
        return found == sent_.end() ? nullptr : found->get();
    }
    bool has(uint64_t owner, uint64_t uid) const { // and it has come
        const SentPicture* const picture = find(uid);
        return picture && picture->owner == owner && !picture->file.empty();
    }

    // It belongs to somebody else now, in place of all that he had. 0 for none.
    void give(uint64_t uid, uint64_t owner) {
        if (!sent_.empty())
            std::erase_if(sent_.edit(), [=](const auto& each) { return each->owner == owner; });
        if (SentPicture* const picture = find(uid)) picture->owner = owner;
    }

    void sync(ISynchronizer& s) {
        s.sync("sent", sent_);
        uint64_t last = 0; // numbers followed each other once: saved states still have the last one
        s.sync("lastUid", last);
    }

private:
    uint64_t newUid() const {
        std::random_device source; // the system's own
        std::uniform_int_distribution<uint64_t> any(GuildSchema::CustomMarkIdx + 1, INT64_MAX);
        uint64_t uid = 0;
        do uid = any(source);
        while (find(uid));
        return uid;
    }

    List<std::shared_ptr<SentPicture>> sent_;
};
inline const SharedState<Pictures> pictures("pictures");

} // namespace game
