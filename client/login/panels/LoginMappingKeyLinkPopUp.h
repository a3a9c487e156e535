#pragma once

#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"

namespace game {

// Links the account of an old application, which has shown its key there, to the one that is signed in here.
class LoginMappingKeyLinkPopUp : public Component {
public:
    Ref<TextInput> input_mappingKey;
    Ref<Label> errorMsg;
    Ref<Button> Btn_Close, Btn_Confirm;
    Ref<Button> Btn_Restart; // the only way on once it is done
    Ref<SceneObject> loading;
    Ref<Toggle> tab_hide; // it need not come by itself any more

    static void Show(); // nothing while it is there

    void onCreate() override;
    COMPONENT

private:
    void InvalidateUI();
    void OnEndInputChanged();
    Routine DoLinkAccount(std::string key);

    inline static Ref<LoginMappingKeyLinkPopUp> instance_;
    bool requesting_ = false;
    std::string error_;
};

} // namespace game
