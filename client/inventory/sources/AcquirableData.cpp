/*
 * Holds one way to get something, puts it into words and leads the player to it. The constructors
 * choose a content type and keep pointers to table rows, or for a recipe only its id, which is
 * looked up again when needed. The text follows from the content type, and the sort order follows
 * from the text, so a change of wording also changes the order of lists. A tap branches on the
 * same content type to a window, a shop, the world map or the battle menu. Equality, text and
 * synchronization read different sets of fields, so a new field has to be weighed for each of
 * them.
 */
#include "client/inventory/sources/AcquirableData.h"

#include <algorithm>

#include "client/field/maps/WorldMapWindow.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/modes/BattleMenu.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/craft/ItemCraftWindow.h"
#include "client/widgets/links/GuildWay.h"
#include "core/text/TextUtil.h"
#include "data/craft/CraftTable.h"
#include "data/field/FieldTable.h"
#include "data/store/StoreData.h"

namespace game {

AcquirableData::AcquirableData(const CraftData& craft) : contentType(ContentType::Craft), craftId(craft.id) {}
AcquirableData::AcquirableData(const StoreData& storeData)
    : contentType(ContentType::Store), storeData(&storeData) {}
// The constructors below delegate to this one and then add their detail. The row is kept by
// address and has to outlive this object.
AcquirableData::AcquirableData(const FieldData& field)
    : contentType(field.GetContentType()), fieldData(&field) {}
AcquirableData::AcquirableData(const FieldData& field, const SpawnPointData&) : AcquirableData(field) {}
AcquirableData::AcquirableData(const FieldData& field, const FieldBossPointData& boss)
    : AcquirableData(field) {
    fieldBossRaceType = boss.race();
}
AcquirableData::AcquirableData(const FieldData& field, const NpcPointData& npc, bool recipe)
    : AcquirableData(field) {
    npcId = npc.id;
    this->recipe = recipe;
}
AcquirableData::AcquirableData(const FieldData& field, const ResourceData& resource) : AcquirableData(field) {
    resourceType = resource.type;
}

// Only the id is stored and synchronized, so a received source finds its recipe here without any
// further step.
const CraftData* AcquirableData::craft() const {
    return Data::LoadedTable<CraftTable>().Get(craftId);
}
// Needs both a field and a seller's id. Any other source gives null, which fieldText() uses to
// tell sellers from the rest.
const NpcPointData* AcquirableData::npc() const {
    return fieldData && !npcId.empty() ? fieldData->findNpc(npcId.get()) : nullptr;
}

// Table rows are compared by address, the seller by the text of its id. The recipe flag is left
// out: two sources that differ only in it count as one, and a list that drops duplicates keeps the
// first.
bool AcquirableData::operator==(const AcquirableData& other) const {
    return fieldData == other.fieldData && storeData == other.storeData && contentType == other.contentType &&
           craftId == other.craftId && resourceType == other.resourceType && grade == other.grade &&
           npcId.get() == other.npcId.get() && fieldBossRaceType == other.fieldBossRaceType;
}

void AcquirableData::sync(ISynchronizer& s) {
    s.syncenum("contentType", contentType);
    s.syncenum("craftId", craftId);
    s.sync("fieldBossRaceType", fieldBossRaceType);
    s.sync("npcId", npcId);
    s.sync("recipe", recipe);
    s.syncenum("resourceId", resourceType);
    // A pointer cannot travel, so the id of the field does. When reading, the sync call overwrites
    // this local, and only then can the table turn it back into a row.
    Text fieldId = fieldData ? fieldData->id : Text("");
    s.sync("fieldId", fieldId);
    if (s.reading()) fieldData = Data::LoadedTable<FieldTable>().Get(fieldId);
}

// --- Its text ---

static std::string said(std::string_view key, std::initializer_list<FormatArg> args) {
    return textOf("acquirables", key, args);
}
static std::string nameOf(ContentType content) {
    return LocalStringMgr::getString("contentsunlock", toText(content), true);
}
// Without a team the level is 0, so a recipe that asks for level 1 or more counts as out of reach.
static int32_t jobLevel(JobType job) {
    const TeamInfo* const team = Session::getTeamInfo();
    return team ? team->team.GetJobLevel(job) : 0;
}

std::string AcquirableData::BuildString() const {
    switch (contentType) {
        case ContentType::Craft:
            return craftText();
        case ContentType::Store:
            return storeText();
        case ContentType::PetCombine:
            return said("petcombine", {grade});
        case ContentType::VehicleCombine:
            return said("vehiclecombine", {grade});
        default:
            // Content that is not tied to a field, such as the tower, is described by its name
            // alone.
            return fieldData ? fieldText() : nameOf(contentType);
    }
}

std::string AcquirableData::craftText() const {
    const CraftData* const row = craft();
    if (!row) return "";
    // Availability comes before the level, in the same order as in openCraft(), so that the text
    // and the answer to a tap agree. With a required level of 5, level 3 gives "craft_reqlv" and
    // level 5 gives "craft".
    const char* const key = !row->IsAvailable(Session::getTeamInfo()) ? "craft_hide"
                            : jobLevel(row->job) < row->reqJobLevel   ? "craft_reqlv"
                                                                      : "craft";
    return said(key, {MonsterDescTool::BuildJobName(row->job), row->reqJobLevel});
}

std::string AcquirableData::storeText() const {
    if (!storeData) return "";
    std::string name = StoreDescTool::BuildName(*storeData);
    // The name has to fit in one line. Only the line feed becomes a space, so "A\r\nB" turns into
    // "A B" with a single space.
    std::erase(name, '\r');
    std::ranges::replace(name, '\n', ' ');
    if (std::ranges::count(storeData->menu.get(), StoreMenuCategory::Guild) == 0)
        return said("store", {name});
    // The test for -1 has to come first, because -1 is also below 1. A level of 0 gives the plain
    // guild text, and 3 gives the text that names the level.
    if (storeData->guildLevel == -1) return said("castlestore", {name});
    if (storeData->guildLevel < 1) return said("guildstore", {name});
    return said("guildstorelevel", {name, storeData->guildLevel});
}

// Expects a field, which BuildString() has checked. The first detail that is set decides the text:
// what is gathered, then the seller, then the field boss, and last the place itself.
std::string AcquirableData::fieldText() const {
    const std::string field = FieldDescTool::buildFieldName(fieldData->id);
    if (resourceType != ResourceData::ResourceType::none) return said(toText(resourceType), {field});
    if (const NpcPointData* const seller = npc())
        return said(recipe ? "npcshoprecipe" : "npcshop", {field, LobbyNpc::doGetName(*seller)});
    if (fieldBossRaceType != RaceType::None)
        return said("fieldboss", {field, MonsterDescTool::BuildName(fieldBossRaceType)});
    const std::string place = placeText();
    return fieldData->isField() ? place : format("[{0}] {1}", nameOf(contentType), place);
}

// The place where the thing is found. For a world boss that is the name of the boss.
std::string AcquirableData::placeText() const {
    if (contentType != ContentType::Battle_WorldBoss)
        return said("field", {FieldDescTool::buildFieldName(fieldData->id)});
    const SpawnPointData* const boss = fieldData->getBoss();
    return said("field", {boss ? MonsterDescTool::BuildName(boss->race()) : ""});
}

// --- Its order ---

std::pair<ContentType, std::string> AcquirableData::sortKey() const {
    // The content type weighs more than the text. Lower case keeps capitals from splitting the
    // order: by character code "Banana" (B is 66) would come before "apple" (a is 97). The whole
    // text is built at each call, so sort by stored keys where you can.
    return {contentType, toLower(BuildString())};
}
int32_t AcquirableData::Compare(const AcquirableData& x, const AcquirableData& y) {
    const auto order = x.sortKey() <=> y.sortKey();
    // A result of 0 means the same content type and text, which is weaker than operator==.
    return order < 0 ? -1 : order > 0 ? 1 : 0;
}

// --- The way there ---

bool AcquirableData::isAvailable() const {
    if (contentType == ContentType::Craft) return craft() && craft()->IsAvailable(Session::getTeamInfo());
    // Stores and content without a field count as available here; only a field can say no.
    return !fieldData || Session::IsAvailableField(*fieldData);
}

void AcquirableData::openCraft() const {
    const CraftData* const row = craft();
    if (!row || !row->IsAvailable(Session::getTeamInfo()))
        return Toast::ShowMsg(Toast::Key("acquirables.craft_hide"));
    if (jobLevel(row->job) < row->reqJobLevel) return Toast::ShowMsg(Toast::Key("acquirables.craft_reqlv"));
    if (row->job == JobType::None) { // a rune
        leadTo({"RuneCreateWindow"});
        return;
    }
    // From a material's sources the player may open its own recipe, and can go back to the recipe from which
    // he came.
    auto* const open = WindowManager::get<ItemCraftWindow>(false);
    if (open && open->isActive()) open->keepCraftMaterialStack();
    leadTo({"ItemCraftWindow", ContentLockType::Craft, contentType}, row);
}

// Tries the menu categories in turn and stops at the first that reports success, so no further
// shop is opened after it. False lets OnClick() go on.
bool AcquirableData::openStore() const {
    return storeData && std::ranges::any_of(storeData->menu.get(), [this](StoreMenuCategory menu) {
               return ButtonHandler::DoGoToShop(menu, storeData);
           });
}

// The order matters: content with a window or page of its own must be handled first, since the
// last branch hands any remaining content type to the battle menu.
void AcquirableData::OnClick() const {
    const auto open = [this](std::string_view window) { leadTo({.window = window, .content = contentType}); };
    if (contentType == ContentType::PetCombine) return open("PetWindow");
    if (contentType == ContentType::VehicleCombine) return open("VehicleWindow");
    if (contentType == ContentType::Craft) return openCraft();
    if (contentType == ContentType::Store && openStore()) return;
    if (contentType == ContentType::Battle_GuildExpDungeon) // which is not in the battle menu
        return leadToGuildPage("expdungeon");
    const std::string fieldId = fieldData ? fieldData->id.get() : "";
    // Open fields are shown on the world map, other places through the battle menu.
    if (fieldData && fieldData->isField()) {
        WindowManager::open<WorldMapWindow>(false, fieldId, fieldId);
    } else if (contentType != ContentType::None) {
        BattleMenu::Open(contentType, fieldId);
    }
}

} // namespace game
