/*
 * Wires the buttons of the full menu to the windows they open. Most go through lead, which adds
 * the content set on the button itself, so that the scene and not this code says what has to be
 * open. Vehicles and pets have their own handlers, because they may go on to a second window.
 * Badges take their content from the button they sit on, and a refresh checks the content buttons
 * again.
 */
#include "client/hud/menu/MenuWindow.h"

#include "client/hud/MainUI.h"
#include "client/hud/notices/NoticeEventWindow.h"
#include "client/net/stores/MailStock.h"
#include "client/news/badges/NotifierWidget.h"
#include "client/platform/BatterySaver.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/buttons/ContentsButton.h"
#include "data/pets/PetUpgradeTable.h"
#include "data/pets/VehicleUpgradeTable.h"

namespace game {

AUTHORED(MenuWindow, WidgetWindow, Btn_Hero, Btn_Costume, Btn_Skill, Btn_Quest, Btn_Guild, Btn_Craft,
         Btn_Combine, Btn_Exchange, Btn_Vehicle, Btn_Pet, Btn_Collection, Btn_Option, Btn_Rank,
         Btn_BatterySave, Btn_Achievement, Btn_DailyMission, Btn_Mail, Btn_DailyCheck, Btn_Event,
         Btn_Warehouse, optional(Btn_Competition), optional(Btn_Family), Btn_Extract, Btn_PurchaseInfo,
         Btn_SpecialCraft, Btn_Encyclopedia, Btn_BrekStone, Btn_Crest, Btn_FieldGuide)

ContentType MenuWindow::contentOf(const Component* btn) {
    // A missing button, as the optional ones may be, or one without a ContentsButton gives None.
    const auto* const content = btn ? btn->object()->get<ContentsButton>() : nullptr;
    return content ? content->contentType : ContentType::None;
}
// Any content already in the way is overwritten by that of the button, so a caller that needs
// another one must use leads directly.
void MenuWindow::lead(Button* btn, Way way) {
    way.content = contentOf(btn);
    leads(btn, way);
}

void MenuWindow::onCreate() {
    using enum ContentLockType;
    lead(Btn_Hero, {"CharacterInfoWindow"});
    lead(Btn_Costume, {"CostumeWindow"});
    lead(Btn_Skill, {"SkillWindow"});
    lead(Btn_Quest, {"QuestWindow"});
    lead(Btn_Encyclopedia, {"EncyclopediaWindow"});
    // The second value is the lock type of the feature, apart from the content that lead fills in.
    lead(Btn_SpecialCraft, {"SpecialCraftWindow", SpecialCraft});
    lead(Btn_Craft, {"ItemCraftWindow", Craft});
    lead(Btn_Extract, {"ExtractWindow", Extract});
    lead(Btn_Combine, {"ItemCombineWindow", ItemCombine});
    lead(Btn_Exchange, {"ExchangeWindow", Exchange});
    lead(Btn_Guild, {"GuildWindow", Guild});
    lead(Btn_Collection, {"CollectionWindow", Collection});
    lead(Btn_Achievement, {"AchievementWindow"});
    lead(Btn_DailyMission, {"DailyMissionWindow"});
    lead(Btn_DailyCheck, {"EventDataWindow"});
    onClick(Btn_Event, [this] { NoticeEventWindow::open(NoticeEventWindow::NoticeDataType::Event, *this); });
    lead(Btn_Mail, {.window = "MailWindow", .alone = true});
    lead(Btn_Rank, {.window = "RankWindow", .alone = true});
    lead(Btn_Warehouse, {"StorageWindow", Warehouse});
    lead(Btn_Competition, {"CompetitionWindow", Competition});
    lead(Btn_Family, {"FamilyWindow", Family});
    lead(Btn_PurchaseInfo, {"PurchaseInfoWindow"});
    lead(Btn_BrekStone, {"BrekStoneWindow"});
    lead(Btn_Crest, {"CrestWindow"});
    lead(Btn_FieldGuide, {"FieldGuideWindow", FieldGuide});
    // These two ways carry no content; openVehicles and openPets read it from the button when they
    // call leadTo.
    leads(Btn_Vehicle, {"VehicleWindow"}, [this] { openVehicles(); });
    leads(Btn_Pet, {"PetWindow"}, [this] { openPets(); });
    for (NotifierWidget* const badge : object()->allInTree<NotifierWidget>(true)) {
        // The badge has to be a direct child of its button, as only the parent is looked at.
        badge->content = contentOf(badge->object()->parent()->get<Button>());
    }
    onClick(Btn_Option, [] { MainUI::instance->showOptionWindow(); });
    onClick(Btn_BatterySave, [] { BatterySaver::Instance->EnterSaveMode(); });
}

void MenuWindow::onEnable() {
    // Changed mail leads to DoInvalidate, which runs through all the content buttons, not just
    // that of the mail.
    listen(MailStock::onMailListChanged, [this] { Invalidate(); });
}
void MenuWindow::DoInvalidate() {
    for (const auto& each : contentsBtns) {
        if (each) each->check();
    }
}

// If the first window does not open, nothing follows. If it opens and the character has no
// vehicle, the summon window comes next, provided the table names stores for it.
void MenuWindow::openVehicles() {
    if (!leadTo({.window = "VehicleWindow", .content = contentOf(Btn_Vehicle)}) || mine().hasVehicle())
        return;
    const auto* const table = Data::VehicleUpgradeTable();
    if (table && !table->summonVehicleStoreIds.empty()) leadTo({"VehicleSummonWindow"});
}
// Goes the same way as openVehicles, with the pets' own table and windows.
void MenuWindow::openPets() {
    if (!leadTo({.window = "PetWindow", .content = contentOf(Btn_Pet)}) || mine().hasPet()) return;
    const auto* const table = Data::PetUpgradeTable();
    if (table && !table->summonPetStoreIds.empty()) leadTo({"PetSummonWindow"});
}

} // namespace game
