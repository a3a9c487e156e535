#pragma once

#include "client/ui/windows/Parts.h"
#include "client/ui/windows/Ways.h"

namespace game {

// The full menu: a button for each feature. It opens and closes by a tab of the main menu, and is there again
// when the player comes back from a window.
class MenuWindow : public WidgetWindow {
public:
    // A ContentsButton on one says which content has to be open for it.
    Ref<Button> Btn_Hero, Btn_Costume, Btn_Skill, Btn_Quest, Btn_Guild, Btn_Craft, Btn_Combine, Btn_Exchange,
        Btn_Vehicle, Btn_Pet, Btn_Collection, Btn_Option, Btn_Rank, Btn_BatterySave, Btn_Achievement,
        Btn_DailyMission, Btn_Mail, Btn_DailyCheck, Btn_Event, Btn_Warehouse, Btn_Competition, Btn_Family,
        Btn_Extract, Btn_PurchaseInfo, Btn_SpecialCraft, Btn_Encyclopedia, Btn_BrekStone, Btn_Crest,
        Btn_FieldGuide;

    // --- The way to a window that is there, while its content is open. A toast says why not ---
    template <class T>
    static T* open(ContentType content, bool clearWindowStack, std::any param = {}) {
        const Way way{.window = T::classType().name, .content = content, .alone = clearWindowStack};
        return static_cast<T*>(leadTo(way, std::move(param)));
    }
    // The content is that of the button. None has none.
    template <class T>
    static T* open(const Component* btn, bool clearWindowStack, std::any param = {}) {
        return open<T>(contentOf(btn), clearWindowStack, std::move(param));
    }

    void onCreate() override;
    void onEnable() override;
    void DoInvalidate() override;
    COMPONENT

private:
    static ContentType contentOf(const Component* btn);
    static void lead(Button* btn, Way way);
    // These open the window of vehicles or pets. As long as the character has none, they go on to where it
    // gets its first.
    void openVehicles();
    void openPets();
};

} // namespace game
