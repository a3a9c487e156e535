/*
 * Runs a client's battle beside that of a server and notes when the two part. The constructor
 * gives the client the server's seed and the entities that are already there; from then on news go
 * through hear into the inbox as bytes. A call of update hands them to the client, advances it by
 * one frame and compares both worlds, units first and marks after them.
 */
#include "tests/battle/simulation/Spectator.h"

#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "messages/battle/AddEntities.h"
#include "sync/packets/SerializerHelper.h"
#include "tests/support/battle/BattleDifference.h"

namespace game {

// The same for all that is no unit: marks, portals, zones.
static std::string firstMarkDifference(const BattleWorld& server, const BattleWorld& client) {
    // Looks from both sides: the first pass finds what the client lacks or has otherwise, the
    // second what the client still has and the server does not.
    for (const auto& [one, other] : {std::pair(&server, &client), std::pair(&client, &server)}) {
        for (Entity& entity : one->getEntities()) {
            if (entity.isMonster()) continue;
            Entity* const same = other->findEntity(entity.getUid());
            const char* const what = !same ? "missing" : "different";
            if (!same || Entity::Write(entity) != Entity::Write(*same))
                return format("{0} {1}: {2} on the {3}", entity.entityType(), entity.getUid(), what,
                              one == &server ? "client" : "server");
        }
    }
    return {};
}

Spectator::Spectator(BattleWorld& server)
    : server_(server),
      client_(std::make_unique<BattleSimulation>(nullptr, server.fieldData)),
      news_(std::make_shared<BattleNews>(
          server, [this](const NetMsgResult& message, const Monster*) { hear(message); })) {
    world().resetSeed(server.getSeed());
    server.events.addEventCallback(news_);
    for (Entity& entity : server.getEntities()) {
        if (entity.syncRange() == EntitySyncRange::None) continue;
        hear(BattleNews::arrivalOf(entity));
    }
}

void Spectator::hear(const NetMsgResult& message) {
    // Encoding at once fixes the content: a later change to an object that the message shares does
    // not reach the client.
    inbox_.push_back(SerializerHelper::encode(SerializerIdx::NetMsg, message));
}

void Spectator::update(float seconds, int64_t now) {
    // The inbox is emptied before the first message is taken, so whatever arrives meanwhile waits
    // for the next frame.
    for (const auto& bytes : std::exchange(inbox_, {})) {
        int32_t offset = 0;
        const auto message = SerializerHelper::decode(SerializerIdx::NetMsg, bytes, offset,
                                                      static_cast<int32_t>(bytes.size()));
        client_.take(dynamic_cast<const NetMsgResult&>(*message));
    }
    client_.simulation->advance(seconds, now);

    std::string text = game::firstDifference(server_, world());
    if (text.empty()) text = firstMarkDifference(server_, world());
    // One equal frame starts the count anew. If frames 10 to 13 differ, the fourth of them is
    // noted, with its own time and text, and later ones no longer replace it.
    differentFrames_ = text.empty() ? 0 : differentFrames_ + 1;
    if (firstDifference_.empty() && differentFrames_ > 3)
        firstDifference_ = format("{0}s ", TimeUtil::TickToSeconds(now)) + text;
}

} // namespace game
