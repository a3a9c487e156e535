#include "client/guild/siege/GuildCastleBidWindow.h"

#include <algorithm>
#include <limits>

#include "client/ui/windows/Window.h"
#include "data/parameters/GameParameters.h"
#include "messages/castle/CastleBids.h"

namespace game {

AUTHORED(GuildCastleBidWindow, ModalWindow, own, countSlider, Btn_Confirm, Btn_Close)

static int32_t minCost() {
    return Data::LoadedTable<GameParameters>().castleBattle.bidMinCost;
}

void GuildCastleBidWindow::onCreate() {
    onClick(
        Btn_Confirm, [this] { OnConfirm(); }, "castle_bidding");
    onClick(Btn_Close, [this] { Close(); });
    countSlider->onValueChanged = [this](int64_t) { Invalidate(); };
}

std::shared_ptr<DataStore::Castle> GuildCastleBidWindow::castle() const {
    return DataStore::instance().getCastle(getParam<std::string>());
}
int32_t GuildCastleBidWindow::funds() const {
    const auto guild = DataStore::instance().getMyGuild();
    int64_t sum = guild ? guild->info->skylight : 0;
    for (const auto& each : castle()->bidList) {
        if (each && each->guildInfo && each->guildInfo->id == DataStore::myGuildId()) sum += each->bid;
    }
    return static_cast<int32_t>(std::min<int64_t>(sum, std::numeric_limits<int32_t>::max()));
}

void GuildCastleBidWindow::Show(bool show) {
    if (show && castle()) {
        const int32_t least = std::min(castle()->GetMinBidPrice(), minCost());
        countSlider->step = 1;
        countSlider->setRange(std::min(least, funds()), funds());
        countSlider->setValue(least);
    }
    ModalWindow::Show(show);
}

void GuildCastleBidWindow::DoInvalidate() {
    const auto shown = castle();
    if (!shown) return;
    GUIHelper::setInt(own, funds(), true);
    const auto need = [](bool holds, const char* why, std::vector<FormatArg> args = {}) {
        return ButtonHandler::Checker(holds, Toast::KeyWithParam2("castlebattlebid", why, std::move(args)));
    };
    const auto bid = static_cast<int32_t>(countSlider->value());
    GUIHelper::SetInteractable(Btn_Confirm, need(bid >= shown->GetMinBidPrice(), "no_skylight"),
                               need(bid >= minCost(), "bidMinCost", {minCost()}),
                               need(!shown->checkDuplicateBidCost(bid), "bidcostduplicate"));
}

void GuildCastleBidWindow::OnConfirm() {
    if (ContentLocks::get().isLock_Battle(ContentType::Battle_Castle, true)) return;
    NetMsg::CastleBattleBid_Request request;
    request.castleId = getParam<std::string>();
    request.bid = static_cast<int32_t>(countSlider->value());
    ask(this, request, [this](const NetMsg::CastleBattleBid_Request::Result&) {
        Toast::ShowMsg(Toast::Key("castlebattlebid", "done"));
        Close();
    });
}

} // namespace game
