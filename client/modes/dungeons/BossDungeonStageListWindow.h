#pragma once

#include <functional>

#include "client/ui/windows/Parts.h"

namespace game {

class BossDungeonData;

// The boss of a day.
class BossDungeonStage : public Component {
public:
    Ref<Image> img;
    Ref<Label> tmp_name, tmp_desc; // and its day and dungeon
    Ref<SceneObject> selected;

    void Set(const BossDungeonData& data, bool isSelected, std::function<void()> callback);
    COMPONENT
};

// Which boss comes on which day, and what the chosen one is about. At first that is the first of the week.
class BossDungeonStageListWindow : public ModalWindow {
public:
    Ref<SmartGrid> stageList;
    Ref<Label> tmp_desc;
    Ref<Button> Btn_Close;

    void OnStageSelected(const BossDungeonData& data);

    void Show(bool show) override;
    void DoInvalidate() override;
    COMPONENT

private:
    const BossDungeonData* selected_ = nullptr; // none before it was shown
};

} // namespace game
