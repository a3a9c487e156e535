#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/net/web/AccountPackets.h"
#include "client/ui/windows/Parts.h"

namespace game {

// One of the game accounts behind a Play Games account.
class PGSAccountItem : public Component {
public:
    Ref<Label> accountDesc;
    Ref<Image> imgPlatformFB, imgPlatformGoogle, imgPlatformApple, imgPlatformGuest;
    Ref<Button> Btn_Select;

    void Set(const AccountPgsTokenSubidListData& data);
    COMPONENT
};

class PGSCharItem : public Component {
public:
    Ref<Label> chrName, serverName;

    void Set(const ExeCharacterListData& data);
    COMPONENT
};

// Lets a player who has signed in with Play Games choose one of his game accounts.
class PGSListWindow : public WidgetBase {
public:
    Ref<Label> titleMsg; // his name there; may be absent
    Ref<SmartGrid> gridPGSAccountList;
    Ref<SceneObject> objNoAccounts;  // in place of a list
    Ref<SceneObject> objPGSCharList; // of the account that he looks at
    Ref<SmartGrid> gridPGSCharList;
    Ref<SceneObject> objNoChars;
    Ref<Button> btn_PGSLogin, Btn_Close;

    std::function<void(const std::string& userNid)> selectPGSUserNid;
    std::function<void()> pgsWindowClose; // whenever it closes

    void Show(bool show) override;
    bool Close() override;

    void onCreate() override;
    COMPONENT

private:
    void buildList();
    void OnSelected(const AccountPgsTokenSubidListData& account);
    void OnPGSLogin();

    std::vector<AccountPgsTokenSubidListData> pgsDataList_;
    std::string selectUserNid_; // empty for none
};

} // namespace game
