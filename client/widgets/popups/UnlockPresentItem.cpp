/*
 * Shows one unlocked content with its icon and name, and leads to its place at a tap. Set looks
 * the content up in the store and ties the tap to OnClickIcon, which tries three tables in turn:
 * guild pages, windows, then battles. A content that is in none of them leads nowhere.
 */
#include "client/widgets/popups/UnlockPresentItem.h"

#include "client/net/stores/ContentsUnlockStore.h"
#include "client/news/NotifierManager.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/links/GuildWay.h"
#include "data/field/BattleType.h"
#include "data/quests/ContentsUnlockTable.h"

namespace game {

AUTHORED(UnlockPresentItem, Component, icon, tmp_txt)

// --- The ways ---

namespace {

// The three boss dungeons share one battle type, so a tap on any of them opens the same.
constexpr std::pair<ContentType, BattleType> battles[] = {
    {ContentType::Battle_Arena, BattleType::Arena},
    {ContentType::Battle_InfTower, BattleType::InfTowerDungeon},
    {ContentType::Battle_ResourceDungeon, BattleType::ResourceDungeon},
    {ContentType::Battle_NormalDungeon, BattleType::NormalDungeon},
    {ContentType::Battle_WorldBoss, BattleType::WorldBoss},
    {ContentType::Battle_BossDungeon_1, BattleType::BossDungeon},
    {ContentType::Battle_BossDungeon_2, BattleType::BossDungeon},
    {ContentType::Battle_BossDungeon_3, BattleType::BossDungeon}};

// One way for the contents from first to last, both included. It rests on the numeric order of
// ContentType: a value put between the skill slots would lead to the skill window, too.
struct Goal {
    ContentType first, last;
    Way way;
};
// A range of a single content: first and last are the same, so only that value matches. Without a
// lock given, the way gets the zero value of ContentLockType.
constexpr Goal to(ContentType content, std::string_view window, ContentLockType lock = {}) {
    return {content, content, {.window = window, .lock = lock, .content = content, .alone = true}};
}
// The skill slots are the one real range here, and their way sets neither lock nor content. The
// first match ends the search, so ranges should not overlap.
constexpr Goal goals[] = {
    to(ContentType::Craft, "ItemCraftWindow", ContentLockType::Craft),
    to(ContentType::Guild, "GuildWindow", ContentLockType::Guild),
    to(ContentType::Rank, "RankWindow"),
    to(ContentType::Combine, "ItemCombineWindow", ContentLockType::ItemCombine),
    to(ContentType::Exchange, "ExchangeWindow", ContentLockType::Exchange),
    to(ContentType::Extract, "ExtractWindow", ContentLockType::Extract),
    to(ContentType::SpecialCraft, "SpecialCraftWindow", ContentLockType::SpecialCraft),
    to(ContentType::Collection, "CollectionWindow", ContentLockType::Collection),
    {ContentType::SkillSlot_01, ContentType::SkillSlotPanel2, {.window = "SkillWindow", .alone = true}}};

const std::pair<ContentType, const char*> guildPages[] = {
    {ContentType::Battle_GuildPvP, "pvp"},
    {ContentType::Battle_GuildRaid, "raid"},
    {ContentType::Battle_Castle, "castlebattle"},
    {ContentType::Battle_GuildExpDungeon, "expdungeon"}};

} // namespace

void UnlockPresentItem::OnClickIcon(ContentType contentType) {
    for (const auto& [content, page] : guildPages) {
        if (content == contentType) return leadToGuildPage(page, true);
    }
    for (const Goal& each : goals) {
        if (contentType >= each.first && contentType <= each.last) return void(leadTo(each.way));
    }
    // Before the interface exists, a tap on a battle does nothing.
    for (const auto& [content, type] : battles) {
        if (content == contentType && IMainUI::instance) IMainUI::instance->openBattle(type, "");
    }
}

// --- What it shows ---

void UnlockPresentItem::Set(ContentType contentType) {
    const auto* const store = ContentsUnlockStore::Instance.get();
    const ContentsUnlockData* const row = store ? store->getUnlockData(contentType) : nullptr;
    // Without a store or a row the item keeps the picture, text and tap that it had.
    if (!row) return;
    GUIHelper::setSprite(icon, row->icon);
    // Read after setSprite, which deals with the picture. The tap keeps this value, so an item
    // without a picture has a name but leads nowhere.
    const bool hasIcon = icon->picture || !icon->sign.picture.empty();
    tmp_txt->setText(LocalStringMgr::getFormatAllowNull("contentsunlock", toText(contentType), {}));
    // The handler holds copies of both values and not the item itself, which works because
    // OnClickIcon is static.
    onClick(object(), [contentType, hasIcon] {
        if (hasIcon) OnClickIcon(contentType);
    });
    NotifierManager::CheckAll(); // what waits there could not be told before
}

} // namespace game
