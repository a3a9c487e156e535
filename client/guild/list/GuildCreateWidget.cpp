/*
 * Lets the player found a guild by choosing a name and a mark and paying the price. The chosen
 * mark is kept in selectedMark_; a click in the grid changes it and redraws, which moves the
 * highlight and the preview. Creating checks the name, level and funds here first, and only then
 * sends the request. Success closes the widget and shows the new guild.
 */
#include "client/guild/list/GuildCreateWidget.h"

#include "client/assets/text/BadWordChecker.h"
#include "client/guild/window/GuildWindow.h"
#include "client/hud/guides/GameGuideMgr.h"
#include "client/ui/messages/PriceLabel.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "core/definitions/TextLength.h"
#include "core/text/TextUtil.h"
#include "data/parameters/GameParameters.h"
#include "messages/guild/GuildManagement.h"

namespace game {

AUTHORED(GuildCreateWidget, WidgetBase, tmp_guildName, rows<GuildMarkWidget>(guildMarkGrid), selMark, price,
         Btn_Cancel, Btn_Create)

static const GuildParameters& rules() {
    return Data::LoadedTable<GameParameters>().guildParameters;
}

void GuildCreateWidget::onCreate() {
    tmp_guildName->limit = TextLength::GuildName;
    tmp_guildName->changed.add([this](const std::string&) { GUIHelper::RemoveTagOfInput(tmp_guildName); });
    onClick(Btn_Create, [this] { OnCreate(); });
    onClick(Btn_Cancel, [this] { Close(); });
}

void GuildCreateWidget::Show(bool show) {
    // The mark and the name are reset before the base class shows the widget, so the choices of
    // the last visit do not appear again.
    selectedMark_ = 1;
    if (show) tmp_guildName->setQuietly("");
    WidgetBase::Show(show);
    if (!show) return;
    guildMarkGrid->setPos(0);
    tmp_guildName->edit();
}

void GuildCreateWidget::DoInvalidate() {
    const PriceInfo& cost = rules().createPrice;
    price->Set(cost, 1);
    offer(Btn_Create, true,
          ButtonHandler::Checker(cost.type, cost.point, Toast::Key("createguild.insufficientpoint"),
                                 ButtonHandler::OnGoToShop_Gold));
    selMark->Set(0, selectedMark_);
    GuildMarkWidget::showAll(*guildMarkGrid, 0, selectedMark_, [this](uint64_t mark) {
        selectedMark_ = mark;
        Invalidate();
    });
}

bool GuildCreateWidget::isAllowed(const std::string& name) const {
    const auto refuse = [](const char* why, std::vector<FormatArg> args = {}) {
        Toast::ShowMsg(Toast::KeyWithParam(why, std::move(args)));
        return false;
    };
    Text badWord;
    if (name.empty()) return refuse("createguild.nameisempty");
    // Without a BadWordChecker instance this test is skipped; the one for special characters is
    // static and runs in any case. The first test that fails shows its message and ends the check.
    if (BadWordChecker::Instance && BadWordChecker::Instance->checkBadWordName(name, badWord))
        return refuse("badwordname.checked", {*badWord});
    if (BadWordChecker::checkSpcharWord(name)) return refuse("includespchar.checkname");
    if (mine().level() < rules().createLimitLevel)
        return refuse("createguild.lowlevel", {rules().createLimitLevel});
    // refuse shows the message and returns false, so a lack of funds makes the whole expression
    // false.
    return mine().hasPoint(rules().createPrice) || refuse("createguild.insufficientpoint");
}

void GuildCreateWidget::OnCreate() {
    // The trimmed name is both checked and sent: "  Wolves " becomes "Wolves", and a name of
    // spaces alone is refused as empty.
    const std::string name(trim(tmp_guildName->text()));
    if (!isAllowed(name)) return;
    NetMsg::GuildCreate request;
    request.name = name;
    request.mark = selectedMark_;
    ask(this, request, [this](const NetMsg::GuildCreate::Result& reply) {
        Close();
        if (reply.guildJoinState) GuildWindow::instance()->showGuild(reply.guildJoinState->guildId);
        GameGuideMgr::judge(GameGuideType::GuildStore);
    });
}

} // namespace game
