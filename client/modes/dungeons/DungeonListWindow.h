#pragma once

#include "client/app/storage/ClientSaveData.h"
#include "client/modes/BattleWindow.h"
#include "client/modes/RewardInfoWidget.h"

namespace game {

// The way into dungeons that are paid with time, among which the player chooses. The device keeps his choice.
class DungeonListWindow : public BattleWindow {
public:
    Ref<SmartGrid> stageList;
    Ref<Label> remainTime; // when the chosen one is open
    Ref<Button> Btn_Start, btnMoreTime;
    Ref<Label> tmp_remain_moreTimeItem; // so often he can buy more time today
    Ref<Button> m_viewReward;
    Ref<RewardInfoWidget> objRewardInfo;

    virtual void OnStart() {}
    void OnMoreTime();

    using BattleWindow::SelectField;
    void SelectField(const FieldData& field) override; // only looks at it
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

protected:
    // What differs.
    virtual ContentType content() const { return {}; }
    virtual std::vector<const FieldData*> dungeons() const { return {}; }
    virtual const ClientSaveData::SavedText& saved() const { return ClientSaveData::NormalDungeonSelected; }
    virtual std::vector<std::string> rewardIds() const { return {}; } // of the chosen one
    virtual void showStages() {}

    const FieldData* selected() const { return selected_; } // null when the game has none
    bool isSelected(const FieldData& field) const { return selected_ == &field; }
    virtual void OnSelect(const FieldData& field);
    void showStatus(Label* tickets); // whether the chosen one can be entered now

private:
    const FieldData* selected_ = nullptr;
};

// A dungeon in the list of a DungeonListWindow.
class DungeonStage : public Component {
public:
    Ref<Image> img;
    Ref<Label> tmp_title;
    Ref<SceneObject> selected; // it is chosen

    void Set(const FieldData& field, bool isChosen);
    COMPONENT
};

} // namespace game
