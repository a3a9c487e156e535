#pragma once

#include <string>
#include <vector>

#include "client/ui/drag/TestClick.h"
#include "client/ui/lists/AutoScrollRect.h"
#include "client/ui/windows/Parts.h"
#include "client/ui/windows/WidgetBase.h"
#include "core/containers/Maybe.h"
#include "core/values/RaceType.h"

namespace game {

class QuestData;

// What a quest is about, what it gives, and the way to take it on or to drop it: a part of QuestWindow.
class QuestDetailWindow : public WidgetBase {
public:
    Ref<SceneObject> empty, root; // without a quest, and with one
    Ref<Label> tmp_title, tmp_desctitle, tmp_desc;
    Ref<SmartGrid> monsterGrid; // whom to hunt
    Ref<GridLayout> rewardGrid;
    Ref<SceneObject> rewardItemBg; // below each reward, in that grid
    Ref<AutoScrollRect> autoScrollRect, descAutoScrollRect;
    Ref<SceneObject> btns;
    Ref<Button> Btn_Accept, Btn_Drop, Btn_Cleared;

    void Set(const QuestData* quest); // none for none

    void OnAccept();
    void OnDrop();
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void showTexts();
    std::string place() const;
    std::string description() const;
    void showRewards();
    void showButtons(bool isHeld, bool isCleared);
    void refreshWindow();
    void onTestLineClicked();
    void onTestLineClicked2();
    void cheat(std::vector<std::string> args);

    const QuestData* _questData = nullptr;
    std::vector<RaceType> _huntMonsters;
    const List<std::string>* _lastReward = nullptr; // that is laid out
    TestClick _click{3, 1};
};

} // namespace game
