#pragma once

#include "client/modes/BattleWindow.h"
#include "core/time/DayOfWeek.h"

namespace game {

class HeroPortraitWidget;
class ItemIconWidget;

// The dungeon of a day: who waits there, how dangerous he is, and what he leaves.
class DailyDungeonBattleWidget : public WidgetBase {
public:
    Ref<HeroPortraitWidget> bossPortrait;
    Ref<Label> tmp_bossname, tmp_bossdesc, tmp_bosslv;
    // What the dungeon takes, and how dangerous that is for the player.
    Ref<Label> tmp_battlePower, tmp_dangerLevel;
    Ref<ItemIconWidget> rewardIcon;
    Ref<Label> tmp_rewardName;
    Ref<Label> tmp_rewardText; // how many the reward has of it; may be absent

    void Set(const std::string& dungeonId, int32_t difficulty);

    void DoInvalidate() override;
    COMPONENT

private:
    std::string dungeonId_;
    int32_t difficulty_ = 0;
};

// The way into the dungeons that each day of the week has.
class DailyDungeonWindow : public BattleWindow {
public:
    std::vector<Ref<TabMenu>> stageBtns; // from Monday on
    Ref<DailyDungeonBattleWidget> battleWidget;
    Ref<Button> Btn_GameStart;

    void StartBattle();

    using BattleWindow::SelectField;
    void SelectField(const FieldData& field) override;
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

protected:
    virtual const FieldData* dungeonOf(DayOfWeek day) const; // null for none
    virtual bool hasDays() const { return true; }

private:
    void selectDay(DayOfWeek day);
    void OnStageSelected(const TabMenu& tab);

    TabMenuGroup stages_;
    DayOfWeek today_{};
    const FieldData* stage_ = nullptr; // the chosen one; it stays when a day without a dungeon is chosen
    static constexpr int32_t selectedDifficulty = 0;
};

// The dungeon for two who like each other, in the same way. One is invited there.
class DatingDungeonWindow : public DailyDungeonWindow {
public:
    COMPONENT

protected:
    const FieldData* dungeonOf(DayOfWeek day) const override;
    bool hasDays() const override { return false; }
};

} // namespace game
