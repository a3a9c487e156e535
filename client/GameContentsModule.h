#pragma once

#include "client/app/modules/ModuleBase.h"
#include "client/net/stores/MailStock.h"

namespace game {

// Starts what keeps the game's contents up to date with the server, and looks for new mails now and then.
class GameContentsModule : public ModuleBase<GameContentsModule> {
public:
    // The next look is a whole period away: the player has just seen the mails.
    void resetMailRefreshTime() { refreshMailRemainTime_ = MailStock::RefreshMailStocksPeriod; }

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void OnBattleStageInit(const FieldData& fieldData) override;
    void OnLogIn(TeamInfo& teamInfo) override;
    void OnLogOut() override;
    void onFrame() override;
    void onDestroy() override;

private:
    float refreshMailRemainTime_ = MailStock::RefreshMailStocksPeriod; // seconds
    int pathErrors_ = -1; // the number of who hears of them; -1 for nobody
};

} // namespace game
