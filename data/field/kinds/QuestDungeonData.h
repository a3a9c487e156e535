#pragma once

#include "data/field/FieldData.h"

namespace game {

// The dungeons that quests lead to, and in which somebody may have to be protected.
class QuestDungeonBase : public FieldData {
public:
    List<uint64_t> vipIds; // uids of those to protect

    bool isVip(uint64_t entityId) const override;
    bool isVehicleRidable() const override { return false; }
    ContentType GetContentType() const override;
    void sync(ISynchronizer& s) final;

protected:
    // The fields that one of the dungeons has of its own.
    virtual void syncKind(ISynchronizer&) {}
};

class QuestDungeonData : public QuestDungeonBase {};

class QuestDungeonEscortData : public QuestDungeonBase {};

class QuestDungeonDefenseData : public QuestDungeonBase {
public:
    float totalTime = 0; // to hold out, in seconds

protected:
    void syncKind(ISynchronizer& s) override;
};

class QuestDungeonSingleBossData : public QuestDungeonBase {
public:
    uint64_t bossId = 0;
    float clearBossHpRate = 0; // what the boss has left when it gives up

protected:
    void syncKind(ISynchronizer& s) override;
};

} // namespace game
