#pragma once

#include "client/battle/scenes/BattleSceneParam.h"
#include "client/modes/dungeons/DungeonResult.h"
#include "messages/dungeons/DungeonResult.h"

namespace game {

// A dungeon with an interface of its own that ends with a DungeonResult.
template <class UI>
class DungeonSceneParam : public BattleSceneParam {
public:
    Ref<UI> ui; // none when nobody sees the battle

    DungeonUI* getUI() override { return ui; }

protected:
    // Call it in doInit. Result is the message by which the server tells the end.
    template <class Result>
    void begin(std::function<void()> onReturnToField) {
        ui = createDungeonUI<UI>();
        addMsgHandler<Result>([=, this](const Result& result) { end(result, onReturnToField); });
    }
    // The result is known.
    virtual void endUI() {
        if (ui) ui->object()->destroy();
    }

private:
    void end(const NetMsg::DungeonResult& result, const std::function<void()>& onReturnToField) {
        endUI();
        const bool win = result.winTeamFlag == myTeamFlag();
        takeReward(result.reward, result.rewardMailSent);
        endFight();
        setResult(hero(), win, [=, reward = result.reward, rewardMailSent = result.rewardMailSent] {
            openResultWindow<DungeonResult>(
                [=](DungeonResult& window) { window.Set(win, rewardMailSent, reward, onReturnToField); });
        });
    }
};

} // namespace game
