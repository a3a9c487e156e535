/*
 * Finds a character by name and buys a store entry as a gift for him. Set takes the entry, the
 * price index and the amount; find asks the server for the name, and a reply with a character
 * fills avtInfo_, without which send does nothing. Editing the name clears it again, so the gift
 * goes to the character on display. The entry is held as a plain pointer and has to stay alive as
 * long as the window uses it.
 */
#include "client/store/confirm/StoreGiftWidget.h"

#include "client/store/confirm/StoreConfirmWindow.h"
#include "client/store/rules/Purchase.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/labels/PriceWidget.h"
#include "core/text/TextUtil.h"
#include "data/store/StoreData.h"
#include "messages/character/Profile.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(StoreGiftWidget, ModalWindow, inputName, Btn_Find, Btn_Confirm, Btn_Close, avt, price)

using NetMsg::GetDetailTeamInfo;

static void tell(const char* what, std::vector<FormatArg> args = {}) {
    Toast::ShowMsg(Toast::KeyWithParam2("StoreConfirmWindow", what, std::move(args)));
}

void StoreGiftWidget::onCreate() {
    onClick(Btn_Find, [this] { find(); });
    listen(inputName->editEnded, [this](const std::string&, TextInput::End end) {
        if (end == TextInput::End::Enter && !finding_) find();
    });
    listen(inputName->changed, [this](const std::string&) { // else it would go to whom he has found before
        Asker::turnAway(*this);
        nobody();
    });
    onClick(Btn_Confirm, [this] { send(); });
    onClick(Btn_Close, [this] { Close(); });
}

void StoreGiftWidget::Show(const StoreData& data, int32_t priceIdx, int32_t amount) {
    auto* const window = WindowManager::open<StoreGiftWidget>();
    if (window) window->Set(data, priceIdx, amount);
}

void StoreGiftWidget::Set(const StoreData& data, int32_t priceIdx, int32_t amount) {
    data_ = &data;
    priceIdx_ = priceIdx;
    amount_ = amount;
    price->SetStorePrice(data, priceIdx, amount);
    inputName->setText("");
    nobody();
    inputName->edit();
}

void StoreGiftWidget::DoInvalidate() {
    GUIHelper::SetInteractable(Btn_Find, !finding_);
    GUIHelper::SetInteractable(Btn_Confirm, avtInfo_ != nullptr,
                               Toast::Key("StoreConfirmWindow", "gift.inputname"));
}

void StoreGiftWidget::find() {
    // Blanks around the name are cut off first, so a name of blanks alone counts as empty. The
    // player's own name is refused in upper or lower case alike.
    const std::string name(trim(inputName->text()));
    if (name.empty()) return tell("gift.inputname");
    if (equalsIgnoreCase(name, *Session::instance()->teamName())) return tell("gift.cantsenttome");
    avtInfo_ = nullptr;
    // Stays true after a hit too, which keeps Btn_Find off until the name is edited. A miss or an
    // error resets it through nobody().
    finding_ = true;
    avt->ClearAvatarInfo(true);
    InvalidateNow();
    GetDetailTeamInfo request;
    request.name = name;
    ask(
        this, request,
        [this](const GetDetailTeamInfo::Result& reply) {
            if (!reply.teamInfo) return nobody();
            avtInfo_ =
                std::make_shared<AvatarGuildSchema>(*reply.teamInfo, reply.teamInfo->guildJoinState.get());
            avtInfo_->lastLoginTime = 0; // he may be here now, which this card does not know
            avt->SetAvatarInfo(avtInfo_);
            InvalidateNow();
        },
        [this, name](const ReqError& error) {
            nobody();
            if (error.errType == ReqError::Type::ServerError) tell("invalid_username", {name});
        });
}

void StoreGiftWidget::nobody() {
    avtInfo_ = nullptr;
    finding_ = false;
    avt->ClearAvatarInfo(false);
    InvalidateNow();
}

void StoreGiftWidget::send() {
    if (!avtInfo_) return;
    // Keeps its own copy of the name, because the reply may come when this window is already
    // closed.
    const auto sent = [name = avtInfo_->teamName](const NetMsg::BuyItem::Result& reply) {
        if (reply.result == BuyItemResultType::Ok) tell("gift.mailsent", {name});
    };
    if (mustWaitToBuy(*data_, priceIdx_)) return;
    // Asked on behalf of the WindowManager, not of this window, which is closed right after.
    DoBuy(WindowManager::instance(), {*data_, amount_, priceIdx_, avtInfo_->teamId, true}, sent);
    Close();
    StoreConfirmWindow::CloseWnd();
}

} // namespace game
