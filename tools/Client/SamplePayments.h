#pragma once

#include <filesystem>

#include "engine/device/SimulatedStore.h"

namespace game {

class GameServer;

// Players who have a server of the sample game to themselves buy in a store that takes no money.
class SamplePayments {
public:
    // The file keeps what was paid and not delivered.
    explicit SamplePayments(const std::filesystem::path& file);

    // The server accepts the store's receipts, from the time on when somebody plays there.
    void serve(GameServer& own) const;

private:
    SimulatedStore store_;
};

} // namespace game
