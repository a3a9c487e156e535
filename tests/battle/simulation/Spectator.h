#pragma once

#include <memory>
#include <string>
#include <vector>

#include "server/battle/BattleNews.h"
#include "tests/support/battle/ClientBattle.h"

namespace game {

// A client that watches a server's battle from now on. All that it learns comes as the bytes of the
// protocol's messages, before its next frame; the rest it works out in a battle of its own. Once it is gone,
// the server's battle must not go on.
class Spectator {
public:
    explicit Spectator(BattleWorld& server);

    // Goes on by one frame, after that of the server.
    void update(float seconds, int64_t now);
    const BattleNews& news() const { return *news_; } // of the host
    void hear(const NetMsgResult& message);           // that the host sends by itself

    BattleWorld& world() const { return client_.world(); }
    // When the client first saw something otherwise than the server had it, and what: "12.3s Wolf 65: HP 20,
    // client 30". Empty for never. News take a frame, so what is gone three frames later does not count.
    const std::string& firstDifference() const { return firstDifference_; }

private:
    BattleWorld& server_;
    ClientBattle client_;
    const std::shared_ptr<BattleNews> news_;
    std::vector<std::vector<uint8_t>> inbox_;
    int32_t differentFrames_ = 0;
    std::string firstDifference_;
};

} // namespace game
