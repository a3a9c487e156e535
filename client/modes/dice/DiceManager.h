#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/net/Network.h"
#include "core/generic/Event.h"

namespace game {

class RewardInfo;

// Something for which those who were there roll dice: the highest wins.
struct Dice {
    uint64_t id = 0;
    std::shared_ptr<RewardInfo> reward;
    int32_t myDice = 0;      // 0 as long as the player has not rolled
    std::string highestName; // empty before the first roll
    int32_t highestDice = 0;
    uint32_t endTime = 0; // USec
};

// All that is rolled for now. It ends with the battle.
class DiceManager : public ModuleBase<DiceManager>, public Network::IReceiveFilter {
public:
    using Dices = std::vector<Dice>;
    static Event<const Dices&> diceListChanged;

    const Dices& dices() const { return dices_; }
    static void SendRollReq(uint64_t diceId);
    void Clear();

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnLogIn(TeamInfo& team) override;
    void OnBattleStageRelease(SceneType next, const FieldData* nextField) override;
    void OnMsg(const NetMsgResult& message) override;

private:
    Dices dices_;            // in the order in which they have come
    Ref<GameClient> client_; // that of the present character
};

} // namespace game
