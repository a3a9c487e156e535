#include "client/inventory/selling/SellHelper.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/messages/MessageWindow.h"

namespace game {

std::string SellHelper::Checker::GetDispTitle() const {
    return LocalStringMgr::getString("messagewindow", text);
}

void SellHelper::CheckSellingSpecialItem(std::function<void()> callback, const std::string& sellconfirmmsg,
                                         const std::vector<Checker>& checkers) {
    std::string titles;
    for (const Checker& each : checkers) {
        if (each.val) titles += (titles.empty() ? "" : ", ") + each.GetDispTitle();
    }
    MessageWindow::ShowConfirmWindowIf(!titles.empty(), sellconfirmmsg, std::move(callback), {titles});
}

} // namespace game
