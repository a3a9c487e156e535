/*
 * Builds the texts about fields and dungeons: names, rules, danger, crowding and spawn levels.
 * Most are plain lookups. The rules of a dungeon take a longer way: buildDungeonDesc picks the
 * text, FieldDescGetArgs gathers the facts, and a shared formatter replaces each named place in
 * the text with one of them.
 */
#include "client/texts/FieldDescTool.h"

#include <algorithm>

#include "client/texts/FieldDescGetArgs.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/StringFormatter.h"
#include "core/text/TextUtil.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/ContentsUnlockTable.h"

namespace game {

std::string FieldDescTool::buildFieldName(std::string_view fieldId) {
    return textOf("fieldnames", fieldId);
}
std::string FieldDescTool::buildFieldWarpPointName(std::string_view fieldWarpId) {
    return textOf("fieldwarppointnames", fieldWarpId);
}
std::string FieldDescTool::buildFieldDesc(std::string_view fieldId) {
    return textOf("fielddescs", fieldId);
}

// --- The rules of dungeons ---

namespace {

using FieldDescTool::FieldDescGetArgs;

// Makes a text from a number in the row of the content; from 0 without a row.
template <class Show>
auto ofContent(int32_t ContentsUnlockData::*number, Show show) {
    return [=](const FieldDescGetArgs& args, std::string_view timeFormat) {
        return show(args.contentUnlockData ? args.contentUnlockData->*number : 0, timeFormat);
    };
}
std::string timeText(int32_t seconds, std::string_view timeFormat) {
    return TimeStringUtil::GetTimeString(seconds, timeFormat);
}
// The unnamed second parameter gives it the same shape as timeText, so that ofContent can take
// either.
std::string countText(int32_t count, std::string_view) {
    return GUIHelper::buildInt(count, true);
}
CultureInfo cultureInfo() {
    // The formatter asks for this each time it writes periods, so a change of language takes
    // effect although the formatter itself is kept.
    return BuildSetting::currentSetting().GetCultureInfo(LocalStringMgr::CurLang());
}

// Maps the names that may stand in a dungeon text to functions that write their values. The names
// are a contract with the texts: renaming one here breaks the texts that use it.
const StringFormatter<FieldDescGetArgs>& dungeonDescFormatter() {
    using Args = const FieldDescGetArgs&;
    using Format = std::string_view;
    // Built at the first call and kept. The functions hold nothing of a particular dungeon, which
    // reaches them as args each time.
    static const StringFormatter<FieldDescGetArgs> formatter({
        {"title", [](Args args, Format) { return FieldDescTool::buildFieldName(args.fieldId); }},
        {"duration", [](Args args, Format times) { return timeText(args.duration(), times); }},
        {"cooltime", [](Args args, Format times) { return timeText(args.cooltime(), times); }},
        {"maxCountPerDay", [](Args args, Format) { return countText(args.maxCountPerDay(), {}); }},
        {"rechargePriceType",
         [](Args args, Format) {
             const ContentsUnlockData* const row = args.contentUnlockData;
             // Without a row the price is named as ItemType::None, so the place in the text is
             // still filled.
             return ItemDescTool::BuildName(row ? row->rechargePriceType : ItemType::None, true);
         }},
        {"rechargeableTime", ofContent(&ContentsUnlockData::rechargeableTime, timeText)},
        {"maxRechargeCount", ofContent(&ContentsUnlockData::maxRechargeCount, countText)},
        {"defaultTickets", ofContent(&ContentsUnlockData::defaultTickets, countText)},
        {"periods",
         [](Args args, Format) { return TimeStringUtil::BuildPeriods(args.periods(), "", cultureInfo()); }},
        {"bidPeriods",
         [](Args args, Format) {
             return TimeStringUtil::BuildPeriods(args.bidPeriods(), "", cultureInfo());
         }},
    });
    return formatter;
}

} // namespace

std::string FieldDescTool::buildDungeonDesc(std::string_view dungeonId) {
    return buildDungeonDesc(dungeonId, dungeonId);
}
// key picks the text and dungeonId the facts, so dungeons can share a text and still show their
// own times and counts.
std::string FieldDescTool::buildDungeonDesc(std::string_view key, std::string_view dungeonId) {
    // The text for the running stage has the key with the stage in lower case behind it: key "a"
    // at a stage "Live" would look for "a_live". Without such a text the plain key is used.
    const std::string own = format("{0}_{1}", key, toLower(toText(BuildSetting::runtimeStage())));
    const bool hasOwn = LocalStringMgr::hasString("dungeondesc", own);
    return doBuildDungeonDesc(textOf("dungeondesc", hasOwn ? own : key), FieldDescGetArgs(dungeonId));
}
std::string FieldDescTool::doBuildDungeonDesc(std::string_view fmt, const FieldDescGetArgs& args) {
    return dungeonDescFormatter().Format(fmt, args);
}

// --- How hard and how full ---

Color FieldDescTool::getDifficultyColor(int32_t idx) {
    static constexpr uint8_t colors[][3] = {
        {0, 255, 44}, {220, 255, 0}, {0, 86, 255}, {255, 153, 0}, {255, 0, 0}};
    // Has to come before the array is read. Indices 0 to 4 have a colour.
    if (idx < 0 || idx >= std::ssize(colors)) return {1, 1, 1, 1};
    const auto& [r, g, b] = colors[idx];
    // Color takes parts from 0 to 1, so the bytes are divided by 255; 153 becomes 0.6.
    return {r / 255.0f, g / 255.0f, b / 255.0f, 1};
}

std::string FieldDescTool::buildDangerLevel(int32_t recommendedBattlePower, int32_t myBattlePower) {
    return textOf("dangerlevels", GameParameters::calcDangerLevel(recommendedBattlePower, myBattlePower));
}
std::string FieldDescTool::buildDungeonAreaEnter(int32_t area) {
    return textOf("dungeonareaenter", area);
}
std::string FieldDescTool::buildDungeonAreaClear(int32_t area) {
    return textOf("dungeonareaclear", area);
}

// Turns a head count into one of five levels, counted from 1, whose number is the key of the text.
std::string FieldDescTool::buildResourceDungeonStatus(int32_t dungeonParticipants) {
    static constexpr int32_t fuller[] = {20, 40, 60, 70};
    if (dungeonParticipants < 0) return "-";
    // Counts the thresholds that are reached, and reaching one exactly is enough. 19 reaches none
    // and gives level 1, 45 reaches 20 and 40 and gives level 3, 70 reaches all four and gives
    // level 5.
    const auto steps =
        std::ranges::count_if(fuller, [=](int32_t from) { return dungeonParticipants >= from; });
    return textOf("resourcedungeonstatus", steps + 1);
}

std::string FieldDescTool::buildFieldDataRecommendLevelDesc(std::span<const SpawnInfoData* const> spawndata) {
    // minmax needs at least one element, so an empty list must leave here.
    if (spawndata.empty()) return "";
    // Compares by level but gives back the entries themselves, so min and max are pointers. The
    // entries must not be null.
    const auto [min, max] =
        std::ranges::minmax(spawndata, {}, [](const SpawnInfoData* each) { return each->level; });
    constexpr auto oneLevel = "spawninfodatalevel.one"; // texts that operators write may lack it
    // When all spawns share a level, the text for one level is used if it exists; otherwise the
    // range is written with the same number twice.
    if (min->level == max->level && LocalStringMgr::hasString("itemnametext", oneLevel))
        return textOf("itemnametext", oneLevel, {min->level});
    return textOf("itemnametext", "spawninfodatalevel", {min->level, max->level});
}

} // namespace game
