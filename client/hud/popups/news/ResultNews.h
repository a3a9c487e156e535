#pragma once

#include "client/net/stores/DataStore.h"
#include "client/widgets/popups/TimedPopUp.h"
#include "engine/ui/Label.h"

namespace game {

namespace NetMsg {
class GlobalField_BossKilledNotify;
}

// Tells whose a castle is after the siege.
class CastleBattleResultPopUp : public TimedPopUp {
public:
    Ref<Label> msg; // with places for the guild and the castle

    void Show(const DataStore::Castle& castle);
    COMPONENT
};

// A player of one's own server has killed the boss for which all servers fight.
class GlobalFieldResultPopUp : public TimedPopUp {
public:
    Ref<SceneObject> win, lose;
    Ref<Label> msg;

    void Show(const NetMsg::GlobalField_BossKilledNotify& notify); // nothing when it was another server
    COMPONENT
};

} // namespace game
