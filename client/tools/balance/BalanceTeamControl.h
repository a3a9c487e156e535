#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/app/helpers/Singleton.h"
#include "client/app/modules/TaskToken.h"
#include "core/values/RaceType.h"
#include "engine/objects/Component.h"
#include "engine/ui/Button.h"

namespace game {

class BalanceMonsterSpawn;
class BattleStage;
class OfflineBattle;

// The balance scene: two teams, which files describe, fight by themselves. So designers compare classes,
// levels, equipment and skills. It starts the client for that, and needs no server.
class BalanceTeamControl : public Component {
public:
    // The character that looks on. It takes no part.
    struct Spawn {
        RaceType race;
        int32_t level = 1;
        std::string petType; // empty for none
        void authored(Authored& fields);
    };

    bool showHudAlways = false;
    std::vector<Spawn> my;
    Ref<BattleStage> stage;
    Ref<BalanceMonsterSpawn> balanceMonsterSpawn;
    Ref<Button> btnCreateMonster, btnClearMonster, btnFightMonster;

    static BalanceTeamControl* instance(); // of the scene that was there when somebody first asked

    Routine Init(TaskToken taskToken);
    void Reset(); // begins anew, with the tables as they are now
    void Clear(); // ends the battle
    void OnClickCreateMonsters();
    void OnClickClearMonsters();
    void OnClickFightMonsters();
    OfflineBattle* battle() const { return battle_.get(); } // none before Init has ended

    BalanceTeamControl();
    ~BalanceTeamControl() override;
    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    void onDestroy() override { Clear(); }
    COMPONENT

private:
    std::unique_ptr<OfflineBattle> battle_;
    Ref<SceneObject> root_; // of the views
    Running init_;
};

} // namespace game
