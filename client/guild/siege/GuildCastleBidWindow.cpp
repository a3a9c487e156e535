/*
 * Lets the player set a bid for one castle with a slider and sends it on Confirm. The castle is
 * looked up anew by the id given as parameter, so it can be missing, and Show and DoInvalidate
 * check that before they use funds() or least(). Slider moves, guild news and castle news all lead
 * to DoInvalidate, which fits the range to the guild's money and then checks the chosen bid.
 */
#include "client/guild/siege/GuildCastleBidWindow.h"

#include <algorithm>
#include <limits>

#include "client/ui/toasts/Hint.h"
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
    listen(DataStore::GuildInfoChanged, [this](bool) { Invalidate(); });
    listen(DataStore::CastleStateChanged, [this](auto, auto, const auto&) { Invalidate(); });
}

std::shared_ptr<DataStore::Castle> GuildCastleBidWindow::castle() const {
    return DataStore::instance().getCastle(getParam<std::string>());
}
int32_t GuildCastleBidWindow::funds() const {
    const auto guild = DataStore::instance().getMyGuild();
    int64_t sum = guild ? guild->info->skylight : 0;
    // The castle must be there, as the callers make sure. The guild's own bid for it is added to
    // what the guild has left.
    for (const auto& each : castle()->bidList) {
        if (each && each->guildInfo && each->guildInfo->id == DataStore::myGuildId()) sum += each->bid;
    }
    // The sum is made in 64 bits and capped: 2,000,000,000 left and 500,000,000 bid would not fit,
    // and become 2,147,483,647.
    return static_cast<int32_t>(std::min<int64_t>(sum, std::numeric_limits<int32_t>::max()));
}

int32_t GuildCastleBidWindow::least() const {
    return std::min(castle()->GetMinBidPrice(), minCost());
}

void GuildCastleBidWindow::Show(bool show) {
    if (show && castle()) {
        countSlider->step = 1;
        // The range has to be set before the value, which would otherwise meet the range of the
        // last time.
        followFunds();
        countSlider->setValue(least());
    }
    ModalWindow::Show(show);
}

void GuildCastleBidWindow::followFunds() {
    // The lower end never exceeds the upper one: with funds of 50 and a least bid of 100 the range
    // is 50 to 50.
    const int32_t most = funds(), from = std::min(least(), most);
    // Each move of the slider comes through here, so an unchanged range is not set again.
    if (countSlider->minValue() != from || countSlider->maxValue() != most) countSlider->setRange(from, most);
}

void GuildCastleBidWindow::DoInvalidate() {
    const auto shown = castle();
    if (!shown) return;
    followFunds();
    GUIHelper::setInt(own, funds(), true);
    const auto need = [](bool holds, const char* why, std::vector<FormatArg> args = {}) {
        return ButtonHandler::Checker(holds, Toast::KeyWithParam2("castlebattlebid", why, std::move(args)));
    };
    const auto bid = static_cast<int32_t>(countSlider->value());
    // The slider can stand at a value too low to be accepted, so the bid itself is checked here
    // and not just the funds.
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
        Toast::ShowMsg(hint(Toast::Key("castlebattlebid", "done")));
        Close();
    });
}

} // namespace game
