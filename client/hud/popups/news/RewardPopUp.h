#pragma once

#include "client/widgets/popups/TimedPopUp.h"
#include "engine/ui/Button.h"
#include "engine/ui/layout/Layout.h"

namespace game {

class RewardInfo;

// What the character was given.
class RewardPopUp : public TimedPopUp {
public:
    Ref<Layout> grid;
    Ref<Button> Btn_Close;

    void Show(const RewardInfo& reward);

    void onCreate() override;
    COMPONENT
};

// Shows what the player gets for his part in a victory over the boss of a field.
class FieldBossRewardPopUp : public RewardPopUp {
public:
    COMPONENT
};

// Whether the hero's work, such as mining, has succeeded.
class HarvestResultPopUp : public TimedPopUp {
public:
    Ref<SceneObject> failed;

    void Show(bool succeeded);
    COMPONENT
};

} // namespace game
