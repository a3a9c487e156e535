#pragma once

#include "client/modes/dungeons/DungeonListWindow.h"

namespace game {

// The way into the normal dungeons.
class NormalDungeonWindow : public DungeonListWindow {
public:
    Ref<Label> recommendedLevel, tmp_reqLv; // he should have the first, and must have the second
    Color enableColor = Color{1, 1, 1, 1}, disableColor = Color{1, 0, 0, 1}; // of that: he has it, or not
    Ref<Label> maxMemberCount;                                               // in a party
    Ref<Label> limitTime;                                                    // that he has left today

    void OnStart() override;

    void Show(bool show) override;
    void DoInvalidate() override;
    COMPONENT

protected:
    ContentType content() const override;
    std::vector<const FieldData*> dungeons() const override;
    std::vector<std::string> rewardIds() const override;
    void showStages() override;
};

// A dungeon in the list of NormalDungeonWindow.
class NormalDungeonStage : public DungeonStage {
public:
    Ref<Label> tmp_limitTime; // that the player has left today
    Ref<SceneObject> pkMode;  // players fight each other there
    COMPONENT
};

} // namespace game
