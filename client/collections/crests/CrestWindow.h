#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

class CrestBingoBuffListWidget;
class CrestBuffListWidget;
class CrestSlotsWidget;

// The player's crests on their board, and what they give him.
class CrestWindow : public WidgetWindow {
public:
    Ref<CrestSlotsWidget> list;
    Ref<CrestBuffListWidget> buffList;           // with Tab_BingoBuff
    Ref<CrestBingoBuffListWidget> bingoBuffList; // with Tab_JewelBuff
    Ref<TabMenu> Tab_BingoBuff, Tab_JewelBuff;

    void OnTabChanged(TabMenu& tab);

    void onCreate() override;
    void onEnable() override;
    void DoInvalidate() override;
    COMPONENT

private:
    TabMenuGroup tabs_;
};

} // namespace game
