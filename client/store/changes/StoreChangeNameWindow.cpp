/*
 * Sells a new name for the player's character at one of up to two prices. Each button passes its
 * price index to DoConfirm, which trims the input, checks purchase and name, sends the request and
 * closes the window. The names shown by the client change only when the answer is Ok.
 */
#include "client/store/changes/StoreChangeNameWindow.h"

#include "battle/monsters/Monster.h"
#include "client/assets/text/BadWordChecker.h"
#include "client/hud/MainUI.h"
#include "client/net/login/LoginModule.h"
#include "client/net/session/CurrentBattle.h"
#include "client/store/rules/Purchase.h"
#include "client/ui/timeline/ShakerBehaviour.h"
#include "client/ui/windows/Window.h"
#include "core/definitions/TextLength.h"
#include "core/text/TextUtil.h"
#include "data/store/StoreData.h"
#include "records/team/SimpleTeamInfo.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(StoreChangeNameWindow, WidgetWindow, inputName, Btn_Confirm, price, Btn_Confirm2, price2)

void StoreChangeNameWindow::onCreate() {
    inputName->limit = TextLength::TeamName;
    inputName->changed.add([this](const std::string&) { GUIHelper::RemoveTagOfInput(inputName); });
    onClick(Btn_Confirm, [this] { DoConfirm(0); });
    onClick(Btn_Confirm2, [this] { DoConfirm(1); });
}

void StoreChangeNameWindow::Show(bool show) {
    if (show) inputName->setQuietly("");
    WidgetWindow::Show(show);
}

void StoreChangeNameWindow::DoInvalidate() {
    if (!getParam<const StoreData*>()) return void(Close());
    price->SetStorePrice(data(), 0, 1);
    // The second button is there only for an entry with a second price, and price2 is filled only
    // then.
    const bool hasAnother = data().priceInfo2.paymentType != RewardType::None;
    if (EngineHelper::setActive(Btn_Confirm2, hasAnother)) price2->SetStorePrice(data(), 1, 1);
}

// Tells the player what is wrong with it. The server may refuse others, too.
bool StoreChangeNameWindow::isAllowed(const std::string& name) {
    // An empty name gets no message; the field just shakes.
    if (name.empty()) {
        inputName->object()->need<ShakerBehaviour>().Shake(ShakerBehaviour::Wavelet::SINE_X, 10, 6, 1.4f, {},
                                                           false);
        return false;
    }
    Text badWord;
    // While there is no checker, any name that is not empty passes here.
    if (!BadWordChecker::Instance || BadWordChecker::Instance->isValidTeamname(name, badWord)) return true;
    // Without a word to blame, the toast speaks of the name in general; otherwise it quotes the
    // word.
    Toast::ShowMsg(badWord.empty() ? Toast::Key("includespchar.checkname")
                                   : Toast::KeyWithParam("createteam.checkname", {*badWord}));
    return false;
}

// Shows the new name everywhere where the old one is still shown.
static void showName(const Text& name) {
    // Hero, list and main UI can each be absent, so each is tested by itself.
    if (Monster* const hero = CurrentBattle::hero()) hero->getInfo()->teamName = name;
    const auto list = LoginModule::Instance ? LoginModule::Instance->teamList() : nullptr;
    if (list) {
        for (const auto& each : list->teamlist) {
            if (each && each->teamId == Session::teamId()) each->teamName = name;
        }
    }
    if (MainUI::instance) MainUI::instance->refreshPetTeamName();
}

void StoreChangeNameWindow::DoConfirm(int32_t priceIdx) {
    const std::string name(trim(inputName->text()));
    const Purchase wanted{.entry = data(), .priceIdx = priceIdx, .name = name};
    // The purchase is checked first, so a player who cannot buy is not bothered about the name.
    // After either refusal the window stays open with his text.
    if (!mayBuy(wanted) || !isAllowed(*wanted.name)) return;
    // The name is captured by copy, since the answer can come after this call has ended.
    DoBuy(this, wanted, [name = wanted.name](const NetMsg::BuyItem::Result& reply) {
        if (reply.result == BuyItemResultType::Ok) showName(name);
    });
    Close();
}

} // namespace game
