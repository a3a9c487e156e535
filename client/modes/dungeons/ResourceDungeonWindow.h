#pragma once

#include "client/modes/LineWindow.h"
#include "client/modes/dungeons/DungeonListWindow.h"
#include "messages/dungeons/ResourceDungeon.h"

namespace game {

struct GatheringLine {
    using GetStatus = NetMsg::ResourceDungeon_GetStatus;
    using Join = NetMsg::ResourceDungeon_StartBattle;
    using Leave = NetMsg::ResourceDungeon_Leave;
    using Starting = NetMsg::ResourceDungeon_StartingNotify;
};

// The way into the dungeons where one gathers. Each has a line before it.
class ResourceDungeonWindow : public LineWindow<ResourceDungeonWindow, GatheringLine, DungeonListWindow> {
public:
    Ref<Label> dungeonCounts; // the time that he has left today

    void OnStart() override { DoEnter(); }

    using BattleWindow::SelectField;
    void SelectField(const FieldData& field) override;
    void Show(bool show) override;
    void DoInvalidate() override;
    COMPONENT

protected:
    ContentType content() const override;
    std::vector<const FieldData*> dungeons() const override;
    const ClientSaveData::SavedText& saved() const override {
        return ClientSaveData::ResourceDungeonSelected;
    }
    std::vector<std::string> rewardIds() const override;
    void showStages() override;
    void OnSelect(const FieldData& field) override;
    const FieldData* chosen() const override { return selected(); }
};

// A dungeon in the list of ResourceDungeonWindow.
class ResourceDungeonStage : public DungeonStage {
public:
    COMPONENT
};

} // namespace game
