/*
 * Opens a guild window with many kinds of widgets, of which two buttons do something: one closes
 * the window and the other shows a toast. The remaining widgets get neither values nor handlers
 * here, so what they show does not come from this class.
 */
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "tools/Client/Sample.h"

namespace game {

// How a large window looks before anybody has made a template for it.
class GuildSampleWindow : public WidgetWindow {
public:
    Ref<Label> guildName, masterName, level, members, rank, notice;
    Ref<Image> emblem;
    Ref<SmartGrid> memberGrid, requestGrid, warGrid;
    Ref<TextInput> search, newNotice;
    Ref<Toggle> onlyOnline, autoAccept;
    Ref<Slider> experience;
    std::vector<Ref<Button>> Btn_Skill;
    Ref<Button> Btn_Donate, Btn_Invite, Btn_Accept, Btn_Refuse, Btn_Declare, Btn_Storage, Btn_Leave;

    void onCreate() override {
        GUIHelper::AddButtonHandler(Btn_Leave, [this] { Close(); });
        GUIHelper::AddButtonHandler(Btn_Donate, [] { Toast::ShowMsg("Thank you!"); });
    }
    COMPONENT
};
// Names each widget of the class once more. The vector starts empty and cannot tell how many
// buttons it is for, so several states it: 12 for Btn_Skill.
AUTHORED(GuildSampleWindow, WidgetWindow, guildName, masterName, level, members, rank, notice, emblem,
         memberGrid, requestGrid, warGrid, search, newNotice, onlyOnline, autoAccept, experience,
         several(12, Btn_Skill), Btn_Donate, Btn_Invite, Btn_Accept, Btn_Refuse, Btn_Declare, Btn_Storage,
         Btn_Leave)

static const Sample sample("Without a template", [] { WindowManager::open<GuildSampleWindow>(true); });

} // namespace game
