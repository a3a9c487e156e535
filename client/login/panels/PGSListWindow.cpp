/*
 * Lists the game accounts behind a Play Games sign-in and reports the chosen one. Show builds the
 * list from what LoginModule holds; a tap on a row notes its id and fills the list of characters,
 * and the login button passes that id to selectPGSUserNid. The login button ends in Close too, so
 * pgsWindowClose is also called after a choice.
 */
#include "client/login/panels/PGSListWindow.h"

#include "client/login/panels/PlatformSign.h"
#include "client/net/login/LoginModule.h"
#include "client/texts/SystemDescTool.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(PGSAccountItem, Component, accountDesc, imgPlatformFB, imgPlatformGoogle, imgPlatformApple,
         imgPlatformGuest, Btn_Select)
AUTHORED(PGSCharItem, Component, chrName, serverName)
AUTHORED(PGSListWindow, WidgetBase, optional(titleMsg), rows<PGSAccountItem>(gridPGSAccountList),
         objNoAccounts, within(objPGSCharList, rows<PGSCharItem>(gridPGSCharList), objNoChars), btn_PGSLogin,
         Btn_Close)

// --- A row ---

static std::string describe(const AccountPgsTokenSubidListData& account, bool isKnown) {
    const auto& characters = account.character_list;
    // The tests go from the strongest case down: an id of 0 marks an account given up, whatever
    // else it holds. Three characters with "Ari" first give the text "Ari" and 2, the number of
    // the others.
    if (account.getUserNid() == 0) return textOf("LoginScene", "pgswithdrawalaccount");
    if (!isKnown || characters.empty()) return textOf("LoginScene", "pgsnocharaccount");
    const std::string& first = characters[0].char_sid;
    if (characters.size() == 1) return first;
    return textOf("LoginScene", "pgsaccountitem", {first, static_cast<int32_t>(characters.size()) - 1});
}

void PGSAccountItem::Set(const AccountPgsTokenSubidListData& data) {
    int32_t number = 0;
    // The type arrives as text. If it is no number, the row shows the guest sign and the text for
    // no characters, even if there are some.
    const bool isKnown = tryParse(data.account_type, number);
    const AccountType type = isKnown ? AccountType{number} : AccountType::None;
    accountDesc->setText(describe(data, isKnown));
    showPlatformSign(type, *imgPlatformFB, *imgPlatformGoogle, *imgPlatformApple, *imgPlatformGuest);
}

void PGSCharItem::Set(const ExeCharacterListData& data) {
    chrName->setText(data.char_sid);
    int32_t server = 0;
    serverName->setText(tryParse(data.server_nid, server) ? SystemDescTool::BuildServerName(server) : "");
}

// --- The window ---

void PGSListWindow::onCreate() {
    GUIHelper::AddButtonHandler(btn_PGSLogin, [this] { OnPGSLogin(); });
    GUIHelper::AddButtonHandler(Btn_Close, [this] { Close(); });
}

void PGSListWindow::Show(bool show) {
    // Shown before the list is built, because buildList closes the window again when there is no
    // step to read from.
    WidgetBase::Show(show);
    if (show) buildList();
}

void PGSListWindow::buildList() {
    // Without a selection the login button does nothing, so an id from an earlier opening cannot
    // be sent.
    selectUserNid_.clear();
    objPGSCharList->setActive(false);
    const auto step = LoginModule::Instance->platformSvr_PGSList();
    if (!step) {
        Close();
        return;
    }
    GUIHelper::setText(titleMsg, step->PGSUserName);
    pgsDataList_ = step->subid_list;
    objNoAccounts->setActive(pgsDataList_.empty());
    gridPGSAccountList->SetData<PGSAccountItem>(
        pgsDataList_, [this](const AccountPgsTokenSubidListData& account, PGSAccountItem& row) {
            row.Set(account);
            // The handler holds its own copy of the account, as the reference passed in need not
            // last until the tap.
            onClick(row.Btn_Select, [this, account] { OnSelected(account); });
        });
}

void PGSListWindow::OnSelected(const AccountPgsTokenSubidListData& account) {
    // Returns before the selection is touched, so a row chosen earlier stays chosen.
    if (account.getUserNid() == 0) { // it has been given up
        MessageWindow::ShowOk("withdrawaccount");
        return;
    }
    selectUserNid_ = account.user_nid;
    objPGSCharList->setActive(true);
    objNoChars->setActive(account.character_list.empty());
    gridPGSCharList->SetData<PGSCharItem>(
        account.character_list,
        [](const ExeCharacterListData& character, PGSCharItem& row) { row.Set(character); });
}

void PGSListWindow::OnPGSLogin() {
    if (selectUserNid_.empty()) return;
    // The choice is reported before Close calls pgsWindowClose, so the owner knows of it by then.
    if (selectPGSUserNid) selectPGSUserNid(selectUserNid_);
    Close();
}

bool PGSListWindow::Close() {
    if (pgsWindowClose) pgsWindowClose();
    return WidgetBase::Close();
}

} // namespace game
