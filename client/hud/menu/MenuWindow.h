#pragma once

#include <string_view>

#include "client/ui/windows/Parts.h"
#include "data/locks/ContentLockType.h"

namespace game {

enum class ContentType : int32_t;

// The full menu: a button for each feature. It opens and closes by a tab of the main menu, and is there again
// when the player comes back from a window.
class MenuWindow : public WidgetWindow {
public:
    // A ContentsButton on one says which content has to be open for it.
    Ref<Button> Btn_Hero, Btn_Costume, Btn_Skill, Btn_Quest, Btn_Guild, Btn_Craft, Btn_Combine, Btn_Exchange,
        Btn_Vehicle, Btn_Pet, Btn_Collection, Btn_Option, Btn_Rank, Btn_BatterySave, Btn_Achievement,
        Btn_DailyMission, Btn_Mail, Btn_DailyCheck, Btn_Event, Btn_Warehouse, Btn_Competition, Btn_Family,
        Btn_Extract, Btn_PurchaseInfo, Btn_SpecialCraft, Btn_Encyclopedia, Btn_BrekStone, Btn_Crest;

    // --- The way to a window: only while its content is open. A toast says why not ---
    static WidgetWindow* open(ContentType content, std::string_view window, bool clearWindowStack,
                              std::any param = {});
    template <class T>
    static T* open(ContentType content, bool clearWindowStack, std::any param = {}) {
        return static_cast<T*>(open(content, T::classType().name, clearWindowStack, std::move(param)));
    }
    // The content is that of the button. None has none.
    template <class T>
    static T* open(const Component* btn, bool clearWindowStack, std::any param = {}) {
        return open<T>(contentOf(btn), clearWindowStack, std::move(param));
    }
    static ContentType contentOf(const Component* btn);

    // A control that leads to what nobody has built yet is taken away. False then.
    static bool keep(Component* control, bool isBuilt);
    // A click leads to a window, unless the operators have closed that.
    static void lead(Button* btn, std::string_view window, ContentLockType lock = ContentLockType::None,
                     bool clearWindowStack = false);

    void onCreate() override;
    void onEnable() override;
    void DoInvalidate() override;
    COMPONENT

private:
    // They go on to where the character gets his first one.
    void openVehicles();
    void openPets();
};

} // namespace game
