#pragma once

#include <memory>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

class MaterialSchema;
class SimpleTeamInfo;

// Sends a parcel, the material that it is opened with, to a character of the account.
class OpenSendMailBoxWindow : public ModalWindow {
public:
    Ref<ItemIconWidget> icon;
    Ref<SmartGrid> grid; // who may get it
    Ref<Button> Btn_Send;

    void selectTeam(std::shared_ptr<SimpleTeamInfo> team);
    void SendItem();

    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    std::shared_ptr<SimpleTeamInfo> selectedTeam_; // or null
    std::vector<std::shared_ptr<SimpleTeamInfo>> teamList_;
    std::shared_ptr<MaterialSchema> box_;
};

} // namespace game
