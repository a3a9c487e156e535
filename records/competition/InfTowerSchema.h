#pragma once

#include "records/base/TeamComponentSchemaBase.h"

namespace game {

// How high a character has come in the infinite tower. Every game week begins at the bottom.
class InfTowerSchema : public TeamComponentSchemaBase {
public:
    int32_t week = 0;
    int32_t cleared = 0; // the highest stage of that week: ask GetCleared

    InfTowerSchema() = default;
    explicit InfTowerSchema(uint64_t teamId); // in the current week

    int32_t GetCleared() const;
    void SetCleared(int32_t stage); // also to a lower one

    bool isCleared(int32_t stage) const { return GetCleared() >= stage; }
    // The one above the highest cleared stage is open.
    bool isLocked(int32_t stage) const { return GetCleared() + 1 < stage; }

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
