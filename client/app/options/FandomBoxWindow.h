#pragma once

#include <string>

#include "client/ui/windows/WidgetWindow.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"

namespace game {

// A page of the options: links the account to a tag of the outside fan community, where an edition has one.
class FandomBoxWindow : public WidgetWindow {
public:
    GAME_NESTED_ENUM(UpdateMode, Load, Update, Clear) // by these numbers the platform server knows them

    Ref<SceneObject> linked, not_linked; // one of them is shown
    Ref<Label> linked_ggtag;
    Ref<TextInput> newTag;
    Ref<Button> Btn_Clear, Btn_Update, Btn_OpenUrl;
    std::string url; // that Btn_OpenUrl shows

    // Reads the link into the session.
    static Routine LoadFandomBoxInfo();

    void onCreate() override;
    void onEnable() override;
    void DoInvalidate() override;
    COMPONENT

private:
    void OnClear();
    void OnUpdate();
    void update(std::string ggTag, UpdateMode updateMode);
    static Routine DoUpdate(Ref<FandomBoxWindow> window, std::string ggTag, UpdateMode updateMode);

    Running _updating;
};

} // namespace game
