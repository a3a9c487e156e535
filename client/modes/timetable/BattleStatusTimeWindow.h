#pragma once

#include <cstdint>
#include <string>

#include "client/news/BattleStatusTimes.h"
#include "client/ui/windows/Parts.h"

namespace game {

// The battles that begin, run or end now. A tap leads there. It closes by itself when nothing is left.
class BattleStatusTimeWindow : public WidgetWindow {
public:
    Ref<SmartGrid> grid;

    BattleStatusTimeWindow() { showCloseBtn = false; } // it has its own
    void Show(bool show) override;
    void DoInvalidate() override;
    bool closeOthers() const override { return false; }
    bool shouldBeOnCloseBtnList() const override { return true; }
    void onEnable() override;
    COMPONENT

private:
    void goTo(ContentType content, const std::string& fieldId);
    BattleStatusTimes::Info withPhaseEnd(BattleStatusTimes::Info season);

    BattleStatusTimes::Info asked_;  // the phase of the flag battles about which the server was asked
    BattleStatusTimes::Info season_; // and what it has said
};

// What is on now.
class BattleStatusTimeItem : public Component {
public:
    Ref<Image> icon;
    Ref<Label> nameTxt, timeTxt;
    Color colorBase{1, 1, 1, 1}, colorDeadline{1, 0, 0, 1}; // the second one in its last ten minutes

    void Set(const BattleStatusTimes::Info& info);
    COMPONENT
};

} // namespace game
