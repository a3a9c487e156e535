#pragma once

#include <array>

#include "records/base/TeamCombinedElementSchemaBase.h"

namespace game {

// A collection that a character has begun. Its id is the subId.
class CollectingSchema : public TeamCombinedElementSchemaBase {
public:
    static constexpr int32_t MaxCount = 6;

    // How much of each material was imprinted, in the columns count0 to count5.
    std::array<int32_t, MaxCount> counts{};

    using TeamCombinedElementSchemaBase::TeamCombinedElementSchemaBase;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
