#pragma once

#include <map>
#include <vector>

#include "client/ui/tabs/TabMenu.h"
#include "client/ui/windows/Parts.h"
#include "data/quests/AchievementTable.h"

namespace game {

class AchievementRewardWidget;
class RewardInfo;
enum class NotifyType : int32_t;
enum class PushType : int32_t;

// The tab of a category, with a badge while something waits in it.
class AchievementTab : public TabMenu {
public:
    void Set(AchievementCategory category, bool isSelected,
             std::function<void(AchievementCategory)> onSelected);
    COMPONENT
};

// Achievements or daily missions, by categories: those first whose reward waits, and last those that are
// done. Opened with the name of a category, or none.
class AchievementWindowBase : public WidgetWindow {
public:
    Ref<SmartGrid> tabGrid;                // AchievementTab
    Ref<SmartGrid> achievementGrid;        // AchievementListItem
    Ref<AchievementRewardWidget> selected; // the one that the player looks at
    Ref<Button> Btn_ReceiveAll;

    void selectCategory(AchievementCategory category);
    AchievementCategory selectedCategory() const { return selectedCategory_; }
    void OnReceiveAll();

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

protected:
    struct Kind {
        AchievementType type;
        PushType news; // it needs no notice once the player looks here
        NotifyType badge;
        const char* allTaken; // a toast, with how many
    };
    virtual const Kind& kind() const = 0;

private:
    using Rows = AchievementTable::Rows;

    const Rows& getAllList() const;
    void refreshList();
    bool checkRewardAble() const; // some reward waits, also of an entry without a category
    void showTabs();
    void choose(const AchievementData& data);
    void showAll(const std::vector<std::shared_ptr<RewardInfo>>& rewards);

    std::vector<AchievementCategory> categories_; // as they are shown
    std::map<AchievementCategory, Rows> tables_;
    AchievementCategory selectedCategory_ = AchievementCategory::Battle;
    const AchievementData* chosen_ = nullptr;
};

// What stays for good.
class AchievementWindow : public AchievementWindowBase {
public:
    COMPONENT

protected:
    const Kind& kind() const override;
};

// What begins anew each day.
class DailyMissionWindow : public AchievementWindowBase {
public:
    COMPONENT

protected:
    const Kind& kind() const override;
};

} // namespace game
