/*
 * Lets the player pick one of the account's characters and send it one item from the warehouse.
 * Open stores the item id, builds the list of receivers and chooses the first; a tap on a slot
 * changes the choice and redraws. SendItem checks the wrapping paper and the choice, then asks the
 * server. The answer closes the widget and picks a toast. The list is built only in Open, so it
 * stays the same while the widget is shown.
 */
#include "client/inventory/storage/SendSealedItemWidget.h"

#include "client/answers/Unanswered.h"
#include "client/login/characters/SelectChrSlot.h"
#include "client/net/login/LoginModule.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/inventory/Warehouse.h"
#include "records/team/SimpleTeamInfo.h"

namespace game {

using NetMsg::WarehouseSendItem;

AUTHORED(SendSealedItemWidget, WidgetBase, Btn_Close, Btn_Send, Btn_Cancel, rows<SelectChrSlot>(grid))

void SendSealedItemWidget::onCreate() {
    onClick(Btn_Close, [this] { Close(); });
    onClick(Btn_Cancel, [this] { Close(); });
    onClick(Btn_Send, [this] { SendItem(); });
    InnerPanel::on(this, [this] { Close(); });
}

// The account's other characters that have a warehouse.
static std::vector<std::shared_ptr<SimpleTeamInfo>> receivers() {
    // Without a login module or a team list nobody can receive, and Open turns the empty result
    // into a selectedTeamID of 0.
    const auto list = LoginModule::Instance ? LoginModule::Instance->teamList() : nullptr;
    if (!list) return {};
    const auto* const content = Data::LoadedTable<ContentsUnlockTable>().Get(ContentType::Warehouse);
    // Without a table entry the needed level is 0. With a needed level of 10, a character of level
    // 9 is dropped and one of level 10 stays.
    const int32_t minLevel = content ? content->getParamInt(UnlockParamType::Level) : 0;
    auto found = list->GetValidTeamList(mine().Id());
    std::erase_if(found, [=](const auto& each) { return each->level < minLevel; });
    return found;
}

void SendSealedItemWidget::Open(uint64_t itemId) {
    itemId_ = itemId;
    teamList_ = receivers();
    selectedTeamID = teamList_.empty() ? 0 : teamList_.front()->teamId;
    Show(true);
    grid->setPos(0);
}

bool SendSealedItemWidget::Close() {
    const bool closed = WidgetBase::Close();
    // The windows are refreshed only when the widget really closed, and the caller gets the same
    // result.
    if (closed) WindowManager::Invalidate();
    return closed;
}

void SendSealedItemWidget::DoInvalidate() {
    grid->SetData<SelectChrSlot>(teamList_, [this](const auto& team, SelectChrSlot& slot) {
        // The mark follows from comparing ids, so choosing another slot needs no more than a new
        // selectedTeamID and a redraw.
        slot.Set(0, team, team->teamId == selectedTeamID);
        slot.OnClicked = [this](const SelectChrSlot& tapped) { OnSelectedCharSlot(tapped); };
    });
}
void SendSealedItemWidget::OnSelectedCharSlot(const SelectChrSlot& slot) {
    selectedTeamID = slot.teamInfo->teamId;
    Invalidate();
}

void SendSealedItemWidget::SendItem() {
    // The paper is checked before the receiver, so a player who lacks both still gets the toast
    // about paper. Without a receiver nothing is sent and nothing is said.
    if (mine().getWrappingPaperPoint() < 1) {
        return Toast::ShowMsg(Toast::Key("warehouse.insufficientwrappingpoint"));
    }
    if (selectedTeamID == 0) return;
    WarehouseSendItem request;
    request.charNid = selectedTeamID;
    request.itemId = itemId_;
    Logger::Log(format("Request send Item, charNid:{0}, itemid:{1}", request.charNid, request.itemId));
    const auto answered = [this](const WarehouseSendItem::Result& result) {
        using enum WarehouseSendItem::eResultState;
        Logger::Log(format("WarehouseSendItem.Result resultState - {0}", result.resultState));
        // It closes on every result, also on a refused one. The item and the paper are not touched
        // here: the reply handler named sent takes them away, and only on Ok.
        Close();
        Toast::ShowMsg(Toast::Key(result.resultState == Ok     ? "warehouse.successsenditem"
                                  : result.resultState == Full ? "warehouse.otherfull"
                                                               : "warehouse.failedsenditem"));
    };
    ask(this, request, answered, tellsIfLost(Toast::Key("warehouse.unanswered")));
}

} // namespace game
