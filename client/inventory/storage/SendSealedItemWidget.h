#pragma once

#include <memory>
#include <vector>

#include "client/ui/windows/Parts.h"

namespace game {

class SelectChrSlot;
class SimpleTeamInfo;

// Sends a thing from the warehouse to another character of the account, in wrapping paper.
class SendSealedItemWidget : public WidgetBase {
public:
    Ref<Button> Btn_Close, Btn_Send, Btn_Cancel;
    Ref<SmartGrid> grid;
    uint64_t selectedTeamID = 0; // who gets it; 0 when there is nobody

    void Open(uint64_t itemId);                 // the first of them is chosen
    uint64_t itemId() const { return itemId_; } // what is to be sent
    void SendItem();
    const std::vector<std::shared_ptr<SimpleTeamInfo>>& teams() const { return teamList_; }

    bool Close() override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void OnSelectedCharSlot(const SelectChrSlot& slot);

    std::vector<std::shared_ptr<SimpleTeamInfo>> teamList_;
    uint64_t itemId_ = 0;
};

} // namespace game
