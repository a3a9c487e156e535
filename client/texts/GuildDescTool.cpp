/*
 * Writes the texts about guilds, above all the lines of their news. A news entry holds a type and
 * a few raw arguments whose meaning depends on the type: wordsOf turns them into three words, and
 * buildNewsMsg puts those into the line for the type. News about unions goes to buildUnionType
 * instead. The rest looks up names, builds keys, measures activity and sets the guild's mark.
 */
#include "client/texts/GuildDescTool.h"

#include "client/assets/text/KoreanParticles.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/text/TextLinkHandler.h"
#include "client/ui/windows/Window.h"
#include "core/generic/Exception.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GuildFieldData.h"
#include "data/parameters/GameParameters.h"
#include "data/rewards/RewardType.h"
#include "records/guild/GuildNewsSchema.h"

namespace game {

std::string GuildDescTool::buildMemberType(GuildSchema::MemberType type) {
    return textOf("guildmembertypes", type);
}
std::string GuildDescTool::buildJoinType(GuildSchema::JoinType type) {
    return textOf("guildjointypes", type);
}

// --- News ---

static std::string bossOf(const std::string& fieldId) {
    const auto* const table = Data::GetTable<FieldTable>();
    // The cast gives null for a field of another kind as well as for a missing one, and in both
    // cases the id itself is shown.
    const auto* const raid = dynamic_cast<const GuildRaidData*>(table ? table->Get(fieldId) : nullptr);
    return raid ? MonsterDescTool::BuildName(raid->bossType()) : fieldId;
}
static std::string pointName(int32_t type) {
    return StoreDescTool::BuildPointName(RewardType{type});
}
static std::string number(int64_t value) {
    return GUIHelper::buildInt(value, true);
}

// What stands in the places of a line.
static std::array<std::string, 3> wordsOf(const GuildNewsSchema& news) {
    const std::string& s = news.strArg;
    switch (news.type) {
        case GuildNewsType::ChangeLimitLevel:
        case GuildNewsType::GuildLevelUp:
            return {toText(news.narg0), s, s};
        case GuildNewsType::ChangeJoinType:
            return {GuildDescTool::buildJoinType(GuildSchema::JoinType{news.narg0}), s, s};
        case GuildNewsType::ChangeMemberType:
            return {s, GuildDescTool::buildMemberType(GuildSchema::MemberType{news.narg0}), s};
        case GuildNewsType::RaidCreated:
        case GuildNewsType::RaidSuccess:
        case GuildNewsType::RaidFailed:
            return {bossOf(s), s, s};
        case GuildNewsType::CastleAcquire:
        case GuildNewsType::CastleLost:
        case GuildNewsType::CastleKeep:
        case GuildNewsType::CastleFailedtoAcqurire:
        case GuildNewsType::CastleBidSuccess:
        case GuildNewsType::ExpDungeonOpen:
        case GuildNewsType::ExpDungeonClose:
            return {FieldDescTool::buildFieldName(s), s, s};
        case GuildNewsType::CastleTaxAcquired:
            // Widened before 1 is added, so that the largest 32-bit value can't overflow. The
            // stored number counts from 0 and the shown one from 1.
            return {number(news.narg0), number(int64_t{news.narg1} + 1), s};
        case GuildNewsType::CastleTaxDistributed:
            return {s, number(news.narg0), s};
        case GuildNewsType::CastleTaxDistributedWithType:
            return {s, number(news.narg0), pointName(news.narg1)};
        case GuildNewsType::CastleRewardAcquired:
            // idArg is cut to 32 bits first and then widened for the addition; a stored 0 is shown
            // as 1.
            return {number(int64_t{static_cast<int32_t>(news.idArg)} + 1), pointName(news.narg0),
                    number(news.narg1)};
        default:
            return {s, s, s};
    }
}

std::string GuildDescTool::buildNewsMsg(const GuildNewsSchema& news) {
    // Relies on the order of GuildNewsType: everything from Union_Request on is treated as news
    // about unions.
    if (news.type >= GuildNewsType::Union_Request) return buildUnionType(news.type, news.strArg);
    // Links are converted before the words go in, so strArg can already be part of the line when
    // format reads it.
    const std::string line = TextLinkHandlerHelper::convertLink(textOf("guildnews", news.type), news.strArg);
    const auto [first, second, third] = wordsOf(news);
    try {
        // Korean particles depend on the sound that ends the word before them, so they can be
        // chosen only once the words are in place.
        return chooseKoreanParticles(format(line, first, second, third));
    } catch (const FormatException&) {
        // The line is shown with its places unfilled rather than letting the exception reach the
        // caller.
        return line; // a name with braces
    }
}
std::string GuildDescTool::buildUnionType(GuildNewsType type, std::string_view strArg) {
    // Puts the name in its colour first and then hands it to the text as its one argument.
    return textOf("uniontype", type, {format("<color=#4479ff>{0}</color>", strArg)});
}

std::string GuildDescTool::buildSkillName(GuildSkillType skillType) {
    return format("GuildSkillName_{0}", skillType);
}
std::string GuildDescTool::buildSkillDesc(GuildSkillType skillType) {
    return format("GuildSkillDesc_{0}", skillType);
}

// Works on a copy, because asking for the points changes the row.
float GuildDescTool::activityOf(const GuildSchema& info) {
    GuildSchema row = info;
    const float full = Data::LoadedTable<GameParameters>().guildParameters.activepoint_displaymax;
    const auto points = static_cast<float>(row.GetActivePoint(TimeUtil::getGameDay()));
    // The test of full keeps a display maximum of 0 from being divided by; the activity is then 0.
    return full > 0 ? std::clamp(points / full, 0.0f, 1.0f) : 0;
}

bool GuildDescTool::SetGuildMark(Image* image, uint64_t markIdx) {
    // A missing image gives false before any path is built. The number has at least two digits in
    // the file name, so 7 asks for icon_guild_07.png.
    return image && GUIHelper::setSprite(
                        image, TexturePath(format("Icon/Guild_Sprite/icon_guild_{0:00}.png", markIdx)));
}

} // namespace game
