#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace game {

// Shows players of an old application the key that brings their account into the new one.
class LoginMappingKeyDisplayPopUp : public Component {
public:
    // What the platform server has told of the account that is signed in.
    inline static bool MappingKeySet = false; // it has told something
    inline static std::string MappingKey;     // empty or "0" for none yet
    inline static int32_t MappingDate = 0;    // when the account was linked by it; 0 for never

    static void SetMapping(std::string mappingKey, int32_t mappingDate) {
        MappingKeySet = true;
        MappingKey = std::move(mappingKey);
        MappingDate = mappingDate;
    }

    Ref<Label> mappingKey, errorMsg;
    Ref<Button> Btn_Close, Btn_Copy;
    Ref<Button> Btn_GoToDownloadNewApp; // the only way on once the old application is closed
    Ref<SceneObject> loading;
    Ref<Toggle> tab_hide; // it need not come by itself any more

    static void Show(); // nothing while it is there

    void onCreate() override;
    void onStart() override { start(GetMappingKey()); }
    COMPONENT

private:
    static void OnCopy(); // onto the clipboard
    void InvalidateUI();
    Routine GetMappingKey();

    inline static Ref<LoginMappingKeyDisplayPopUp> instance_;
    std::string downloadLink_, error_;
};

} // namespace game
